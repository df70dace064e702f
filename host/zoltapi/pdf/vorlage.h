// The print template (Druckvorlage) of a Datenart: what its page shows, and the classes that prepare it.
//
//   <?xml version="1.0" encoding="UTF-8"?>
//   <zoltprint ov-datenart="Umzug" ov-veranlagungszeitraum="" ov-label="2.0">
//     <variable bereich="global" name="k_true_drucktext">Ja</variable>
//     <variable bereich="global" name="k_false_drucktext">Nein</variable>
//     <variable bereich="lokal" name="oberflaechenwertDrucken">1</variable>
//     <vorbereitung klasse="OstralNachrichtVorbereitung">
//       <variable name="feldid.stpfl1.nachname">/Umzug/Person/Name</variable>
//     </vorbereitung>
//     <komponente name="PropertyPublisherAttendant" klasse="PropertyPublisherAttendant">
//       <variable name="exportModus">MAPPING</variable>
//     </komponente>
//     <komponente name="MainIteratorAttendant" klasse="BasicIteratorAttendant"/>
//     <komponente name="BlockVariableAttendant" klasse="BlockVariableAttendant"/>
//     <kopf titel="Mitteilung eines Umzugs">
//       <auswahl>
//         <bedingung auswerten="Bedingung_nichtFuerFABestimmt">Nicht für das Finanzamt bestimmt</bedingung>
//         <bedingung auswerten="Bedingung_istVorschau">${export.druckmodus.hinweis}</bedingung>
//         <bedingung auswerten="Bedingung_istWahr"/>
//       </auswahl>
//       <zeile name="Steuernummer">${export.steuernummer}</zeile>
//       <zeile name="Übermittelt">${export.meta.datenuebermittlung.datum}</zeile>
//     </kopf>
//     <vordruck name="Umzug" kontext="/Umzug">
//       <block>
//         <textvariable name="block.text">Person</textvariable>
//         <feld name="/Umzug/Person/Name" label="Name"/>
//       </block>
//       <block kontext="/Umzug/Adresse">
//         <textvariable name="block.text">$#/Umzug/Adresse$. Adresse</textvariable>
//         <feld name="/Umzug/Adresse/Hausnummer" label="Hausnummer" zeile="12" zahlformat="JJJJ"/>
//       </block>
//     </vordruck>
//     <fuss>${export.meta.programmversion}</fuss>
//   </zoltprint>
//
// Children of `zoltprint`, in any order. Unknown elements and attributes are errors.
//
// variable      A variable for the print classes, global or local.
// vorbereitung  The class that fills the variables "export...." before anything is laid out, with its input.
// komponente    An attendant of the walk through the form, with its variables. They are called in this order.
// kopf          The head of the first page. Later pages repeat the title, the texts of each `auswahl` and the
//               first two `zeile` that have a text, and cut them where a line can't hold both. Where the
//               head prints no field, one with `kennzeichnet` stands there before the first of them.
//   auswahl     Prints the text of the first condition that holds. Its other attributes are the condition's
//               parameters. Besides the plug-in's conditions there are Bedingung_istWahr (always),
//               Bedingung_istGesetzt (variable="..." is not empty) and Bedingung_variablenWert
//               (variable="..." is wert="...").
//   zeile       A label and a text.
// vordruck      A top-level group of the message, once for each occurrence; a block with a name.
// block         A section: its heading, then its fields, then the blocks within it. It stands once, with a
//               `kontext` once for each occurrence of the group with that path. What holds no value is left
//               out, heading and all. `tabelle`: the occurrences may be the lines of a table with this
//               heading. So may blocks that stand once, below others of their shape: their headings stand in
//               the first column, or above columns where lines would be too long. Blocks have one shape when
//               their fields have the same element names, but for a third that one of them may lack. Those
//               beside each other, or within blocks beside each other, share their columns.
//   textvariable "block.text": the heading, optional. "$#PATH$" becomes the number of the occurrence, and
//               "$NAME.Wert$" the value of a field (see BlockVariableAttendant).
//   feld        A field by its path, with its label; `labelMehrerer` stands over several values.
//               `zeile`: line number on the paper form. `zahlformat`: in place of the pattern that the
//               Datenart has for the number; "JJJJ" prints the digits as they are. `jaWert`: the value
//               that means yes, "true" unless given. `neinWert`: the one that means no; any other is
//               printed as it stands. `imKopf`: a global variable that the head prints; where it has a
//               value, the field is left out. `einheit` stands behind amounts: "EUR". `adresszeile`: the
//               field's line in an address, which is one text on paper. Neighbours with the same one
//               stand side by side. On the line "Postfach", this word stands before the value.
//               `benennt="ja"`: the value, or the first of several, stands in the heading of the occurrence
//               around it, too, in brackets. A heading that ends with some takes it into them. `summiert`:
//               the path of the field whose values it adds up, below which it stands where it can.
//               `kennzeichnet="ja"`: tells on later pages what they belong to.
// fuss          A line at the foot of every page, beside the page number.
//
// "${NAME}" in `bedingung`, `zeile` and `fuss` stands for a global variable; a text is left out when one of
// its variables is missing or empty. Besides those of the preparation there are
//   zolt.print.nutzdatenblock   "2 von 3"; only when the delivery has several blocks
//   zolt.print.ticket           of the block
//   zolt.print.empfaenger       the Land that receives the delivery, once it was checked: "Bayern"
#pragma once

#include <algorithm>
#include <cstddef>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "host/zoltapi/export.h"

namespace zolt::host::pdf {

using Variablen = std::map<std::string, std::string>;

struct Komponente {
  std::string name;
  std::string klasse;
  Variablen variablen;
};

struct Bedingung {
  std::string klasse;
  Variablen parameter;
  std::string text;
};
using Auswahl = std::vector<Bedingung>;

struct Kopf {
  std::string titel;
  std::vector<Auswahl> hinweise;
  std::vector<std::pair<std::string, std::string>> zeilen;  // label and text
};

struct Feld {
  std::string name;
  std::string label;
  std::string labelMehrerer;
  std::string zeile;
  std::string zahlformat;
  std::string jaWert;
  std::string neinWert;
  std::string imKopf;
  std::string einheit;
  std::string adresszeile;
  std::string summiert;
  bool benennt;
  bool kennzeichnet;

  std::string_view element() const { return std::string_view(name).substr(name.rfind('/') + 1); }
};

struct Block {
  std::string kontext;
  std::string text;
  std::optional<std::string> tabelle;
  std::vector<Feld> felder;
  std::vector<Block> bloecke;
  // Blocks with the same number put the fields whose paths end with the same element below each other.
  std::size_t raster = 0;

  // An address and nothing else.
  bool isAnschrift() const {
    return !felder.empty() &&
           std::ranges::none_of(felder, [](const Feld& feld) { return feld.adresszeile.empty(); });
  }
  // Of a table, with nothing but its fields.
  bool canBeLine() const { return tabelle && bloecke.empty(); }
  // Stands below the values that it adds up.
  bool isSum() const { return isLoneField() && !felder.front().summiert.empty(); }
  bool isLoneField() const { return kontext.empty() && felder.size() == 1 && bloecke.empty(); }
};

struct Vordruck {
  std::string name;
  Block block;  // always with a kontext
};

struct Vorlage {
  std::string datenart;  // without version
  std::string veranlagungszeitraum;
  Variablen global;
  Variablen lokal;
  Komponente vorbereitung;  // without a name
  std::vector<Komponente> komponenten;
  Kopf kopf;
  std::vector<Vordruck> vordrucke;
  std::vector<std::string> fuss;
};

// Throws an exception::ZoltException 610501002, whose German text names the line, when this is no such
// template.
ZOLT_API Vorlage readVorlage(const std::string& xml);

}  // namespace zolt::host::pdf
