// The parser speaks English. Its users don't.
#pragma once

#include <string>

namespace zolt::util::xml {

// The text with what the parser says about frequent mistakes in German; anything else stays as it is.
std::string translateParserMessage(const std::string& text);

// Whether it complains of bytes that are not UTF-8. Since it decodes ahead, these stand behind the place that
// it names.
bool isEncodingMessage(const std::string& text);

}  // namespace zolt::util::xml
