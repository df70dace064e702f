/*
 * Renumbers the occurrences of groups that have a key field, so that their numbers follow the
 * order of the keys, and then sets the IDs of the context fields. collect walks the metadata and
 * fills an Outline with the groups and the context fields. Each group then gets its default keys
 * and its new numbers, outer groups first. Values and ReferenzIds are moved together by readdress,
 * so that both keep pointing at the same address. The context IDs come last, because they are read
 * from the final numbers and keys.
 */
#include "zoltovr2/print/group_order.h"

#include <algorithm>
#include <boost/any.hpp>
#include <deque>
#include <map>
#include <set>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "rules/base/meta_interfaces.h"
#include "rules/base/meta_keys.h"
#include "rules/base/paths.h"
#include "util/number_text.h"

namespace zolt::ovr2 {
namespace {

using namespace ostralrules_54_0;

using Werte = OVRDaten::Werte;
using Occurrence = IndexVector;  // of a group: one number for each level of its path

// Throws boost::bad_any_cast when the entry holds something other than a string.
const std::string& getText(const IMetaFeld& feld, std::string_view key) {
  return boost::any_cast<const std::string&>(feld.getWert(key));
}

// A group whose occurrences have a key.
class IndexedGroup {
 public:
  // The key is a field of the group itself.
  explicit IndexedGroup(const IMetaFeld& schluessel)
      : schluessel_(&schluessel),
        schluesselPfad_(getText(schluessel, KEY_PfadName)),
        pfad_(parentPath(schluesselPfad_)),
        levels_(countSlashes(pfad_)) {}

  const IMetaFeld& schluessel() const { return *schluessel_; }
  const std::string& schluesselPfad() const { return schluesselPfad_; }
  const std::string& pfad() const { return pfad_; }

  // Cuts the indices down to the levels of the group: with two levels, {2, 3, 1} belongs to the
  // occurrence {2, 3}. An identifier with fewer indices than levels doesn't lie in the group and
  // throws.
  Occurrence getOccurrence(const IIdentifier& within) const {
    const IndexVector& indices = within.getIndices();
    if (indices.size() < levels_) throw std::out_of_range("invalid vector subscript");
    return Occurrence(indices.begin(), indices.begin() + static_cast<std::ptrdiff_t>(levels_));
  }
  // The key lies one level below its group and is taken to occur once in it, hence the 1: the key
  // of {2, 3} is at {2, 3, 1}.
  OVRIdentifier getSchluessel(Occurrence occurrence) const {
    occurrence.push_back(1);
    return OVRIdentifier(schluesselPfad_, std::move(occurrence));
  }

 private:
  // Borrowed from the metadata, which must outlive the group. The members below are each computed
  // from the one before, so their order of declaration must stay.
  const IMetaFeld* schluessel_;
  std::string schluesselPfad_;
  std::string pfad_;
  std::size_t levels_;
};

// A field whose identifiers carry the number of a context (USB): the key of the group around it, or without
// one the occurrence at a certain level.
struct ContextField {
  std::string pfad;
  // Counts from 0 into the indices of the identifier; used when there is no key or an empty one.
  std::size_t level;
  const IndexedGroup* group;  // may be null
};

struct Outline {
  // Has to be a deque: collect and the contextFields keep pointers to its elements, and these stay
  // valid when more are appended. A vector would move them.
  std::deque<IndexedGroup> groups;  // each before those within it
  std::vector<ContextField> contextFields;
};

void collect(const IMetaEntity& parent, const IndexedGroup* outerGroup, Outline& outline) {
  using Container = std::vector<const IMetaContainer*>;
  using Felder = std::vector<const IMetaFeld*>;
  for (const IMetaContainer* container :
       boost::any_cast<const Container&>(parent.getWert(KEY_ContainerListe))) {
    // A container without a key of its own passes on the group around it, so a context field
    // deeper down still finds the nearest key.
    const IndexedGroup* group = outerGroup;
    const auto* const schluessel = boost::any_cast<const Felder*>(container->getWert(KEY_IndexFields));
    // The first index field alone serves as the key. The group is appended before the recursion
    // below, which puts it ahead of those within it.
    if (!schluessel->empty()) group = &outline.groups.emplace_back(*schluessel->front());
    for (const IMetaFeld* feld : boost::any_cast<const Felder&>(container->getWert(KEY_FelderListe))) {
      // A negative level marks a field that carries no context number.
      const auto level = boost::any_cast<std::int32_t>(feld->getWert(KEY_HierarchyLevel4UsbMapping));
      if (level >= 0)
        outline.contextFields.push_back(
            {getText(*feld, KEY_PfadName), static_cast<std::size_t>(level), group});
    }
    collect(*container, group, outline);
  }
}

// A bare comparison of beginnings isn't enough: "/A/Bc" starts with "/A/B" but isn't within it,
// while "/A/B" and "/A/B/C" are.
bool isWithin(std::string_view name, std::string_view pfad) {
  return name.starts_with(pfad) && (name.size() == pfad.size() || name[pfad.size()] == '/');
}

// Calls visit(identifier, wert) for the values of a field, or for all that a group holds.
template <class Visit>
void forEachWithin(const Werte& werte, const std::string& pfad, const Visit& visit) {
  // Relies on the values being sorted by name, so that all with this beginning lie together.
  // Neighbours such as "/A/Bc" are passed over and don't end the loop. The callers gather what
  // they need here and change the values afterwards.
  for (auto entry = werte.firstFrom(pfad);
       entry != werte.end() && entry.identifier().getName().starts_with(pfad); ++entry) {
    if (isWithin(entry.identifier().getName(), pfad)) visit(entry.identifier(), entry.wert());
  }
}

// Moves the values, and their ReferenzIds, to the addresses that `toNew` makes of the old ones. These must
// differ from each other.
template <class ToNew>
void readdress(OVRDaten& block, const std::string& pfad, const ToNew& toNew) {
  // The new IDs go into a cleared copy while the old ones are read from the block. Moved in place,
  // two occurrences that swap their numbers would overwrite each other. `toNew` is called for
  // ReferenzIds and for values, so it must give the same address both times.
  OVRRabeDaten rabeDaten = block.getRabeDaten();
  rabeDaten.clearReferenzIds();
  for (const auto old = block.getRabeDaten().createIterator(); old->hasNext(); old->next()) {
    const IIdentifier& identifier = old->getIdentifier();
    rabeDaten.setReferenzId(
        isWithin(identifier.getName(), pfad) ? toNew(identifier) : RtExternalIdentifier(identifier),
        old->getReferenzId());
  }
  block.setRabeDaten(std::move(rabeDaten));

  // Names are gathered first, since the values mustn't change under the loop that reads them.
  std::set<std::string> names;
  forEachWithin(block.getWerte(), pfad, [&](const IIdentifier& identifier, const std::string&) {
    names.insert(identifier.getName());
  });
  for (const std::string& name : names) block.getWerte().readdress(name, toNew);
}

void addDefaultKeys(OVRDaten& block, const IndexedGroup& group) {
  // The pointer form of any_cast gives null for another type instead of throwing; the group then
  // has no default key.
  const auto* const sWert = boost::any_cast<std::string>(&group.schluessel().getWert(KEY_SValue));
  if (!sWert || sWert->empty()) return;
  // Many values share one occurrence; the set leaves one entry for each.
  std::set<Occurrence> occurrences;
  forEachWithin(block.getWerte(), group.pfad(), [&](const IIdentifier& identifier, const std::string&) {
    if (identifier.getName() == group.pfad()) return;  // an empty group stays empty
    occurrences.insert(group.getOccurrence(identifier));
  });
  for (const Occurrence& occurrence : occurrences) {
    block.insertWert(group.getSchluessel(occurrence), *sWert);
  }
}

// The keys in their order; those of a block as often as they occur.
std::vector<std::string> getKeys(const IndexedGroup& group, const Werte& werte) {
  // An enumeration brings its order from the metadata, including keys that the block doesn't use.
  // Numbers are sorted by value, "9" before "10"; other types as text, "10" before "9".
  const std::string& typ = getText(group.schluessel(), KEY_Feldtyp);
  if (typ == feldtyp::Enumeration)
    return boost::any_cast<std::vector<std::string>>(group.schluessel().getWert(KEY_EnumerationWerte));
  std::vector<std::string> keys;
  forEachWithin(werte, group.schluesselPfad(),
                [&](const IIdentifier&, const std::string& wert) { keys.push_back(wert); });
  if (typ == feldtyp::Zahl) {
    std::ranges::stable_sort(keys, {}, [](const std::string& key) { return util::lexicalCastLong(key); });
  } else {
    std::ranges::sort(keys);
  }
  return keys;
}

// The last number of each occurrence, from the one that it has to the one that it gets.
using Numbers = std::map<Occurrence, Index>;

Numbers numberByKey(OVRDaten& block, const IndexedGroup& group) {
  const std::vector<std::string> keys = getKeys(group, block.getWerte());
  std::map<std::string_view, Index> positions;
  Index end = 1;
  // `end` grows for a repeated key too, which leaves room for its other occurrences: A, A, B gives
  // A the 1, B the 3, and `end` becomes 4. The map holds views into `keys`, which must stay
  // unchanged while it is in use.
  for (const std::string& key : keys) positions.try_emplace(key, end++);

  Numbers numbers;
  forEachWithin(block.getWerte(), group.pfad(), [&](const IIdentifier& identifier, const std::string&) {
    numbers.try_emplace(group.getOccurrence(identifier));
  });

  std::set<Occurrence> taken;
  std::vector<std::pair<Occurrence, Index*>> waiting;
  for (auto& [occurrence, number] : numbers) {
    const auto position = positions.find(block.getWert(group.getSchluessel(occurrence)));
    // A key that isn't in the list goes behind all known ones.
    number = position == positions.end() ? end : position->second;
    Occurrence wanted = occurrence;
    wanted.back() = number;
    // The first occurrence, in the old order, gets the number of its key; later ones with the same
    // wish have to wait. The pointer stays valid because entries of a std::map don't move.
    if (!taken.insert(wanted).second) waiting.emplace_back(std::move(wanted), &number);
  }

  std::ranges::stable_sort(waiting, {}, &std::pair<Occurrence, Index*>::first);
  Occurrence next;
  for (const auto& [wanted, number] : waiting) {
    // The wishes come in ascending order and `next` only grows, so no number is given out twice
    // although it isn't added to `taken`. Example: with A as 1 and B as 2, the occurrences A, A, B
    // leave the second A waiting at 1; 2 is taken, so it gets 3. A new outer occurrence starts
    // again from its own wish.
    next = std::max(next, wanted);
    do {
      ++next.back();
    } while (taken.contains(next));
    *number = next.back();
  }
  return numbers;
}

void renumber(OVRDaten& block, const IndexedGroup& group) {
  const Numbers numbers = numberByKey(block, group);
  const auto stays = [](const auto& entry) { return entry.first.back() == entry.second; };
  // Spares the moving when every occurrence already has its number.
  if (std::ranges::all_of(numbers, stays)) return;
  readdress(block, group.pfad(), [&](const IIdentifier& identifier) {
    const auto number = numbers.find(group.getOccurrence(identifier));
    IndexVector indices = identifier.getIndices();
    // Changes the index at the level of the group and leaves those above and below alone. A
    // ReferenzId may belong to an occurrence that has no value; it isn't in `numbers` and keeps
    // its address.
    if (number != numbers.end()) indices[number->first.size() - 1] = number->second;
    return RtExternalIdentifier(identifier.getName(), std::move(indices), identifier.getId());
  });
}

// Replaces the ID and leaves the indices as they are. The key "7" gives the ID 7; with no group or
// an empty key, the index at the field's level is used, and at() throws when the identifier is too
// short for it.
void setContextIds(OVRDaten& block, const ContextField& feld) {
  readdress(block, feld.pfad, [&](const IIdentifier& identifier) {
    std::string schluessel;
    if (feld.group)
      schluessel = block.getWert(feld.group->getSchluessel(feld.group->getOccurrence(identifier)));
    const IndexVector& indices = identifier.getIndices();
    const Index id = schluessel.empty() ? indices.at(feld.level) : util::lexicalCastInt(schluessel);
    return RtExternalIdentifier(identifier.getName(), indices, id);
  });
}

}  // namespace

void orderIndexedGroups(OVRDaten& block, const IMetaDatenartVZApp& meta) {
  Outline outline;
  collect(meta, nullptr, outline);
  // Without a group that has a key nothing is changed, the context fields included.
  if (outline.groups.empty()) return;
  for (const IndexedGroup& group : outline.groups) {
    // Default keys must be in place before the numbering, so that their occurrences are sorted by
    // them.
    addDefaultKeys(block, group);
    renumber(block, group);
  }
  for (const ContextField& feld : outline.contextFields) setContextIds(block, feld);
}

}  // namespace zolt::ovr2
