// What a form says on paper, before anything has a place there. All texts are UTF-8.
#pragma once

#include <string>
#include <vector>

namespace zolt::host::pdf {

struct Block;

struct Entry {
  std::string label;
  std::string text;
  std::string zeile = {};     // line number on the paper form
  std::string kennzahl = {};  // "Kz 71", by which the tax office's computers know the field
  std::string einheit = {};   // "EUR"
  bool isNumber = false;
};

// An occurrence of a block: its heading, its own entries, and the blocks within it.
struct Section {
  const Block* block = nullptr;
  std::string heading = {};
  std::string nummer = {};  // of the occurrence; empty for a block that stands only once
  float platzDavor = 0;     // points between the heading and the first entry
  std::vector<Entry> entries = {};
  std::vector<Section> sections = {};

  // For a single entry: its label says what the heading did. "Lage: Bundesland", but "Summe der Ausgaben"
  // where "Summe" stood below that.
  void dropHeading();
};

}  // namespace zolt::host::pdf
