/*
 * Answers the questions of a validation run by looking up a name in the model of a Datenart and
 * passing on what the field, container or descriptor found there says. The searches treat an
 * unknown name differently: some questions throw std::invalid_argument, others answer with false,
 * null, zero or an empty set. The only state kept here besides the model is the character ranges
 * and the trie, which are set from outside and handed back unchanged. The free functions at the
 * end use nothing but the interface, so they work with any implementation of it.
 */
#include "rules/model/validation_meta.h"

#include <boost/any.hpp>
#include <stdexcept>
#include <utility>

#include "rules/base/exceptions.h"
#include "rules/base/meta_keys.h"
#include "rules/formats/string_format.h"
#include "rules/model/meta_datenart.h"

namespace ostralrules_54_0 {
namespace {

// Annotation of a Datenart whose values may hold any character.
constexpr std::string_view kDeactivateLegalCharCheck = "_plenvo.k7.kernel.deactivateLegalCharCheck";

// The cast gives a reference to the string inside the any instead of a copy, so the result lives
// no longer than that value. A value of another type, such as a char pointer, makes the cast throw
// boost::bad_any_cast.
const std::string& textOf(const MetaDatenartVZApp& model, std::string_view key) {
  return boost::any_cast<const std::string&>(model.getWert(key));
}

// The kind "Feld" and the name "X" give "Feld <X> in Regelmenge nicht definiert". Since it does
// not return, callers with a result type may end with this call and need no return statement after
// it.
[[noreturn]] void throwUndefined(const char* kind, std::string_view name) {
  throw std::invalid_argument(std::string(kind) + " <" + std::string(name) +
                              "> in Regelmenge nicht definiert");
}

// Searches with findFeld(), whereas feldByUniqueName() searches with findFeldEindeutig(); the two
// also word their errors differently.
const MetaFeld& requireFeld(const MetaDatenartVZApp& model, std::string_view name) {
  if (const MetaFeld* feld = model.findFeld(name)) return *feld;
  throw std::invalid_argument("The set of fields does not contain <" + std::string(name) + ">.");
}

}  // namespace

// Replaces the earlier ranges instead of adding to them. Only the view is stored, so the array
// behind it has to stay alive as long as the ranges are asked for.
void MetaDataValidierungIntern::setAllowedCharacterRanges(std::span<const CodePointRange> ranges) {
  ranges_ = ranges;
}

void MetaDataValidierungIntern::setLegalCharTrie(LegalCharTrie trie) { trie_ = std::move(trie); }

const std::vector<std::string>& MetaDataValidierungIntern::getUsbIndexFieldNames() const {
  return model_.usbIndexFieldNames();
}

const DateTime& MetaDataValidierungIntern::getReferenceTime() const { return model_.referenceTime(); }

// The texts are read from the model by key through textOf(), the other properties straight from
// the descriptor.
const std::string& MetaDataValidierungIntern::getAnwendung() const { return textOf(model_, KEY_Anwendung); }
const std::string& MetaDataValidierungIntern::getDatenart() const { return textOf(model_, KEY_Datenart); }
bool MetaDataValidierungIntern::isVZbasiert() const { return model_.descriptor().vzBasiert; }
const std::string& MetaDataValidierungIntern::getVZ() const { return textOf(model_, KEY_VZ); }
const std::string& MetaDataValidierungIntern::getAppVersion() const { return textOf(model_, KEY_AppVersion); }
const std::string& MetaDataValidierungIntern::getVersion() const { return textOf(model_, KEY_Version); }
char MetaDataValidierungIntern::getDezimaltrenner() const { return model_.descriptor().dezimaltrenner; }

// A Datenart that is not based on a VZ counts as 2000, and the vz of its descriptor is ignored.
// getVZ() makes no such distinction and returns the stored text in both cases.
std::uint32_t MetaDataValidierungIntern::getVZJahr() const {
  return isVZbasiert() ? model_.descriptor().vz : 2000;
}

// A field takes precedence over a container of the same name. A name that is neither fails in
// container(), so the message speaks of a container even if a field was meant.
const std::string& MetaDataValidierungIntern::getPfadName(std::string_view name) const {
  const MetaFeld* feld = model_.findFeldEindeutig(name);
  return feld ? feld->pfadName() : container(name).pfadName();
}

// A container is answered with its path. Here the message for an unknown name speaks of a field,
// unlike in getPfadName().
const std::string& MetaDataValidierungIntern::getUniqueName(std::string_view name) const {
  if (const MetaFeld* feld = model_.findFeld(name)) return feld->uniqueName();
  if (const MetaContainer* container = model_.findContainerByPath(name)) return container->pfadName();
  throwUndefined("Feld", name);
}

const ModelPlace* MetaDataValidierungIntern::findPlace(std::string_view name) const {
  return model_.findPlace(name);
}

std::size_t MetaDataValidierungIntern::getPlaceCount() const { return model_.placeCount(); }

// The same search as in requireFeld(): a name that is true here is also found by getMetaFeld(),
// isExplicitlyMandatory() and getRequiredMessage().
bool MetaDataValidierungIntern::isFeld(std::string_view name) const { return model_.findFeld(name); }
bool MetaDataValidierungIntern::isContainer(std::string_view path) const {
  return model_.findContainerByPath(path);
}

// Goes through the generic value because the interface type has no maxIndices() to call here; the
// value under this key must be an IndexVector, or the cast throws.
const IndexVector& MetaDataValidierungIntern::getMaxIndices(const IMetaFeld& feld) const {
  return boost::any_cast<const IndexVector&>(feld.getWert(KEY_MaxIndices));
}

const IndexVector& MetaDataValidierungIntern::getMaxIndicesOfFeld(std::string_view uniqueName) const {
  return feldByUniqueName(uniqueName).maxIndices();
}

const IndexVector& MetaDataValidierungIntern::getMaxIndicesOfContainer(std::string_view path) const {
  return container(path).maxIndices();
}

std::int32_t MetaDataValidierungIntern::getValidierung(std::string_view uniqueName) const {
  return feldByUniqueName(uniqueName).number();
}

// The same search as in feldByUniqueName(), so true means that getMaxIndicesOfFeld() and
// getValidierung() find the field as well.
bool MetaDataValidierungIntern::isUniqueName(std::string_view name) const {
  return model_.findFeldEindeutig(name);
}

bool MetaDataValidierungIntern::isNotK7DV() const { return !model_.descriptor().k7dv; }

// Throws for an unknown path, whereas the getChild... methods return an empty set for it.
const std::vector<const IMetaFeld*>& MetaDataValidierungIntern::getIndexFields(std::string_view path) const {
  return container(path).indexFelder();
}

bool MetaDataValidierungIntern::isIndexField(std::string_view uniqueName) const {
  const MetaFeld* feld = model_.findFeldEindeutig(uniqueName);
  return feld && feld->isIndexField();
}

bool MetaDataValidierungIntern::hasIndexFields() const { return model_.hasIndexFields(); }

bool MetaDataValidierungIntern::isExplicitlyMandatory(std::string_view name) const {
  return requireFeld(model_, name).isExplicitlyMandatory();
}

const IMetaFeld& MetaDataValidierungIntern::getMetaFeld(std::string_view name) const {
  return requireFeld(model_, name);
}

// Fields appear under their unique names and containers under their paths, in one sorted set.
// merge() moves the nodes over without copying the strings, and a name present in both sets
// appears once.
std::set<std::string> MetaDataValidierungIntern::getChildNames(std::string_view path) const {
  std::set<std::string> names = getChildFieldNames(path);
  names.merge(getChildContainerPaths(path));
  return names;
}

std::set<std::string> MetaDataValidierungIntern::getChildContainerPaths(std::string_view path) const {
  std::set<std::string> paths;
  // The local variable hides the member container(), which would throw; an unknown path simply
  // leaves the set empty.
  if (const MetaContainer* container = model_.findContainerByPath(path))
    for (const MetaContainer* child : container->container()) paths.insert(child->pfadName());
  return paths;
}

std::set<std::string> MetaDataValidierungIntern::getChildFieldNames(std::string_view path) const {
  std::set<std::string> names;
  if (const MetaContainer* container = model_.findContainerByPath(path))
    for (const MetaFeld* child : container->felder()) names.insert(child->uniqueName());
  return names;
}

// A field has no value of its own here but takes that of the container directly around it: if that
// one has 5, the field gives 5 too. A name that is neither field nor container gives kNoContext.
std::int32_t MetaDataValidierungIntern::getMaxUSB(std::string_view name) const {
  if (const MetaFeld* feld = model_.findFeldByUniqueName(name)) return feld->container().maxUsb();
  const MetaContainer* container = model_.findContainerByPath(name);
  return container ? container->maxUsb() : index::kNoContext;
}

// Null for an unknown name, which isZahlFormat() and enumerationTableValue() rely on to answer
// without an exception.
const IFormatDefinition* MetaDataValidierungIntern::getFormatDefinition(std::string_view uniqueName) const {
  const MetaFeld* feld = model_.findFeldByUniqueName(uniqueName);
  return feld ? feld->getFormatDefinition() : nullptr;
}

std::uint32_t MetaDataValidierungIntern::getMaxZeile(std::string_view uniqueName) const {
  const MetaFeld* feld = model_.findFeldByUniqueName(uniqueName);
  return feld ? feld->maxZeile() : 0;
}

std::string MetaDataValidierungIntern::getRequiredMessage(std::string_view name) const {
  return requireFeld(model_, name).requiredMessage();
}

// Only whether the model returns anything for the annotation counts; the content of the result is
// not looked at.
bool MetaDataValidierungIntern::isLegalCharCheckDeactivated() const {
  return !model_.getWertParams(KEY_Annotation, {std::string(kDeactivateLegalCharCheck)}).empty();
}

const MetaFeld& MetaDataValidierungIntern::feldByUniqueName(std::string_view uniqueName) const {
  if (const MetaFeld* feld = model_.findFeldEindeutig(uniqueName)) return *feld;
  throwUndefined("Feld", uniqueName);
}

const MetaContainer& MetaDataValidierungIntern::container(std::string_view path) const {
  if (const MetaContainer* container = model_.findContainerByPath(path)) return *container;
  throwUndefined("Container", path);
}

bool isZahlFormat(std::string_view uniqueName, const IMetaDataValidierung& meta) {
  const IFormatDefinition* format = meta.getFormatDefinition(uniqueName);
  return format && format->getFormatTyp() == FormatTyp::Zahl;
}

std::string_view enumerationTableValue(const IMetaDataValidierung& meta, std::string_view uniqueName,
                                       std::string_view wert, std::string_view spalte) {
  // A dynamic_cast of null is null, so an unknown name and a format that is not a string format
  // both end in the empty view.
  const auto* format = dynamic_cast<const FormatDefinitionString*>(meta.getFormatDefinition(uniqueName));
  return format ? format->getTabellenwert(wert, spalte) : std::string_view();
}

// With maximum indices {1, 99}, level 1 gives 99 and level 2 throws, because at() checks the
// bound.
Index maxIndexOfFeldLayer(std::string_view uniqueName, std::size_t level, const IMetaDataValidierung& meta) {
  return meta.getMaxIndicesOfFeld(uniqueName).at(level);
}

// The three texts are fetched before the throw; if one of these calls fails, its exception leaves
// here instead.
void throwValidatorException(const std::string& message, const IMetaDataValidierung& meta) {
  throw ValidatorException(meta.getAnwendung(), meta.getAppVersion(), meta.getDatenart(), message);
}

}  // namespace ostralrules_54_0
