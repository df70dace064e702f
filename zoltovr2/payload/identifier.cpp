/*
 * Builds field addresses from name, indices and id, orders them as map keys and turns them into
 * text. getIndexPfad() writes an index at every level of the path, while getKurzPfad() shortens
 * the address to the leaf name, the outer indices and the id. Both leave it to occurrence() to
 * show a level without an index as "*".
 */
#include "zoltovr2/payload/identifier.h"

#include <algorithm>
#include <limits>
#include <stdexcept>

namespace zolt::ovr2 {
namespace {

namespace index = ostralrules_54_0::index;

// The occurrence at one level, "*" for a level without one.
std::string occurrence(const IndexVector& indices, std::size_t level) {
  return level < indices.size() ? std::to_string(indices[level]) : "*";
}

}  // namespace

void requireIndices(const IndexVector& indices) {
  if (indices.empty()) throw std::invalid_argument("Es muss immer mindestens ein Index angegeben werden");
}

OVRIdentifier::OVRIdentifier(std::string name, IndexVector indices, Index id)
    : name_(std::move(name)), indices_(std::move(indices)), id_(id) {
  // Checks the member, since the parameter has been moved from by now.
  requireIndices(indices_);
}

OVRIdentifier::OVRIdentifier(const IIdentifier& other)
    : OVRIdentifier(other.getName(), other.getIndices(), other.getId()) {}

// The constructor passes name_ here while it initializes indices_, so name_ must stay declared
// first.
IndexVector OVRIdentifier::firstOccurrence(std::string_view pfad, bool split) {
  return IndexVector(split ? std::count(pfad.begin(), pfad.end(), '/') : 2, 1);
}

bool IdentifierLess::operator()(const IIdentifier& a, const IIdentifier& b) const {
  if (const int order = a.getName().compare(b.getName()); order != 0) return order < 0;
  if (a.getId() != b.getId()) return a.getId() < b.getId();
  // Indices compare as numbers from the top level down, so (1, 2) comes before (1, 10).
  return a.getIndices() < b.getIndices();
}

std::string getIndexPfad(const IIdentifier& identifier) {
  const std::string_view name = identifier.getName();
  IndexVector indices = identifier.getIndices();
  // A missing key is shown as 0, in a copy, so the identifier keeps its own indices.
  std::replace(indices.begin(), indices.end(), index::kKeyMissing, Index{0});
  // The last index belongs to the last level, those before it to the levels from the top down.
  const std::size_t upper = indices.empty() ? 0 : indices.size() - 1;

  std::string pfad;
  std::size_t level = 0;
  for (std::size_t begin = name.find('/'); begin != std::string_view::npos; ++level) {
    const std::size_t end = name.find('/', begin + 1);
    const bool last = end == std::string_view::npos;
    // At the last level `end` is npos; substr() then stops at the end of the name.
    pfad += name.substr(begin, end - begin);
    // Passing indices.size() as the level forces the "*". For /A/B/C with (2, 5), `upper` is 1: A
    // gets 2, B gets "*" and C gets 5. With more indices than levels, those in between are
    // skipped.
    pfad += "[" + occurrence(indices, last ? upper : level < upper ? level : indices.size()) + "]";
    begin = end;
  }
  return pfad;
}

std::string getIdText(const IIdentifier& identifier) {
  const Index id = identifier.getId();
  if (id == index::kNoContext) return "";
  // The smallest Index is shown as the number of kNoContext, which as an id itself gives the empty
  // text.
  return std::to_string(id == std::numeric_limits<Index>::min() ? index::kNoContext : id);
}

std::string getKurzPfad(const IIdentifier& identifier) {
  const IndexVector& indices = identifier.getIndices();
  std::string pfad(getBlattName(identifier.getName()));
  // A single index serves as first and last: (3) gives "StNr/3.3", and (2, 7, 4) gives "StNr/2.4".
  pfad += "/" + occurrence(indices, 0) + "." + occurrence(indices, indices.empty() ? 0 : indices.size() - 1);
  const std::string id = getIdText(identifier);
  return id.empty() ? pfad : pfad + "@" + id;
}

// Without a "/" rfind() gives npos, and adding 1 wraps to 0, so the whole name is returned.
std::string_view getBlattName(std::string_view name) { return name.substr(name.rfind('/') + 1); }

std::string_view getErstesElement(std::string_view name) {
  const std::size_t end = name.find('/', 1);
  return end == std::string_view::npos ? std::string_view() : name.substr(1, end - 1);
}

}  // namespace zolt::ovr2
