// A field to print, of which a test sets what matters.
#pragma once

#include <cstdint>
#include <string>

#include "host/zoltapi/print/data_field.h"

namespace zolt::print2 {

// The getters hand out the public members below, so a test can change a field until it is printed.
// The member muster serves as both number and date pattern, and feldformat also as the predefined
// type, so they must suit the one kind of field being printed.
struct TestFeld final : DataItemDataField {
  std::string getName() const override { return name; }
  std::string getValue() const override { return wert; }
  std::string getFeldformat() const override { return feldformat; }
  std::string getZahlFormat() const override { return muster; }
  std::int32_t getNachkommastellen() const override { return nachkommastellen; }
  std::string getDatumFormat() const override { return muster; }
  std::string getVordefinierterTyp() const override { return feldformat; }
  // Sachbereich and Kennzahl count as present once they are not empty, so a present but empty one
  // cannot be set up.
  bool hasSachbereich() const override { return !sachbereich.empty(); }
  std::string getSachbereich() const override { return sachbereich; }
  bool hasKennzahl() const override { return !kennzahl.empty(); }
  std::string getKennzahl() const override { return kennzahl; }
  bool isRabeMarkiert() const override { return rabeMarkiert; }
  BaseIntrusivePtr<AbstractDataItem> getDataItem() const override { return item; }

  std::string name = "/Gebaeude/Einheit/Lage";
  std::string feldformat = "String";
  std::string wert;
  std::string muster;
  std::int32_t nachkommastellen = -1;
  std::string sachbereich;
  std::string kennzahl;
  bool rabeMarkiert = false;
  BaseIntrusivePtr<AbstractDataItem> item;
};

}  // namespace zolt::print2
