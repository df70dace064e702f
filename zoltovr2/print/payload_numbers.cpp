/*
 * Closes gaps in the numbering by way of a tree. The addresses of the values that will be written
 * are entered into it, then each parent's children are numbered afresh by name, and finally the
 * values are copied under their new addresses. The tree's names are views into the block's
 * identifiers, so the block must not change meanwhile.
 */
#include "zoltovr2/print/payload_numbers.h"

#include <boost/any.hpp>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <utility>

#include "rules/base/meta_interfaces.h"
#include "rules/base/meta_keys.h"

namespace zolt::ovr2 {
namespace {

using namespace ostralrules_54_0;

// One occurrence of a group or field.
struct Element {
  // The sorting by name, then number, is what renumber relies on: occurrences of one name lie side
  // by side in ascending order.
  std::map<std::pair<std::string_view, Index>, std::unique_ptr<Element>> children;  // by name and number
  Index newNumber = 0;
};

// Calls visit(name, number) for each level of an address, from the top.
template <class Visit>
void forEachLevel(const IIdentifier& identifier, const Visit& visit) {
  std::string_view rest = identifier.getName();
  for (const Index number : identifier.getIndices()) {
    // The search starts at 1 so that a slash in front stays with its level: "/A/B" gives "/A",
    // then "/B".
    const std::string_view name = rest.substr(0, rest.find('/', 1));
    visit(name, number);
    rest.remove_prefix(name.size());
  }
}

void add(Element& root, const IIdentifier& identifier) {
  Element* element = &root;
  forEachLevel(identifier, [&](std::string_view name, Index number) {
    std::unique_ptr<Element>& child = element->children[{name, number}];
    if (!child) child = std::make_unique<Element>();
    element = child.get();
  });
}

// True when a number changed.
bool renumber(Element& parent) {
  bool changed = false;
  std::string_view previous;
  Index count = 0;
  for (const auto& [address, child] : parent.children) {
    const auto& [name, number] = address;
    count = name == previous ? count + 1 : 1;
    previous = name;
    child->newNumber = count;
    // The recursion stands before the || so that it is not skipped when the number itself changed.
    // Numbers 1, 3, 4 of one name become 1, 2, 3.
    changed |= renumber(*child) || count != number;
  }
  return changed;
}

OVRIdentifier getNewAddress(const Element& root, const IIdentifier& identifier) {
  IndexVector indices;
  const Element* element = &root;
  forEachLevel(identifier, [&](std::string_view name, Index number) {
    // at() throws for an address that was never added, so this may be called only for written
    // values.
    element = element->children.at({name, number}).get();
    indices.push_back(element->newNumber);
  });
  return OVRIdentifier(identifier.getName(), std::move(indices), identifier.getId());
}

// A name that the Datenart lacks is the writer's to refuse.
bool isWritten(const std::string& name, const IMetaDatenartVZApp& meta) {
  if (boost::any_cast<const IMetaContainer*>(meta.getWertParams(KEY_MetaContainer, {name}))) return false;
  const auto* const feld = boost::any_cast<const IMetaFeld*>(meta.getWertParams(KEY_MetaFeld, {name}));
  return !feld || !boost::any_cast<bool>(feld->getWert(KEY_TransientField));
}

}  // namespace

std::optional<OVRDaten::Werte> closeGaps(const OVRDaten& block, const IMetaDatenartVZApp& meta) {
  std::map<std::string_view, bool> written;
  Element root;
  for (const auto& [identifier, wert] : block.getWerte()) {
    const auto [name, first] = written.try_emplace(identifier.getName());
    // Asked once per name, as the occurrences of a field share the answer.
    if (first) name->second = isWritten(identifier.getName(), meta);
    if (name->second) add(root, identifier);
  }
  // Only changed numbers count here: omitted values that leave no gap also end in nullopt.
  if (!renumber(root)) return std::nullopt;

  OVRDaten::Werte werte;
  for (const auto& [identifier, wert] : block.getWerte()) {
    if (written.at(identifier.getName())) werte.insert(getNewAddress(root, identifier), wert);
  }
  return werte;
}

}  // namespace zolt::ovr2
