// A Datenart for tests of the rule book: what a sports club reports. Version 2 asks for the Konten.
#pragma once

#include <string_view>

#include "rules/rulebook/validator.h"

namespace ostralrules_54_0::rulebook {

// A small rule book and a matching report for tests. The constants up to kArt describe value
// formats, kVereinsaufbau arranges fields with these formats into nested contexts, and
// kVereinsmeldung gives the Datenart its name and versions. kMeldung is an XML report whose
// elements follow that structure. The names in the table and in the XML have to stay equal, so a
// changed row usually needs a change in the report too.
inline constexpr FormatRecord kText = StringFormatRecord{};
inline constexpr FormatRecord kZahl =
    ZahlFormatRecord{.nullErlaubt = true, .nachkommastellen = 0, .nachkommastellenBis = 2};
inline constexpr FormatRecord kDatum = DatumFormatRecord{.datumsformat = "dd.MM.yyyy"};
inline constexpr FormatRecord kJaNein = JaNeinFormatRecord{.wertWahr = "1", .wertFalsch = "2"};
// The third string runs parallel to the kategorien of kArt: S pairs Beitrag with frei and Ehrenamt
// with ja, K pairs them with Pflicht and nein. Both lists are split at the bar, so their order and
// length belong together.
inline constexpr EnumerationWert kArten[] = {{"S", "Sport", "frei|ja"}, {"K", "Kultur", "Pflicht|nein"}};
inline constexpr FormatRecord kArt =
    EnumerationFormatRecord{.werte = kArten, .kategorien = "Beitrag|Ehrenamt"};

// Order carries meaning here: a row that begins with a slash opens a context, and the fields after
// it belong to that context until the next such row. Name therefore occurs twice without conflict,
// once under /Verein and once under /Abteilung/Kurs.
inline constexpr Zeile kVereinsaufbau[] = {
    {"/Verein"},
    {"Name", kText},
    {"Gruendung", kDatum},
    {"Mitglieder", kZahl},
    {"Art", kArt},
    {"Kennung", kText},
    {"Kasse", kZahl},
    {"Aufloesung", kDatum},
    {"Verband", kJaNein, {.ab = 2}},
    {"/Verein/Konto", 3, {.ab = 2}},
    {"Bank", kText, {.pflicht = true, .schluessel = true}},
    {"Betrag", kZahl},
    {"/Verein/Posten", 2, {.ab = 2}},
    {"Kostenart", kArt, {.schluessel = true}},
    {"Soll", kZahl},
    {"/Verein/Mannschaft", 4, {.ab = 2}},
    {"Liga", kText},
    {"/Verein/Mannschaft/Spieler", 20},
    {"Rolle", kText},
    {"Trikot", kZahl},
    {"/Abteilung", 16},
    {"Sparte", kText},
    {"Land", kText},
    {"/Abteilung/Kurs", 99},
    {"Name", kText},
    {"Leiter", kText, {.pflicht = true}},
    {"Plaetze", kZahl},
    {"Raum", kText, {.bis = 1}},
    {"/Abteilung/Kurs/Kasse", 1, {.ab = 2}},
    {"Stand", kZahl},
};

inline constexpr DatenartDescriptor kVereinsmeldung{
    .datenart = "Vereinsmeldung", .appVersion = "2", .version = "1.0", .rootElementName = "Vereinsmeldung"};

// The groups vary on purpose for lookups and counts: the second Mannschaft has three Spieler and
// the third none, one Spieler lacks a Trikot, the last Kurs lacks a Name, and Chor has no Kurs.
inline constexpr std::string_view kMeldung =
    "<Vereinsmeldung version=\"2\">"
    "<Verein><Name>SV Nord</Name><Gruendung>17.03.1998</Gruendung><Mitglieder>120</Mitglieder><Art>S</Art>"
    "<Kennung>BE4711</Kennung>"
    "<Konto><Bank>West</Bank><Betrag>100</Betrag></Konto><Konto><Bank>Ost</Bank><Betrag>50.50</Betrag></"
    "Konto>"
    "<Mannschaft><Liga>West</Liga><Spieler><Rolle>Tor</Rolle><Trikot>1</Trikot></Spieler></Mannschaft>"
    "<Mannschaft><Liga>Ost</Liga><Spieler><Rolle>Tor</Rolle></Spieler>"
    "<Spieler><Rolle>Sturm</Rolle><Trikot>9</Trikot></Spieler>"
    "<Spieler><Rolle>Sturm</Rolle><Trikot>10</Trikot></Spieler></Mannschaft>"
    "<Mannschaft><Liga>Ost</Liga></Mannschaft>"
    "</Verein>"
    "<Abteilung><Sparte>Judo</Sparte><Land>BE</Land>"
    "<Kurs><Name>Kinder</Name><Leiter>Ast</Leiter><Plaetze>10</Plaetze></Kurs>"
    "<Kurs><Name>Profis</Name><Leiter>Ast</Leiter><Plaetze>5</Plaetze></Kurs></Abteilung>"
    "<Abteilung><Sparte>Yoga</Sparte><Land>NW</Land>"
    "<Kurs><Name>Profis</Name><Leiter>Uhu</Leiter><Plaetze>5</Plaetze></Kurs>"
    "<Kurs><Leiter>Ast</Leiter><Plaetze>7</Plaetze></Kurs></Abteilung>"
    "<Abteilung><Sparte>Chor</Sparte><Land>BE</Land></Abteilung>"
    "</Vereinsmeldung>";

}  // namespace ostralrules_54_0::rulebook
