/*
 * Writes the rules on the taxpayer, the spouse and the Uebermittler into the Regelwerk. personen()
 * starts with the group that holds them and then goes through the persons in that order; each
 * person's function opens its own section before it adds a rule. The short helpers at the top add
 * to whatever section is open, so their paths, such as "Adresse/StrAdrInl", count from there,
 * while adresse() is handed the full path. Conditions describe the faulty case. Names of rules are
 * fixed here, but their keys come from Personenregeln, so that several forms can share the rules.
 */
#include "datenarten/gemeinsam/personen.h"

#include <utility>

#include "datenarten/gemeinsam/anschriften.h"
#include "datenarten/gemeinsam/regelformen.h"

namespace ostralrules_54_0::datenarten {

using namespace rulebook;

namespace {

// --- For the section of any of the persons

Regel& keineAnschrift(Regelwerk& w, Regelname regel, std::string meldung, bool leereAdresseGenuegt = false) {
  // With leereAdresseGenuegt a group Adresse is enough, whatever is in it. Otherwise one of the
  // four forms has to be there, and an Adresse with none of them is reported. A person who is
  // missing altogether passes because of vorhanden("."). The rule is returned so that the caller
  // can still add dokument().
  return w.fehler(std::move(regel))
      .wenn(vorhanden(".") && (leereAdresseGenuegt ? fehlt("Adresse")
                                                   : fehlt("Adresse/StrAdrInl", "Adresse/StrAdrAusl",
                                                           "Adresse/PostfAdrInl", "Adresse/GKAdrInl")))
      .melde("Name", std::move(meldung));
}

// StrAdrInl together with PostfAdrInl makes 2 and is reported; a single form makes 1 and passes.
// None makes 0 and passes too, since that case belongs to keineAnschrift().
void mehrereAnschriften(Regelwerk& w, Regelname regel) {
  w.fehler(std::move(regel))
      .wenn(vorhanden(".") &&
            anzahl("Adresse/StrAdrInl", "Adresse/StrAdrAusl", "Adresse/PostfAdrInl", "Adresse/GKAdrInl") > 1)
      .melde("Name",
             "Bitte geben Sie nur eine Anschrift (Inlands-, Auslands-, Postfach- oder Großkundenanschrift) an.");
}

// Only a hint, so the number may be left out. Without vorhanden(".") it would also come for a
// person who is not in the message.
void telefonFehlt(Regelwerk& w, Regelname regel) {
  w.hinweis(std::move(regel))
      .wenn(vorhanden(".") && leer("Telefon"))
      .melde("Telefon", "Bitte geben Sie eine Telefonnummer für etwaige Rückfragen an.");
}

// Hands each of the four forms of address to its own function. The rule on an incomplete foreign
// address goes by a different name for the taxpayer than for the other two persons, hence
// `auslandsregel`; its key comes from StrAdrAusl_vollstaendig in both cases.
void adresse(Regelwerk& w, const std::string& gruppe, const std::string& auslandsregel,
             const Adressregeln& regeln) {
  inlandsanschrift(w, gruppe + "/StrAdrInl", {"StrAdr_vollstaendig", regeln.StrAdr_vollstaendig},
                   {"StrAdr_Hinweis_Str_HausNr", regeln.StrAdr_Hinweis_Str_HausNr});
  auslandsanschrift(w, gruppe + "/StrAdrAusl", {auslandsregel, regeln.StrAdrAusl_vollstaendig},
                    {"AuslAdr_Hinweis_Str_HausNr", regeln.AuslAdr_Hinweis_Str_HausNr});
  postfachanschrift(w, gruppe + "/PostfAdrInl", {"PostfAdr_vollstaendig", regeln.PostfAdr_vollstaendig});
  grosskundenanschrift(w, gruppe + "/GKAdrInl", {"GKAdrInl_vollstaendig", regeln.GKAdrInl_vollstaendig});
}

// --- The persons

void ehegatteUndPersonentyp(Regelwerk& w, const Personenregeln& regeln) {
  // Fires on the exact value "NichtNatPerson". If no type is given it stays silent, and
  // SteuerpflichtigerTyp_Pflichtfeld reports that instead.
  w.fehler("Angaben_zu_Ehefrau_LebenspartnerIn_gesperrt_bei_nicht_natuerlichen_Personen",
           regeln.Angaben_zu_Ehefrau_LebenspartnerIn_gesperrt_bei_nicht_natuerlichen_Personen)
      .wenn(text("SteuerpflichtigerTyp") == "NichtNatPerson" && vorhanden("Ehegatte"))
      .melde("Ehegatte/Name",
             "Sie haben im Feld $SteuerpflichtigerTyp$ \"nicht natürliche Person\" ausgewählt. Daher können keine Angaben zur Ehefrau/zum Lebenspartner/zur Lebenspartnerin gemacht werden.");

  // One empty field of the three is enough: Name and Vorname without IdNr is reported, and the
  // finding still names Ehegatte/Name. It cannot fire together with the rule above, as the two ask
  // for different types.
  w.fehler("Name_Vorname_IdNr_Ehefrau_bedingte_Pflichtfelder_bei_natuerlichen_Personen",
           regeln.Name_Vorname_IdNr_Ehefrau_bedingte_Pflichtfelder_bei_natuerlichen_Personen)
      .wenn(vorhanden("Ehegatte") && einesLeer("Ehegatte/Name", "Ehegatte/Vorname", "Ehegatte/IdNr") &&
            text("SteuerpflichtigerTyp") == "NatPerson")
      .melde("Ehegatte/Name",
             "Sie haben Angaben zum Ehegatten/zum Lebenspartner/zur Lebenspartnerin gemacht. Bitte geben Sie die Felder $Ehegatte/Name$, $Ehegatte/Vorname$ und $Ehegatte/IdNr$ der Ehefrau/des Lebenspartners/der Lebenspartnerin gemeinsam an.");
}

void steuerpflichtiger(Regelwerk& w, const std::string& gruppe, const Personenregeln& regeln) {
  w.abschnitt(gruppe);

  // Here dokument() is set for every form; for the Uebermittler a flag decides.
  keineAnschrift(w, {"Stpfl_Anschrift_muss_angeben_werden", regeln.Stpfl_Anschrift_muss_angeben_werden},
                 "Es wurden Angaben zum Steuerpflichtigen gemacht. Bitte geben Sie dazu eine Inlands-, Auslands-, Postfach- oder Großkundenanschrift an.")
      .dokument();

  // A Bezeichnung does not stand in for the name.
  immerPflicht(w, {"Name_Pflichtfeld", regeln.Name_Pflichtfeld}, "Name",
               "Bitte geben Sie den Namen oder die Bezeichnung des Unternehmens an.");

  // The two rules on the IdNr below depend on this field: without a type neither of them fires, so
  // a missing type has to be reported by itself.
  immerPflicht(w, {"SteuerpflichtigerTyp_Pflichtfeld", regeln.SteuerpflichtigerTyp_Pflichtfeld},
               "SteuerpflichtigerTyp",
               "Bitte geben Sie im Feld $SteuerpflichtigerTyp$ die Art der Person an.");

  mehrereAnschriften(w, {"Stpfl_Anschrift_mehr_als_einmal_angegeben",
                         regeln.Stpfl_Anschrift_mehr_als_einmal_angegeben});

  // Forms a pair with the next rule: "NatPerson" needs an IdNr, "NichtNatPerson" must not have
  // one. A type that is neither passes both.
  w.fehler("Identifikationsnummer_bedingtes_Pflichtfeld_bei_natuerlichen_Personen",
           regeln.Identifikationsnummer_bedingtes_Pflichtfeld_bei_natuerlichen_Personen)
      .wenn(text("SteuerpflichtigerTyp") == "NatPerson" && leer("IdNr"))
      .melde("IdNr", "Die Identifikationsnummer muss bei natürlichen Personen angegeben werden.");

  w.fehler("Sperren_Identifikationsnummer_bei_nicht_natuerlichen_Personen",
           regeln.Sperren_Identifikationsnummer_bei_nicht_natuerlichen_Personen)
      .wenn(text("SteuerpflichtigerTyp") == "NichtNatPerson" && gefuellt("IdNr"))
      .melde("IdNr", "Das Feld $IdNr$ darf bei nicht natürlichen Personen nicht angegeben werden.");

  telefonFehlt(w, {"Steuerpflichtiger_Telefon_HW", regeln.Steuerpflichtiger_Telefon_HW});

  adresse(w, gruppe + "/Adresse", "AuslAdr_vollstaendig", regeln.steuerpflichtiger);
}

// No rule here asks for the name: Name, Vorname and IdNr of the spouse are checked together in
// ehegatteUndPersonentyp(), which also knows the type of the taxpayer.
void ehegatte(Regelwerk& w, const std::string& gruppe, const Personenregeln& regeln) {
  w.abschnitt(gruppe);

  keineAnschrift(w, {"Angaben_Ehegatte_aber_keine_Anschrift", regeln.Angaben_Ehegatte_aber_keine_Anschrift},
                 "Es wurden Angaben zum Ehegatten/zum Lebenspartner/zur Lebenspartnerin gemacht. Bitte geben Sie dazu eine Inlands-, Auslands-, Postfach- oder Großkundenanschrift an.")
      .dokument();

  mehrereAnschriften(w, {"Ehegatte_Anschrift_mehr_als_einmal_angegeben",
                         regeln.Ehegatte_Anschrift_mehr_als_einmal_angegeben});

  telefonFehlt(w, {"Ehegatte_Telefon_HW", regeln.Ehegatte_Telefon_HW});

  adresse(w, gruppe + "/Adresse", "StrAdrAusl_vollstaendig", regeln.ehegatte);
}

void uebermittler(Regelwerk& w, const std::string& gruppe, const Personenregeln& regeln) {
  w.abschnitt(gruppe);

  // Kept as a reference, not a copy, so that dokument() below changes the rule that stands in the
  // Regelwerk.
  Regel& ohneAnschrift =
      keineAnschrift(w,
                     {"Uebermittler_Angaben_aber_keine_Anschrift",
                      regeln.Uebermittler_Angaben_aber_keine_Anschrift},
                     "Es wurden Angaben zum Übermittler gemacht. Bitte geben Sie dazu eine Inlands-, Auslands-, Postfach- oder Großkundenanschrift an.",
                     regeln.leereAdresseDesUebermittlersGenuegt);
  if (regeln.Uebermittler_Angaben_aber_keine_Anschrift_dokument) ohneAnschrift.dokument();

  // pflicht() and not immerPflicht() as for the taxpayer: an Uebermittler is optional, and his
  // name is asked for only once his group is there.
  pflicht(w, {"Angaben_Uebermittler_aber_kein_Name", regeln.Angaben_Uebermittler_aber_kein_Name}, "Name",
          "Es wurden Angaben zum Übermittler gemacht. Bitte geben Sie auch den Namen des Übermittlers ein.");

  // The spelling is part of the rule's name, so the key that is set also picks the name. A form
  // sets one of the two; if both were set, the one with a single t would win.
  if (regeln.Uebermitler_Anschrift_mehr_als_einmal_angegeben) {
    mehrereAnschriften(w, {"Uebermitler_Anschrift_mehr_als_einmal_angegeben",
                           regeln.Uebermitler_Anschrift_mehr_als_einmal_angegeben});
  } else {
    mehrereAnschriften(w, {"Uebermittler_Anschrift_mehr_als_einmal_angegeben",
                           regeln.Uebermittler_Anschrift_mehr_als_einmal_angegeben});
  }

  telefonFehlt(w, {"Uebermittler_Telefon_HW", regeln.Uebermittler_Telefon_HW});

  adresse(w, gruppe + "/Adresse", "StrAdrAusl_vollstaendig", regeln.uebermittler);
}

}  // namespace

// The order matters: the rules of ehegatteUndPersonentyp() need the section `wurzel`, and the
// calls after it open others. On return `wurzel` is no longer the open section.
void personen(Regelwerk& w, const std::string& wurzel, const Personenregeln& regeln) {
  w.abschnitt(wurzel);
  ehegatteUndPersonentyp(w, regeln);
  steuerpflichtiger(w, wurzel + "/Steuerpflichtiger", regeln);
  ehegatte(w, wurzel + "/Ehegatte", regeln);
  uebermittler(w, wurzel + "/Uebermittler", regeln);
}

// Opens no section, unlike personen(), so both paths count from the one the caller has opened.
void gleicheIdentifikationsnummer(Regelwerk& w, const char* schluessel, const std::string& personA,
                                  const std::string& personB) {
  w.fehler("Identifikationsnummer_identisch", schluessel)
      .wenn(text(personA) == text(personB))
      .melde(personA,
             "Die angegebene Identifikationsnummer der steuerpflichtigen Person (bei Zusammenveranlagung: Ehemann oder Person A) ist identisch mit der angegebenen Identifikationsnummer der Ehefrau oder Person B. Da die Identifikationsnummern personenbezogen eindeutig vergeben werden, ist dies unzulässig. Bitte prüfen Sie die Angaben.");
}

}  // namespace ostralrules_54_0::datenarten
