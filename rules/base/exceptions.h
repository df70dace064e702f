// What the rules runtime throws. Everything derives from std::runtime_error; its text is German and final.
#pragma once

#include <stdexcept>
#include <string>
#include <utility>

namespace ostralrules_54_0 {

// Carries, besides its text, the application and Datenart in whose context it arose (empty where the thrower
// knows none).
class OstralRulesException : public std::runtime_error {
 public:
  OstralRulesException(std::string anwendung, std::string appVersion, std::string datenart,
                       const std::string& message)
      : std::runtime_error(message),
        anwendung_(std::move(anwendung)),
        appVersion_(std::move(appVersion)),
        datenart_(std::move(datenart)) {}

  virtual std::string getMessage() const { return what(); }

  const std::string& anwendung() const { return anwendung_; }
  const std::string& appVersion() const { return appVersion_; }
  const std::string& datenart() const { return datenart_; }

 private:
  std::string anwendung_;
  std::string appVersion_;
  std::string datenart_;
};

// A payload that cannot be parsed: "Fehler beim Parsen des oXMLs: " and the parser's message.
class XMLException : public OstralRulesException {
 public:
  using OstralRulesException::OstralRulesException;
};

// A validation run that cannot go on.
class ValidatorException : public OstralRulesException {
 public:
  using OstralRulesException::OstralRulesException;
};

// A value that its field's format refuses where only valid values can be converted.
class FormalUngueltigException : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

// An undefined number where a defined one is needed.
class DivisionByZero : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

}  // namespace ostralrules_54_0
