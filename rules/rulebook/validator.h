// The validator that every Datenart has: one behaviour, described by data.
//
// The folder of a Datenart describes each version in a Datenartversion and gives it the names under which
// host, log and catalogue know it:
//
//   namespace ostralrules_54_0::datenarten::aenderungadresse {
//   extern const rulebook::Datenartversion version20;
//   }
//   ZOLT_VALIDATOR(aenderungadresse_20, ostralrules_54_0::datenarten::aenderungadresse::version20)
#pragma once

#include <boost/any.hpp>
#include <memory>
#include <set>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "rules/base/legal_chars.h"
#include "rules/base/meta_interfaces.h"
#include "rules/engine/validator.h"
#include "rules/model/meta_datenart.h"
#include "rules/model/meta_tables.h"
#include "rules/rulebook/bound_rules.h"
#include "rules/rulebook/datenart.h"
#include "rules/rulebook/regel.h"

namespace ostralrules_54_0::rulebook {

// Constant data; the spans refer to constant data, too.
struct Datenartversion {
  DatenartDescriptor descriptor;
  std::span<const Zeile> aufbau;
  std::span<const CodePointRange> zeichen;  // that values may use
  void (*regeln)(Regelwerk& w);             // writes the rules of this version into the book
};

// "Datenart", "AppVersion" and the like. Throws std::runtime_error for a key that it does not know.
boost::any propertyOf(const DatenartDescriptor& descriptor, std::string_view key);

// The model of one version: the outline, and what the runtime makes of it.
class Meta : public IMetaDatenartVZApp {
 public:
  explicit Meta(const Datenartversion& version);

  const std::set<std::string, std::less<>>& attributes() const override { return model_.attributes(); }
  const std::string& getName() const override { return model_.getName(); }
  const boost::any& getWert(std::string_view key) const override { return model_.getWert(key); }
  boost::any getWertParams(std::string_view key, const std::vector<boost::any>& parameter) const override {
    return model_.getWertParams(key, parameter);
  }

  const Datenart& datenart() const { return datenart_; }
  const IMetaDataValidierung& metaDataValidierung() const { return model_.metaDataValidierung(); }
  // The model under the names of the payload, where the model itself writes them in another way (ebilanz.h);
  // null for all others.
  const IMetaDatenartVZApp* payloadView() const { return payloadView_.get(); }

 private:
  Datenart datenart_;
  MetaDatenartVZApp model_;
  std::unique_ptr<const IMetaDatenartVZApp> payloadView_;
};

// Throws std::logic_error for a rule that cannot be bound.
BoundRules bindRules(const Datenartversion& version, const Meta& meta);

// Model and rules are made on first use, once for all validators of a version. When that fails, the next use
// tries again.
class Validator : public IOVValidator {
 public:
  void checkAll(const IDaten& daten, const ApplikationsBedingungen& bedingungen, IErgebnis& ergebnis,
                const CheckSettings& settings, ILogger& logger) const override;
  const IMetaDatenartVZApp& getMeta() const override;
  boost::any getProperty(std::string_view key) const override { return propertyOf(version_.descriptor, key); }

  const char* name() const { return name_; }  // "eing_fristverl_21"
  virtual const Meta& meta() const = 0;
  virtual const BoundRules& regeln() const = 0;

 protected:
  // `name` ends the name of the validator's class and stands in its log lines.
  Validator(const char* name, const Datenartversion& version) : name_(name), version_(version) {}

 private:
  const char* const name_;
  const Datenartversion& version_;
};

}  // namespace ostralrules_54_0::rulebook

// A function that others find by its name in the module that it is linked into.
#define ZOLT_EXPORTED [[gnu::used, gnu::visibility("default")]]

// The class of one version, and the pair of functions that makes and releases its validator.
#define ZOLT_VALIDATOR(dt, version)                                                                  \
  namespace zolt_##dt {                                                                              \
    class OVValidator_zolt_##dt final : public ostralrules_54_0::rulebook::Validator {               \
     public:                                                                                         \
      OVValidator_zolt_##dt() : Validator(#dt, version) {}                                           \
      const ostralrules_54_0::rulebook::Meta& meta() const override {                                \
        static const ostralrules_54_0::rulebook::Meta instance(version);                             \
        return instance;                                                                             \
      }                                                                                              \
      const ostralrules_54_0::rulebook::BoundRules& regeln() const override {                        \
        static const auto instance = ostralrules_54_0::rulebook::bindRules(version, meta());         \
        return instance;                                                                             \
      }                                                                                              \
    };                                                                                               \
    ZOLT_EXPORTED inline const OVValidator_zolt_##dt* ErzeugeOVValidator_zolt_##dt() {               \
      return new OVValidator_zolt_##dt;                                                              \
    }                                                                                                \
    ZOLT_EXPORTED inline void ReleaseOVValidator_zolt_##dt(const OVValidator_zolt_##dt* validator) { \
      delete validator;                                                                              \
    }                                                                                                \
  }
