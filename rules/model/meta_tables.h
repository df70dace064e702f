// What a Datenart consists of, as plain records from which MetaDatenartVZApp builds its model.
//
// Records may be constant data or made at run time. Texts, lists and format records are borrowed: whoever
// provides them keeps them alive and unchanged as long as the model. The defaults are what nearly every
// record holds.
#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <string_view>

#include "rules/base/index.h"
#include "rules/formats/format_records.h"

namespace ostralrules_54_0 {

struct AnnotationRecord {  // of several with one key the last holds
  std::string_view key;
  std::string_view value;
};

// Sachbereich and Kennzahl of a field, or of some of its occurrences.
struct SbKzRecord {
  std::string_view sachbereich;
  std::string_view kennzahl;
  // The occurrence at each level that can repeat, from the outermost; -1 behind the last.
  std::array<Index, 5> indices = {-1, -1, -1, -1, -1};
};

// The line of an address on paper in which a field stands.
enum class Adresszeile : std::uint8_t { keine, strasse, postfach, zusatz, ort, staat };

// A group. Records come in the order of the form, each behind that of the group around it.
struct ContainerRecord {
  std::string_view path;        // "/AenderungAdresse/Neue_Adressen"
  std::uint32_t maxOccurs = 1;  // 0: no limit
  // At the top level only: the highest number of a numbered context, and the path of the field that holds the
  // number.
  Index maxUsb = index::kNoContext;
  std::string_view usbIndexField = {};
  std::span<const AnnotationRecord> annotations = {};
};

// A field. Its number in the model is its place in the list.
struct FieldRecord {
  std::string_view uniqueName;           // "Ort_4"
  std::string_view path;                 // that of its group and the element's name
  const FormatRecord* format = nullptr;  // null: any value will do
  std::uint32_t maxZeile = 1;
  bool explicitlyMandatory = false;
  bool indexField = false;  // its value is the key of its group's occurrence
  bool transientField = false;
  std::string_view eingefuegtKennzeichen = {};
  std::string_view sonderdruck = {};
  bool steuername = false;
  bool steuernummer = false;  // gives the field ANNOTATION_Steuernummer
  bool benennt = false;
  Adresszeile adresszeile = Adresszeile::keine;
  std::string_view summiert = {};  // path of the field whose values it adds up
  std::string_view formatKennzeichen = {};
  std::string_view vordruckZeilennummer = {};
  std::string_view customErrorMessageForRequired = {};  // for a mandatory field; empty: the catalogue's text
  std::int32_t hierarchyLevel4UsbMapping = -1;
  std::span<const SbKzRecord> sbKz = {};
  // The UniqueName of the field whose value selects the entry, and the levels (from 0) whose occurrence does
  // not.
  std::string_view indexFieldRequired4SbKzQuery = {};
  std::span<const Index> sbKzRepetition1 = {};
  std::span<const AnnotationRecord> annotations = {};
};

// The Datenart itself, in one version.
struct DatenartDescriptor {
  std::string_view datenart;    // "AenderungAdresse"
  std::string_view appVersion;  // "20"
  std::string_view version;     // "2.0"
  std::string_view anwendung = "zolt";
  std::string_view runtimeVersion = "54.0.1";
  std::string_view branchUrsprung = {};
  char dezimaltrenner = '.';
  bool vzBasiert = false;
  std::uint32_t vz = 0;  // Veranlagungszeitraum, 0: none
  std::uint16_t basisjahr = 2000;
  // Findings, select lists and printed headings know fields by their paths, not by bare names. A group is
  // there, or wrong, when something in it is, and payloads can be written. All Datenarten here have it.
  bool k7dv = true;

  // The payload's XML.
  std::string_view rootElementName;
  bool rootGroupLevelAsRoot = false;  // the root element is the first level of every path
  std::string_view schemaSpecificationVersion = "2.0";
  std::string_view dvlNamespace = {};
  std::string_view anhaengeVersion = {};
  std::string_view anhaengeNamespace = {};

  std::span<const AnnotationRecord> annotations = {};
};

}  // namespace ostralrules_54_0
