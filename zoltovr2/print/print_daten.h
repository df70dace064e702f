// One Nutzdatenblock as the print engine and the print classes see it.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <utility>

#include "host/zoltapi/print/print_exception.h"
#include "host/zoltapi/print_view.h"
#include "rules/engine/validator.h"
#include "rules/formats/display_settings.h"
#include "zoltovr2/payload/daten.h"

namespace ostralrules_54_0 {
class IMetaFeld;
}

namespace zolt::print2 {

// Thrown for a field that a print class needs and the Datenart does not have.
class AbortPrintException final : public PrintException {
 public:
  using PrintException::PrintException;
};

}  // namespace zolt::print2

namespace zolt::ovr2 {

class PrintDaten final : public plugin2::iface::IPrintDaten {
 public:
  // Borrows everything but the name. Brings the block's groups into the order in which they are printed
  // (group_order.h), which the block keeps.
  PrintDaten(OVRDaten& block, std::uint32_t blockIndex, std::uint32_t blockCount,
             const ostralrules_54_0::IOVValidator& validator,
             const plugin2::iface::IDeliveryParameters& deliveryParameters, std::string pdfName,
             print2::IPrintParameters& printParameters);

  std::string getWert(const plugin2::iface::IPrintIdentifier& identifier) const override;
  std::unique_ptr<plugin2::iface::IPrintDatenIterator> createIterator() const override;
  std::string getFeldPfad(const plugin2::iface::IPrintIdentifier& identifier) const override;
  std::string getKennzahl(const plugin2::iface::IPrintIdentifier& identifier) const override;
  std::string getFeldtyp(const plugin2::iface::IPrintIdentifier& identifier) const override;
  std::string getSachbereich(const plugin2::iface::IPrintIdentifier& identifier) const override;
  std::string getOberflaechenwert(const std::string& feldName, const std::string& wert) const override;
  std::string getSonderdruck(const plugin2::iface::IPrintIdentifier& identifier) const override;
  std::string getFormat(const plugin2::iface::IPrintIdentifier& identifier) const override;
  std::int32_t getNachkommastellen(const plugin2::iface::IPrintIdentifier& identifier) const override;
  std::string getReferenzId(const plugin2::iface::IPrintIdentifier& identifier) const override;
  bool reservedQuery1() const override { return false; }
  bool reservedQuery2() const override { return false; }
  bool isK7DV() const override;
  bool hasReferenzIds() const override { return block_.getRabeDaten().countReferenzIds() != 0; }
  const plugin2::iface::IDeliveryParameters& getDeliveryParameters() const override {
    return deliveryParameters_;
  }
  print2::IPrintParameters& getPrintParameters() const override { return printParameters_; }
  const plugin2::iface::INutzdatenblock& getNutzdatenblock() const override { return block_; }
  bool createIterator(const std::string& pfad,
                      std::shared_ptr<plugin2::iface::IPrintDatenIterator>& iterator) const override;
  bool hasField(const std::string& pfad) const override;
  bool getPfadName(const std::string& feldName, std::string& pfad) const override;
  std::uint32_t getBlockIndex() const override { return blockIndex_; }
  std::uint32_t getBlockCount() const override { return blockCount_; }
  std::string getPdfName() const override { return pdfName_; }
  void setKennzahlIgnoriert(bool ignoriert) override { kennzahlIgnoriert_ = ignoriert; }
  std::string getWertByName(const std::string& feldName) const override;
  // The taxpayer's, from the fields that the Datenart marks; empty without one.
  std::string getSteuernummer() const;

 private:
  // Null, after a line in the log, for a field that the Datenart does not have.
  const ostralrules_54_0::IMetaFeld* findFeld(const std::string& name) const;
  std::string getText(const plugin2::iface::IPrintIdentifier& identifier, std::string_view key) const;
  std::pair<std::string, std::string> getSbKz(const plugin2::iface::IPrintIdentifier& identifier) const;
  OVRDaten::Werte::Iterator findFirst(const std::string& pfad) const;

  OVRDaten& block_;
  const std::uint32_t blockIndex_;
  const std::uint32_t blockCount_;
  const ostralrules_54_0::IMetaDatenartVZApp& meta_;
  const plugin2::iface::IDeliveryParameters& deliveryParameters_;
  print2::IPrintParameters& printParameters_;
  const std::string pdfName_;
  bool kennzahlIgnoriert_ = false;
  ostralrules_54_0::DarstellungsInformation darstellung_;
  mutable KeptIdentifiers identifiers_;  // those that iterators gave out
};

}  // namespace zolt::ovr2
