/*
 * Writes a data store as payload XML, guided by the model. An outline first turns the model's
 * groups and fields into elements with their ancestors and their place on the form. The values are
 * then looked up in it, sorted into form order and checked for gaps. Finally they are written one
 * after the other, closing and opening just the groups in which neighbours differ. The check, the
 * split between root and Anhaenge and the writing all need the sorted order.
 */
#include "rules/model/oxml_writer.h"

#include <algorithm>
#include <boost/any.hpp>
#include <span>
#include <stdexcept>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "rules/base/meta_interfaces.h"
#include "rules/base/meta_keys.h"

namespace ostralrules_54_0 {
namespace {

// Gives an empty text when the value is not a string, as the pointer form of any_cast returns null
// instead of throwing. The reference leads into the entity, so views made from it last as long as
// the entity keeps that value.
const std::string& text(const IMetaEntity& entity, std::string_view key) {
  static const std::string none;
  const auto* wert = boost::any_cast<std::string>(&entity.getWert(key));
  return wert ? *wert : none;
}

// Goes over the source once, so the ampersands that it writes itself are not escaped again.
void appendEscaped(std::string& xml, std::string_view text) {
  for (const char c : text) {
    switch (c) {
      case '&':
        xml += "&amp;";
        break;
      case '"':
        xml += "&quot;";
        break;
      case '\'':
        xml += "&apos;";
        break;
      case '<':
        xml += "&lt;";
        break;
      case '>':
        xml += "&gt;";
        break;
      default:
        xml += c;
    }
  }
}

std::string attribute(std::string_view name, std::string_view value) {
  std::string xml = " ";
  xml += name;
  xml += "=\"";
  appendEscaped(xml, value);
  return xml += '"';
}

std::string attributeUnlessEmpty(std::string_view name, std::string_view value) {
  return value.empty() ? "" : attribute(name, value);
}

// A group or field of the Datenart as an XML element.
struct Element {
  // Like the name, a view of text that the model holds, so the model must outlive the outline.
  std::string_view path;
  std::string_view name;   // empty: only its content is written
  std::string attributes;  // as they stand in the start tag
  std::size_t position;    // in the order of the form, the fields of a group before its groups
  // True for fields that are not transient. Values stored under other modelled paths are skipped
  // when collecting.
  bool hasWert = false;
  std::vector<const Element*> levels;  // from the top level down to the element itself
};

// All elements that a payload of the Datenart may hold.
class Outline {
 public:
  Outline(const IMetaDatenartVZApp& meta, const std::string& rootAttributes);

  // Null for a path that the model does not have.
  const Element* find(const std::string& path) const {
    const auto found = elements_.find(path);
    return found == elements_.end() ? nullptr : &found->second;
  }

 private:
  Element& add(const IMetaEntity& entity, const Element* parent);
  Element& addGroup(const IMetaContainer& group, const Element* parent);
  void addAnhaenge(const IMetaDatenartVZApp& meta, const IMetaContainer& group);

  // Elements point at each other through their levels. That holds while the map grows, because its
  // nodes stay in place, but a copied Outline would still point into the first map.
  std::unordered_map<std::string_view, Element> elements_;
};

constexpr std::string_view kAnhaenge = "/Anhaenge";

using Groups = std::vector<const IMetaContainer*>;
using Fields = std::vector<const IMetaFeld*>;

Outline::Outline(const IMetaDatenartVZApp& meta, const std::string& rootAttributes) {
  const bool rootIsGroup = boost::any_cast<bool>(meta.getWert(KEY_oXMLRootGroupLevelAsRoot));
  const IMetaContainer* anhaenge = nullptr;
  for (const IMetaContainer* group : boost::any_cast<const Groups&>(meta.getWert(KEY_ContainerListe))) {
    // Held back until all other groups are in, which gives it the highest positions and sorts its
    // values to the end. write() relies on this to split them off.
    if (text(*group, KEY_PfadName) == kAnhaenge) {
      anhaenge = group;
      continue;
    }
    Element& element = addGroup(*group, nullptr);
    // The top group is the root element itself here, so it carries the root's name and attributes.
    if (rootIsGroup) {
      element.name = text(meta, KEY_oXMLRootElementName);
      element.attributes = rootAttributes;
    }
  }
  if (anhaenge) addAnhaenge(meta, *anhaenge);
}

Element& Outline::add(const IMetaEntity& entity, const Element* parent) {
  const std::string_view path = text(entity, KEY_PfadName);
  Element& element = elements_[path];
  element.path = path;
  element.name = path.substr(path.rfind('/') + 1);
  // The size after insertion, so positions run from 1 in the order in which elements are added.
  element.position = elements_.size();
  if (parent) element.levels = parent->levels;
  // The element itself comes last, which makes the number of levels equal to the number of indices
  // a value needs.
  element.levels.push_back(&element);
  return element;
}

Element& Outline::addGroup(const IMetaContainer& group, const Element* parent) {
  Element& element = add(group, parent);
  // Fields are added before the child groups, and this order becomes the order in the XML.
  for (const IMetaFeld* feld : boost::any_cast<const Fields&>(group.getWert(KEY_FelderListe))) {
    add(*feld, &element).hasWert = !boost::any_cast<bool>(feld->getWert(KEY_TransientField));
  }
  for (const IMetaContainer* child : boost::any_cast<const Groups&>(group.getWert(KEY_ContainerListe))) {
    addGroup(*child, &element);
  }
  return element;
}

// They follow the root element. Since schema specification 2.0 the group stands in a part of the same name,
// which is no element.
void Outline::addAnhaenge(const IMetaDatenartVZApp& meta, const IMetaContainer& group) {
  const std::string& specification = text(meta, KEY_oXMLSchemaSpecificationVersion);
  const bool ownSchema = !specification.empty() && specification != "1.8";
  Element* element = &addGroup(group, nullptr);
  const auto inner = elements_.find("/Anhaenge/Anhaenge");
  if (ownSchema && inner != elements_.end()) {
    // Without a name the outer group writes no tags, so its path keeps two levels while the XML
    // shows one. The attributes then go to the inner group. The reader adds the same level when it
    // reads such a payload.
    element->name = {};
    element = &inner->second;
  }
  element->attributes =
      attributeUnlessEmpty("xmlns", text(meta, ownSchema ? KEY_AnhaengeNamespace : KEY_DVLNamespace)) +
      attribute("version", text(meta, KEY_AnhaengeVersion));
}

// One value of the payload.
struct Entry {
  // Points into the Outline, which has to outlive the entries.
  const Element* feld;
  IndexVector indices;  // one for each level of the field
  std::string attributes;
  std::string wert;
};

std::vector<Entry> collect(const IDaten& daten, const IRabeDaten* rabeDaten, const Outline& outline) {
  std::vector<Entry> entries;
  for (const auto position = daten.createIterator(); position->hasNext(); position->next()) {
    const IIdentifier& identifier = position->getIdentifier();
    const Element* element = outline.find(identifier.getName());
    if (!element) {
      throw std::invalid_argument("The field identifier '" + identifier.getName() +
                                  "' is not modelled in the meta data.");
    }
    // Comes before the index check, so groups and transient fields are passed over whatever their
    // indices.
    if (!element->hasWert) continue;
    // Comparing and writing use one position for both levels and indices, so the two must be
    // equally long.
    if (identifier.getIndices().size() != element->levels.size()) {
      throw std::invalid_argument("The field identifier '" + identifier.getName() +
                                  "' must have one index for each level.");
    }
    entries.push_back({element, identifier.getIndices(), "", position->getWert()});
    if (rabeDaten) {
      entries.back().attributes = attributeUnlessEmpty("referenzId", rabeDaten->getReferenzId(identifier));
    }
  }
  return entries;
}

// Number of levels, from the top, on which both values stand in the same element.
std::size_t sharedLevels(const Entry& a, const Entry& b) {
  const std::size_t end = std::min(a.indices.size(), b.indices.size());
  // For /R/G/X with [1,1,1] and /R/G/Y with [1,2,1] the result is 1: both are in the same R, but
  // in different occurrences of G.
  std::size_t i = 0;
  while (i < end && a.feld->levels[i] == b.feld->levels[i] && a.indices[i] == b.indices[i]) ++i;
  return i;
}

bool comesBefore(const Entry& a, const Entry& b) {
  const std::size_t i = sharedLevels(a, b);
  // Happens for the same field with the same indices. Neither comes first then, as std::sort
  // demands for equal entries.
  if (i == std::min(a.indices.size(), b.indices.size())) return false;
  const std::size_t positionA = a.feld->levels[i]->position;
  const std::size_t positionB = b.feld->levels[i]->position;
  // The element decides before the index, so all occurrences of one group come together even if
  // the store mixes them with another group.
  return positionA != positionB ? positionA < positionB : a.indices[i] < b.indices[i];
}

// The occurrences of each element are numbered from 1 on. `entries`: sorted, and in the same elements above
// `level`. Of several gaps the innermost is named, among neighbours that whose path comes first.
void requireNoGaps(std::span<const Entry> entries, std::size_t level) {
  const Element* gap = nullptr;
  const Entry* previous = nullptr;
  while (!entries.empty()) {
    const Entry& first = entries.front();
    const Element* const element = first.feld->levels[level];
    const auto end = std::ranges::find_if(entries, [&](const Entry& entry) {
      return entry.feld->levels[level] != element || entry.indices[level] != first.indices[level];
    });
    // The run of entries in one occurrence at this level; they lie together because of the
    // sorting.
    const auto within = entries.first(end - entries.begin());
    // Goes down before anything is thrown for this level, which is why an inner gap is named
    // first.
    if (element != first.feld) requireNoGaps(within, level + 1);
    const bool repeats = previous && previous->feld->levels[level] == element;
    // Numbering starts at 1 for a new element and goes on by one for a repeated one: 1, 2, 4 fails
    // at 4, where 3 is expected.
    const bool isNext = first.indices[level] == (repeats ? previous->indices[level] + 1 : 1);
    // Two values at the same address are refused as well, under the same message.
    const bool isTaken = element == first.feld && within.size() > 1;
    if ((!isNext || isTaken) && (!gap || element->path < gap->path)) gap = element;
    previous = &first;
    entries = entries.subspan(within.size());
  }
  if (gap) throw std::invalid_argument("The given data contains gaps (see " + std::string(gap->path) + ").");
}

void appendStartTag(std::string& xml, const Element& element, std::string_view attributes) {
  // The outer part of Anhaenge has no name and leaves no trace in the XML.
  if (element.name.empty()) return;
  xml += '<';
  xml += element.name;
  xml += attributes;
  xml += '>';
}

void appendEndTag(std::string& xml, const Element& element) {
  if (element.name.empty()) return;
  xml += "</";
  xml += element.name;
  xml += '>';
}

// Ends the groups around a value, but for the outermost `open` ones.
void closeGroups(std::string& xml, const Entry& entry, std::size_t open) {
  // The last level is the field, whose own end tag is already written. With three levels and one
  // to stay open, just the second is closed.
  for (std::size_t i = entry.feld->levels.size() - 1; i > open; --i) {
    appendEndTag(xml, *entry.feld->levels[i - 1]);
  }
}

void appendEntries(std::string& xml, std::span<const Entry> entries, bool escapeValues) {
  const Entry* previous = nullptr;
  for (const Entry& entry : entries) {
    // Never counts the field itself, since requireNoGaps() has refused two values at one address.
    const std::size_t shared = previous ? sharedLevels(*previous, entry) : 0;
    if (previous) closeGroups(xml, *previous, shared);
    const std::vector<const Element*>& levels = entry.feld->levels;
    // Stops before the last level, because the field's tag takes the attributes of the entry, not
    // those of the outline.
    for (std::size_t i = shared; i + 1 < levels.size(); ++i) {
      appendStartTag(xml, *levels[i], levels[i]->attributes);
    }
    appendStartTag(xml, *entry.feld, entry.attributes);
    if (escapeValues) {
      appendEscaped(xml, entry.wert);
    } else {
      // Goes in unchanged, so the value must already be valid XML content.
      xml += entry.wert;
    }
    appendEndTag(xml, *entry.feld);
    previous = &entry;
  }
  if (previous) closeGroups(xml, *previous, 0);
}

}  // namespace

OXMLWriter::OXMLWriter(const IMetaDatenartVZApp& meta) : meta_(meta) {
  if (!boost::any_cast<bool>(meta.getWert(KEY_K7DV))) {
    throw std::invalid_argument("The given IMetaDatenartVZApp must not correspond to an H model.");
  }
}

std::string OXMLWriter::write(const IDaten& daten, const std::map<std::string, std::string>& zusatzDaten,
                              const IRabeDaten* rabeDaten, const XMLWriterModus& modus) const {
  if (!zusatzDaten.empty()) {
    throw std::invalid_argument("The parameter 'zusatzDaten' must be empty or null.");
  }
  if (!modus.vorsatz.empty()) {
    throw std::invalid_argument("The parameter 'vorsatz' inside the parameter 'parameter' must be empty.");
  }
  // Without this annotation in the model, neither the ids at the root nor the references at the
  // fields are written.
  if (meta_.getWertParams(KEY_Annotation, {std::string("RABE_DV")}).empty()) rabeDaten = nullptr;

  std::string attributes = attributeUnlessEmpty("xmlns", text(meta_, KEY_DVLNamespace)) +
                           attribute("version", text(meta_, KEY_AppVersion));
  if (rabeDaten) {
    attributes += attributeUnlessEmpty("rabeId", rabeDaten->getRabeId()) +
                  attributeUnlessEmpty("verifikationsId", rabeDaten->getVerifikationsId());
  }
  const Outline outline(meta_, attributes);
  std::vector<Entry> entries = collect(daten, rabeDaten, outline);
  // Has to precede the gap check, which compares neighbours only.
  std::sort(entries.begin(), entries.end(), comesBefore);
  requireNoGaps(entries, 0);
  const auto anhaenge = std::partition_point(entries.begin(), entries.end(), [](const Entry& entry) {
    return entry.feld->levels.front()->path != kAnhaenge;
  });

  std::string xml;
  const bool rootIsGroup = boost::any_cast<bool>(meta_.getWert(KEY_oXMLRootGroupLevelAsRoot));
  // A root that is also a group gets its tags from its first value. If no value lies outside
  // Anhaenge, nothing would write it, so an empty root is added here.
  const bool addRoot = !rootIsGroup || anhaenge == entries.begin();
  const std::string& root = text(meta_, KEY_oXMLRootElementName);
  if (addRoot) xml += "<" + root + attributes + ">";
  appendEntries(xml, {entries.begin(), anhaenge}, modus.escapeValues);
  if (addRoot) xml += "</" + root + ">";
  // Follows the root's end tag, so Anhaenge stands beside the root and not in it.
  appendEntries(xml, {anhaenge, entries.end()}, modus.escapeValues);
  return xml;
}

}  // namespace ostralrules_54_0
