// The parser speaks English. Its users don't.
#pragma once

#include <string>
#include <string_view>
#include <xercesc/sax/SAXParseException.hpp>

namespace zolt::util::xml {

// The text with what the parser says about frequent mistakes in German; anything else stays as it is.
std::string translateParserMessage(const std::string& text);

// "Zeile 2 Spalte 14" of the text that it read. For bytes that are not UTF-8 this is where they stand: the
// parser decodes ahead, and names a place before them.
std::string placeOf(const xercesc::SAXParseException& error, std::string_view source);

}  // namespace zolt::util::xml
