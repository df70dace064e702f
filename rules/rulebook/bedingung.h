// The language in which the rules of every Datenart are written.
//
// A rule names fields and groups as the form shows them. A name is looked up in the section of the rule, then
// in the sections around it, then among the UniqueNames of the Datenart ("Ort_4"). "." is the section itself,
// "Person_A/Name" goes down from a section, "/AE/Anteil" is a whole path.
//
// In a group that can repeat a name means the occurrence that the rule is checking, and the rule checks them
// all, one after the other; alle("Name") means every occurrence at once, within the occurrences of the groups
// around it that the rule is checking.
//
//   vorhanden(".") && leer("Postleitzahl") && text("Land") != "DE"
//
// A rule on a group that can repeat also runs for occurrences that the message lacks, so it begins with
// vorhanden(".") or with a field that is filled. If it names groups that repeat within each other, the
// innermost is the one to ask for.
//
// && and || stop as soon as the answer is settled. What cannot be ruled out counts as true: a rule reports
// unless its condition fails. There is no "not": for a value with a formal error, opposites are both false,
// such as gefuellt and leer, == and !=. A condition may be kept and used in several rules.
#pragma once

#include <concepts>
#include <cstddef>
#include <cstdint>
#include <initializer_list>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "rules/base/rule_values.h"
#include "rules/base/validation_result.h"

namespace ostralrules_54_0::rulebook {

template <class T>
class Ausdruck;  // a tree of conditions and values (ausdruck.h)
struct Verweis;  // what a Bezug holds (ausdruck.h)

// A shared, immutable part of a rule. Copying and releasing lives in the library: rule files stay small.
template <class T>
class Handle {
 public:
  explicit Handle(std::shared_ptr<const T> target) noexcept;
  Handle(const Handle&) noexcept;
  Handle& operator=(const Handle&) noexcept;
  ~Handle();

  const T& operator*() const { return *target_; }
  const T* operator->() const { return target_.get(); }

 private:
  std::shared_ptr<const T> target_;
};

using Bedingung = Handle<Ausdruck<ValidationResult>>;
using Datum = Handle<Ausdruck<OVRDate>>;

// An exact number: of a field, a whole one (28) or a decimal text ("0.055").
class Zahl {
 public:
  Zahl(Handle<Ausdruck<OVRRationalNumber>> ausdruck);
  Zahl(int zahl);
  Zahl(const char* dezimal);
  Zahl(double) = delete;  // not exact

  const Handle<Ausdruck<OVRRationalNumber>>& ausdruck() const { return ausdruck_; }

 private:
  Handle<Ausdruck<OVRRationalNumber>> ausdruck_;
};

// --- What a rule refers to

class Bezug {
 public:
  Bezug(const char* name);
  Bezug(const std::string& name);
  explicit Bezug(Verweis verweis);

  // The field's entry in a column of its value table, in place of its value.
  Bezug spalte(std::string_view name) const;
  // Only occurrences that satisfy a condition. In it names are looked up from the group of this reference and
  // mean the occurrence that is looked at; hier("Name") is looked up as everywhere else and means the one
  // that the rule is checking. "." stays the section of the rule.
  Bezug mit(const Bedingung& bedingung) const;

  const Verweis& verweis() const { return *verweis_; }

 private:
  Handle<Verweis> verweis_;
};

Bezug alle(const Bezug& bezug);
Bezug hier(const Bezug& bezug);
// The occurrence whose key field holds this text.
Bezug mitSchluessel(const Bezug& bezug, std::string_view schluessel);

using Bezuege = std::span<const Bezug>;

// Values to compare with: a list on the spot, or one with a name that several rules share:
//
//   constexpr std::string_view stadtstaaten[] = {"11", "22", "24"};
//   istEines(zeichen("Steuernummer", 0, 2), stadtstaaten)
//
// Keeps the list, but not its texts, which are constants.
class Werte {
 public:
  Werte(std::initializer_list<std::string_view> werte) : werte_(werte) {}
  template <std::size_t N>
  Werte(const std::string_view (&werte)[N]) : werte_(werte, werte + N) {}

  auto begin() const { return werte_.begin(); }
  auto end() const { return werte_.end(); }

 private:
  std::vector<std::string_view> werte_;
};

// --- Questions about one or more fields or groups, by their names: gefuellt("Ort", "Postleitzahl")

enum class Operation : std::uint8_t {
  allPresent,
  allAbsent,
  anyPresent,
  anyAbsent,
  partlyFilled,
  notExactlyOneFilled,
  moreThanOneFilled,
  hasRepeatedValues,
  repetitionNotUnique,
  sum,
  count,
  minimum,
  maximum,
};

template <class Antwort>
class Frage {
 public:
  explicit constexpr Frage(Operation operation) : operation_(operation) {}

  Antwort operator()(Bezuege bezuege) const;
  template <std::convertible_to<Bezug>... B>
  requires(sizeof...(B) > 0) Antwort operator()(const B&... bezuege) const {
    const Bezug liste[] = {Bezug(bezuege)...};
    return (*this)(Bezuege(liste));
  }

 private:
  Operation operation_;
};

template <>
Bedingung Frage<Bedingung>::operator()(Bezuege bezuege) const;
template <>
Zahl Frage<Zahl>::operator()(Bezuege bezuege) const;

inline constexpr Frage<Bedingung> gefuellt{Operation::allPresent};   // every field
inline constexpr Frage<Bedingung> vorhanden{Operation::allPresent};  // every group
inline constexpr Frage<Bedingung> leer{Operation::allAbsent};        // every field
inline constexpr Frage<Bedingung> fehlt{Operation::allAbsent};       // every group
inline constexpr Frage<Bedingung> einesGefuellt{Operation::anyPresent};
inline constexpr Frage<Bedingung> einesVorhanden{Operation::anyPresent};
inline constexpr Frage<Bedingung> einesLeer{Operation::anyAbsent};
inline constexpr Frage<Bedingung> einesFehlt{Operation::anyAbsent};
inline constexpr Frage<Bedingung> teilweise{Operation::partlyFilled};  // some filled, some empty
inline constexpr Frage<Bedingung> nichtGenauEines{Operation::notExactlyOneFilled};
inline constexpr Frage<Bedingung> mehrAlsEines{Operation::moreThanOneFilled};
// A value stands in two of them: wiederholt(alle("IBAN")).
inline constexpr Frage<Bedingung> wiederholt{Operation::hasRepeatedValues};
// Another occurrence of the group has the same values in all these fields. Of several fields one that both
// lack counts as the same, so gefuellt(..) && belongs before it.
inline constexpr Frage<Bedingung> doppelt{Operation::repetitionNotUnique};

inline constexpr Frage<Zahl> summe{Operation::sum};
inline constexpr Frage<Zahl> anzahl{Operation::count};     // of those filled or present
inline constexpr Frage<Zahl> minWert{Operation::minimum};  // 0 without values, as maxWert
inline constexpr Frage<Zahl> maxWert{Operation::maximum};

// --- Questions about values. A missing value answers none of them

Bedingung istEines(const Bezug& feld, Werte werte);
Bedingung istKeines(const Bezug& feld, Werte werte);
Bedingung einWertAus(const Bezug& felder, Werte werte);      // some field holds one of the values
Bedingung einWertAusser(const Bezug& felder, Werte werte);   // some field holds another value
Bedingung keinWertAus(const Bezug& felder, Werte werte);     // no field holds one; also true without values
Zahl anzahlMit(const Bezug& felder, std::string_view wert);  // how many hold this value
// The value as a whole does not match a regular expression.
Bedingung passtNicht(const Bezug& feld, const std::string& muster);

Bedingung operator&&(const Bedingung& a, const Bedingung& b);
Bedingung operator||(const Bedingung& a, const Bedingung& b);

// --- Texts: equal or not, there is no order. No comparison with a missing one holds

struct Zeichenbereich {  // from..to-1, counted from 0
  std::int32_t from;
  std::int32_t to;
};

struct Text {
  Bezug feld;
  std::optional<Zeichenbereich> zeichen = {};  // without: the whole text
};

Text text(const Bezug& feld);
Text spalte(const Bezug& feld, std::string_view name);  // see Bezug::spalte
// Characters von..bis-1, counted from 0. A shorter text has none.
Text zeichen(const Bezug& feld, std::int32_t von, std::int32_t bis);

Bedingung istEines(const Text& text, Werte werte);
Bedingung istKeines(const Text& text, Werte werte);
Bedingung operator==(const Text& a, std::string_view wert);
Bedingung operator!=(const Text& a, std::string_view wert);
Bedingung operator==(const Text& a, const Text& b);
Bedingung operator!=(const Text& a, const Text& b);

// --- Numbers

Zahl zahl(const Bezug& feld);  // an empty field counts as 0
// zeichen() as a number; 0 unless these are digits.
Zahl ziffern(const Bezug& feld, std::int32_t von, std::int32_t bis);
Zahl laenge(const Bezug& feld);  // characters
Zahl gerundet(const Zahl& zahl, std::uint32_t nachkommastellen);
Zahl betrag(const Zahl& zahl);  // without its sign

Zahl operator+(const Zahl& a, const Zahl& b);
Zahl operator-(const Zahl& a, const Zahl& b);
Zahl operator*(const Zahl& a, const Zahl& b);
Zahl operator/(const Zahl& a, const Zahl& b);

Bedingung operator==(const Zahl& a, const Zahl& b);
Bedingung operator!=(const Zahl& a, const Zahl& b);
Bedingung operator<(const Zahl& a, const Zahl& b);
Bedingung operator>(const Zahl& a, const Zahl& b);
Bedingung operator<=(const Zahl& a, const Zahl& b);
Bedingung operator>=(const Zahl& a, const Zahl& b);

// --- Dates. No comparison with a missing one holds

Datum datum(const Bezug& feld);
// Months don't carry over: a day that doesn't exist is no date, and no comparison with it holds.
Datum datum(const Zahl& tag, const Zahl& monat, const Zahl& jahr);
Datum heute();  // the day for which the message is checked
Zahl jahr(const Datum& datum);
Zahl monat(const Datum& datum);
Zahl tag(const Datum& datum);

Bedingung operator==(const Datum& a, const Datum& b);
Bedingung operator!=(const Datum& a, const Datum& b);
Bedingung operator<(const Datum& a, const Datum& b);
Bedingung operator>(const Datum& a, const Datum& b);
Bedingung operator<=(const Datum& a, const Datum& b);
Bedingung operator>=(const Datum& a, const Datum& b);

}  // namespace ostralrules_54_0::rulebook
