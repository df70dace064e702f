// What the payload of a Datenart holds, written as an outline in the order of the form.
//
//   constexpr Zeile aufbau[] = {
//       {"/AenderungAdresse"},
//       {"/AenderungAdresse/Ordnungsbegriff"},
//       {"Steuernummer", steuernummer},
//       {"/AenderungAdresse/Neue_Adressen", 4},
//       ...
//   };
//
// A line that begins with "/" opens a group, every other line is a field of the last group. Everything else
// that the runtime wants to know of the structure follows from that.
#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <deque>
#include <limits>
#include <map>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "rules/base/index.h"
#include "rules/base/paths.h"
#include "rules/model/meta_tables.h"

namespace ostralrules_54_0::rulebook {

// The versions of the Datenart that have a line. Where a group is missing, so is all that it holds.
struct Versionen {
  int ab = 0;
  int bis = std::numeric_limits<int>::max();
};

struct Feldangaben {
  bool pflicht = false;     // must be given wherever its group is
  bool schluessel = false;  // names the occurrence of its group, and may do so only once
  bool nurIntern = false;   // never written to the payload
  // "J" and "P": not for the sender to fill in; a delivery that holds the field is refused. Other marks, such
  // as "E", change nothing.
  std::string_view eingefuegtKennzeichen = {};
  std::string_view vordruckzeile = {};  // of the paper form: "9a"
  std::string_view sonderdruck = {};    // "JJJJ": a year, printed as 2025 and not as 2.025
  bool steuername = false;    // holds the taxpayer's name, or a part of it: printed in the head of each page
  bool steuernummer = false;  // the same for his tax number; of several the first, by path, that has a value
  bool benennt = false;       // tells the occurrences of a group apart: printed in the group's heading
  Adresszeile adresszeile = Adresszeile::keine;  // an address is one text on paper
  std::string_view summiert = {};                // the field whose values it adds up: printed below them
  // The numbers under which the tax offices know the field (Sachbereich and Kennzahl): for print engines.
  std::span<const SbKzRecord> sbKz = {};
  // Notes that others look up by name, such as the check for "KEINE_RABE_NUTZDATEN_FELDER".
  std::span<const AnnotationRecord> annotationen = {};
  int ab = 0;  // see Versionen
  int bis = std::numeric_limits<int>::max();
};

struct Zeile {
  constexpr Zeile(std::string_view gruppe, std::uint32_t hoechstens = 1, Versionen in = {})
      : name(gruppe), wiederholungen(hoechstens), versionen(in) {}
  // A group whose fields stand in a list of their own, which several groups can share.
  template <std::size_t N>
  constexpr Zeile(std::string_view gruppe, const std::array<Zeile, N>& liste, Versionen in = {})
      : Zeile(gruppe, 1, liste, in) {}
  template <std::size_t N>
  constexpr Zeile(std::string_view gruppe, std::uint32_t hoechstens, const std::array<Zeile, N>& liste,
                  Versionen in = {})
      : name(gruppe), wiederholungen(hoechstens), felder(liste.data()), anzahlFelder(N), versionen(in) {}
  // The line refers to the list, which must outlive it: constexpr auto personA = person(..);
  template <std::size_t N>
  Zeile(std::string_view, const std::array<Zeile, N>&& listeOhneNamen, Versionen = {}) = delete;
  template <std::size_t N>
  Zeile(std::string_view, std::uint32_t, const std::array<Zeile, N>&& listeOhneNamen,
        Versionen = {}) = delete;
  constexpr Zeile(std::string_view feld, const FormatRecord& formatRecord,
                  const Feldangaben& feldangaben = {})
      : name(feld), format(formatRecord), angaben(feldangaben), versionen{feldangaben.ab, feldangaben.bis} {}

  std::string_view name;
  std::uint32_t wiederholungen = 1;
  const Zeile* felder = nullptr;
  std::size_t anzahlFelder = 0;
  std::optional<FormatRecord> format = {};
  Feldangaben angaben = {};
  Versionen versionen = {};
};

// A group or field of the outline.
struct Stelle {
  std::string pfad;
  std::string uniqueName;  // of a field; empty for a group
  const Zeile* zeile;
  std::int32_t nummer;         // of its place in the model
  std::size_t gruppe;          // number of the group, or of that around the field, in the order of the form
  IndexVector wiederholungen;  // how often each level of the path can occur; of a field with its line as last

  bool isFeld() const { return !uniqueName.empty(); }
  // Of a group itself, or of the one that a field stands in.
  std::string gruppenpfad() const { return isFeld() ? parentPath(pfad) : pfad; }
  bool isTeil() const { return !isFeld() && wiederholungen.size() == 1; }  // a group at the top level
};

// The outline of one version, ready for the model and for the binding of rules. Only read after construction.
class Datenart {
 public:
  // Borrows the outline. Throws std::logic_error for one that does not hold together.
  Datenart(std::span<const Zeile> aufbau, int version);
  Datenart(const Datenart&) = delete;
  Datenart& operator=(const Datenart&) = delete;

  int version() const { return version_; }
  // The tables of the model; they borrow their texts from the outline and from this object.
  const std::vector<ContainerRecord>& container() const { return container_; }
  const std::vector<FieldRecord>& felder() const { return felder_; }
  const std::deque<Stelle>& stellen() const { return stellen_; }  // in the order of the form

  // What a name in a section means (bedingung.h). Throws std::logic_error when it means nothing.
  const Stelle& find(std::string_view abschnitt, std::string_view name) const;

 private:
  void addGruppe(const Zeile& zeile);
  void addFeld(const Zeile& zeile, const Stelle& gruppe);
  void nameFelder();
  const Stelle* findPfad(std::string_view pfad) const;

  int version_;
  std::deque<Stelle> stellen_;
  std::map<std::string_view, const Stelle*> stellenByPfad_;
  std::map<std::string_view, const Stelle*> felderByUniqueName_;
  std::vector<ContainerRecord> container_;
  std::vector<FieldRecord> felder_;
};

// Whether a field may hold a value, or a column of its value table an entry. True where the format does not
// list all values.
bool canHold(const Stelle& feld, std::string_view spalte, std::string_view wert);
bool hasSpalte(const Stelle& feld, std::string_view spalte);

}  // namespace ostralrules_54_0::rulebook
