// The attributes of a Datenart, a group or a field: values of any type under declared keys.
#pragma once

#include <boost/any.hpp>
#include <functional>
#include <map>
#include <set>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "rules/base/meta_interfaces.h"
#include "rules/model/meta_tables.h"

namespace ostralrules_54_0 {

// "Unbekannter Schluessel '<key>' beim Zugriff auf die Metadatenschnittstelle."
class SchluesselNichtDefiniertException : public std::runtime_error {
 public:
  explicit SchluesselNichtDefiniertException(std::string_view key);
  const std::string& key() const { return key_; }

 private:
  std::string key_;
};

class MetaEntity final : public IMetaEntity {
 public:
  using Keys = std::set<std::string, std::less<>>;

  // The keys are borrowed: all entities of one kind share one set.
  explicit MetaEntity(const Keys& keys) : keys_(keys) {}

  const Keys& attributes() const override { return keys_; }
  const std::string& getName() const override;  // "MetaEntity"; the owners have names of their own
  const boost::any& getWert(std::string_view key) const override;

  // While the model is built. Throws like getWert for an undeclared key.
  void setWert(std::string_view key, boost::any wert);
  // What getWertParams answers for annotations: the text under the one name in `parameter`, or nothing.
  // Throws std::runtime_error unless that is exactly one std::string.
  boost::any getAnnotationWert(std::string_view key, const std::vector<boost::any>& parameter) const;

 private:
  const Keys& keys_;
  std::map<std::string, boost::any, std::less<>> werte_;
};

std::map<std::string, std::string> readAnnotations(std::span<const AnnotationRecord> records);
// The name of an annotation that a question brings along. Throws like getAnnotationWert.
const std::string& annotationName(const std::vector<boost::any>& parameter);

// What an entity is called: the last part of its path.
std::string_view nameOfPath(std::string_view path);

}  // namespace ostralrules_54_0
