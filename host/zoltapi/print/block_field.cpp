/*
 * Presents one value of the printed block as a DataField and, on request, as a list of named
 * properties. The value and its place are fixed at construction, while the other getters ask the
 * borrowed block by identifier on each call, so block and identifier must outlive the field.
 * getDataItem() runs through the same getters and copies their results into a DataItem, which from
 * then on no longer needs the block.
 */
#include "host/zoltapi/print/block_field.h"

#include <algorithm>
#include <cstddef>
#include <utility>
#include <vector>

#include "host/zoltapi/print_view.h"
#include "util/text.h"

namespace zolt::print2 {

namespace {

class PropertyIterator final : public BasicIterator {
 public:
  explicit PropertyIterator(std::vector<Property> properties) : properties_(std::move(properties)) {}

  bool hasNext() const override { return next_ < properties_.size(); }
  // The index is not checked here, so the caller must have seen hasNext() return true first.
  Property next() override { return properties_[next_++]; }

 private:
  const std::vector<Property> properties_;
  std::size_t next_ = 0;
};

class DataItem final : public AbstractDataItem {
 public:
  DataItem(std::string key, std::vector<Property> properties)
      : key_(std::move(key)), properties_(std::move(properties)) {}

  BaseIntrusivePtr<BasicIterator> createPropertyIterator() const override {
    // The iterator takes its own copy of the list, so it stays usable after the item is gone, and
    // each new iterator starts again at the first property.
    return new PropertyIterator(properties_);
  }

  bool getStringProperty(const std::string& name, std::string& value) const override {
    // A property that exists but holds a number counts as missing: "mzi" is stored as
    // std::int32_t, so get_if returns null for it and the caller gets false.
    const auto found = std::ranges::find(properties_, name, &Property::name);
    const auto* const text = found == properties_.end() ? nullptr : std::get_if<std::string>(&found->value);
    if (text) value = *text;
    return text != nullptr;
  }

  std::string getKey() const override { return key_; }

 private:
  const std::string key_;
  const std::vector<Property> properties_;
};

}  // namespace

BlockField::BlockField(const plugin2::iface::IPrintDaten& block,
                       const plugin2::iface::IPrintIdentifier& identifier, std::string wert, Feldplatz platz)
    : block_(block), identifier_(identifier), wert_(std::move(wert)), platz_(std::move(platz)) {}

BlockField::~BlockField() = default;

std::string BlockField::getName() const { return identifier_.getName(); }
std::string BlockField::getValue() const { return wert_; }
std::string BlockField::getFeldformat() const { return block_.getFeldtyp(identifier_); }
std::string BlockField::getZahlFormat() const {
  // A number format from the template takes precedence; the block's Sonderdruck applies only when
  // the template gives none.
  return platz_.zahlformat.empty() ? block_.getSonderdruck(identifier_) : platz_.zahlformat;
}
std::int32_t BlockField::getNachkommastellen() const { return block_.getNachkommastellen(identifier_); }
std::string BlockField::getDatumFormat() const { return block_.getFormat(identifier_); }
// A predefined type is the field's format and bears its name.
std::string BlockField::getVordefinierterTyp() const { return getFeldformat(); }
bool BlockField::hasSachbereich() const { return !getSachbereich().empty(); }
std::string BlockField::getSachbereich() const { return block_.getSachbereich(identifier_); }
bool BlockField::hasKennzahl() const { return !getKennzahl().empty(); }
std::string BlockField::getKennzahl() const { return block_.getKennzahl(identifier_); }
bool BlockField::isRabeMarkiert() const { return !block_.getReferenzId(identifier_).empty(); }

BaseIntrusivePtr<AbstractDataItem> BlockField::getDataItem() const {
  using Names = DataItemSetZoltData2;
  // The type of each initialiser picks the alternative of the variant, and a reader must ask for
  // that same one: the length is unsigned, the occurrence numbers are signed. The length counts
  // code points, not the bytes of the string. "sonderdruck" takes getZahlFormat(), so a format
  // from the template shows up there as well.
  std::vector<Property> properties = {
      {Names::getPropertyFeldkennung(), getName()},
      {Names::getPropertyKennzahl(), getKennzahl()},
      {Names::getPropertyKennzahl_ignoriert(), std::int32_t{0}},
      {Names::getPropertyLfdnr_vordruck(), platz_.vordruck},
      {Names::getPropertyMzi(), platz_.vorkommen},
      {Names::getPropertySachbereich(), getSachbereich()},
      {Names::getPropertySonderdruck(), getZahlFormat()},
      {Names::getPropertyUntersachbereich(), std::int32_t{1}},
      {Names::getPropertyWert(), wert_},
      {Names::getPropertyWertlaenge(), static_cast<std::uint32_t>(zolt::util::countCodePoints(wert_))},
      {Names::getPropertyFormat(), getDatumFormat()},
      {Names::getPropertyAnzahlnachkommastellen(), getNachkommastellen()},
      {Names::getPropertyFeldformat(), getFeldformat()},
      {Names::getPropertyReferenzId(), block_.getReferenzId(identifier_)},
  };
  const auto& indices = identifier_.getIndices();
  // Adds one property per level, numbered from 0: indices 2 and 1 become "index0" = 2 and "index1"
  // = 1. A field without levels adds none.
  for (std::size_t level = 0; level < indices.size(); ++level) {
    properties.push_back({Names::getPropertyIndex() + std::to_string(level), indices[level]});
  }
  return new DataItem(getName(), std::move(properties));
}

}  // namespace zolt::print2
