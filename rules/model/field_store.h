// The values of one payload, each under its identifier.
#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "rules/base/data_interfaces.h"
#include "rules/base/identifier.h"

namespace ostralrules_54_0 {

// Ordered by name (bytewise), id and indices. Made for payloads, which bring each field in the order of its
// occurrences: a field has its name once, and its values lie side by side. Any other order works too, but
// each value that comes too late moves those behind it.
class FieldStore {
  struct Field;
  using Fields = std::map<std::string, Field, std::less<>>;

 public:
  class Iterator;

  bool insert(const IIdentifier& identifier, std::string wert);  // false when there was a value: it stays
  void assign(const IIdentifier& identifier, std::string wert);  // replaces

  bool empty() const { return fields_.empty(); }
  std::size_t size() const;

  // Adding values disturbs only walks that stand on the same field.
  Iterator begin() const;
  Iterator end() const;
  Iterator find(const IIdentifier& identifier) const;      // end() when there is none
  Iterator firstFrom(std::string_view name) const;         // the first value whose name is not below `name`
  std::unique_ptr<IDatenIterator> createIterator() const;  // the whole walk, for a validation run

  // Gives each value of a field the address that `toNew` makes of its old one. These must have its name, as
  // many indices, and differ from each other. `toNew` may read the store: nothing changes before all are
  // made.
  void readdress(const std::string& name,
                 const std::function<RtExternalIdentifier(const IIdentifier&)>& toNew);

  // The addresses of all values, by field. With them the store can later take back what readdress() did, and
  // drop the values that were added since.
  using Addresses = std::map<std::string, std::vector<Index>>;
  Addresses getAddresses() const;
  void restore(Addresses addresses) noexcept;

 private:
  struct Value {
    std::string wert;
    std::uint32_t begin, end;  // of its address
  };
  struct Field {
    std::vector<Value> values;     // sorted
    std::vector<Index> addresses;  // of each value the id, then the indices; these places never change

    std::span<const Index> address(const Value& value) const {
      return std::span(addresses).subspan(value.begin, value.end - value.begin);
    }
    void add(std::size_t position, const IIdentifier& identifier, std::string wert);
    void sort() noexcept;
    // The first value that does not stand before the identifier, and whether it is its own.
    std::pair<std::size_t, bool> seek(const IIdentifier& identifier) const;
  };

  Fields fields_;
};

// Refers to the store.
class FieldStore::Iterator {
 public:
  struct Entry {
    const IIdentifier& identifier;  // both valid until the iterator moves on; the name as long as the store
    const std::string& wert;
  };

  const IIdentifier& identifier() const { return identifier_; }
  const std::string& wert() const { return field_->second.values[position_].wert; }
  Entry operator*() const { return {identifier(), wert()}; }
  Iterator& operator++();
  friend bool operator==(const Iterator& a, const Iterator& b) {
    return a.field_ == b.field_ && a.position_ == b.position_;
  }

 private:
  friend class FieldStore;

  class Identifier final : public IIdentifier {
   public:
    const std::string& getName() const override { return *name_; }
    const IndexVector& getIndices() const override { return indices_; }
    Index getId() const override { return id_; }
    std::unique_ptr<IIdentifier> clone() const override {
      return std::make_unique<RtExternalIdentifier>(*this);
    }
    void set(const std::string& name, std::span<const Index> address);

   private:
    const std::string* name_ = nullptr;
    IndexVector indices_;
    Index id_ = index::kNoContext;
  };

  Iterator(const Fields& fields, Fields::const_iterator field, std::size_t position);
  void load();

  const Fields* fields_;
  Fields::const_iterator field_;
  std::size_t position_;
  Identifier identifier_;
};

}  // namespace ostralrules_54_0
