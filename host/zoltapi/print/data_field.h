// The field that the engine is about to print, and the data behind it.
#pragma once

#include <cstdint>
#include <string>
#include <variant>

#include "host/zoltapi/export.h"
#include "host/zoltapi/print/base_object.h"

namespace zolt::print2 {

class ZOLT_API DataField : public BaseObject {
 public:
  ~DataField() override;
  virtual std::string getName() const = 0;  // the field's path
  virtual std::string getValue() const = 0;
  virtual std::string getFeldformat() const = 0;  // "Zahl", "Datum", ...: chooses the formatter
  virtual std::string getZahlFormat() const = 0;
  virtual std::int32_t getNachkommastellen() const = 0;
  virtual std::string getDatumFormat() const = 0;
  virtual std::string getVordefinierterTyp() const = 0;
  virtual bool hasSachbereich() const = 0;
  virtual std::string getSachbereich() const = 0;
  virtual bool hasKennzahl() const = 0;
  virtual std::string getKennzahl() const = 0;
  virtual bool isRabeMarkiert() const = 0;
};

struct Property {
  std::string name;
  std::variant<std::string, std::int32_t, std::uint32_t> value;
};

// While hasNext(), take next().
class ZOLT_API BasicIterator : public BaseObject {
 public:
  ~BasicIterator() override;
  virtual bool hasNext() const = 0;
  virtual Property next() = 0;
};

// All that is known of one value, as properties. DataItemSetZoltData2 names them.
class ZOLT_API AbstractDataItem : public BaseObject {
 public:
  ~AbstractDataItem() override;
  virtual BaseIntrusivePtr<BasicIterator> createPropertyIterator() const = 0;  // may be null
  // False, and `value` unchanged, when the item has no such text.
  virtual bool getStringProperty(const std::string& name, std::string& value) const = 0;
  virtual std::string getKey() const = 0;  // names the item in messages
};

class ZOLT_API DataItemDataField : public DataField {
 public:
  ~DataItemDataField() override;
  virtual BaseIntrusivePtr<AbstractDataItem> getDataItem() const = 0;  // may be null
};

// Names of the properties of a data item; all differ. The occurrence numbers of a field's levels are named by
// getPropertyIndex() and the level, from 0. No other name begins like that.
class ZOLT_API DataItemSetZoltData2 {
 public:
  static const std::string& getPropertyFeldkennung();
  static const std::string& getPropertyKennzahl();
  static const std::string& getPropertyKennzahl_ignoriert();
  static const std::string& getPropertyLfdnr_vordruck();
  static const std::string& getPropertyMzi();
  static const std::string& getPropertySachbereich();
  static const std::string& getPropertySonderdruck();
  static const std::string& getPropertyUntersachbereich();
  static const std::string& getPropertyWert();
  static const std::string& getPropertyWertlaenge();
  static const std::string& getPropertyFormat();
  static const std::string& getPropertyAnzahlnachkommastellen();
  static const std::string& getPropertyIndex();
  static const std::string& getPropertyFeldformat();
  static const std::string& getPropertyReferenzId();
};

}  // namespace zolt::print2
