/*
 * Translates keys into printed texts by searching two constant tables from front to back. Legal
 * forms have one text for all years, while a religion's text also depends on the
 * Veranlagungszeitraum. Both functions return a string of their own and report a failed search by
 * the text kUnbekannt, not by an error. The two treat leading zeros differently, which decides how
 * keys must be written in each table.
 */
#include "zoltovr2/print/key_texts.h"

#include <algorithm>
#include <string_view>

namespace zolt::print2 {

namespace {

// Serves both as the answer for keys that are not found and as an entry in kReligionen for periods
// in which a key has no text. Callers cannot tell these cases apart.
constexpr std::string_view kUnbekannt = "Schlüssel unbekannt";

// The views point to string literals, which last as long as the program, so the table owns no
// memory.
struct Rechtsform {
  std::string_view schluessel;
  std::string_view text;
};

// Keys must stand here without leading zeros, because getRechtsform strips them before it
// searches: an entry "05" could never be found. The order of the rows has no effect on the result,
// but of two rows with the same key only the first would count.
constexpr Rechtsform kRechtsformen[] = {
    {"11", "Hausgewerbetreibende oder gleichgestellte Person nach dem Heimarbeitergesetz"},
    {"12",
     "Sonstige(r) Einzelgewerbetreibende(r) (außer Hausgewerbetreibende oder gleichgestellte Person nach dem "
     "Heimarbeitergesetz)"},
    {"13", "Land- oder Forstwirt"},
    {"14", "Angehörige(r) der freien Berufe"},
    {"15", "Sonstige selbstständig tätige Person"},
    {"16", "Person mit Beteiligungen an gewerbl. Personengesellschaften"},
    {"19", "Sonstige natürliche Person"},
    {"20", "Atypische stille Gesellschaft"},
    {"21", "Offene Handelsgesellschaft"},
    {"22", "Kommanditgesellschaft"},
    {"23", "GmbH u. Co. KG"},
    {"24", "GmbH u. Co. OHG"},
    {"25", "Aktiengesellschaft u. Co. KG"},
    {"26", "Aktiengesellschaft u. Co. OHG"},
    {"27", "Gesellschaft des bürgerlichen Rechts"},
    {"28", "Europäische wirtschaftliche Interessenvereinigung"},
    {"29", "Sonstige Personengesellschaft (z.B. Grundstücksgemeinschaft o.Ä.)"},
    {"31", "Aktiengesellschaft"},
    {"32", "Kommanditgesellschaft auf Aktien"},
    {"33", "Kolonialgesellschaft"},
    {"34", "Bergrechtliche Gewerkschaft"},
    {"35", "Gesellschaft mit beschränkter Haftung"},
    {"36", "Europäische Aktiengesellschaft"},
    {"37", "Unternehmergesellschaft (haftungsbeschränkt)"},
    {"39", "Sonstige Kapitalgesellschaft"},
    {"41", "Kreditgenossenschaft, die Kredite ausschließlich an ihre Mitglieder gewährt"},
    {"42",
     "Zentralkasse, die Kredite ausschließlich an ihre Mitglieder gewährt und sich auf genossenschaftl. "
     "Aufgaben beschränkt"},
    {"43", "Landwirtschaftl. Nutzungs- oder Verwaltungsgenossenschaft"},
    {"44", "Realgemeinde"},
    {"45", "SCE Europäische Genossenschaft"},
    {"49", "Andere Erwerbs- oder Wirtschaftsgenossenschaft"},
    {"51", "Versicherungsverein auf Gegenseitigkeit"},
    {"59", "Sonstige juristische Person des privaten Rechts"},
    {"61", "Nichtrechtsfähiger Verein, Anstalt, Stiftung oder anderes Zweckvermögen"},
    {"71", "Staatsbank"},
    {"72", "Öffentliche oder unter Staatsaufsicht stehende Sparkasse"},
    {"73", "Sonstige Kreditanstalt des öffentlichen Rechts"},
    {"74", "Öffentl.-rechtl. Versorgungs-, Verkehrs- oder Hafenbetrieb"},
    {"79", "Sonstiger Betrieb gewerblicher Art von jur. Personen des öffentlichen Rechts"},
    {"81", "Gebietskörperschaft"},
    {"82", "Öffentl.-rechtl. Religionsgemeinschaft"},
    {"83", "Sonstige juristische Personen des öffentlichen Rechts"},
    {"91", "Ausländische Körperschaft"},
    {"92", "Ausländische Personengesellschaft"},
    {"99", "Sonstige ausländische Rechtsform"},
};

// One key with its two wordings. Which one is printed depends on whether the Veranlagungszeitraum
// lies before 2012.
struct Religion {
  std::string_view schluessel;
  // Years before this one give kUnbekannt. With 0 the key has no such lower limit for ordinary
  // years.
  std::int32_t seit;  // year of the first text
  std::string_view text;
  // Used from 2012 on, including 2012 itself. It needs a value in each row: a key that ended with
  // 2011 has kUnbekannt here.
  std::string_view textSeit2012;
};

// Keys keep their leading zero, since getReligion compares them as they come: "02" is found, "2"
// is not. Rows with kUnbekannt in one column hold for one side of 2012 only: "06" is
// "evangelisch-uniert" in 2011 and unknown in 2012, while "25" is unknown in 2011 and has a text
// from 2012.
constexpr Religion kReligionen[] = {
    {"01", 0, "evangelisch-lutherisch", "Evangelisch-lutherisch"},
    {"02", 0, "evangelisch", "Evangelisch"},
    {"03", 0, "römisch-katholisch", "Römisch-katholisch"},
    {"04", 0, "altkatholisch", "Altkatholisch"},
    {"05", 0, "evangelisch-reformiert", "Evangelisch-reformiert"},
    {"06", 0, "evangelisch-uniert", kUnbekannt},
    {"07", 0, "franz. reformiert", "Französisch-reformiert"},
    {"08", 0, "israelitisch", kUnbekannt},
    {"09", 0, "jüdisch", kUnbekannt},
    {"10", 0, "sonstige", "Sonstige"},
    {"11", 0, "keine Religion", "nicht kirchensteuerpflichtig"},
    {"12", 0, "israelitisch-württembergisch", "Israelitische Religionsgemeinschaft Württemberg"},
    {"13", 0, "freireligiös - badisch", "Freireligiöse Landesgemeinde Baden"},
    {"14", 0, "freireligiös - Pfalz", "Freireligiöse Landesgemeinde Pfalz"},
    {"15", 0, "freireligiös - Mainz", "Freireligiöse Gemeinde Mainz"},
    {"16", 0, "freie Religionsgemeinschaft Alzey", "Freie Religionsgemeinschaft Alzey"},
    {"17", 0, "freireligiöse Gemeinde Offenbach", "Freireligiöse Gemeinde Offenbach"},
    {"18", 0, "israelitische Kultussteuer Frankfurt", "Jüdische Gemeinde Frankfurt (Hessen)"},
    {"19", 0, "israelitische Kultussteuer Land Hessen", "Jüdische Gemeinden im Landesverband Hessen"},
    {"20", 2000, "evangelisch-reformierte Kirche Bückeburg", "Evangelisch-reformierte Kirche Bückeburg"},
    {"21", 2000, "evangelisch-reformierte Kirche Stadthagen", "Evangelisch-reformierte Kirche Stadthagen"},
    {"22", 2000, "evangelisch-reformierte Gemeinde Göttingen", "Evangelisch-reformierte Gemeinde Göttingen"},
    {"23", 2000, "jüdische Gemeinde Hannover", "Jüdische Gemeinde Hannover"},
    {"24", 2006, "jüdische Gemeinde Hamburg", "Jüdische Gemeinde Hamburg"},
    {"25", 0, kUnbekannt, "Israelitische Religionsgemeinschaft Baden"},
    {"26", 0, kUnbekannt, "Landesverband der israelitischen Kultusgemeinden in Bayern"},
    {"27", 0, kUnbekannt, "Jüdische Kultusgemeinden Bad Kreuznach und Koblenz"},
    {"28", 0, kUnbekannt, "Israelitisch (Saarland)"},
    {"29", 0, kUnbekannt, "Nordrhein-Westfalen: Israelitisch (jüdisch)"},
};

}  // namespace

std::string getRechtsform(std::string_view schluessel) {
  // "0035" loses two characters and becomes "35". For an empty key or one made of zeros only,
  // find_first_not_of gives npos; min limits this to the key's length, because removing more than
  // that is undefined. The empty rest matches no row and ends as kUnbekannt.
  schluessel.remove_prefix(std::min(schluessel.find_first_not_of('0'), schluessel.size()));
  const auto* const found = std::ranges::find(kRechtsformen, schluessel, &Rechtsform::schluessel);
  return std::string(found == std::ranges::end(kRechtsformen) ? kUnbekannt : found->text);
}

std::string getReligion(std::string_view schluessel, std::int32_t veranlagungszeitraum) {
  const auto* const found = std::ranges::find(kReligionen, schluessel, &Religion::schluessel);
  // The end test must come first, since found may only be dereferenced when a row matched. Key
  // "24" shows the limits: 2005 gives kUnbekannt, 2006 to 2011 "jüdische Gemeinde Hamburg", and
  // 2012 onwards "Jüdische Gemeinde Hamburg".
  if (found == std::ranges::end(kReligionen) || veranlagungszeitraum < found->seit)
    return std::string(kUnbekannt);
  return std::string(veranlagungszeitraum < 2012 ? found->text : found->textSeit2012);
}

}  // namespace zolt::print2
