// What the fields and groups of a Datenart are called on paper and in findings.
//
// Two tables tell it, with a tab between their columns; lines that begin with "#" are comments:
//
//   datenarten/gemeinsam/woerter.tsv         words that stand in element names, for all Datenarten
//   datenarten/<name>/beschriftungen.tsv     paths of one Datenart, where its words don't make a good name
#pragma once

#include <functional>
#include <istream>
#include <map>
#include <string>
#include <string_view>

namespace zolt::ostralnachricht {

class Labels {
 public:
  using Table = std::map<std::string, std::string, std::less<>>;

  // Throws std::runtime_error for a line without two columns, or one whose first column was there before.
  static Table readTable(std::istream& lines);

  Labels(Table words, Table ofPaths) : words_(std::move(words)), ofPaths_(std::move(ofPaths)) {}

  // "Straßenadresse im Inland" for ".../Strassenadresse_Inland". Empty for a group that needs no name.
  std::string find(std::string_view path) const;
  // That of the message, which every Datenart gives its outermost group. Throws std::runtime_error without
  // it.
  const std::string& title(std::string_view outermostGroup) const;

  const Table& ofPaths() const { return ofPaths_; }

 private:
  std::string translate(std::string_view element) const;

  Table words_;
  Table ofPaths_;
};

}  // namespace zolt::ostralnachricht
