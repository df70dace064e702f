// What a document may ask of the parser. Some that are short keep it busy for long, and it tells of nothing
// before it is done.
#pragma once

#include <string_view>

namespace zolt::util::xml {

// To be asked before the parser sees the document. Answers in German which limit its markup exceeds: an
// element declares more than 100 namespaces, or the document type is longer than 64 KB. Mostly empty.
std::string_view findExcess(std::string_view source);

inline constexpr std::string_view kTooManyNamespaces =
    "Die XML-Daten deklarieren zu viele Namensraeume auf einmal";

}  // namespace zolt::util::xml
