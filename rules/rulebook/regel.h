// What a rule of a Datenart says, and the book that collects the rules.
//
//   w.abschnitt("/AenderungAdresse/Ordnungsbegriff");
//
//   w.fehler("Ordnungsbegriff_fehlt", "eEing_401").dokument()
//       .wenn(leer("Steuernummer"))
//       .melde("Steuernummer", "Bitte geben Sie die Steuernummer an ...");
//
// Rules run section by section in the order of the form, and within a section in the order in which they are
// written, errors before hints. What a rule looks at follows from the names in its condition. The rules of a
// part, a group at the top of the form, run when some field in it holds a valid value; see dokument().
#pragma once

#include <deque>
#include <optional>
#include <string>
#include <utility>

#include "rules/model/default_data.h"
#include "rules/rulebook/bedingung.h"

namespace ostralrules_54_0::rulebook {

class Datenart;

// What a rule is called, and the key of its findings, which often is the same: "Stund_029".
struct Regelname {
  Regelname(std::string beides) : name(beides), schluessel(std::move(beides)) {}
  Regelname(const char* beides) : Regelname(std::string(beides)) {}
  // Throws std::logic_error without a key, which a Datenart may have left out of the keys of shared rules.
  Regelname(std::string regelname, const char* fehlerschluessel);

  std::string name;
  std::string schluessel;
};

class Regel {
 public:
  Regel(std::string abschnitt, Regelname name, ErgebnisArt art);

  // Runs once for the whole message, before all rules on its parts and also when its own part is missing.
  // Without a name that means the occurrence being checked it judges the first ones only.
  Regel& dokument();
  Regel& wenn(const Bedingung& bedingung);  // throws std::logic_error for a second one
  // The field that the finding names, and its text. "$Ort$" stands for the name of a field, "$Ort.Wert$" for
  // its value, "$Ort->Spalte$" for its entry in a column of its value table, "$#0$" for the number of the
  // occurrence at a level of the form, counted from 0.
  Regel& melde(std::string feld, std::string meldung);
  // Throws std::logic_error without a text, which a Datenart may have left out of those of shared rules.
  Regel& melde(std::string feld, const char* meldung);

  const std::string& abschnitt() const { return abschnitt_; }
  const std::string& name() const { return name_.name; }
  const std::string& schluessel() const { return name_.schluessel; }
  ErgebnisArt art() const { return art_; }
  bool isDokument() const { return dokument_; }
  const std::optional<Bedingung>& bedingung() const { return bedingung_; }
  const std::string& feld() const { return feld_; }
  const std::string& meldung() const { return meldung_; }

 private:
  std::string abschnitt_;
  Regelname name_;
  ErgebnisArt art_;
  bool dokument_ = false;
  std::optional<Bedingung> bedingung_;
  std::string feld_;
  std::string meldung_;
};

class Regelwerk {
 public:
  explicit Regelwerk(int version) : version_(version) {}

  int version() const { return version_; }  // of the Datenart: 22 for Fristverlaengerung_22

  // The group that the rules from here on belong to, by its path.
  void abschnitt(std::string pfad) { abschnitt_ = std::move(pfad); }
  // The reference stays valid.
  Regel& fehler(Regelname name) { return add(std::move(name), ErgebnisArt::fehler); }
  Regel& hinweis(Regelname name) { return add(std::move(name), ErgebnisArt::hinweis); }
  Regel& fehler(std::string name, const char* schluessel) { return fehler({std::move(name), schluessel}); }
  Regel& hinweis(std::string name, const char* schluessel) { return hinweis({std::move(name), schluessel}); }

  const std::deque<Regel>& regeln() const { return regeln_; }

 private:
  Regel& add(Regelname name, ErgebnisArt art);

  int version_;
  std::string abschnitt_;
  std::deque<Regel> regeln_;
};

}  // namespace ostralrules_54_0::rulebook
