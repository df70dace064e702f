#include "rules/model/field_store.h"

#include <algorithm>
#include <compare>
#include <stdexcept>
#include <utility>

namespace ostralrules_54_0 {
namespace {

std::strong_ordering compare(std::span<const Index> address, const IIdentifier& identifier) {
  if (const auto order = address.front() <=> identifier.getId(); order != 0) return order;
  const IndexVector& indices = identifier.getIndices();
  return std::lexicographical_compare_three_way(address.begin() + 1, address.end(), indices.begin(),
                                                indices.end());
}

class DatenIterator final : public IDatenIterator {
 public:
  explicit DatenIterator(const FieldStore& store) : current_(store.begin()), end_(store.end()) {}

  bool hasNext() const override { return current_ != end_; }
  void next() override { ++current_; }
  const IIdentifier& getIdentifier() const override { return current_.identifier(); }
  std::string getWert() const override { return current_.wert(); }

 private:
  FieldStore::Iterator current_;
  FieldStore::Iterator end_;
};

}  // namespace

std::pair<std::size_t, bool> FieldStore::Field::seek(const IIdentifier& identifier) const {
  if (values.empty() || compare(address(values.back()), identifier) < 0) return {values.size(), false};
  const auto found = std::ranges::partition_point(
      values, [&](const Value& value) { return compare(address(value), identifier) < 0; });
  return {static_cast<std::size_t>(found - values.begin()), compare(address(*found), identifier) == 0};
}

void FieldStore::Field::add(std::size_t position, const IIdentifier& identifier, std::string wert) {
  const IndexVector& indices = identifier.getIndices();
  const auto begin = static_cast<std::uint32_t>(addresses.size());
  addresses.resize(begin + 1 + indices.size(), identifier.getId());
  std::ranges::copy(indices, addresses.begin() + begin + 1);
  values.insert(values.begin() + static_cast<std::ptrdiff_t>(position),
                {std::move(wert), begin, static_cast<std::uint32_t>(addresses.size())});
}

void FieldStore::Field::sort() noexcept {
  std::ranges::sort(values, [this](const Value& a, const Value& b) {
    return std::ranges::lexicographical_compare(address(a), address(b));
  });
}

bool FieldStore::insert(const IIdentifier& identifier, std::string wert) {
  Field& field = fields_[identifier.getName()];
  const auto [position, isHeld] = field.seek(identifier);
  if (!isHeld) field.add(position, identifier, std::move(wert));
  return !isHeld;
}

void FieldStore::assign(const IIdentifier& identifier, std::string wert) {
  Field& field = fields_[identifier.getName()];
  const auto [position, isHeld] = field.seek(identifier);
  if (isHeld) {
    field.values[position].wert = std::move(wert);
  } else {
    field.add(position, identifier, std::move(wert));
  }
}

std::size_t FieldStore::size() const {
  std::size_t size = 0;
  for (const auto& [name, field] : fields_) size += field.values.size();
  return size;
}

FieldStore::Iterator FieldStore::begin() const { return {fields_, fields_.begin(), 0}; }

FieldStore::Iterator FieldStore::end() const { return {fields_, fields_.end(), 0}; }

FieldStore::Iterator FieldStore::find(const IIdentifier& identifier) const {
  const auto field = fields_.find(identifier.getName());
  if (field == fields_.end()) return end();
  const auto [position, isHeld] = field->second.seek(identifier);
  return isHeld ? Iterator(fields_, field, position) : end();
}

FieldStore::Iterator FieldStore::firstFrom(std::string_view name) const {
  return {fields_, fields_.lower_bound(name), 0};
}

std::unique_ptr<IDatenIterator> FieldStore::createIterator() const {
  return std::make_unique<DatenIterator>(*this);
}

void FieldStore::readdress(const std::string& name,
                           const std::function<RtExternalIdentifier(const IIdentifier&)>& toNew) {
  const auto found = fields_.find(name);
  if (found == fields_.end()) return;
  Field& field = found->second;
  std::vector<Index> addresses = field.addresses;
  Iterator entry(fields_, found, 0);
  for (const Value& value : field.values) {
    const RtExternalIdentifier identifier = toNew(entry.identifier());
    const IndexVector& indices = identifier.getIndices();
    if (value.begin + 1 + indices.size() != value.end) throw std::length_error("invalid number of indices");
    addresses[value.begin] = identifier.getId();
    std::ranges::copy(indices, addresses.begin() + value.begin + 1);
    ++entry;
  }
  field.addresses = std::move(addresses);
  field.sort();
}

FieldStore::Addresses FieldStore::getAddresses() const {
  Addresses addresses;
  for (const auto& [name, field] : fields_) addresses.emplace(name, field.addresses);
  return addresses;
}

void FieldStore::restore(Addresses addresses) noexcept {
  std::erase_if(fields_, [&](const auto& field) { return !addresses.contains(field.first); });
  for (auto& [name, field] : fields_) {
    std::vector<Index>& old = addresses.find(name)->second;
    if (field.addresses == old) continue;
    std::erase_if(field.values, [end = old.size()](const Value& value) { return value.begin >= end; });
    field.addresses = std::move(old);
    field.sort();
  }
}

void FieldStore::Iterator::Identifier::set(const std::string& name, std::span<const Index> address) {
  name_ = &name;
  id_ = address.front();
  indices_.assign(address.begin() + 1, address.end());
}

FieldStore::Iterator::Iterator(const Fields& fields, Fields::const_iterator field, std::size_t position)
    : fields_(&fields), field_(field), position_(position) {
  load();
}

FieldStore::Iterator& FieldStore::Iterator::operator++() {
  ++position_;
  load();
  return *this;
}

void FieldStore::Iterator::load() {
  while (field_ != fields_->end() && position_ == field_->second.values.size()) {
    ++field_;
    position_ = 0;
  }
  if (field_ == fields_->end()) return;
  const Field& field = field_->second;
  identifier_.set(field_->first, field.address(field.values[position_]));
}

}  // namespace ostralrules_54_0
