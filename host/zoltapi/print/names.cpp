/*
 * Defines the variable names that writers and readers share through getters, and splits a text at
 * a separator.
 */
#include "host/zoltapi/print/names.h"

namespace zolt::print2 {

#define NAME(getter, name)                \
  const std::string& getter() {           \
    static const std::string text = name; \
    return text;                          \
  }

NAME(getZOLTPRINT2_CONTEXT_PRINT_MODE, "zolt.print.druckmodus")
NAME(getPrintOutput_VAR_FIELD_SBKEY, "zolt.print.feld.sachbereichsschluessel")
NAME(getPrintOutput_VAR_FIELD_SB, "zolt.print.feld.sachbereich")
NAME(getPrintOutput_VAR_FIELD_RABEMARKIERUNG, "zolt.print.feld.rabeMarkierung")
NAME(getPrintOutput_VAR_FIELD_VALUE, "zolt.print.feld.wert")
NAME(getPrintOutput_VAR_FIELD_KZ, "zolt.print.feld.kennzahl")
NAME(getPrintOutput_VAR_FIELD_KZVALUE, "zolt.print.feld.kennzahlwert")

#undef NAME

void PrintUtil_splitStringX(const std::string& text, const std::string& separator,
                            std::vector<std::string>& parts) {
  // Clearing comes before the test for an empty text, so that old parts do not remain in that
  // case.
  parts.clear();
  if (text.empty()) return;
  std::size_t begin = 0;
  // An empty separator would be found at `begin` again and again, so it skips the loop and the
  // text stays one part. Neighbouring and trailing separators give empty parts: "a;;b;" split at
  // ";" yields "a", "", "b" and "".
  for (std::size_t end; !separator.empty() && (end = text.find(separator, begin)) != std::string::npos;
       begin = end + separator.size()) {
    parts.push_back(text.substr(begin, end - begin));
  }
  parts.push_back(text.substr(begin));
}

}  // namespace zolt::print2
