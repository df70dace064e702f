// Which occurrence of a repeated group carries which key: the value of the group's key field (index field).
//
// The outer indices of an occurrence are those of the groups around it, without the id. Paths are those of
// groups; a path or name that the model lacks throws as IMetaDataValidierung does.
#pragma once

#include <boost/functional/hash.hpp>
#include <cstddef>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "rules/base/index.h"
#include "rules/model/identifiers.h"

namespace ostralrules_54_0 {

class IMetaDataValidierung;

// Filled while the payload is registered, then asked by the rules of the same run. Number keys are compared
// by value ("01" and "1" are one key), all others as they are written.
class SemanticIndexTable {
 public:
  explicit SemanticIndexTable(const IMetaDataValidierung& meta) : meta_(meta) {}

  // For every identifier of the payload, groups included; fastest name by name. Of two occurrences with one
  // key the later holds it.
  void registerField(const IdentifierView& identifier, std::string_view value);
  // The key fields that the payload leaves out and that have a default value, of groups that occur exactly
  // once; in identifier order. To be called once, after the last registerField: it frees what only that
  // question needs.
  std::vector<RtInternalIdentifier> impliedKeyFields();

  // index::kKeyMissing when no occurrence carries the key.
  Index indexForKey(std::string_view containerPath, const IndexVector& outerIndices,
                    const std::string& key) const;
  // Key and occurrence of every occurrence that carries a key.
  const std::map<std::string, Index>& keysUnder(std::string_view containerPath,
                                                const IndexVector& outerIndices) const;

  // A key field with a formal error makes every key among its outer indices doubtful.
  void markKeyFieldError(const IdentifierView& keyField);
  bool hasKeyFieldError(const IdentifierView& keyField) const;

 private:
  template <class T>
  using ByOuterIndices = std::unordered_map<IndexVector, T, boost::hash<IndexVector>>;
  using Keys = ByOuterIndices<std::map<std::string, Index>>;
  // The only occurrence, or nothing where there are several.
  using Occurrences = ByOuterIndices<std::optional<Index>>;

  // What registerField does with all identifiers of one name.
  struct Registration {
    struct Level {  // of a group whose key the payload may leave out, counted from 0 for the outermost
      std::size_t level;
      Occurrences* occurrences;
    };
    std::string name;
    Keys* keys = nullptr;  // where the values go, if they are keys
    std::vector<Level> implied = {};
  };

  const Registration& registrationOf(std::string_view name);
  std::string normalizeKey(std::string_view keyField, std::string_view value) const;

  const IMetaDataValidierung& meta_;
  std::map<std::string, Keys, std::less<>> keysByContainer_;
  std::map<std::string, std::set<IndexVector>, std::less<>> keyFieldErrors_;
  std::optional<Registration> last_;
  std::map<std::string, Occurrences, std::less<>> occurrencesByKeyField_;  // for impliedKeyFields only
};

}  // namespace ostralrules_54_0
