// What a form says on paper, before anything has a place there. FormWalk gathers it in UTF-8 and hands it on
// with all texts made for the fonts.
#pragma once

#include <string>
#include <vector>

namespace zolt::host::pdf {

struct Block;
struct Feld;

struct Entry {
  const Feld* feld = nullptr;  // of an address or a list: its first
  std::string label;
  std::string text;
  std::string zeile = {};     // line number on the paper form
  std::string kennzahl = {};  // "Kz 71", by which the tax office's computers know the field
  std::string einheit = {};   // "EUR"
  bool isNumber = false;

  std::string labelWithZeile() const;            // "Zeile 7 Betrag"
  std::string tableLabel(bool withZeile) const;  // "Zeile 7 Betrag in EUR"
  std::string textWithEinheit() const;           // "5,00 EUR"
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
  // For a sum below the values that it adds up: "Zeile 23 Summe der Beträge".
  std::string nameOfSum() const;
  // What the heading says of the occurrence alone: "2. Betrieb: Druckerei" of "Teil III (2. Betrieb:
  // Druckerei)". Empty where it doesn't number it.
  std::string nameOfOccurrence() const;
};

}  // namespace zolt::host::pdf
