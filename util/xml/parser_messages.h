// The parser speaks English. Its users don't.
#pragma once

#include <string>

namespace zolt::util::xml {

// The text with what the parser says about frequent mistakes in German; anything else stays as it is.
std::string translateParserMessage(const std::string& text);

}  // namespace zolt::util::xml
