// The rules of AenderungAdresse: those that all notices of changed master data share, and those on the new
// addresses.
#include "datenarten/aenderungadresse/regeln.h"

#include "datenarten/gemeinsam/anschriften.h"
#include "datenarten/gemeinsam/stammdaten.h"

namespace ostralrules_54_0::datenarten::aenderungadresse {

using namespace rulebook;

namespace {

// Error keys, and the two message texts worded for this notice, that stammdaten needs for the
// shared checks. Designated initializers have to keep the order in which Stammdatenregeln declares
// its fields, so the list is sorted by field and not by number: eEing_444 and eEing_413 stand out
// of sequence.
constexpr Stammdatenregeln stammdatenregeln = {
    .Ordnungsbegriff_fehlt = "eEing_401",

    .Angabe_Person_A_fehlt = "eEing_402",
    .Angabe_Person_A_fehlt_Meldung =
        "Für die Änderung der Adresse müssen zur Identifikation die persönlichen Daten der steuerpflichtigen Person (bei Zusammenveranlagung: Ehemann / Lebenspartner(in) A nach dem LPartG) beziehungsweise die Daten des Unternehmens angegeben werden.",
    .Angabe_Person_B_ohne_Person_A = "eEing_403",
    .Person_B_zu_nicht_natuerlicher_Person_A = "eEing_404",
    .Identifikationsnummer_identisch = "eEing_444",

    .Person_A_IdNr_nicht_angegeben = "eEing_405",
    .Person_A_nicht_natuerlich_aber_IdNr = "eEing_406",
    .Person_A_Geburtsdatum_nicht_angegeben = "eEing_407",
    .Person_A_nicht_natuerlich_aber_Geburtsdatum = "eEing_408",
    .Person_A_nicht_natuerlich_aber_Titel = "eEing_409",
    .Person_A_Name_nicht_angegeben = "eEing_410",
    .Person_A_nicht_natuerlich_aber_Vorname = "eEing_411",

    .Person_B_IdNr_nicht_angegeben = "eEing_412",
    .Person_B_IdNr_nicht_angegeben_Meldung =
        "Bei Ehefrau / Lebenspartner(in) B nach dem LPartG ist die Identifikationsnummer anzugeben.",
    .Person_B_Geburtsdatum_nicht_angegeben = "eEing_414",
    .Person_B_Name_nicht_angegeben = "eEing_417",
    .Person_B_Anrede_nicht_angegeben = "eEing_418",

    .Abweichender_Absender_ohne_Name = "eEing_419",
    .Abweichender_Absender_ohne_Adresse = "eEing_420",
    .Abweichender_Absender_mehrere_Adressen = "eEing_421",
    .Abweichender_Absender_Telefon_HW = "eEing_413",
    .absenderanschrift = {.Strassenadresse_Inland_Mindestangaben = "eEing_422",
                          .Strassenadresse_Inland_ohne_Strasse_und_Hausnr = "eEing_423",
                          .Strassenadresse_Ausland_Mindestangaben = "eEing_424",
                          .Strassenadresse_Ausland_ohne_Strasse_und_Hausnr = "eEing_425",
                          .Postfachadresse_Inland_Mindestangaben = "eEing_426",
                          .Grosskundenadresse_Inland_Mindestangaben = "eEing_427"},
};

// Names the same six checks as .absenderanschrift above, but with keys of its own. An error
// eEing_430 therefore concerns a new address, while eEing_422 reports the same fault in the
// address of the sender.
constexpr Anschriftenschluessel neueAnschrift{
    .Strassenadresse_Inland_Mindestangaben = "eEing_430",
    .Strassenadresse_Inland_ohne_Strasse_und_Hausnr = "eEing_431",
    .Strassenadresse_Ausland_Mindestangaben = "eEing_432",
    .Strassenadresse_Ausland_ohne_Strasse_und_Hausnr = "eEing_433",
    .Postfachadresse_Inland_Mindestangaben = "eEing_434",
    .Grosskundenadresse_Inland_Mindestangaben = "eEing_435",
};

}  // namespace

// Adds the rules in two steps: first those that look at the notice as a whole, then those that
// look at a single Neue_Adresse. The field named in melde carries the error and need not be the
// one that was tested.
void regeln(Regelwerk& w) {
  w.abschnitt("/AenderungAdresse");

  // With no new address there is no field to blame, so the error is pinned to the postcode of an
  // inland address.
  w.fehler("Neue_Adresse_fehlt", "eEing_428")
      .dokument()
      .wenn(fehlt(alle("Neue_Adressen/Neue_Adresse")))
      .melde("Neue_Adressen/Neue_Adresse/Strassenadresse_Inland/Postleitzahl",
             "Es muss mindestens eine neue Adresse angegeben werden.");

  // Compares the types of all new addresses with each other, so it has to stand in the section of
  // the whole notice and not in that of one address.
  w.fehler("Adresstyp_nicht_eindeutig", "eEing_429")
      .wenn(wiederholt(alle("Adresstyp")))
      .melde("Adresstyp", "Jeder Adresstyp kann nur einmal angegeben werden.");

  stammdaten(w, "/AenderungAdresse", stammdatenregeln);

  // From here on "." means one Neue_Adresse.
  w.abschnitt("/AenderungAdresse/Neue_Adressen/Neue_Adresse");

  // Both none and several are wrong: a street address plus a post office box counts 2, an address
  // with nothing but its type counts 0. The test of "." keeps a notice without any new address
  // from counting 0 here as well, since eEing_428 already reports that.
  w.fehler("Je_Adresstyp_ist_nur_eine_Adresse_zulaessig", "eEing_436")
      .dokument()
      .wenn(vorhanden(".") && anzahl("Strassenadresse_Inland", "Strassenadresse_Ausland",
                                     "Postfachadresse_Inland", "Grosskundenadresse_Inland") != 1)
      .melde("Adresstyp",
             "Es ist je Adresstyp genau eine Anschrift (Inlands-, Auslands-, Postfach- oder Großkundenanschrift) anzugeben.");

  // The columns kept with the Adresstyp values say which form of address a type admits. For street
  // addresses, here and in the next rule, any entry other than "Ja" forbids the form.
  w.fehler("Adresstyp_Strassenadresse_Inland_zulaessig", "eEing_437")
      .wenn(spalte("Adresstyp", "Strassenadresse_Inland") != "Ja" && vorhanden("Strassenadresse_Inland"))
      .melde("Adresstyp",
             "Beim Adresstyp $Adresstyp.Wert$ ist die Angabe einer inländischen Straßenadresse nicht zulässig.");

  w.fehler("Adresstyp_Strassenadresse_Ausland_zulaessig", "eEing_438")
      .wenn(spalte("Adresstyp", "Strassenadresse_Ausland") != "Ja" && vorhanden("Strassenadresse_Ausland"))
      .melde("Adresstyp",
             "Beim Adresstyp $Adresstyp.Wert$ ist die Angabe einer ausländischen Straßenadresse nicht zulässig.");

  // Unlike the street addresses, this form and the Grosskundenadresse are refused only where the
  // column says "Nein"; any other entry lets them pass.
  w.fehler("Adresstyp_Postfachadresse_Inland_zulaessig", "eEing_439")
      .wenn(spalte("Adresstyp", "Postfachadresse_Inland") == "Nein" && vorhanden("Postfachadresse_Inland"))
      .melde("Adresstyp",
             "Beim Adresstyp $Adresstyp.Wert$ ist die Angabe einer inländischen Postfachadresse nicht zulässig.");

  w.fehler("Adresstyp_Grosskundenadresse_Inland_zulaessig", "eEing_440")
      .wenn(spalte("Adresstyp", "Grosskundenadresse_Inland") == "Nein" &&
            vorhanden("Grosskundenadresse_Inland"))
      .melde("Adresstyp",
             "Beim Adresstyp $Adresstyp.Wert$ ist die Angabe einer inländischen Großkundenadresse nicht zulässig.");

  // Fires for a natural person whose type is reserved for others, so the rule name tells what the
  // type demands and not who filed the notice. A type whose Personentyp column holds neither of
  // the two texts passes this rule and the next.
  w.fehler("Adresstyp_Nicht_Natuerliche_Person", "eEing_441")
      .wenn(natuerlichePerson() && spalte("Adresstyp", "Personentyp") == "nicht_natuerliche_Person")
      .melde("Adresstyp",
             "Bei einer natürlichen Person (Anrede \"Herrn\" oder \"Frau\") kann der Adresstyp $Adresstyp.Wert$ nicht angegeben werden.");

  w.fehler("Adresstyp_Natuerliche_Person", "eEing_442")
      .wenn(spalte("Adresstyp", "Personentyp") == "natuerliche_Person" && nichtNatuerlichePerson())
      .melde("Adresstyp",
             "Bei einer nicht natürlichen Person (Anrede \"Firma\" oder keine Anrede) kann der Adresstyp $Adresstyp.Wert$ nicht angegeben werden.");

  // The type decides which columns the rules above read, hence it is required as soon as the
  // address itself exists.
  w.fehler("Adresstyp_Bedingtes_Pflichtfeld", "eEing_443")
      .wenn(vorhanden(".") && leer("Adresstyp"))
      .melde("Adresstyp", "Bitte geben Sie bei der neuen Adresse den Adresstyp an.");

  // Checks the details within each form of address, whereas the rules above only decide which form
  // may appear.
  anschriften(w, "/AenderungAdresse/Neue_Adressen/Neue_Adresse", "Stpfl_", neueAnschrift);
}

}  // namespace ostralrules_54_0::datenarten::aenderungadresse
