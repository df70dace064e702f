/*
 * Keeps attribute values of any type beside a borrowed set of declared keys, so that a read can
 * tell an unset attribute from an unknown one. The free functions turn annotation records,
 * parameters and paths into the maps and names that entities use.
 */
#include "rules/model/meta_entity.h"

#include <utility>

namespace ostralrules_54_0 {

SchluesselNichtDefiniertException::SchluesselNichtDefiniertException(std::string_view key)
    : std::runtime_error("Unbekannter Schluessel '" + std::string(key) +
                         "' beim Zugriff auf die Metadatenschnittstelle."),
      key_(key) {}

const std::string& MetaEntity::getName() const {
  static const std::string name = "MetaEntity";
  return name;
}

const boost::any& MetaEntity::getWert(std::string_view key) const {
  static const boost::any keiner;
  // A declared key without a value yields the one shared empty any, so the returned reference
  // stays valid.
  if (const auto wert = werte_.find(key); wert != werte_.end()) return wert->second;
  if (!keys_.contains(key)) throw SchluesselNichtDefiniertException(key);
  return keiner;
}

void MetaEntity::setWert(std::string_view key, boost::any wert) {
  const auto declared = keys_.find(key);
  if (declared == keys_.end()) throw SchluesselNichtDefiniertException(key);
  // The map needs a std::string, so the declared one serves as its key; a second call replaces the
  // value.
  werte_.insert_or_assign(*declared, std::move(wert));
}

boost::any MetaEntity::getAnnotationWert(std::string_view key,
                                         const std::vector<boost::any>& parameter) const {
  // Comes before the lookup, so a wrong parameter throws even where no annotations are set.
  const std::string& name = annotationName(parameter);
  const auto* annotations = boost::any_cast<std::map<std::string, std::string>>(&getWert(key));
  if (!annotations) return {};
  const auto annotation = annotations->find(name);
  return annotation == annotations->end() ? boost::any() : boost::any(annotation->second);
}

std::map<std::string, std::string> readAnnotations(std::span<const AnnotationRecord> records) {
  std::map<std::string, std::string> annotations;
  // For a repeated key the last record wins.
  for (const AnnotationRecord& record : records)
    annotations.insert_or_assign(std::string(record.key), std::string(record.value));
  return annotations;
}

const std::string& annotationName(const std::vector<boost::any>& parameter) {
  if (parameter.size() != 1)
    throw std::runtime_error("Anzahl der zusaetzlich zum Schluessel uebergebenen Parameter muss 1 sein");
  if (const auto* name = boost::any_cast<std::string>(&parameter.front())) return *name;
  throw std::runtime_error("Falscher Datentyp fuer Parameter (erwartet: std::string als Annotation key).");
}

// Without a slash, npos + 1 wraps to 0 and the whole path remains: "/a/b" and "b" both give "b".
std::string_view nameOfPath(std::string_view path) { return path.substr(path.rfind('/') + 1); }

}  // namespace ostralrules_54_0
