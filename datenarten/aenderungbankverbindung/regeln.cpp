// The rules of AenderungBankverbindung: those that all notices of changed master data share, and those on the
// new bank accounts.
#include "datenarten/aenderungbankverbindung/regeln.h"

#include <string>
#include <string_view>

#include "datenarten/gemeinsam/bundeslaender.h"
#include "datenarten/gemeinsam/stammdaten.h"

namespace ostralrules_54_0::datenarten::aenderungbankverbindung {

using namespace rulebook;

namespace {

// Keys and texts for the shared checks, in the field order of Stammdatenregeln, as designated
// initializers demand. The numbers are therefore not in sequence: eEing_536 to eEing_538 stand
// among lower ones. eEing_515 and eEing_516 are not free but belong to the two rules on kinds of
// person at the end of steuerarten.
constexpr Stammdatenregeln stammdatenregeln = {
    .Ordnungsbegriff_fehlt = "eEing_501",

    .Angabe_Person_A_fehlt = "eEing_502",
    .Angabe_Person_A_fehlt_Meldung =
        "Für die Änderung der Bankverbindung müssen zur Identifikation die persönlichen Daten der steuerpflichtigen Person (bei Zusammenveranlagung: Ehemann / Lebenspartner(in) A nach dem LPartG) beziehungsweise die Daten des Unternehmens angegeben werden.",
    .Angabe_Person_B_ohne_Person_A = "eEing_503",
    .Person_B_zu_nicht_natuerlicher_Person_A = "eEing_504",
    .Identifikationsnummer_identisch = "eEing_538",

    .Person_A_IdNr_nicht_angegeben = "eEing_505",
    .Person_A_nicht_natuerlich_aber_IdNr = "eEing_506",
    .Person_A_Geburtsdatum_nicht_angegeben = "eEing_507",
    .Person_A_nicht_natuerlich_aber_Geburtsdatum = "eEing_508",
    .Person_A_nicht_natuerlich_aber_Titel = "eEing_509",
    .Person_A_Name_nicht_angegeben = "eEing_510",
    .Person_A_nicht_natuerlich_aber_Vorname = "eEing_511",

    .Person_B_IdNr_nicht_angegeben = "eEing_512",
    .Person_B_IdNr_nicht_angegeben_Meldung =
        "Bei Ehefrau / Lebenspartner(in) B ist die Identifikationsnummer anzugeben.",
    .Person_B_Geburtsdatum_nicht_angegeben = "eEing_514",
    .Person_B_Name_nicht_angegeben = "eEing_517",
    .Person_B_Anrede_nicht_angegeben = "eEing_537",

    .Abweichender_Absender_ohne_Name = "eEing_519",
    .Abweichender_Absender_ohne_Adresse = "eEing_520",
    .Abweichender_Absender_mehrere_Adressen = "eEing_536",
    .Abweichender_Absender_Telefon_HW = "eEing_513",
    .absenderanschrift = {.Strassenadresse_Inland_Mindestangaben = "eEing_521",
                          .Strassenadresse_Inland_ohne_Strasse_und_Hausnr = "eEing_522",
                          .Strassenadresse_Ausland_Mindestangaben = "eEing_523",
                          .Strassenadresse_Ausland_ohne_Strasse_und_Hausnr = "eEing_524",
                          .Postfachadresse_Inland_Mindestangaben = "eEing_525",
                          .Grosskundenadresse_Inland_Mindestangaben = "eEing_526"},
};

// The rules on the tax kinds that a Land admits.
constexpr struct {
  // Name and key under which the loop in steuerarten registers the rule, so both have to differ
  // from row to row.
  const char* regel;
  const char* schluessel;
  const char* spalte;        // of the Steuerart
  std::string_view kennung;  // with which tax numbers of the Land begin
  // Put into the message as it stands, hence written with umlauts, unlike the rule name.
  const char* name;
} bundeslaender[] = {
    {"Steuerarten_Baden_Wuerttemberg", "eEing_540", "BW", badenWuerttemberg, "Baden-Württemberg"},
    {"Steuerarten_Bayern", "eEing_541", "BY", bayern, "Bayern"},
    {"Steuerarten_Berlin", "eEing_542", "BE", berlin, "Berlin"},
    {"Steuerarten_Brandenburg", "eEing_543", "BB", brandenburg, "Brandenburg"},
    {"Steuerarten_Bremen", "eEing_544", "HB", bremen, "Bremen"},
    {"Steuerarten_Hamburg", "eEing_545", "HH", hamburg, "Hamburg"},
    {"Steuerarten_Hessen", "eEing_546", "HE", hessen, "Hessen"},
    {"Steuerarten_Mecklenburg_Vorpommern", "eEing_547", "MV", mecklenburgVorpommern,
     "Mecklenburg-Vorpommern"},
    {"Steuerarten_Niedersachsen", "eEing_548", "NI", niedersachsen, "Niedersachsen"},
    {"Steuerarten_NRW", "eEing_549", "NW", nordrheinWestfalen, "Nordrhein-Westfalen"},
    {"Steuerarten_RPF", "eEing_550", "RP", rheinlandPfalz, "Rheinland-Pfalz"},
    {"Steuerarten_Saarland", "eEing_551", "SL", saarland, "Saarland"},
    {"Steuerarten_Sachsen", "eEing_552", "SN", sachsen, "Sachsen"},
    {"Steuerarten_Sachsen_Anhalt", "eEing_553", "ST", sachsenAnhalt, "Sachsen-Anhalt"},
    {"Steuerarten_Schleswig_Holstein", "eEing_554", "SH", schleswigHolstein, "Schleswig-Holstein"},
    {"Steuerarten_Thueringen", "eEing_555", "TH", thueringen, "Thüringen"},
};

// Only the two letters of the country at the start are tested; ".*" takes up the rest, so that the
// whole value can match. An IBAN that begins with DE passes, one that begins with CH does not. The
// message of eEing_532 lists the same 31 countries by name, so a change here needs a change there.
constexpr const char* ibanAusDemEwr =
    "(BE|BG|DK|DE|EE|FI|FR|GR|GB|IE|IS|IT|HR|LV|LI|LT|LU|MT|NL|NO|AT|PL|PT|RO|SE|SK|SI|ES|CZ|HU|CY).*";

// Builds a condition for a rule instead of testing a number at once. It takes as many leading
// characters of the tax number as the prefix has, so prefixes of different length work alike: one
// of two characters is compared with the first two. No prefix may itself be the start of another,
// or the rules of two Länder would apply to one number.
Bedingung steuernummerBeginntMit(std::string_view kennung) {
  return zeichen("Steuernummer", 0, static_cast<int>(kennung.size())) == kennung;
}

// Rules that compare the accounts with each other. They need the section above the single account,
// because within one account a value repeated in the other could not be seen.
void bankverbindungen(Regelwerk& w) {
  w.abschnitt("/AenderungBankverbindung/Aenderung_der_Bankverbindung");

  // The only rule that speaks when no account is given. The rules on a single account that test
  // for empty fields first ask whether the account exists, so they add no further errors.
  w.fehler("Bankverbindung_fehlt", "eEing_527")
      .dokument()
      .wenn(fehlt(alle("Bankverbindungen/Bankverbindung")))
      .melde("IBAN",
             "Bei der Änderung der Bankverbindung muss mindestens eine zu ändernde Bankverbindung angegeben werden.");

  // One account for several taxes is entered once with several Steuerarten, not as two accounts
  // with the same IBAN.
  w.fehler("IBAN_mehrfach_verwendet", "eEing_528")
      .wenn(wiederholt(alle("IBAN")))
      .melde("IBAN",
             "Die IBANs der Bankverbindungen müssen unterschiedlich sein. Sie können mehrere Steuerarten bei einer Bankverbindung erfassen.");

  // Takes in the taxes of both accounts: "Umsatzsteuer" under the first and again under the second
  // is an error, as is the same tax twice under one account.
  w.fehler("Steuerart_nicht_eindeutig", "eEing_529")
      .wenn(wiederholt(alle("Steuerart")))
      .melde("Steuerart", "Eine Steuerart darf nur einmalig über alle Bankverbindungen verwendet werden.");

  // With two accounts, exactly one "Alle (übrigen)" has to remain for the taxes not named. Two
  // accounts with only particular taxes count 0 and two with "Alle (übrigen)" count 2, and both
  // are errors; a single account is not tested. Nordrhein-Westfalen is left out, where
  // "Personensteuern" and "Betriebssteuern" can be split between the accounts instead. The
  // comparison takes one character, so it relies on nordrheinWestfalen being one character long; a
  // longer prefix would never be equal.
  w.fehler("Mehrere_Bankverbindungen_Angabe_Alle_uebrigen", "eEing_530")
      .dokument()
      .wenn(zeichen("Steuernummer", 0, 1) != nordrheinWestfalen &&
            anzahl(alle("Bankverbindungen/Bankverbindung")) == 2 &&
            anzahlMit(alle("Steuerart"), "Alle (übrigen)") != 1)
      .melde("Steuerart",
             "Es wurden zwei Bankverbindungen angegeben und die angegebene Steuernummer ist keine Steuernummer aus Nordrhein-Westfalen. In diesem Fall sind bei der einen Bankverbindung eine oder mehrere bestimmte Steuerarten anzugeben. Für die andere Bankverbindung ist \"Alle (übrigen)\" anzugeben.");
}

// Rules that can be decided for one account by itself, together with the data on the persons.
void bankverbindung(Regelwerk& w) {
  w.abschnitt("/AenderungBankverbindung/Aenderung_der_Bankverbindung/Bankverbindungen/Bankverbindung");

  // The test of "." limits the duty to accounts that exist; an empty IBAN alone would also be true
  // where there is no account.
  w.fehler("IBAN_nicht_angegeben", "eEing_531")
      .wenn(vorhanden(".") && leer("IBAN"))
      .melde("IBAN", "Bei der Bankverbindung ist die IBAN (internationale Bankkontonummer) anzugeben.");

  w.fehler("IBAN_nicht_im_EWR", "eEing_532")
      .wenn(passtNicht("IBAN", ibanAusDemEwr))
      .melde("IBAN",
             "Sofern sich Ihre neue Bankverbindung bei einem Kreditinstitut außerhalb der EWR-Staaten befindet, kann diese Bankverbindung bei OSTRAL nicht mitgeteilt werden. Wir bitten um Ihr Verständnis. EWR-Staaten sind: Belgien, Bulgarien, Dänemark, Deutschland, Estland, Finnland, Frankreich, Griechenland, Großbritannien & Nordirland (bis zum Wirksamwerden des am 29.03.2017 beantragten Austritts), Irland, Island, Italien, Kroatien, Lettland, Liechtenstein, Litauen, Luxemburg, Malta, Niederlande, Norwegen, Österreich, Polen, Portugal, Rumänien, Schweden, Slowakei, Slowenien, Spanien, Tschechische Republik, Ungarn, Zypern.");

  w.fehler("Kontoinhaber_nicht_angegeben", "eEing_533")
      .wenn(vorhanden(".") && leer("Kontoinhaber"))
      .melde("Kontoinhaber", "Bei der Bankverbindung ist der Kontoinhaber anzugeben.");

  // Person_B does not belong to the account but stands in the personal data under the root, so
  // this rule ties an account to another part of the notice. The plain value "Person_A" needs no
  // such test here, as the shared rules deal with missing data on person A.
  w.fehler("Kontoinhaber_Person_B_ohne_Angaben_Person_B", "eEing_534")
      .wenn(text("Kontoinhaber") == "Person_B" && fehlt("Persoenliche_Daten/Person_B"))
      .melde("Kontoinhaber",
             "Es wurde als Kontoinhaber Ehefrau / Lebenspartner(in) B nach dem LPartG angegeben, es wurden jedoch keine persönlichen Daten zu Ehefrau / Lebenspartner(in) B angegeben.");

  // The same test for a joint account. It is a rule of its own so that the message can speak of
  // both holders.
  w.fehler("Kontoinhaber_Personen_A_B_ohne_Angaben_Person_B", "eEing_535")
      .wenn(text("Kontoinhaber") == "Personen_A_B" && fehlt("Persoenliche_Daten/Person_B"))
      .melde("Kontoinhaber",
             "Es wurde angegeben, dass die Kontoinhaber Ehemann / Lebenspartner(in) A nach dem LPartG und Ehefrau / Lebenspartner(in) B nach dem LPartG gemeinsam sind, es wurden jedoch keine persönlichen Daten zu Ehefrau / Lebenspartner(in) B angegeben.");

  // Looks at the taxes of one account only. "Alle (übrigen)" together with "Lohnsteuer" is an
  // error, while "Alle (übrigen)" alone or "Lohnsteuer" alone passes. "Alle (übrigen)" entered
  // twice is no match for the count of 1 and is left to eEing_529.
  w.fehler("Bestimmte_Steuerarten_mit_Angabe_Alle_uebrigen", "eEing_560")
      .wenn(vorhanden(".") && anzahlMit(alle("Steuerart"), "Alle (übrigen)") == 1 &&
            einWertAusser(alle("Steuerart"), {"Alle (übrigen)"}))
      .melde("Steuerart",
             "Bei einer Bankverbindung wurde(n) eine oder mehrere bestimmte Steuerarten angegeben und gleichzeitig der Wert \"Alle (übrigen)\".");

  // Asks for the group and not for the field in it: the error arises when the account has no
  // Steuerarten at all.
  w.fehler("Mindestens_eine_Steuerart_je_Bankverbindung", "eEing_561")
      .wenn(vorhanden(".") && fehlt(alle("Steuerarten")))
      .melde("Steuerart",
             "Zu jeder Bankverbindung muss mindestens eine Steuerart angegeben werden, für die die Änderung der Bankverbindung gelten soll. Werden zwei Bankverbindungen angegeben und die angegebene Steuernummer ist keine Steuernummer aus Nordrhein-Westfalen, so sind bei der einen Bankverbindung eine oder mehrere bestimmte Steuerarten anzugeben. Für die andere Bankverbindung ist \"Alle (übrigen)\" anzugeben.");
}

// Rules on a single tax entry of an account, checked against the tax number and the kind of
// person.
void steuerarten(Regelwerk& w) {
  w.abschnitt(
      "/AenderungBankverbindung/Aenderung_der_Bankverbindung/Bankverbindungen/Bankverbindung/Steuerarten");

  // Adds one rule for each Land instead of one for all, so that every Land keeps its own key and
  // its name in the message. For a given tax number only the rule with the matching prefix can
  // fire. With a number from Nordrhein-Westfalen, "Lohnsteuer" has "Nein" in the column NW and
  // yields eEing_549, whereas "Personensteuern" has "Ja" there and passes.
  for (const auto& land : bundeslaender)
    w.fehler(land.regel, land.schluessel)
        .wenn(steuernummerBeginntMit(land.kennung) && spalte("Steuerart", land.spalte) == "Nein")
        .melde("Steuerart",
               std::string("Die Steuerart $Steuerart.Wert$ ist in ") + land.name + " nicht zulässig.");

  // This rule and the next exclude each other, as each asks for another tax and the opposite kind
  // of person. Other taxes, "Alle (übrigen)" among them, are open to both kinds.
  w.fehler("Einkommensteuer_nur_bei_NatPers", "eEing_515")
      .wenn(text("Steuerart") == "Einkommensteuer" && nichtNatuerlichePerson())
      .melde("Steuerart",
             "Sie haben die Änderung der Bankverbindung für die Steuerart \"Einkommensteuer\" angegeben. Die Steuerart \"Einkommensteuer\" kann nur bei natürlichen Personen angegeben werden. Bei den persönlichen Daten zur steuerpflichtigen Person (bei Zusammenveranlagung: Ehemann / Lebenspartner(in) A nach dem LPartG) beziehungsweise den Daten des Unternehmens wurde jedoch eine nicht natürliche Person erklärt (Anrede \"Firma\" oder keine Anrede).");

  w.fehler("Koerperschaftsteuer_nur_bei_nichtNatPers", "eEing_516")
      .wenn(text("Steuerart") == "Körperschaftsteuer" && natuerlichePerson())
      .melde("Steuerart",
             "Sie haben die Änderung der Bankverbindung für die Steuerart \"Körperschaftsteuer\" angegeben. Die Steuerart \"Körperschaftsteuer\" kann nur bei nicht natürlichen Personen angegeben werden. Bei den persönlichen Daten zur steuerpflichtigen Person (bei Zusammenveranlagung: Ehemann / Lebenspartner(in) A nach dem LPartG) beziehungsweise den Daten des Unternehmens wurde jedoch eine natürliche Person erklärt (Anrede \"Herrn\" oder \"Frau\").");
}

}  // namespace

// Goes from the shared data to the accounts, then the single account, then its taxes. Each of the
// three functions here sets its section before it adds a rule, so none depends on the section that
// another leaves behind; a new function has to do the same.
void regeln(Regelwerk& w) {
  stammdaten(w, "/AenderungBankverbindung", stammdatenregeln);
  bankverbindungen(w);
  bankverbindung(w);
  steuerarten(w);
}

}  // namespace ostralrules_54_0::datenarten::aenderungbankverbindung
