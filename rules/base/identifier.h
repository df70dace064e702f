// The address of one field or group in a payload: its name and one occurrence number per level.
#pragma once

#include <compare>
#include <memory>
#include <string>
#include <utility>

#include "rules/base/index.h"

namespace ostralrules_54_0 {

// How identifiers pass between the runtime, its data stores and the host. The payload's fields are named by
// their absolute path; the id is index::kNoContext unless the field belongs to a numbered context.
class IIdentifier {
 public:
  virtual ~IIdentifier() = default;
  virtual const std::string& getName() const = 0;
  virtual const IndexVector& getIndices() const = 0;
  virtual Index getId() const = 0;
  virtual std::unique_ptr<IIdentifier> clone() const = 0;

 protected:
  IIdentifier() = default;
  IIdentifier(const IIdentifier&) = default;
  IIdentifier& operator=(const IIdentifier&) = default;
};

// The runtime's own identifier, and the key of its data store: ordered by name (bytewise), id and indices.
class RtExternalIdentifier final : public IIdentifier {
 public:
  explicit RtExternalIdentifier(const IIdentifier& other)
      : id_(other.getId()), indices_(other.getIndices()), name_(other.getName()) {}
  RtExternalIdentifier(std::string name, IndexVector indices, Index id)
      : id_(id), indices_(std::move(indices)), name_(std::move(name)) {}

  const std::string& getName() const override { return name_; }
  const IndexVector& getIndices() const override { return indices_; }
  Index getId() const override { return id_; }
  std::unique_ptr<IIdentifier> clone() const override {
    return std::make_unique<RtExternalIdentifier>(*this);
  }

  void setId(Index id) { id_ = id; }
  void setIndices(IndexVector indices) { indices_ = std::move(indices); }

  friend bool operator==(const RtExternalIdentifier& a, const RtExternalIdentifier& b) {
    return a.id_ == b.id_ && a.indices_ == b.indices_ && a.name_ == b.name_;
  }
  friend std::strong_ordering operator<=>(const RtExternalIdentifier& a, const RtExternalIdentifier& b) {
    if (const auto order = a.name_ <=> b.name_; order != 0) return order;
    if (const auto order = a.id_ <=> b.id_; order != 0) return order;
    return a.indices_ <=> b.indices_;
  }

 private:
  Index id_;
  IndexVector indices_;
  std::string name_;
};

}  // namespace ostralrules_54_0
