/*
 * Translates between two spellings of names: ':' and '.' outside, "__co" and "__pt" inside.
 * Identifiers for payload and results are translated through a shared map and go out in the
 * external spelling. The meta data is wrapped once, at construction, in a parallel tree of groups
 * and fields that answer with external names. Lookups by name run the other way: the name is made
 * internal, the wrapped model is asked, and its answer is exchanged for the entity of the parallel
 * tree. The wrappers refer to the caller's objects, which must outlive them.
 */
#include "rules/engine/ebilanz.h"

#include <boost/any.hpp>
#include <stdexcept>
#include <unordered_map>
#include <utility>

#include "rules/base/meta_keys.h"
#include "rules/base/text.h"

namespace ostralrules_54_0 {

namespace {

using ContainerListe = std::vector<const IMetaContainer*>;
using FelderListe = std::vector<const IMetaFeld*>;

// What an entity answers under `key`, as a text in the payload's spelling.
boost::any externalText(const IMetaEntity& entity, std::string_view key) {
  // Throws boost::bad_any_cast if the entity keeps anything but a std::string under `key`.
  return toExternalName(boost::any_cast<const std::string&>(entity.getWert(key)));
}

// Walks the payload and hands out translated identifiers. It owns the inner iterator but only
// refers to the map, which has to outlive it.
class ExternalDatenIterator final : public IDatenIterator {
 public:
  ExternalDatenIterator(std::unique_ptr<IDatenIterator> iterator, EBilanzIdentifierMap& identifiers)
      : iterator_(std::move(iterator)), identifiers_(identifiers) {}

  bool hasNext() const override { return iterator_->hasNext(); }
  void next() override { iterator_->next(); }
  const IIdentifier& getIdentifier() const override {
    return identifiers_.translate(iterator_->getIdentifier());
  }
  std::string getWert() const override { return iterator_->getWert(); }

 private:
  std::unique_ptr<IDatenIterator> iterator_;
  EBilanzIdentifierMap& identifiers_;
};

// A field with its three names in the external spelling. They are converted once and stored,
// because getName() and getWert() return references and need something lasting to refer to.
class ExternalFeld final : public IMetaFeld {
 public:
  explicit ExternalFeld(const IMetaFeld& feld)
      : feld_(feld),
        name_(externalText(feld, KEY_Name)),
        uniqueName_(externalText(feld, KEY_UniqueName)),
        pfadName_(externalText(feld, KEY_PfadName)) {}

  const std::set<std::string, std::less<>>& attributes() const override { return feld_.attributes(); }
  // The cast cannot fail: name_ was filled from the std::string that toExternalName() returned.
  const std::string& getName() const override { return boost::any_cast<const std::string&>(name_); }
  const boost::any& getWert(std::string_view key) const override {
    if (key == KEY_Name) return name_;
    if (key == KEY_UniqueName) return uniqueName_;
    if (key == KEY_PfadName) return pfadName_;
    // Everything else comes from the wrapped field, in whatever spelling it uses.
    return feld_.getWert(key);
  }
  boost::any getWertParams(std::string_view key, const std::vector<boost::any>& parameter) const override {
    return feld_.getWertParams(key, parameter);
  }
  const std::string& getKz(const IndexVector& indices, const std::string& indexWert) const override {
    return feld_.getKz(indices, indexWert);
  }
  const std::pair<std::string, std::string>& getSbKz(const IndexVector& indices,
                                                     const std::string& indexWert) const override {
    return feld_.getSbKz(indices, indexWert);
  }
  std::string convert(const std::string& wert, const DarstellungsInformation* darstellung, bool toDisplayForm,
                      IDefdatenSteuernummer* steuernummern) const override {
    return feld_.convert(wert, darstellung, toDisplayForm, steuernummern);
  }

 private:
  const IMetaFeld& feld_;
  boost::any name_;
  boost::any uniqueName_;
  boost::any pfadName_;
};

// A group with external names and with lists of external members, so that whoever walks down from
// it stays in the parallel tree.
class ExternalContainer final : public IMetaContainer {
 public:
  // The lists hold what this group shows in place of the ones of `container`.
  ExternalContainer(const IMetaContainer& container, ContainerListe containerListe, FelderListe felderListe)
      : container_(container),
        name_(externalText(container, KEY_Name)),
        pfadName_(externalText(container, KEY_PfadName)),
        containerListe_(std::move(containerListe)),
        felderListe_(std::move(felderListe)) {}

  const std::set<std::string, std::less<>>& attributes() const override { return container_.attributes(); }
  const std::string& getName() const override { return boost::any_cast<const std::string&>(name_); }
  const boost::any& getWert(std::string_view key) const override {
    if (key == KEY_Name) return name_;
    if (key == KEY_PfadName) return pfadName_;
    if (key == KEY_ContainerListe) return containerListe_;
    if (key == KEY_FelderListe) return felderListe_;
    const boost::any& wert = container_.getWert(key);
    // Index fields would be handed out untranslated, hence the refusal unless the list is empty.
    // Under this key the value is a pointer to a list, not the list itself; the cast is made only
    // after the key has matched.
    if (key == KEY_IndexFields && !boost::any_cast<const FelderListe*>(wert)->empty()) {
      throw std::runtime_error(
          "Indexfelder werden nicht unterstuetzt wenn die Annotation _Cpp_point_colon_instead_substitute "
          "gesetzt ist.");
    }
    return wert;
  }
  boost::any getWertParams(std::string_view key, const std::vector<boost::any>& parameter) const override {
    return container_.getWertParams(key, parameter);
  }

 private:
  const IMetaContainer& container_;
  boost::any name_;
  boost::any pfadName_;
  boost::any containerListe_;
  boost::any felderListe_;
};

// Null for an entity that the model does not list.
template <class Entities, class Entity>
const Entity* externalOf(const Entities& entities, const Entity* internal) {
  // A null `internal` gives null as well, since no entry has a null key.
  const auto found = entities.find(internal);
  return found == entities.end() ? nullptr : found->second.get();
}

}  // namespace

std::string toInternalName(std::string_view name) {
  // "a:b.c" becomes "a__cob__ptc". A name that is internal already contains neither character and
  // stays as it is.
  return replaceAllCopy(replaceAllCopy(name, ":", "__co"), ".", "__pt");
}

std::string toExternalName(std::string_view name) {
  // Replaces each "__co" and "__pt", wherever it stands in the name. A name without them passes
  // unchanged.
  return replaceAllCopy(replaceAllCopy(name, "__co", ":"), "__pt", ".");
}

// Takes either spelling, since each conversion leaves alone a name that already has the wanted
// form.
EBilanzIdentifier::EBilanzIdentifier(const IIdentifier& identifier)
    : internalName_(toInternalName(identifier.getName())),
      external_(toExternalName(identifier.getName()), identifier.getIndices(), identifier.getId()) {}

const EBilanzIdentifier& EBilanzIdentifierMap::translate(const IIdentifier& identifier) {
  // An identifier translated earlier is returned itself, without a lookup; the reference then
  // lives only as long as the argument.
  if (const auto* translated = dynamic_cast<const EBilanzIdentifier*>(&identifier)) return *translated;
  RtExternalIdentifier external(toExternalName(identifier.getName()), identifier.getIndices(),
                                identifier.getId());
  // The key is the external form, so "a:b" and "a__cob" with equal indices and id share one entry.
  // A new EBilanzIdentifier is built only if there is none yet.
  return identifiers_.try_emplace(std::move(external), identifier).first->second;
}

std::string EBilanzDaten::getWert(const IIdentifier& identifier) const {
  // The rules may ask with internal names; the payload is asked with the external one.
  return daten_.getWert(identifiers_.translate(identifier).external());
}

std::string EBilanzDaten::getFeldPfad(const IIdentifier& identifier) const {
  return daten_.getFeldPfad(identifiers_.translate(identifier).external());
}

std::unique_ptr<IDatenIterator> EBilanzDaten::createIterator() const {
  return std::make_unique<ExternalDatenIterator>(daten_.createIterator(), identifiers_);
}

void EBilanzDaten::addWert(const IIdentifier&, std::string) {
  // The payload can only be read through this wrapper.
  throw std::runtime_error("EBilanzDaten::addWert(): not allowed");
}

void EBilanzErgebnis::addInfo(const std::string& regel, const std::string& fehlerSchluessel,
                              const IIdentifier& identifier, const std::string& text) {
  // Only the identifier is translated; rule, error key and text go on as they are.
  ergebnis_.addInfo(regel, fehlerSchluessel, identifiers_.translate(identifier).external(), text);
}

void EBilanzErgebnis::addHinweis(const std::string& regel, const std::string& fehlerSchluessel,
                                 const IIdentifier& identifier, const std::string& text) {
  ergebnis_.addHinweis(regel, fehlerSchluessel, identifiers_.translate(identifier).external(), text);
}

void EBilanzErgebnis::addFehler(const std::string& regel, const std::string& fehlerSchluessel,
                                const IIdentifier& identifier, const std::string& text) {
  ergebnis_.addFehler(regel, fehlerSchluessel, identifiers_.translate(identifier).external(), text);
}

// The parallel tree. The maps own the wrappers and find them by the entity they wrap, while the
// lists inside the tree hold plain pointers to them.
struct EBilanzMetaDatenartVZApp::Entities {
  explicit Entities(const IMetaDatenartVZApp& meta) : topLevel(translateContainer(meta)) {}

  // The groups directly below a group or the Datenart, made with all that is in them.
  ContainerListe translateContainer(const IMetaEntity& parent) {
    ContainerListe translated;
    for (const auto* inner : boost::any_cast<const ContainerListe&>(parent.getWert(KEY_ContainerListe))) {
      // The recursion builds the inner groups first, because a wrapper gets its finished lists on
      // construction. It ends at groups whose own list is empty.
      auto external =
          std::make_unique<ExternalContainer>(*inner, translateContainer(*inner), translateFelder(*inner));
      // The pointer is taken before the move. It stays valid, as moving a unique_ptr does not move
      // the object.
      translated.push_back(external.get());
      container.emplace(inner, std::move(external));
    }
    return translated;
  }

  FelderListe translateFelder(const IMetaContainer& parent) {
    FelderListe translated;
    for (const auto* feld : boost::any_cast<const FelderListe&>(parent.getWert(KEY_FelderListe))) {
      auto external = std::make_unique<ExternalFeld>(*feld);
      translated.push_back(external.get());
      felder.emplace(feld, std::move(external));
    }
    return translated;
  }

  std::unordered_map<const IMetaContainer*, std::unique_ptr<const IMetaContainer>> container;
  std::unordered_map<const IMetaFeld*, std::unique_ptr<const IMetaFeld>> felder;
  // Has to be declared behind the two maps: its initialiser runs translateContainer(), which fills
  // them, so they must exist by then.
  boost::any topLevel;
};

EBilanzMetaDatenartVZApp::EBilanzMetaDatenartVZApp(const IMetaDatenartVZApp& meta)
    : meta_(meta), entities_(std::make_unique<const Entities>(meta)) {}

// Defined here because deleting Entities through the unique_ptr needs the complete type.
EBilanzMetaDatenartVZApp::~EBilanzMetaDatenartVZApp() = default;

const boost::any& EBilanzMetaDatenartVZApp::getWert(std::string_view key) const {
  return key == KEY_ContainerListe ? entities_->topLevel : meta_.getWert(key);
}

boost::any EBilanzMetaDatenartVZApp::getWertParams(std::string_view key,
                                                   const std::vector<boost::any>& parameter) const {
  // Only these three look up an entity by name; other questions go through unchanged.
  if (key != KEY_MetaFeld && key != KEY_MetaFeldUnique && key != KEY_MetaContainer) {
    return meta_.getWertParams(key, parameter);
  }
  if (parameter.size() != 1) throw std::runtime_error("Anzahl der Parameter muss 1 sein");
  std::vector<boost::any> internal = parameter;
  // Changes the copy, not the caller's parameter. The pointer form of any_cast yields null instead
  // of throwing, so a parameter that is not a std::string goes on as it is.
  if (auto* name = boost::any_cast<std::string>(&internal.front())) *name = toInternalName(*name);
  const boost::any wert = meta_.getWertParams(key, internal);
  if (key == KEY_MetaContainer) {
    // The answer keeps the type const IMetaContainer*, so callers cast it as they would the
    // model's own. If nothing was found, it holds a null pointer and is not an empty any.
    return externalOf(entities_->container, boost::any_cast<const IMetaContainer*>(wert));
  }
  return externalOf(entities_->felder, boost::any_cast<const IMetaFeld*>(wert));
}

}  // namespace ostralrules_54_0
