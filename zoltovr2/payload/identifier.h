// The address of one payload field occurrence, as both the rules runtime and the host's print engine see it.
#pragma once

#include <concepts>
#include <memory>
#include <string>
#include <string_view>
#include <utility>

#include "host/zoltapi/print_view.h"
#include "rules/base/identifier.h"

namespace zolt::ovr2 {

using ostralrules_54_0::IIdentifier;
using ostralrules_54_0::Index;
using ostralrules_54_0::IndexVector;

// An address without indices stands for nothing: throws std::invalid_argument.
void requireIndices(const IndexVector& indices);

// Constructors that take indices require some.
class OVRIdentifier final : public IIdentifier, public plugin2::iface::IPrintIdentifier {
 public:
  OVRIdentifier(std::string name, IndexVector indices, Index id = ostralrules_54_0::index::kNoContext);
  // The first occurrence of a path: one index for each of its levels, or, unless `split`, two. Takes nothing
  // but a bool, because {1} would be one, too.
  OVRIdentifier(std::string pfad, std::same_as<bool> auto split)
      : name_(std::move(pfad)),
        indices_(firstOccurrence(name_, split)),
        id_(ostralrules_54_0::index::kNoContext) {}
  explicit OVRIdentifier(const IIdentifier& other);

  const std::string& getName() const override { return name_; }
  const IndexVector& getIndices() const override { return indices_; }
  Index getId() const override { return id_; }
  std::unique_ptr<IIdentifier> clone() const override { return std::make_unique<OVRIdentifier>(*this); }
  std::string getIndexLieferung() const override { return "DEFAULT"; }

 private:
  static IndexVector firstOccurrence(std::string_view pfad, bool split);

  std::string name_;
  IndexVector indices_;
  Index id_;
};

// The order of a block's values: by name (bytewise), id and indices.
struct IdentifierLess {
  using is_transparent = void;
  bool operator()(const IIdentifier& a, const IIdentifier& b) const;
};

// "/A[1]/B[3]" for /A/B with (1, 3). With fewer indices than levels the last level has the last index and the
// levels without one show "*". Empty for a name without "/".
std::string getIndexPfad(const IIdentifier& identifier);
// The id as the host gets to see it; empty without one.
std::string getIdText(const IIdentifier& identifier);
// "StNr/1.1": the last part of the name, first and last index, and "@" with the id when there is one.
std::string getKurzPfad(const IIdentifier& identifier);
// What follows the last "/".
std::string_view getBlattName(std::string_view name);
// The first level of a path that has more than one: "Anhaenge" for "/Anhaenge/Anhang/Dateiname".
std::string_view getErstesElement(std::string_view name);

}  // namespace zolt::ovr2
