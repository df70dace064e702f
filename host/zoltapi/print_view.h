// One Nutzdatenblock as it is printed. The plug-in implements these interfaces, the print engine reads them.
//
// Used by the one thread that prints. Field names are paths: "/Anhaenge/Anhaenge/Anhang/Dateibezeichnung".
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "host/zoltapi/export.h"

namespace zolt::print2 {
class IPrintParameters;
}  // namespace zolt::print2

namespace zolt::plugin2::iface {

class IDeliveryParameters;
class INutzdatenblock;

// The address of one value: the field's path and one occurrence number, from 1, for each level of it.
class ZOLT_API IPrintIdentifier {
 public:
  virtual const std::string& getName() const = 0;
  virtual const std::vector<std::int32_t>& getIndices() const = 0;
  virtual std::int32_t getId() const = 0;             // -2: none
  virtual std::string getIndexLieferung() const = 0;  // always "DEFAULT"

 protected:
  ~IPrintIdentifier() = default;
};

// Walks values in the bytewise order of their paths, which is not the order of the form: while hasNext(),
// read the current entry, then next(). Identifiers belong to the view.
class ZOLT_API IPrintDatenIterator {
 public:
  virtual ~IPrintDatenIterator();
  virtual bool hasNext() const = 0;
  virtual void next() = 0;
  virtual const IPrintIdentifier& getIdentifier() const = 0;
  virtual std::string getWert() const = 0;
};

// The view lives for one call of the engine.
//
// Operations on an identifier only know those that came from the view's own iterators; any other reads as
// empty. So whoever looks values up by path and indices walks createIterator() once and keeps the
// identifiers.
class ZOLT_API IPrintDaten {
 public:
  virtual ~IPrintDaten();
  virtual std::string getWert(const IPrintIdentifier& identifier) const = 0;
  virtual std::unique_ptr<IPrintDatenIterator> createIterator() const = 0;
  virtual std::string getFeldPfad(const IPrintIdentifier& identifier) const = 0;  // XPath of the occurrence
  virtual std::string getKennzahl(const IPrintIdentifier& identifier) const = 0;
  virtual std::string getFeldtyp(const IPrintIdentifier& identifier) const = 0;  // format or predefined type
  virtual std::string getSachbereich(const IPrintIdentifier& identifier) const = 0;
  // What stands on the form for a stored key of an enumeration; any other value comes back as it is.
  virtual std::string getOberflaechenwert(const std::string& feldName, const std::string& wert) const = 0;
  virtual std::string getSonderdruck(const IPrintIdentifier& identifier) const = 0;  // pattern of a number
  virtual std::string getFormat(const IPrintIdentifier& identifier) const = 0;       // pattern of a date
  virtual std::int32_t getNachkommastellen(const IPrintIdentifier& identifier) const = 0;  // -1: not set
  virtual std::string getReferenzId(const IPrintIdentifier& identifier) const = 0;
  virtual bool reservedQuery1() const = 0;  // always false
  virtual bool reservedQuery2() const = 0;  // always false
  virtual bool isK7DV() const = 0;
  virtual bool hasReferenzIds() const = 0;
  virtual const IDeliveryParameters& getDeliveryParameters() const = 0;
  virtual print2::IPrintParameters& getPrintParameters() const = 0;
  virtual const INutzdatenblock& getNutzdatenblock() const = 0;

  // These two look for the first occurrence on every level. They need a path: resolve a bare field name with
  // getPfadName first, or they throw std::invalid_argument.
  // The iterator starts at the field and runs on to the last value of the block. False leaves it unchanged.
  virtual bool createIterator(const std::string& pfad,
                              std::shared_ptr<IPrintDatenIterator>& iterator) const = 0;
  virtual bool hasField(const std::string& pfad) const = 0;
  // The path of a field given by name or path; false for one that the Datenart does not have.
  virtual bool getPfadName(const std::string& feldName, std::string& pfad) const = 0;

  virtual std::uint32_t getBlockIndex() const = 0;  // place in the delivery, from 0
  virtual std::uint32_t getBlockCount() const = 0;
  virtual std::string getPdfName() const = 0;
  // While set, getKennzahl and getSachbereich answer the empty text.
  virtual void setKennzahlIgnoriert(bool ignoriert) = 0;
  // Value of the first occurrence. Throws a PrintException, which ends the whole PDF, for a field that the
  // Datenart does not have.
  virtual std::string getWertByName(const std::string& feldName) const = 0;
};

}  // namespace zolt::plugin2::iface
