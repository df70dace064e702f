// The rules of AntrAnsaessigkeitBesch.
#include "datenarten/antransaessigkeitbesch/regeln.h"

#include <string>

#include "datenarten/gemeinsam/anschriften.h"
#include "datenarten/gemeinsam/regelformen.h"

namespace ostralrules_54_0::datenarten::antransaessigkeitbesch {

using namespace rulebook;

namespace {

// Registers the checks for an application for a certificate of residence in the Regelwerk that is
// handed through the file. Each group function opens a group with abschnitt and then adds rules
// whose field names are read against that path, so a rule moved behind another abschnitt tests a
// different field. A rule pairs a name and an eAB code with the faulty state in wenn and the field
// and text to report in melde. regeln at the end runs the group functions in turn, and three of
// them share the depot text that decides which income details are needed.
void antrag(Regelwerk& w) {
  w.abschnitt("/AntrAnsaessigkeitBesch");

  immerPflicht(w, {"Vertragsstaat_Pflicht", "eAB_1"}, "Vertragsstaat",
               "Bitte geben Sie den Namen des anderen Vertragsstaates mit dem ein Doppelbesteuerungsabkommen besteht an.");
  immerPflicht(w, {"Bundesfinanzamtsnummer_Pflicht", "eAB_2"}, "Bundesfinanzamtsnummer",
               "Bitte geben Sie das zuständige Finanzamt an, das die Ansässigkeitsbescheinigung ausstellen soll.");
  immerPflicht(w, {"SpracheAnsaessigkeitsBes_Pflicht", "eAB_3"}, "SpracheAnsaessigkeitsBes",
               "Bitte geben Sie an, in welcher Sprache die Ansässigkeitsbescheinigung von ihrem zuständigen Finanzamt erstellt werden soll. Die Ansässigkeitsbescheinigung wird in Deutsch und in der gewünschten weiteren Sprache erstellt.");
}

// Checks the applicant's Person group: tax number, kind of person and address in Germany. The
// fields inside NatPers and NNatPers are left to natuerlicheOderJuristischePerson.
void antragsteller(Regelwerk& w) {
  w.abschnitt("/AntrAnsaessigkeitBesch/Person");

  immerPflicht(w, {"StNr_Antragsteller_Pflicht", "eAB_4"}, "StNr",
               "Bitte geben Sie die deutsche Steuernummer der Person an, für die eine elektronische Ansässigkeitsbescheinigung vom zuständigen Finanzamt erstellt werden soll.");

  // With two names, fehlt holds when both groups are absent. Together with eAB_6, where vorhanden
  // holds when both are present, this leaves exactly one kind of person: neither gives eAB_5, both
  // give eAB_6.
  w.fehler("Personendaten_Antragsteller_Pflicht", "eAB_5")
      .dokument()
      .wenn(fehlt("NatPers", "NNatPers"))
      .melde("NatPers/Name",
             "Bitte geben Sie die zutreffenden Personendaten zum Antragsteller an. Der Antragsteller kann hierbei eine natürliche Person oder eine juristische Person sein.");

  w.fehler("Antragsteller_Inlandsadresse_Pflicht", "eAB_7")
      .dokument()
      .wenn(fehlt("Inlandsadresse"))
      .melde("Inlandsadresse/Ort", "Bitte geben Sie beim Antragsteller die Adresse in Deutschland an.");

  // Compares the first four characters of StNr with the office number. A StNr that begins with
  // 9198 fits Bundesfinanzamtsnummer 9198, while one that begins with 2866 is reported.
  // Bundesfinanzamtsnummer belongs to the root group and is demanded in antrag, so this name
  // reaches out of the Person section.
  w.fehler("StNr_des_Finanzamts", "eAB_38")
      .wenn(text("Bundesfinanzamtsnummer") != zeichen("StNr", 0, 4))
      .melde("StNr",
             "Die angegebene Steuernummer gehört nicht zum bei \"an das Finanzamt\" angegebenen Finanzamt. Bitte korrigieren Sie Ihre Angaben.");

  w.fehler("NatPerson_und_NNatPers_Ausschluss", "eAB_6")
      .wenn(vorhanden("NatPers", "NNatPers"))
      .melde("NatPers/Name",
             "Der Antragsteller kann nicht gleichzeitig als natürliche Person und als juristische Person agieren.");

  // The shared address rules take a full path instead of using the open section. They come last
  // here, and the next function opens its own section first, so no later rule depends on what they
  // leave behind.
  strAdrRegeln(w, "/AntrAnsaessigkeitBesch/Person/Inlandsadresse");
}

// Checks the home abroad. The answer in AuslStaendigeWohnstaette steers the group: it decides
// whether MittelpunktInteressen and the address are required or forbidden.
void wohnstaetteImAusland(Regelwerk& w) {
  w.abschnitt("/AntrAnsaessigkeitBesch/Person/WohnstaetteAusl");

  // "1" means that a home abroad exists, "2" that it does not. An empty answer matches neither, so
  // the rules built on these two conditions stay silent and eAB_17 alone asks for the answer.
  const Bedingung besteht = text("AuslStaendigeWohnstaette") == "1";
  const Bedingung bestehtNicht = text("AuslStaendigeWohnstaette") == "2";

  immerPflicht(w, {"Aussage_AuslStaendigeWohnstaettte_Pflicht", "eAB_17"}, "AuslStaendigeWohnstaette",
               "Bitte geben Sie an, ob im Ausland eine ständige Wohnstätte besteht.");

  w.fehler("MittelpunktInteressen_BedingtPflicht", "eAB_18")
      .wenn(besteht && leer("MittelpunktInteressen"))
      .melde("MittelpunktInteressen",
             "Sie haben angegeben, dass eine ständige Wohnstätte im Ausland besteht. Bitte beantworten Sie auch die Frage, ob der Mittelpunkt der persönlichen und wirtschaftlichen Interessen in der Bundesrepublik Deutschland liegt.");

  w.fehler("MittelpunktInteressen_nur_bei_AuslStaendigeWohnstaette", "eAB_19")
      .wenn(bestehtNicht && gefuellt("MittelpunktInteressen"))
      .melde("MittelpunktInteressen",
             "Die Frage, ob der Mittelpunkt der persönlichen und wirtschaftlichen Interessen in der Bundesrepublik Deutschland liegt, ist nur zu beantworten, sofern eine ständige Wohnstätte im Ausland besteht.");

  // The address group can occur more than once, hence alle: a single entry is enough to contradict
  // the answer "2". The report goes to the question, because either the answer or the address may
  // be the mistake.
  w.fehler("Keine_ausl_staendige_Wohnstaette_aber_Adresse_angegeben", "eAB_20")
      .wenn(bestehtNicht && einesVorhanden(alle("AdresseAuslStaendigeWohnstaette")))
      .melde("AuslStaendigeWohnstaette",
             "Sie haben angegeben, dass keine ständige Wohnstätte im Ausland besteht. Gleichzeitig haben Sie aber die Adresse einer ständigen Wohnstätte im Ausland angegeben. Bitte korrigieren Sie Ihre Angaben.");

  // Counterpart of eAB_20: answer "1" with no address entry at all is reported, one entry
  // satisfies it.
  w.fehler("AuslStaendigeWohnstaette_vorhanden_Adresse_fehlt", "eAB_41")
      .wenn(besteht && fehlt(alle("AdresseAuslStaendigeWohnstaette")))
      .melde("AuslStaendigeWohnstaette",
             "Sie haben angegeben, dass eine ständige Wohnstätte im Ausland besteht. Bitte geben Sie die Adresse dieser ständigen Wohnstätte im Ausland an.");

  auslAdrRegeln(w, "/AntrAnsaessigkeitBesch/Person/WohnstaetteAusl/AdresseAuslStaendigeWohnstaette");
}

// Checks the partnership for which the applicant needs the certificate as a partner. The group is
// optional, so its rules depend on some part of it being present.
void personengesellschaft(Regelwerk& w) {
  // Serves both the section and the two address paths below, so the path has to be changed in one
  // place.
  const std::string gruppe = "/AntrAnsaessigkeitBesch/Person/AngabenZuGesellschafterPersG";
  w.abschnitt(gruppe);

  // Triggered by the address group, not by the other details: an address without the partner
  // statement is reported, a Firmenname alone does not set off this rule.
  w.fehler("Angabe_AnsaessigkeitsBesAlsGesellschafterPersG_BedingtPflicht", "eAB_21")
      .wenn(vorhanden("AdressePersG") && leer("AnsaessigkeitsBesAlsGesellschafterPersG"))
      .melde("AnsaessigkeitsBesAlsGesellschafterPersG",
             "Sie haben Angaben zur Personengesellschaft getätigt. für die Sie als Gesellschafter die Ansässigkeitsbescheinigung benötigten. Bitte treffen Sie demzufolge auch die Angabe \"Ich benötige die Bescheinigung als Gesellschafter der nachfolgend angegebenen Personengesellschaft\".");

  pflicht(w, {"AnredeId_BedingtPflicht", "eAB_23"}, "AnredeId",
          "Bitte geben Sie die Anrede für die Personengesellschaft an.");
  pflicht(w, {"Firmenname_BedingtPflicht", "eAB_24"}, "Firmenname",
          "Bitte geben Sie den Firmennamen der Personengesellschaft an.");

  // "." stands for the group of the open section. Once the partnership group exists, one of the
  // two address forms must be there; a German or a foreign address alone is enough. The report
  // points to the German form, since there is no entry yet that would show which one is meant.
  w.fehler("AdressePersG_BedingtPflicht", "eAB_25")
      .wenn(vorhanden(".") && fehlt("AdressePersG/StrAdr", "AdressePersG/AuslAdr"))
      .melde("AdressePersG/StrAdr/Ort",
             "Sie haben Angaben bezüglich einer Personengesellschaft getroffen, für die Sie als Gesellschafter die Ansässigkeitsbescheinigung benötigen. Bitte ergänzen Sie auch die Adresse der Personengesellschaft.");

  erwuenscht(w, {"W_IdNr_PersG_BedingtSoll", "eAB_22"}, "W_IdNr",
             "Bitte geben Sie nach Möglichkeit die Wirtschaftsidentifikationsnummer der Personengesellschaft an, für die Sie als Gesellschafter die Ansässigkeitsbescheinigung benötigen.");

  strAdrRegeln(w, gruppe + "/AdressePersG/StrAdr");
  auslAdrRegeln(w, gruppe + "/AdressePersG/AuslAdr");
}

// Checks the details of the applicant in two sections, one per kind of person. The two groups
// exclude each other, so their required fields use pflicht and not immerPflicht: a demand that
// also held for an absent group would reject every form.
void natuerlicheOderJuristischePerson(Regelwerk& w) {
  w.abschnitt("/AntrAnsaessigkeitBesch/Person/NatPers");

  pflicht(w, {"NatPers_AnredeId_Pflicht", "eAB_9"}, "AnredeId",
          "Bitte geben Sie die Anrede für den Antragsteller an.");
  pflicht(w, {"NatPers_Name_Pflicht", "eAB_11"}, "Name", "Bitte geben Sie den Namen des Antragstellers an.");
  pflicht(w, {"NatPers_Geburtsdatum_Pflicht", "eAB_12"}, "GebDat",
          "Bitte geben Sie das Geburtsdatum des Antragstellers an.");
  erwuenscht(w, {"NatPers_IdNr_Soll", "eAB_8"}, "IdNr",
             "Bitte geben Sie nach Möglichkeit auch die Identifikationsnummer des Antragstellers an.");
  erwuenscht(w, {"NatPers_Vorname_Soll", "eAB_10"}, "Vorname",
             "Bitte geben Sie, sofern vorhanden, den Vornamen des Antragsstellers an.");

  // From here on the names refer to NNatPers, so this AnredeId is a different field from the one
  // checked above.
  w.abschnitt("/AntrAnsaessigkeitBesch/Person/NNatPers");

  pflicht(w, {"NNatPers_AnredeId_Pflicht", "eAB_14"}, "AnredeId",
          "Bitte geben Sie die Anrede für den Antragsteller an.");
  pflicht(w, {"NNatPers_Firmenname_Pflicht", "eAB_15"}, "Firmenname",
          "Bitte geben Sie den Firmennamen des Antragstellers an.");

  // The field lies in a subgroup that may be missing as a whole, so the condition tests the
  // presence of NNatPers itself and then the field by its relative path. The report goes to
  // Firmenname.
  w.fehler("NNatPers_AngabenZuOrtGeschaeftsleitung_Pflicht", "eAB_16")
      .wenn(vorhanden(".") && leer("AngabenZuOrtGeschaeftsleitung/OrtGeschaeftsleitungInBRD"))
      .melde("Firmenname",
             "Bitte geben Sie an ob der Ort der tatsächlichen Geschäftsleitung der juristischen Person in Deutschland liegt.");

  erwuenscht(w, {"NNatPers_W_IdNr_Soll", "eAB_13"}, "W_IdNr",
             "Bitte geben Sie die Wirtschaftsidentifikationsnummer des Antragsstellers an.");
}

// For income from a depot in Germany the year will do, and its debtor need not be named.
constexpr std::string_view inlaendischesDepot = "Inländisches Depot";

// Checks the income entries, first that there is one at all, then the content of an entry. The
// kind of income decides how the date of receipt must be stated.
void einkuenfte(Regelwerk& w) {
  w.abschnitt("/AntrAnsaessigkeitBesch/Einkuenfte");

  // Stays in the outer section because it asks whether any Detailaufstellung exists; the rules in
  // the inner section mostly start from an entry that is present.
  w.fehler("Angaben_Einkuenfte_Pflicht", "eAB_26")
      .dokument()
      .wenn(fehlt(alle("Detailaufstellung")))
      .melde("Detailaufstellung/Einkunftsart",
             "Sie haben keine Angaben über die im Ausland zu entlastenden Einkünfte gemacht. Bitte ergänzen Sie Ihre Angaben.");

  w.abschnitt("/AntrAnsaessigkeitBesch/Einkuenfte/Detailaufstellung");

  pflicht(w, {"Vermoegensart_Pflicht", "eAB_37"}, "Vermoegensart",
          "Bitte geben Sie an, ob die Einkünfte dem Betriebsvermögen oder dem Privatvermögen zuzurechnen sind.");
  pflicht(w, {"Einkunftsart_Pflicht", "eAB_27"}, "Einkunftsart", "Bitte geben Sie die Art der Einkünfte an.");

  // For income other than a German depot the date is required and eAB_39 forbids the year. The
  // comparison is by text, so the constant must match the value of Einkunftsart exactly.
  w.fehler("Zuflusszeitpunkt_Pflicht_keinInlDepot", "eAB_28")
      .wenn(vorhanden(".") && text("Einkunftsart") != inlaendischesDepot && leer("Zuflusszeitpunkt"))
      .melde("Zuflusszeitpunkt",
             "Bitte geben Sie den Zuflusszeitpunkt an. Sofern dieser noch nicht genau feststeht, geben Sie bitte den voraussichtlichen Zuflusszeitpunkt an.");

  // Applies to a German depot as well: the Schuldner group must exist in either case. For a depot
  // it may consist of Schuldner_Depot_Inland alone, which schuldner accepts in place of name and
  // address.
  w.fehler("Schuldner_Pflicht", "eAB_29")
      .wenn(vorhanden(".") && fehlt("Schuldner"))
      .melde("Schuldner/Firmenname", "Bitte geben Sie Name und Anschrift des Schuldners der Vergütungen an.");

  // For a depot exactly one of the two fields must be filled. Date alone or year alone passes;
  // both together or neither are reported.
  w.fehler("Zuflussinformation_Pflicht_InlDepot", "eAB_30")
      .wenn(vorhanden(".") && text("Einkunftsart") == inlaendischesDepot &&
            nichtGenauEines("Zuflusszeitpunkt", "Zuflussjahr"))
      .melde("Zuflussjahr",
             "Bei einem inländischen Depot muss entweder der Zuflusszeitpunkt oder das Zuflussjahr angegeben werden.");

  w.fehler("Zuflussjahr_nur_bei_Inl_Depot", "eAB_39")
      .wenn(vorhanden(".") && text("Einkunftsart") != inlaendischesDepot && gefuellt("Zuflussjahr"))
      .melde("Zuflussjahr",
             "Das Zuflussjahr kann ausschließlich bei der Einkunftsart \"Inländisches Depot\" zur Vereinfachung verwendet werden. Bei anderen Einkunftsarten ist ausschließlich der Zuflusszeitpunkt (ggf. voraussichtlicher Zuflusszeitpunkt) anzugeben.");
}

// Checks the debtor of an entry. Schuldner_Depot_Inland waives name and address, so the rules
// split into those for a filled and those for an empty waiver.
void schuldner(Regelwerk& w) {
  w.abschnitt("/AntrAnsaessigkeitBesch/Einkuenfte/Detailaufstellung/Schuldner");

  // The waiver and the details exclude each other. A filled waiver with just a Firmenname is
  // already a contradiction.
  w.fehler("Schuldner_Vereinfachung_Depot_Inland_aber_Adressangaben", "eAB_31")
      .wenn(gefuellt("Schuldner_Depot_Inland") &&
            (einesGefuellt("AnredeId", "Firmenname") || vorhanden("Adresse")))
      .melde("AnredeId",
             "Sie haben angegeben, dass Sie bei einem inländischen Depot auf die nachfolgende Angabe der Adresse aus Vereinfachungsgründen verzichten möchten. Sie haben aber dennoch Adressangaben (z.B. Anrede, Firmenname, Straßenadresse) gemacht. Bitte korrigieren Sie Ihre Angaben.");

  // Holds when the group exists without the waiver. A debtor with Firmenname alone then gets
  // eAB_32 and eAB_34. Without the presence test a missing group would be reported here in
  // addition to eAB_29.
  const Bedingung angabenNoetig = vorhanden(".") && leer("Schuldner_Depot_Inland");
  w.fehler("Schuldner_AnredeId_Pflicht", "eAB_32")
      .wenn(angabenNoetig && leer("AnredeId"))
      .melde("AnredeId", "Bitte geben Sie die Anrede des Schuldners der Vergütungen an.");
  w.fehler("Schuldner_Firmenname_Pflicht", "eAB_33")
      .wenn(angabenNoetig && leer("Firmenname"))
      .melde("Firmenname", "Bitte geben Sie den Firmennamen des Schuldners der Vergütungen an.");
  w.fehler("Schuldner_Adresse_Pflicht", "eAB_34")
      .wenn(angabenNoetig && fehlt("Adresse"))
      .melde("Adresse/Ort", "Bitte geben Sie die ausländische Anschrift des Schuldners der Vergütungen an.");

  // The waiver is reserved for the German depot. Einkunftsart belongs to the enclosing
  // Detailaufstellung; when it is empty, gefuellt keeps this rule quiet and eAB_27 reports the
  // gap. The text quotes the chosen value through a placeholder that carries the field name, so
  // renaming the field affects the message too.
  w.fehler("Schuldner_Depot_Inland_nur_bei_inl_Depot", "eAB_40")
      .wenn(gefuellt("Einkunftsart", "Schuldner_Depot_Inland") && text("Einkunftsart") != inlaendischesDepot)
      .melde("Schuldner_Depot_Inland",
             "Sie haben angegeben, dass Sie bei einem inländischen Depot auf die nachfolgende Angabe der Adresse aus Vereinfachungsgründen verzichten möchten. Diese Angabe ist nur möglich, sofern bei \"Art der Einkünfte\" auch der Eintrag \"Inländisches Depot\" ausgewählt wurde. Sie haben bei der aktuellen Angabe zu den Einkünften jedoch den Wert \"$Einkunftsart.Wert$\" gesetzt.");

  auslAdrRegeln(w, "/AntrAnsaessigkeitBesch/Einkuenfte/Detailaufstellung/Schuldner/Adresse");
}

// Checks the depot details, which are required when the entry names a German depot as its kind of
// income.
void depot(Regelwerk& w) {
  w.abschnitt("/AntrAnsaessigkeitBesch/Einkuenfte/Detailaufstellung/Depot");

  // Tests for the absence of its own group, so it cannot start with vorhanden(".") as other rules
  // do. It relies on Einkunftsart from the enclosing entry.
  w.fehler("Depotangaben_Pflicht_InlDepot", "eAB_35")
      .wenn(text("Einkunftsart") == inlaendischesDepot && fehlt("."))
      .melde("Depotname",
             "Sie haben bei Art der Einkünfte ein inländisches Depot erklärt. Bitte geben Sie hierzu auch die Bezeichnung der depotführenden Stelle und die Depotnummer an.");

  // Covers the group that is there but half filled: a Depotname without Depotnummer, or the
  // reverse. This holds for any kind of income.
  w.fehler("Depotangaben_Unvollstaendig", "eAB_36")
      .wenn(teilweise("Depotname", "Depotnummer"))
      .melde("Depotname",
             "Ihr Angaben zum Depot sind unvollständig. Bitte geben Sie sowohl die Bezeichnung der depotführenden Stelle als auch die Depotnummer an.");
}

}  // namespace

// Entry point that fills the Regelwerk. The codes eAB_1 to eAB_41 are each used once above, though
// not in ascending order, so a new rule needs a new code.
void regeln(Regelwerk& w) {
  antrag(w);
  antragsteller(w);
  wohnstaetteImAusland(w);
  personengesellschaft(w);
  natuerlicheOderJuristischePerson(w);
  einkuenfte(w);
  schuldner(w);
  depot(w);
}

}  // namespace ostralrules_54_0::datenarten::antransaessigkeitbesch
