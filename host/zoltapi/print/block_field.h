// A value of the printed block, as the print classes see it.
#pragma once

#include <cstdint>
#include <string>

#include "host/zoltapi/print/data_field.h"

namespace zolt::plugin2::iface {
class IPrintDaten;
class IPrintIdentifier;
}  // namespace zolt::plugin2::iface

namespace zolt::print2 {

// Where a field stands on paper, and what the template says of it.
struct Feldplatz {
  std::int32_t vordruck = 1;    // occurrence of its form
  std::int32_t vorkommen = 1;   // of the innermost group that repeats
  std::string zahlformat = {};  // empty: as the Datenart has it
};

class BlockField final : public DataItemDataField {
 public:
  // Borrows the block and the identifier, which belongs to it.
  BlockField(const plugin2::iface::IPrintDaten& block, const plugin2::iface::IPrintIdentifier& identifier,
             std::string wert, Feldplatz platz = {});
  ~BlockField() override;

  std::string getName() const override;
  std::string getValue() const override;
  std::string getFeldformat() const override;
  std::string getZahlFormat() const override;
  std::int32_t getNachkommastellen() const override;
  std::string getDatumFormat() const override;
  std::string getVordefinierterTyp() const override;
  bool hasSachbereich() const override;
  std::string getSachbereich() const override;
  bool hasKennzahl() const override;
  std::string getKennzahl() const override;
  bool isRabeMarkiert() const override;
  BaseIntrusivePtr<AbstractDataItem> getDataItem() const override;

 private:
  const plugin2::iface::IPrintDaten& block_;
  const plugin2::iface::IPrintIdentifier& identifier_;
  const std::string wert_;
  const Feldplatz platz_;
};

}  // namespace zolt::print2
