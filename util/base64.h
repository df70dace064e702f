// Base64 with the standard alphabet ("+" and "/", filled up with "=").
#pragma once

#include <cstddef>
#include <string>
#include <string_view>

namespace zolt::util {

// A line length other than 0 puts CR LF behind every so many characters, also at the end of a full last line.
std::string base64Encode(std::string_view bytes, std::size_t lineLength = 0);
// Replaces `output` and returns its number of characters, line breaks not counted.
std::size_t base64Encode(std::string_view bytes, std::string& output, std::size_t lineLength);

// CR and LF are skipped. Throws std::runtime_error when the other characters are no multiple of four.
// Characters outside the alphabet are not reported and decode to arbitrary bytes: ask base64DecodeAppend()
// where the text comes from outside.
std::string base64Decode(std::string_view text);
// Appends the bytes to `output`. False when the text held a character outside the alphabet. After an
// exception the bytes decoded so far are there.
bool base64DecodeAppend(std::string_view text, std::string& output);

// The same on memory of the caller. Null for either side throws std::runtime_error.

// Returns the number of characters written, line breaks not counted. `output` has room for
// base64EncodedLength().
std::size_t base64Encode(char* output, const char* input, std::size_t inputLength, std::size_t lineLength);
std::size_t base64EncodedLength(std::size_t inputLength, std::size_t lineLength = 0);
// Returns the number of bytes written. `output` has room for base64DecodedMaxLength() of the text without its
// line breaks.
std::size_t base64Decode(char* output, const char* input, std::size_t inputLength);
std::size_t base64DecodedMaxLength(std::size_t inputLength);  // throws unless a multiple of four

}  // namespace zolt::util
