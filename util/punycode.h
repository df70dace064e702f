// International domain names: "münchen.de" in UTF-8, "xn--mnchen-3ya.de" in the domain name system.
#pragma once

#include <functional>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>

namespace zolt::util::utf8str {

// A text that is no Punycode (RFC 3492), or a character that has no place in our texts: a surrogate or one
// above U+FFFF.
class PunycodeException : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

// An e-mail address or a bare domain with its labels in the other form. What stands before the last "@" stays
// as it is. Nothing when the domain cannot be converted: print the address as it was given.
std::optional<std::string> decodeEmailDomain(std::string_view address);
std::optional<std::string> encodeEmailDomain(std::string_view address);

// One label between two dots. Only labels with the prefix "xn--", in lower case, are decoded; only labels
// with characters outside ASCII are encoded, after lower-casing. Throw PunycodeException.
std::string decodeLabel(std::string_view label);
std::string encodeLabel(std::string_view label);

// The address with every label of its domain passed through the function.
std::string transformEmailDomain(std::string_view address,
                                 const std::function<std::string(std::string_view)>& convertLabel);

// The bare encoding, without the prefix. Throw PunycodeException.
std::string punycodeDecode(std::string_view text);
std::string punycodeEncode(std::string_view text);

// The code points as nextCodePoint() reads them.
std::u32string utf8ToUtf32(std::string_view text);

}  // namespace zolt::util::utf8str
