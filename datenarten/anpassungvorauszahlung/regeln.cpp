// The rules of AnpassungVorauszahlung: those on persons and attachments that many forms share, and those on
// the taxes whose advance payments are to change.
#include "datenarten/anpassungvorauszahlung/regeln.h"

#include "datenarten/gemeinsam/anhaenge.h"
#include "datenarten/gemeinsam/bundeslaender.h"
#include "datenarten/gemeinsam/personen.h"
#include "datenarten/gemeinsam/regelformen.h"
#include "datenarten/gemeinsam/steuerarten.h"

namespace ostralrules_54_0::datenarten::anpassungvorauszahlung {

using namespace rulebook;

namespace {

// Keys for the shared checks on the taxpayer, the spouse and the sender. Each of the three has a
// nested block for the same six address checks, so the key alone tells whose address is wrong: an
// incomplete inland street address is eEing_106, eEing_112 or eEing_119. The entry ending in
// _dokument is a switch and not a key.
constexpr Personenregeln personenregeln = {
    .Angaben_zu_Ehefrau_LebenspartnerIn_gesperrt_bei_nicht_natuerlichen_Personen = "eEing_131",
    .Name_Vorname_IdNr_Ehefrau_bedingte_Pflichtfelder_bei_natuerlichen_Personen = "eEing_132",

    .Stpfl_Anschrift_muss_angeben_werden = "eEing_101",
    .Name_Pflichtfeld = "eEing_104",
    .SteuerpflichtigerTyp_Pflichtfeld = "eEing_105",
    .Stpfl_Anschrift_mehr_als_einmal_angegeben = "eEing_138",
    .Identifikationsnummer_bedingtes_Pflichtfeld_bei_natuerlichen_Personen = "eEing_102",
    .Sperren_Identifikationsnummer_bei_nicht_natuerlichen_Personen = "eEing_103",
    .Steuerpflichtiger_Telefon_HW = "eEing_134",
    .steuerpflichtiger = {.StrAdr_vollstaendig = "eEing_106",
                          .StrAdr_Hinweis_Str_HausNr = "eEing_107",
                          .StrAdrAusl_vollstaendig = "eEing_108",
                          .AuslAdr_Hinweis_Str_HausNr = "eEing_109",
                          .PostfAdr_vollstaendig = "eEing_110",
                          .GKAdrInl_vollstaendig = "eEing_111"},

    .Angaben_Ehegatte_aber_keine_Anschrift = "eEing_118",
    .Ehegatte_Anschrift_mehr_als_einmal_angegeben = "eEing_139",
    .Ehegatte_Telefon_HW = "eEing_147",
    .ehegatte = {.StrAdr_vollstaendig = "eEing_112",
                 .StrAdr_Hinweis_Str_HausNr = "eEing_113",
                 .StrAdrAusl_vollstaendig = "eEing_114",
                 .AuslAdr_Hinweis_Str_HausNr = "eEing_115",
                 .PostfAdr_vollstaendig = "eEing_116",
                 .GKAdrInl_vollstaendig = "eEing_117"},

    .Uebermittler_Angaben_aber_keine_Anschrift = "eEing_125",
    .Uebermittler_Angaben_aber_keine_Anschrift_dokument = true,
    .Angaben_Uebermittler_aber_kein_Name = "eEing_126",
    .Uebermittler_Anschrift_mehr_als_einmal_angegeben = "eEing_140",
    .Uebermittler_Telefon_HW = "eEing_148",
    .uebermittler = {.StrAdr_vollstaendig = "eEing_119",
                     .StrAdr_Hinweis_Str_HausNr = "eEing_120",
                     .StrAdrAusl_vollstaendig = "eEing_121",
                     .AuslAdr_Hinweis_Str_HausNr = "eEing_122",
                     .PostfAdr_vollstaendig = "eEing_123",
                     .GKAdrInl_vollstaendig = "eEing_124"},
};

// Rules on the application as a whole, chiefly those that compare its lines with each other and so
// cannot be decided within one line.
void antrag(Regelwerk& w) {
  w.abschnitt("/Vorauszahlung");

  immerPflicht(w, {"Steuernummer_Pflichtfeld", "eEing_130"}, "Steuernummer",
               "Bitte geben Sie die Steuernummer an.");
  immerPflicht(w, {"Begruendung_Pflichtfeld", "eEing_133"}, "Begruendung",
               "Bitte geben Sie das Feld $Begruendung$ an.");

  // Covers an application without a single line. The required fields of a line are checked
  // separately in steuerartUndZeitraum.
  w.fehler("Kontext_gewuenschte_Anpassung_muss_mindestens_einmal_angegeben_werden", "eEing_135")
      .dokument()
      .wenn(fehlt(alle("AntragFuerSteuerartZeitraum")))
      .melde("Steuerart", "Bitte geben Sie die Felder $Steuerart$ und $Jahr$ mindestens einmal an.");

  // Needs two different codes from the list: "0030" beside "0610" is an error, "0030" beside
  // "0500" is not. The same code entered twice is the business of the next rule.
  w.fehler("Sperren_einander_ausschliessende_Steuerarten", "eEing_136")
      .wenn(verschiedeneAus(alle("Steuerart"), {"0030", "0031", "0610"}))
      .melde("Steuerart",
             "Die Steuerarten \"Einkommensteuer\", \"Besteuerungsgrundlagen zur Einkommensteuer\" und \"Körperschaftsteuer\" schließen sich gegenseitig aus. Sie haben im Feld $Steuerart$ jedoch einander ausschließende Steuerarten angegeben. Bitte korrigieren Sie Ihre Angaben entsprechend.");

  // The year plays no part here: "0500" for two different years is already an error, as only one
  // line for each tax is supported.
  w.fehler("Je_Steuerart_nur_einmal", "eEing_136b")
      .wenn(wiederholt(alle("Steuerart")))
      .melde("Steuerart",
             "Für jede Steuerart kann nur ein Antrag zur Änderung der Vorauszahlungen gestellt werden. Die Angabe von mehreren Jahren innerhalb einer Steuerart wird nicht unterstützt. Bitte korrigieren Sie Ihre Angaben entsprechend.");

  // Compares the pair of tax and year. Two lines with the same pair also repeat the tax, so they
  // break the rule above too; this one adds an error at the field Jahr.
  w.fehler("Mehrfach_dasselbe_Kalenderjahr_fuer_eine_Steuerart_angegeben", "eEing_141")
      .wenn(doppelt("Steuerart", "Jahr"))
      .melde("Jahr", "Für eine Steuerart darf dasselbe Kalenderjahr nicht mehrfach angegeben werden.");

  // The two persons of a joint assessment may not share one identification number.
  gleicheIdentifikationsnummer(w, "eEing_146", "Steuerpflichtiger/IdNr", "Ehegatte/IdNr");
}

// Rules within one line of the application, that is one tax with its quarter and year.
void steuerartUndZeitraum(Regelwerk& w) {
  w.abschnitt("/Vorauszahlung/AntragFuerSteuerartZeitraum");

  // Up to version 21 a blank stands before the full stop.
  const std::string ende = w.version() >= 22 ? "." : " .";
  // This rule and the next divide the six codes of Steuerart between them. The four listed here
  // need a quarter, "0031" and "1841" must not have one. A line with "1840" and no quarter is an
  // error here, a line with "1841" and "Q1" is one below. If Steuerart is empty neither list
  // matches, and only eEing_142 asks for it.
  w.fehler("Quartal_bedingtes_Pflichtfeld", "eEing_127")
      .wenn(leer("Quartal") && istEines("Steuerart", {"0030", "0500", "0610", "1840"}))
      .melde("Quartal",
             "Sie haben eine der Steuerarten \"Einkommensteuer\", \"Kirchensteuer\", \"Körperschaftsteuer\" beziehungsweise \"Gewerbesteuer\" angegeben, nicht aber das Feld $Quartal$" +
                 ende + " Bitte geben Sie das Feld $Quartal$ an.");

  w.fehler("Sperren_Quartal_bei_bestimmten_Steuerarten", "eEing_137")
      .wenn(istEines("Steuerart", {"0031", "1841"}) && gefuellt("Quartal"))
      .melde("Quartal",
             "Das Feld $Quartal$ darf bei den Steuerarten \"Besteuerungsgrundlagen zur Einkommensteuer\" oder \"Gewerbesteuermessbetrag\" nicht angegeben werden.");

  pflicht(w, {"Steuerart_bedingtes_Pflichtfeld", "eEing_142"}, "Steuerart",
          "Bitte geben Sie das Feld $Steuerart$ an.");
  pflicht(w, {"Jahr_bedingtes_Pflichtfeld", "eEing_143"}, "Jahr", "Bitte geben Sie das Feld $Jahr$ an.");

  // The limits are offsets, three years back and one ahead, so the range moves on with time and
  // needs no upkeep, as a list of years in aufbau would. The layout itself only demands a year of
  // four digits.
  w.fehler("Jahr_dynamische_Enumeration", "eEing_144")
      .wenn(jahrAusserhalb("Jahr", -3, +1))
      .melde("Jahr", "Das Feld '$Jahr$' enthält einen ungültigen Wert.");

  // Joins a field of the line with the tax number of the whole application. Only one character is
  // compared, so the rule relies on the prefix bayern being a single character.
  w.fehler("Sperren_Kirchensteuer_BY", "eEing_129")
      .wenn(zeichen("Steuernummer", 0, 1) == bayern && text("Steuerart") == "0500")
      .melde("Steuerart",
             "In Bayern ist beim Antrag auf Anpassung von Vorauszahlungen die Angabe der Steuerart \"Kirchensteuer\" nicht zulässig, da in Bayern die Festsetzung der Kirchensteuer über die Kirchensteuerämter erfolgt.");
}

}  // namespace

// Entry point for both versions. It may ask w for the version while it adds rules, as
// steuerartUndZeitraum does for a message, so the rules have to be built for each version and
// cannot be shared between them. antrag and steuerartUndZeitraum each set their own section first.
void regeln(Regelwerk& w) {
  personen(w, "/Vorauszahlung", personenregeln);
  antrag(w);
  steuerartUndZeitraum(w);
  anhaenge(w, "AnpassungVorauszahlung");
}

}  // namespace ostralrules_54_0::datenarten::anpassungvorauszahlung
