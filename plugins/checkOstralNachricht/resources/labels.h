// What the fields and groups of a Datenart are called on paper and in findings.
//
// Two tables tell it, with a tab between their columns; lines that begin with "#" are comments:
//
//   datenarten/<name>/beschriftungen.tsv     what only this Datenart has, or calls otherwise
//   datenarten/gemeinsam/woerter.tsv         what reads the same in every Datenart
//
// The first line that fits the path /Antrag/Sitz/Neue_Strasse gives its name:
//
//   beschriftungen.tsv    /Antrag/Sitz/Neue_Strasse    this path
//                         Neue_Strasse                 the element, wherever it stands in the Datenart
//   woerter.tsv           Neue_Strasse                 the element, in all Datenarten
//                         Neue, Strasse                its words; those without a line stay as they are
//
// The name "-" is that of a group whose fields need no heading. A group that holds nothing but another one
// has a heading only when the Datenart's own table names it.
//
// A group that can repeat may have two more names in either table:
//
//   Betrieb[]     Betriebe                of all together, above a table
//   Betrieb[#]    Teil III (#. Betrieb)   of each with its number; else "#. Betrieb"
#pragma once

#include <functional>
#include <istream>
#include <map>
#include <set>
#include <string>
#include <string_view>

namespace zolt::ostralnachricht {

class Labels {
 public:
  using Table = std::map<std::string, std::string, std::less<>>;

  // Throws std::runtime_error for a line without two columns, or one whose first column was there before.
  static Table readTable(std::istream& lines);

  // `own`: the table of the Datenart.
  Labels(Table words, Table own) : words_(std::move(words)), own_(std::move(own)) {}

  // "Straßenadresse im Inland" for ".../Strassenadresse_Inland". Empty for a group that needs no name.
  std::string find(std::string_view path) const;
  std::string findForAll(std::string_view path) const;
  std::string findWithNumber(std::string_view path) const;  // "#" stands for it
  bool isNamedByDatenart(std::string_view path) const;
  // That of the message, which every Datenart gives its outermost group. Throws std::runtime_error without
  // it.
  const std::string& title(std::string_view outermostGroup) const;

  // Throws std::runtime_error when a line of the Datenart names nothing in `paths`, which are those of all
  // its versions.
  void checkOwnNames(const std::set<std::string>& paths) const;

 private:
  // Null without a line.
  const std::string* findLine(std::string_view path, std::string_view suffix = {}) const;
  std::string translate(std::string_view element) const;

  Table words_;
  Table own_;
};

}  // namespace zolt::ostralnachricht
