// A Datenart for tests: "Vermietung", what a landlord reports of his houses.
//
// It is small, but has what real Datenarten rarely use: a key field with a default value, numbered contexts
// (USB), fields of several lines, and a Kennzahl that hangs on the value of another field.
//
//   Vermieter                            once
//     Steuernummer                       must be given
//     Name                               UniqueName Name_0
//     Kontakt__ptMail                    in the payload of an E-Bilanz "Kontakt.Mail"
//     AnzahlGebaeude                     transient: read, but never written
//     Mitteilung                         free text, exempt from the formal check
//   Gebaeude                             up to 99999
//     Anschaffung                        date
//     Einheit                            up to 20 in each Gebaeude
//       Lage                             key of the Einheit; "EG" when the only Einheit names none
//       Wohnflaeche                      number, up to two decimal places
//       Miete                            amount with cents, may be negative
//       Mietzeit                         range of dates
//       Mieter                           up to three lines
//   Beteiligter                          numbered context (USB), up to 9
//     Nummer
//     Name                               UniqueName Name_1
//
// Payload XML cannot say which context a field belongs to. Fields of Beteiligter therefore come from a data
// store, with the context as id of their identifiers.
#pragma once

#include <array>
#include <memory>
#include <span>
#include <string_view>

#include "rules/model/meta_datenart.h"
#include "rules/model/oxml_reader.h"

namespace ostralrules_54_0::sample {

// --- Formats

inline constexpr FormatRecord kSteuernummer =
    VordefiniertFormatRecord{.typ = "Steuernummer", .feldLaenge = {13, 13}};
inline constexpr FormatRecord kName = StringFormatRecord{.formatLaenge = {1, 45}, .feldLaenge = {1, 45}};
inline constexpr FormatRecord kFreitext = StringFormatRecord{.zeilenumbruchErlaubt = true,  //
                                                             .ohneFormalpruefung = true};
inline constexpr FormatRecord kAnzahl = ZahlFormatRecord{.vorkommastellen = 5};
inline constexpr FormatRecord kFlaeche =
    ZahlFormatRecord{.vorkommastellen = 4, .nachkommastellen = 0, .nachkommastellenBis = 2};
inline constexpr FormatRecord kBetrag = ZahlFormatRecord{.vorzeichenErlaubt = true,
                                                         .nullErlaubt = true,
                                                         .vorkommastellen = 10,
                                                         .nachkommastellen = 2,
                                                         .geldbetrag = true};
inline constexpr FormatRecord kDatum = DatumFormatRecord{.datumsformat = "dd.MM.yyyy"};
inline constexpr FormatRecord kZeitraum = DatumBereichFormatRecord{.datumsformat = "dd.MM.yyyy"};

inline constexpr EnumerationWert kLagen[] = {{"KG", "Keller", "nein|-1"},  //
                                             {"EG", "Erdgeschoss", "ja|0"},
                                             {"OG1", "1. Stock", "ja|1"}};
inline constexpr FormatRecord kLage =
    EnumerationFormatRecord{.werte = kLagen, .kategorien = "Wohnraum|Stockwerk", .sWert = "EG"};

// --- Groups and fields, in the order of the form

inline constexpr AnnotationRecord kAdressat[] = {{"Druckfeld", "ABSENDER"}};

inline constexpr std::array kGruppen = {
    ContainerRecord{.path = "/Vermieter"},
    ContainerRecord{.path = "/Gebaeude", .maxOccurs = 99999},
    ContainerRecord{.path = "/Gebaeude/Einheit", .maxOccurs = 20},
    ContainerRecord{.path = "/Beteiligter", .maxUsb = 9},
};

// The Kennzahl of Miete depends on the Lage, and is the same in every Gebaeude (level 0).
inline constexpr SbKzRecord kMieteSbKz[] = {{"39", "30", {1, 1}}, {"39", "31", {1, 2}}, {"39", "32", {1, 3}}};
inline constexpr Index kGebaeudeEbene[] = {0};

inline constexpr std::array kFelder = {
    FieldRecord{.uniqueName = "Steuernummer",
                .path = "/Vermieter/Steuernummer",
                .format = &kSteuernummer,
                .explicitlyMandatory = true},
    FieldRecord{
        .uniqueName = "Name_0", .path = "/Vermieter/Name", .format = &kName, .annotations = kAdressat},
    FieldRecord{.uniqueName = "Kontakt__ptMail", .path = "/Vermieter/Kontakt__ptMail", .format = &kName},
    FieldRecord{.uniqueName = "AnzahlGebaeude",
                .path = "/Vermieter/AnzahlGebaeude",
                .format = &kAnzahl,
                .transientField = true},
    FieldRecord{.uniqueName = "Mitteilung", .path = "/Vermieter/Mitteilung", .format = &kFreitext},
    FieldRecord{.uniqueName = "Anschaffung", .path = "/Gebaeude/Anschaffung", .format = &kDatum},
    FieldRecord{.uniqueName = "Lage", .path = "/Gebaeude/Einheit/Lage", .format = &kLage, .indexField = true},
    FieldRecord{.uniqueName = "Wohnflaeche", .path = "/Gebaeude/Einheit/Wohnflaeche", .format = &kFlaeche},
    FieldRecord{.uniqueName = "Miete",
                .path = "/Gebaeude/Einheit/Miete",
                .format = &kBetrag,
                .sbKz = kMieteSbKz,
                .indexFieldRequired4SbKzQuery = "Lage",
                .sbKzRepetition1 = kGebaeudeEbene},
    FieldRecord{.uniqueName = "Mietzeit", .path = "/Gebaeude/Einheit/Mietzeit", .format = &kZeitraum},
    FieldRecord{.uniqueName = "Mieter", .path = "/Gebaeude/Einheit/Mieter", .format = &kName, .maxZeile = 3},
    FieldRecord{.uniqueName = "Nummer", .path = "/Beteiligter/Nummer", .format = &kAnzahl},
    FieldRecord{.uniqueName = "Name_1", .path = "/Beteiligter/Name", .format = &kName},
};

// --- The Datenart

inline constexpr DatenartDescriptor kDatenart = {.datenart = "Vermietung",
                                                 .appVersion = "3",
                                                 .version = "3.0",
                                                 .rootElementName = "Vermietung",
                                                 .anhaengeVersion = "1"};

inline constexpr CodePointRange kZeichen[] = {
    {'\n', '\n'}, {'\r', '\r'}, {' ', '~'}, {0xA1, 0xFF}, {0x20AC, 0x20AC}};

// A model of its own, for tests that change something: a copy of kDatenart, kGruppen or kFelder will do, and
// need not live longer than the call. It has neither reader nor writer.
inline std::unique_ptr<MetaDatenartVZApp> makeDatenart(const DatenartDescriptor& datenart = kDatenart,
                                                       std::span<const ContainerRecord> gruppen = kGruppen,
                                                       std::span<const FieldRecord> felder = kFelder) {
  auto model = std::make_unique<MetaDatenartVZApp>(datenart, gruppen, felder);
  model->metaDataValidierung().setAllowedCharacterRanges(kZeichen);
  return model;
}

// The model that all other tests share.
inline const MetaDatenartVZApp& datenart() {
  static const std::unique_ptr<const MetaDatenartVZApp> model = makeDatenart();
  return *model;
}
inline const IMetaDataValidierung& meta() { return datenart().metaDataValidierung(); }

// --- Its payload

inline OXMLReaderSettings readerSettings() { return {.datenartName = "Vermietung"}; }

// Formally valid, and exactly as the writer writes it.
inline constexpr std::string_view kPayload =
    "<Vermietung version=\"3\">"
    "<Vermieter>"
    "<Steuernummer>2801045678903</Steuernummer>"
    "<Name>Käthe Groß &amp; Söhne</Name>"
    "</Vermieter>"
    "<Gebaeude>"
    "<Anschaffung>01.07.1998</Anschaffung>"
    "<Einheit>"
    "<Lage>EG</Lage>"
    "<Wohnflaeche>72.5</Wohnflaeche>"
    "<Miete>8400.00</Miete>"
    "<Mietzeit>01.01.2023-31.12.2023</Mietzeit>"
    "<Mieter>Anna Abel</Mieter>"
    "<Mieter>Bruno Abel</Mieter>"
    "</Einheit>"
    "<Einheit>"
    "<Lage>OG1</Lage>"
    "<Wohnflaeche>60</Wohnflaeche>"
    "<Miete>-120.50</Miete>"
    "</Einheit>"
    "</Gebaeude>"
    "<Gebaeude>"
    "<Anschaffung>15.03.2005</Anschaffung>"
    "<Einheit>"
    "<Miete>6000.00</Miete>"
    "</Einheit>"
    "</Gebaeude>"
    "</Vermietung>";

}  // namespace ostralrules_54_0::sample
