// The values that the fields of a StundungAntrag may have, with the texts that users see for them.
#pragma once

#include <algorithm>
#include <array>
#include <cstddef>

#include "rules/formats/format_records.h"

namespace ostralrules_54_0::datenarten::stundungantrag {

// The first string is the value that rules compare, the second the text for users. These codes are
// repeated as constants in regeln.h: if "2" changed here alone, rules such as Stund_500 would go
// on looking for the old code and no longer apply.
inline constexpr EnumerationWert stundungsarten[] = {
    {"1", "Stundung aus sachlichen Billigkeitsgründen (Verrechnungsstundung)"},
    {"2", "Stundung aus persönlichen (wirtschaftlichen) Billigkeitsgründen"},
    {"3", "Stundung aus sonstigen sachlichen Billigkeitsgründen"},
};

inline constexpr EnumerationWert anreden[] = {
    {"1", "Herr"},
    {"2", "Frau"},
    {"3", "Firma"},
    {"4", "Keine Anrede"},
};

// --- Levies (AbgabeArt), of the application and of refund claims

inline constexpr EnumerationWert einkommensteuern[] = {
    {"2000000", "Einkommensteuer"},
    {"2350000", "Solidaritätszuschlag zur Einkommensteuer"},
    {"2000009", "Säumniszuschlag zur Einkommensteuer"},
    {"2350009", "Säumniszuschlag zum Solidaritätszuschlag zur Einkommensteuer"},
    {"2000001", "Verspätungszuschlag zur Einkommensteuer"},
    {"2000002", "Zinsen zur Einkommensteuer"},
    {"2350007", "Zinsen zum Solidaritätszuschlag zur Einkommensteuer"},
    {"2130000", "Altkatholische Kirchensteuer zur Einkommensteuer"},
    {"2110000", "Römisch-katholische Kirchensteuer zur Einkommensteuer"},
    {"2120000", "Evangelische Kirchensteuer zur Einkommensteuer"},
    {"2120100", "Evangelisch-reformierte Kirchensteuer zur Einkommensteuer (Hamburg)"},
    {"2140400", "Jüdische Kultussteuer zur Einkommensteuer (Hamburg)"},
    {"2140600", "Jüdische Kultussteuer zur Einkommensteuer (Nordrhein-Westfahlen)"},
    {"2140700", "Jüdische Kultussteuer zur Einkommensteuer (Koblenz/Bad Kreuznach)"},
    {"2140000", "Israelitische Kirchensteuer zur Einkommensteuer (Schleswig-Holstein)"},
    {"2140500", "Israelitische Kultussteuer zur Einkommensteuer (Hessen)"},
    {"2140900", "Israelitische Kultussteuer zur Einkommensteuer (Frankfurt)"},
    {"2140100", "Kirchensteuer zur Einkommensteuer (Israelitische Religionsgemeinde Baden)"},
    {"2140200", "Kirchensteuer zur Einkommensteuer (Israelitische Religionsgemeinde Württemberg)"},
    {"2140800", "Kirchensteuer zur Einkommensteuer (Synagogengemeinde Saar)"},
    {"2150100", "Kirchensteuer zur Einkommensteuer (Freireligiöse Landesgemeinde Baden)"},
    {"2150200", "Kirchensteuer zur Einkommensteuer (Freireligiöse Gemeinde Offenbach)"},
    {"2150300", "Kirchensteuer zur Einkommensteuer (Freie Religionsgemeinschaft Alzey)"},
    {"2150400", "Kirchensteuer zur Einkommensteuer (Freireligiöse Gemeinde Mainz)"},
    {"2150500", "Kirchensteuer zur Einkommensteuer (Freireligiöse Landesgemeinde Pfalz)"},
};

// The ending tells the tax from what is added to it: 3000000 is the tax, 3000009 the surcharge for
// late payment, 3000001 the one for late filing.
inline constexpr EnumerationWert erbschaftsteuern[] = {
    {"3000000", "Erbschaft-/Schenkungsteuer"},
    {"3000009", "Säumniszuschlag zur Erbschaft-/Schenkungsteuer"},
    {"3000001", "Verspätungszuschlag zur Erbschaft-/Schenkungsteuer"},
};

// Codes are strings, and their leading zeros count: "0000023" isn't "23". A code isn't bound to
// one list either, as 0000018 is also among uebrigeBetriebsteuern. Code that has only the number
// can't tell from it whether a person's or a business's levy is meant.
inline constexpr EnumerationWert uebrigePersonensteuern[] = {
    {"3200000", "Grunderwerbsteuer"},
    {"3200009", "Säumniszuschlag zur Grunderwerbsteuer"},
    {"0000023", "Verspätungszuschlag zur Feststellung des Einheitswerts"},
    {"0000024", "Verspätungszuschlag zur Feststellung von Besteuerungsgrundlagen"},
    {"0000018", "Vollstreckungskosten Steuerpflichtiger"},
    {"4100000", "Grundsteuer (Berlin, Bremen, Hamburg)"},
    {"4100009", "Säumniszuschlag zur Grundsteuer (Berlin, Bremen, Hamburg)"},
    {"4360000", "Hundesteuer (Berlin, Bremen, Hamburg)"},
    {"4310000", "Zweitwohnungsteuer (Berlin, Bremen, Hamburg)"},
};

inline constexpr EnumerationWert umsatzsteuern[] = {
    {"2900000", "Umsatzsteuer"},
    {"2900009", "Säumniszuschlag zur Umsatzsteuer"},
    {"2900001", "Verspätungszuschlag zur Umsatzsteuer"},
    {"2900002", "Zinsen zur Umsatzsteuer"},
};

// Interest has no uniform ending: it is 2500002 for the tax but 2550007 for the solidarity
// surcharge. Look codes up here instead of deriving them from the code of the tax.
inline constexpr EnumerationWert koerperschaftsteuern[] = {
    {"2500000", "Körperschaftsteuer"},
    {"2550000", "Solidaritätszuschlag zur Körperschaftsteuer"},
    {"2500009", "Säumniszuschlag zur Körperschaftsteuer"},
    {"2550009", "Säumniszuschlag zum Solidaritätszuschlag zur Körperschaftsteuer"},
    {"2500001", "Verspätungszuschlag zur Körperschaftsteuer"},
    {"2500002", "Zinsen zur Körperschaftsteuer"},
    {"2550007", "Zinsen zum Solidaritätszuschlag zur Körperschaftsteuer"},
};

// Amusement taxes have a code for each Land: 4320000, 4320100 and 4322000. Trade tax has one code,
// 4000000, for all three Länder, so rules on its periods must ask for the Land as well. Rules
// repeat these codes as literals; a change here has to be made there too.
inline constexpr EnumerationWert uebrigeBetriebsteuern[] = {
    {"1000000", "Pauschale Lohnsteuer § 40 Abs. 3 EStG"},
    {"0000022", "Verspätungszuschlag zur Feststellung der Einkünfte"},
    {"0000018", "Vollstreckungskosten Steuerpflichtiger"},
    {"4000000", "Gewerbesteuer (Berlin, Bremen, Hamburg)"},
    {"4330000", "Kultur- und Tourismustaxe (Hamburg)"},
    {"4331000", "Übernachtungsteuer (Berlin)"},
    {"4320000", "Vergnügungsteuer (Berlin)"},
    {"4320100", "Vergnügungssteuer (Bremen)"},
    {"4322000", "Spielvergnügungsteuer (Hamburg)"},
};

// What a refund claim can name besides the four taxes.
inline constexpr EnumerationWert uebrigeErstattungsabgaben[] = {
    {"3200000", "Grunderwerbsteuer"},
    {"3200009", "Säumniszuschlag zur Grunderwerbsteuer"},
    {"1000000", "Pauschale Lohnsteuer § 40 Abs. 3 EStG"},
    {"0000022", "Verspätungszuschlag zur Feststellung der Einkünfte"},
    {"0000023", "Verspätungszuschlag zur Feststellung des Einheitswerts"},
    {"0000024", "Verspätungszuschlag zur Feststellung von Besteuerungsgrundlagen"},
    {"4000000", "Gewerbesteuer (Berlin, Bremen, Hamburg)"},
    {"4100000", "Grundsteuer (Berlin, Bremen, Hamburg)"},
    {"4100009", "Säumniszuschlag zur Grundsteuer (Berlin, Bremen, Hamburg)"},
    {"4360000", "Hundesteuer (Berlin, Bremen, Hamburg)"},
    {"4330000", "Kultur- und Tourismustaxe (Hamburg)"},
    {"4331000", "Übernachtungsteuer (Berlin)"},
    {"4320100", "Vergnügungssteuer (Bremen)"},
    {"4320000", "Vergnügungsteuer (Berlin)"},
    {"4322000", "Spielvergnügungsteuer (Hamburg)"},
    {"4310000", "Zweitwohnungsteuer (Berlin, Bremen, Hamburg)"},
};

// --- Periods (Zeitraum)

inline constexpr EnumerationWert quartale[] = {{"41", "1. Quartal"},
                                               {"42", "2. Quartal"},
                                               {"43", "3. Quartal"},
                                               {"44", "4. Quartal"}};
// Half-years, like the other periods, are plain codes: "21" isn't a month, and the numbers say
// nothing about order in time.
inline constexpr EnumerationWert halbjahre[] = {{"21", "1. Halbjahr"}, {"22", "2. Halbjahr"}};
// Months keep their leading zero, so a rule has to compare with "05", not "5".
inline constexpr EnumerationWert monate[] = {{"01", "Januar"},  {"02", "Februar"},  {"03", "März"},
                                             {"04", "April"},   {"05", "Mai"},      {"06", "Juni"},
                                             {"07", "Juli"},    {"08", "August"},   {"09", "September"},
                                             {"10", "Oktober"}, {"11", "November"}, {"12", "Dezember"}};
// Of the combined lists below, only zeitraeumeUmsatzsteuer takes this one.
inline constexpr EnumerationWert sondervorauszahlung[] = {{"13", "Sondervorauszahlung"}};
// "45" follows the quarters "41" to "44" but isn't one of them. Rules that mean quarters must not
// treat 41 to 45 as one range. It is an array despite its single entry because zusammen accepts
// arrays only.
inline constexpr EnumerationWert nachtraeglicheVorauszahlung[] = {{"45", "Nachträgliche Vorauszahlung"}};
// "00" is a real choice, the payment for the whole year, and not a sign for a missing period.
// Rules permit or forbid it like the others.
inline constexpr EnumerationWert jahreszahlung[] = {{"00", "Jahreszahlung"}};

// Joins lists at compile time. Each array is taken by reference, so its length is deduced as one
// of the N and needn't be passed. Order is kept and nothing is sorted or checked for duplicates: a
// list passed twice appears twice. A call without lists doesn't compile, as the sum of no lengths
// is undefined.
template <std::size_t... N>
constexpr auto zusammen(const EnumerationWert (&... listen)[N]) {
  // The sum is the exact size: for zeitraeumeVorauszahlung, 4 + 1 + 1 = 6. The copies below
  // therefore overwrite every element, and none is left unset.
  std::array<EnumerationWert, (N + ...)> werte;
  // Marks the next free place. std::copy returns the position after its last element, and the fold
  // over the comma runs from left to right: the quarters fill places 0 to 3, "45" goes to 4 and
  // "00" to 5.
  auto ende = werte.begin();
  ((ende = std::copy(std::begin(listen), std::end(listen), ende)), ...);
  return werte;
}

// Of income and corporation tax.
inline constexpr auto zeitraeumeVorauszahlung =
    zusammen(quartale, nachtraeglicheVorauszahlung, jahreszahlung);
// 4 + 2 + 12 + 1 = 19 periods. Half-years are offered here but not for the levies of a business.
inline constexpr auto zeitraeumePersonensteuern = zusammen(quartale, halbjahre, monate, jahreszahlung);
// 4 + 12 + 1 + 1 = 18 periods, without half-years and "45".
inline constexpr auto zeitraeumeUmsatzsteuer = zusammen(quartale, monate, sondervorauszahlung, jahreszahlung);
inline constexpr auto zeitraeumeBetriebsteuern =
    zusammen(quartale, monate, nachtraeglicheVorauszahlung, jahreszahlung);
// 4 + 2 + 12 + 1 + 1 = 20 periods: those of zeitraeumePersonensteuern and zeitraeumeBetriebsteuern
// together, since the other refund claims can name levies of both kinds. This is wider than single
// levies allow, and the zeitraum rules narrow it by levy and Land. Dog tax in Berlin loses "21",
// "22" and "45", which leaves 17.
inline constexpr auto zeitraeumeErstattungen =
    zusammen(quartale, halbjahre, monate, nachtraeglicheVorauszahlung, jahreszahlung);

inline constexpr EnumerationWert erstattungsgruende[] = {
    {"1", "Steuererklärung wurde eingereicht"},
    {"2", "sonstiger Antrag wurde gestellt"},
};

// --- Economic situation

inline constexpr EnumerationWert einkunftsarten[] = {
    {"1", "Gewerbebetrieb"},
    {"2", "selbständiger Tätigkeit"},
    {"3", "Land- und Forstwirtschaft"},
};

inline constexpr EnumerationWert personen[] = {
    {"1", "Antragsteller/Person A"},
    {"2", "Ehegatte/Person B"},
};

// Keeps "1" and "2" as in personen and adds "3". The shared codes must stay the same in both
// lists, or one number would mean different people in different fields.
inline constexpr EnumerationWert personenAuchBeide[] = {
    {"1", "Antragsteller/Person A"},
    {"2", "Ehegatte/Person B"},
    {"3", "beide Ehegatten/Person A und B"},
};

// Entries have one string only: the wording is itself the value, with no code beside it.
// Correcting a spelling here changes the value and not just the text that users see.
inline constexpr EnumerationWert einnahmen[] = {
    {"Nettoarbeitslohn"},
    {"Rentenbezüge"},
    {"Miet- und Pachteinnahmen"},
    {"Zinseinnahmen"},
    {"Kindergeld"},
    {"Arbeitslosengeld"},
    {"Andere Sozialleistungen"},
    {"Wohngeld"},
    {"Unterhaltsleistungen (auch für Kinder)"},
    {"Einnahmen nach dem Bundesausbildungsförderungsgesetz"},
};

// Wording as value, as in einnahmen. The order runs along the rows: "Haushaltsausgaben" is third,
// not seventh.
inline constexpr EnumerationWert ausgaben[] = {
    {"Miete oder Hausunkosten"},       {"Heizung, Strom und Gas"}, {"Haushaltsausgaben"},
    {"Kraftfahrzeugkosten"},           {"Versicherungsbeiträge"},  {"Bausparkassenbeiträge"},
    {"Einzahlungen auf Sparverträge"}, {"Unterhaltszahlungen"},    {"Darlehenszinsen und -tilgungen"},
};

inline constexpr EnumerationWert schuldenarten[] = {
    {"D", "Darlehensschulden"},
    {"S", "sonstige Verbindlichkeiten (z. B. Abzahlungsgeschäfte, Steuern)"},
};

// Lower-case letters, whereas schuldenarten has capitals. laufzeiten makes a similar distinction
// for businesses with "1" and "2", so values of the two lists can't be compared directly.
inline constexpr EnumerationWert faelligkeiten[] = {
    {"k", "Kurzfristig (fällig innerhalb eines Jahres)"},
    {"l", "Langfristig (fällig nach mehr als einem Jahr)"},
};

// --- Businesses

inline constexpr EnumerationWert gewinnermittlungen[] = {
    {"1", "durch Bilanzierung"},
    {"2", "Einnahmenüberschussrechnung"},
};

inline constexpr EnumerationWert bilanzen[] = {
    {"1", "ist beigefügt"},
    {"2", "liegt bereits vor"},
};

// Here too the wording is the value, unlike finanzstatusVermoegen, which has numbers for partly
// the same assets.
inline constexpr EnumerationWert betriebsvermoegen[] = {
    {"Beteiligungen"},
    {"Betriebs- und Geschäftsausstattung"},
    {"Maschinen"},
    {"Fahrzeuge"},
    {"Sonstiges Anlagevermögen"},
    {"Grundstücke und grundstücksgleiche Rechte"},
    {"Bargeld und Kasse"},
    {"Guthaben bei Kreditinstituten"},
    {"Schecks und Wechsel"},
    {"Wertpapiere"},
    {"Kundenforderungen"},
    {"Forderungen aus Verrechnungskonten"},
    {"Darlehens- oder sonstige Forderungen"},
    {"Warenvorräte"},
    {"Roh-, Hilfs-, Betriebsstoffe"},
    {"Halbfertige Arbeiten"},
    {"Fertige Produkte"},
};

inline constexpr EnumerationWert betriebsverbindlichkeiten[] = {
    {"Bankschulden"},      {"Darlehens- und Hypothekenschulden"}, {"Lieferantenverbindlichkeiten"},
    {"Kundenanzahlungen"}, {"Sonstige Verbindlichkeiten"},
};

// Numbered, while betriebsverbindlichkeiten holds bank debts as wording: "1" here corresponds to
// "Bankschulden" there.
inline constexpr EnumerationWert betrieblicheSchulden[] = {
    {"1", "Bankschulden"},
    {"2", "Darlehns- und Hypothekenschulden"},
};

inline constexpr EnumerationWert laufzeiten[] = {
    {"1", "kurzfristig - fällig innerhalb eines Jahres"},
    {"2", "langfristig"},
};

inline constexpr EnumerationWert fluessigeMittel[] = {
    {"1", "Kasse"},
    {"2", "Bank"},
    {"3", "freie Kredite"},
};

inline constexpr EnumerationWert zufluesse[] = {
    {"1", "Barverkäufe"},        {"2", "Kundenzahlungen"},       {"3", "Anzahlungen"},
    {"4", "sonstige Einnahmen"}, {"5", "Zuflüsse aus Darlehen"}, {"6", "Privateinlagen"},
};

// Codes are numbered anew in each list: "4" is room costs here but other income in zufluesse. They
// have no leading zero, so sorted as text "10" would come before "2"; the order of the table is
// the one to keep.
inline constexpr EnumerationWert abfluesse[] = {
    {"1", "Lieferanten (Material, Ware, Roh-, Hilfs- und Betriebsstoffe)"},
    {"2", "Fremdleistungen"},
    {"3", "Personalkosten (Lohn, Gehalt, soziale Aufwendungen)"},
    {"4", "Raumkosten (Miete, Pacht, Nebenkosten)"},
    {"5", "Energiekosten"},
    {"6", "Verwaltungs- und Vertriebskosten"},
    {"7", "Versicherungen, Beiträge, Gebühren"},
    {"8", "Steuern"},
    {"9", "Investitionsausgaben"},
    {"10", "Zinsen"},
    {"11", "Sonstige Ausgaben"},
    {"12", "Tilgung von Krediten"},
    {"13", "Einlösung von Wechseln"},
    {"14", "Privatentnahmen"},
};

// "1" and "2" mean the same as in fluessigeMittel, but "3" is bills and cheques here and free
// credit there. The lists aren't interchangeable.
inline constexpr EnumerationWert finanzstatusVermoegen[] = {
    {"1", "Kasse"},
    {"2", "Bank"},
    {"3", "Wechsel/Schecks"},
    {"4", "Wertpapiere"},
    {"5", "Forderungen aus Lieferungen und Leistungen"},
    {"6", "Sonstige Forderungen"},
};

// A numbering of its own again: "4" is other liabilities here, securities in
// finanzstatusVermoegen.
inline constexpr EnumerationWert finanzstatusVerbindlichkeiten[] = {
    {"1", "Wechselverbindlichkeiten"},
    {"2", "Darlehensverbindlichkeiten"},
    {"3", "Verbindlichkeiten aus Lieferungen und Leistungen"},
    {"4", "Sonstige Verbindlichkeiten"},
};

}  // namespace ostralrules_54_0::datenarten::stundungantrag
