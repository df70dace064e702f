// The persons and addresses that several forms share, in a form of the test's own.
#include "datenarten/gemeinsam/personen.h"

#include <gtest/gtest.h>

#include <boost/any.hpp>
#include <map>
#include <string>
#include <string_view>

#include "datenarten/gemeinsam/anschriften.h"
#include "datenarten/gemeinsam/gruppen.h"
#include "datenarten/gemeinsam/zeichen.h"
#include "rules/formats/format_factory.h"
#include "rules/rulebook/validator.h"
#include "tests/rules/formats/format_check.h"
#include "tests/rules/rulebook/pruefung.h"

namespace ostralrules_54_0::datenarten {
namespace {

constexpr rulebook::Zeile aufbau[] = {
    {"/Auskunft"},
    {"/Auskunft/Steuerpflichtiger", steuerpflichtiger},
    {"Telefon", telefonnummer()},
    {"Email", email(128)},
    {"/Auskunft/Steuerpflichtiger/Adresse"},
    {"/Auskunft/Steuerpflichtiger/Adresse/StrAdrInl", strAdrInl},
    {"/Auskunft/Steuerpflichtiger/Adresse/StrAdrAusl", strAdrAusl},
    {"/Auskunft/Steuerpflichtiger/Adresse/PostfAdrInl", postfAdrInl},
    {"/Auskunft/Steuerpflichtiger/Adresse/GKAdrInl", gkAdrInl},
    {"/Auskunft/Ehegatte", ehegatte},
    {"Telefon", telefonnummer()},
    {"Email", email(128)},
    {"/Auskunft/Ehegatte/Adresse"},
    {"/Auskunft/Ehegatte/Adresse/StrAdrInl", strAdrInl},
    {"/Auskunft/Ehegatte/Adresse/StrAdrAusl", strAdrAusl},
    {"/Auskunft/Ehegatte/Adresse/PostfAdrInl", postfAdrInl},
    {"/Auskunft/Ehegatte/Adresse/GKAdrInl", gkAdrInl},
    {"/Auskunft/Uebermittler", uebermittler},
    {"Telefon", telefonnummer()},
    {"Email", email(128)},
    {"/Auskunft/Uebermittler/Adresse"},
    {"/Auskunft/Uebermittler/Adresse/StrAdrInl", strAdrInl},
    {"/Auskunft/Uebermittler/Adresse/StrAdrAusl", strAdrAusl},
    {"/Auskunft/Uebermittler/Adresse/PostfAdrInl", postfAdrInl},
    {"/Auskunft/Uebermittler/Adresse/GKAdrInl", gkAdrInl},
    {"/Auskunft/Lager"},
    {"/Auskunft/Lager/StrAdr", strAdr},
    {"/Auskunft/Lager/AuslAdr", 3, auslAdr},
    {"/Auskunft/Lager/PostfAdr", postfAdr},
    {"/Auskunft/Lager/GrKdAdr", grKdAdr},
};

constexpr Personenregeln personenregeln{
    .Angaben_zu_Ehefrau_LebenspartnerIn_gesperrt_bei_nicht_natuerlichen_Personen = "B_gesperrt",
    .Name_Vorname_IdNr_Ehefrau_bedingte_Pflichtfelder_bei_natuerlichen_Personen = "B_unvollstaendig",

    .Stpfl_Anschrift_muss_angeben_werden = "A_ohne_Anschrift",
    .Name_Pflichtfeld = "A_ohne_Name",
    .SteuerpflichtigerTyp_Pflichtfeld = "A_ohne_Typ",
    .Stpfl_Anschrift_mehr_als_einmal_angegeben = "A_Anschriften",
    .Identifikationsnummer_bedingtes_Pflichtfeld_bei_natuerlichen_Personen = "A_ohne_IdNr",
    .Sperren_Identifikationsnummer_bei_nicht_natuerlichen_Personen = "A_IdNr",
    .Steuerpflichtiger_Telefon_HW = "A_ohne_Telefon",
    .steuerpflichtiger = {"A_Inl", "A_Inl_HW", "A_Ausl", "A_Ausl_HW", "A_Postf", "A_GK"},

    .Angaben_Ehegatte_aber_keine_Anschrift = "B_ohne_Anschrift",
    .Ehegatte_Anschrift_mehr_als_einmal_angegeben = "B_Anschriften",
    .Ehegatte_Telefon_HW = "B_ohne_Telefon",
    .ehegatte = {"B_Inl", "B_Inl_HW", "B_Ausl", "B_Ausl_HW", "B_Postf", "B_GK"},

    .Uebermittler_Angaben_aber_keine_Anschrift = "C_ohne_Anschrift",
    .Uebermittler_Angaben_aber_keine_Anschrift_dokument = false,
    .Angaben_Uebermittler_aber_kein_Name = "C_ohne_Name",
    .Uebermitler_Anschrift_mehr_als_einmal_angegeben = "C_Anschriften",
    .Uebermittler_Telefon_HW = "C_ohne_Telefon",
    .uebermittler = {"C_Inl", "C_Inl_HW", "C_Ausl", "C_Ausl_HW", "C_Postf", "C_GK"},
};

// Version 2 has the rules on the Uebermittler in their other form.
constexpr Personenregeln personenregeln2 = [] {
  Personenregeln regeln = personenregeln;
  regeln.Uebermittler_Angaben_aber_keine_Anschrift_dokument = true;
  regeln.Uebermitler_Anschrift_mehr_als_einmal_angegeben = nullptr;
  regeln.Uebermittler_Anschrift_mehr_als_einmal_angegeben = "C_Anschriften_tt";
  return regeln;
}();

void regeln(rulebook::Regelwerk& w) {
  personen(w, "/Auskunft", w.version() == 1 ? personenregeln : personenregeln2);
  w.abschnitt("/Auskunft");
  gleicheIdentifikationsnummer(w, "gleiche_IdNr", "Steuerpflichtiger/IdNr", "Ehegatte/IdNr");

  strAdrRegeln(w, "/Auskunft/Lager/StrAdr");
  auslAdrRegeln(w, "/Auskunft/Lager/AuslAdr");
  postfAdrRegeln(w, "/Auskunft/Lager/PostfAdr");
}

constexpr rulebook::Datenartversion version(std::string_view nummer) {
  return {.descriptor = {.datenart = "Auskunft",
                         .appVersion = nummer,
                         .version = "1.0",
                         .rootElementName = "Auskunft",
                         .rootGroupLevelAsRoot = true},
          .aufbau = aufbau,
          .zeichen = erlaubteZeichen,
          .regeln = regeln};
}
constexpr rulebook::Datenartversion version1 = version("1");
constexpr rulebook::Datenartversion version2 = version("2");

}  // namespace
}  // namespace ostralrules_54_0::datenarten

namespace {
ZOLT_VALIDATOR(auskunft_1, ostralrules_54_0::datenarten::version1)
ZOLT_VALIDATOR(auskunft_2, ostralrules_54_0::datenarten::version2)
}  // namespace

namespace ostralrules_54_0 {
namespace {

const zolt_auskunft_1::OVValidator_zolt_auskunft_1 validator;

const std::string ulm =
    "<Adresse><GKAdrInl><Postleitzahl>89073</Postleitzahl><Ort>Ulm</Ort></GKAdrInl></Adresse>";
const std::string natuerlich =
    "<SteuerpflichtigerTyp>NatPerson</SteuerpflichtigerTyp><IdNr>86095742719</IdNr><Name>Weiß</Name>"
    "<Telefon>1</Telefon>";
const std::string firma =
    "<SteuerpflichtigerTyp>NichtNatPerson</SteuerpflichtigerTyp><Name>Ohm</Name><Telefon>1</Telefon>";
const std::string ines =
    "<IdNr>36018729503</IdNr><Name>Weiß</Name><Vorname>Ines</Vorname><Telefon>1</Telefon>";

std::string auskunft(const std::string& steuerpflichtiger, const std::string& ehegatte = "",
                     const std::string& uebermittler = "") {
  return "<Auskunft version=\"1.0\"><Steuerpflichtiger>" + steuerpflichtiger +
         "</Steuerpflichtiger><Ehegatte>" + ehegatte + "</Ehegatte><Uebermittler>" + uebermittler +
         "</Uebermittler></Auskunft>";
}

std::string befunde(std::string_view xml) { return befunde(pruefe(validator, xml), "/Auskunft"); }

TEST(Personen, ChecksTheTaxpayer) {
  const struct {
    std::string steuerpflichtiger;
    const char* befunde;
  } cases[] = {
      {natuerlich + ulm, ""},
      {firma + ulm, ""},
      {"", "A_ohne_Name /Steuerpflichtiger/Name\nA_ohne_Typ /Steuerpflichtiger/SteuerpflichtigerTyp\n"},
      {"<Bezeichnung>Ohm GmbH</Bezeichnung>",
       "A_ohne_Anschrift /Steuerpflichtiger/Name\nA_ohne_Name /Steuerpflichtiger/Name\n"
       "A_ohne_Typ /Steuerpflichtiger/SteuerpflichtigerTyp\nA_ohne_Telefon? /Steuerpflichtiger/Telefon\n"},
      {"<SteuerpflichtigerTyp>NatPerson</SteuerpflichtigerTyp><Name>Ohm</Name><Telefon>1</Telefon>" + ulm,
       "A_ohne_IdNr /Steuerpflichtiger/IdNr\n"},
      {"<SteuerpflichtigerTyp>NichtNatPerson</SteuerpflichtigerTyp><IdNr>86095742719</IdNr>"
       "<Name>Ohm</Name><Telefon>1</Telefon>" +
           ulm,
       "A_IdNr /Steuerpflichtiger/IdNr\n"},
      // What has a formal error is neither missing nor given, and an unknown kind of person asks for nothing.
      {"<SteuerpflichtigerTyp>Person</SteuerpflichtigerTyp><Name>Ohm</Name><Telefon>x</Telefon>"
       "<Adresse><PostfAdrInl><Postfach>x</Postfach></PostfAdrInl></Adresse>",
       "stringFalschesMuster /Steuerpflichtiger/Adresse/PostfAdrInl/Postfach\n"
       "stringFalschesMuster /Steuerpflichtiger/SteuerpflichtigerTyp\n"
       "stringFalschesMuster /Steuerpflichtiger/Telefon\n"},
  };
  for (const auto& c : cases) EXPECT_EQ(befunde(auskunft(c.steuerpflichtiger)), c.befunde);
}

TEST(Personen, ChecksTheSpouse) {
  const struct {
    std::string steuerpflichtiger;
    std::string ehegatte;
    const char* befunde;
  } cases[] = {
      {natuerlich, ines + ulm, ""},
      {natuerlich, "<Email>i@weiss.de</Email>",
       "B_ohne_Anschrift /Ehegatte/Name\nB_unvollstaendig /Ehegatte/Name\nB_ohne_Telefon? "
       "/Ehegatte/Telefon\n"},
      {natuerlich, "<IdNr>36018729503</IdNr><Name>Weiß</Name><Telefon>1</Telefon>" + ulm,
       "B_unvollstaendig /Ehegatte/Name\n"},
      {firma, "<Telefon>1</Telefon>" + ulm, "B_gesperrt /Ehegatte/Name\n"},
      {natuerlich,
       "<IdNr>86095742719</IdNr><Name>Weiß</Name><Vorname>Ines</Vorname><Telefon>1</Telefon>" + ulm,
       "gleiche_IdNr /Steuerpflichtiger/IdNr\n"},
  };
  for (const auto& c : cases)
    EXPECT_EQ(befunde(auskunft(c.steuerpflichtiger + ulm, c.ehegatte)), c.befunde) << c.ehegatte;
}

TEST(Personen, ChecksWhoSendsTheMessage) {
  const std::string kanzlei = "<Name>Ohm</Name><Telefon>1</Telefon>";
  EXPECT_EQ(befunde(auskunft(natuerlich + ulm, "", kanzlei + ulm)), "");

  const zolt_auskunft_2::OVValidator_zolt_auskunft_2 validator2;
  const std::string ohneAnschrift =
      auskunft(natuerlich + ulm, "<Telefon>1</Telefon>" + ulm, "<Bezeichnung>Kanzlei</Bezeichnung>");
  EXPECT_EQ(befunde(ohneAnschrift),
            "B_unvollstaendig /Ehegatte/Name\nC_ohne_Anschrift /Uebermittler/Name\n"
            "C_ohne_Name /Uebermittler/Name\nC_ohne_Telefon? /Uebermittler/Telefon\n");
  EXPECT_EQ(befunde(pruefe(validator2, ohneAnschrift), "/Auskunft"),
            "C_ohne_Anschrift /Uebermittler/Name\nB_unvollstaendig /Ehegatte/Name\n"
            "C_ohne_Name /Uebermittler/Name\nC_ohne_Telefon? /Uebermittler/Telefon\n");

  const std::string zweiAnschriften =
      auskunft(natuerlich + ulm, "",
               kanzlei +
                   "<Adresse><PostfAdrInl><Postfach>1</Postfach><Postleitzahl>89073</Postleitzahl>"
                   "<Ort>Ulm</Ort></PostfAdrInl><GKAdrInl><Postleitzahl>89073</Postleitzahl><Ort>Ulm</Ort>"
                   "</GKAdrInl></Adresse>");
  EXPECT_EQ(befunde(pruefe(validator2, zweiAnschriften), "/Auskunft"),
            "C_Anschriften_tt /Uebermittler/Name\n");
}

TEST(Personen, ChecksTheirAddresses) {
  const struct {
    const char* adresse;
    const char* befunde;  // without the letter of the person
  } cases[] = {
      {"<StrAdrInl><Strasse>Ring</Strasse><Hausnummer>3</Hausnummer><Ort>Ulm</Ort></StrAdrInl>",
       "_Inl /Adresse/StrAdrInl/Postleitzahl\n"},
      {"<StrAdrInl><Strasse>Ring</Strasse><Postleitzahl>89073</Postleitzahl><Ort>Ulm</Ort></StrAdrInl>",
       "_Inl_HW? /Adresse/StrAdrInl/Strasse\n"},
      {"<StrAdrAusl><Strasse>Ring</Strasse><Hausnummer>3</Hausnummer><Postleitzahl>1010</Postleitzahl>"
       "<Ort>Wien</Ort></StrAdrAusl>",
       "_Ausl /Adresse/StrAdrAusl/Postleitzahl\n"},
      {"<StrAdrAusl><Postleitzahl>1010</Postleitzahl><Ort>Wien</Ort><Land>AT</Land></StrAdrAusl>",
       "_Ausl_HW? /Adresse/StrAdrAusl/Strasse\n"},
      {"<PostfAdrInl><Postfach>1</Postfach><Ort>Ulm</Ort></PostfAdrInl>",
       "_Postf /Adresse/PostfAdrInl/Postfach\n"},
      {"<GKAdrInl><Postleitzahl>89073</Postleitzahl></GKAdrInl>", "_GK /Adresse/GKAdrInl/Postleitzahl\n"},
      {"<PostfAdrInl><Postfach>1</Postfach><Postleitzahl>89073</Postleitzahl><Ort>Ulm</Ort></PostfAdrInl>"
       "<GKAdrInl><Postleitzahl>89073</Postleitzahl><Ort>Ulm</Ort></GKAdrInl>",
       "_Anschriften /Name\n"},
  };
  for (const auto& c : cases) {
    const std::string adresse = "<Adresse>" + std::string(c.adresse) + "</Adresse>";
    const struct {
      std::string gruppe;
      std::string buchstabe;
      std::string xml;
    } personen[] = {
        {"/Auskunft/Steuerpflichtiger", "A", auskunft(natuerlich + adresse)},
        {"/Auskunft/Ehegatte", "B", auskunft(natuerlich + ulm, ines + adresse)},
        {"/Auskunft/Uebermittler", "C",
         auskunft(natuerlich + ulm, "", "<Name>Ohm</Name><Telefon>1</Telefon>" + adresse)},
    };
    for (const auto& person : personen)
      EXPECT_EQ(befunde(pruefe(validator, person.xml), person.gruppe), person.buchstabe + c.befunde);
  }
}

TEST(Personen, ChecksOtherAddresses) {
  const struct {
    const char* lager;
    const char* befunde;
  } cases[] = {
      {"<StrAdr><Str>Ring</Str><HausNr>3</HausNr><Plz>89073</Plz></StrAdr>", "StrAdr_1 /StrAdr/Plz\n"},
      {"<StrAdr><HausNr>3</HausNr><Plz>89073</Plz><Ort>Ulm</Ort></StrAdr>", "StrAdr_2? /StrAdr/Str\n"},
      {"<AuslAdr><Str>Ring</Str><HausNr>3</HausNr><AuslPlz>1010</AuslPlz><Ort>Wien</Ort>"
       "<StaatId>Austria</StaatId></AuslAdr>"
       "<AuslAdr><Str>Ring</Str><HausNr>3</HausNr><AuslPlz>1010</AuslPlz><Ort>Wien</Ort></AuslAdr>",
       "AuslAdr_1 /AuslAdr[2]/AuslPlz\n"},
      {"<AuslAdr><Str>Ring</Str><AuslPlz>1010</AuslPlz><Ort>Wien</Ort><StaatId>Polen</StaatId></AuslAdr>",
       "AuslAdr_2? /AuslAdr/Str\n"},
      {"<PostfAdr><Plz>89073</Plz><Ort>Ulm</Ort></PostfAdr>", "PostfAdr_1 /PostfAdr/Postfach\n"},
  };
  for (const auto& c : cases) {
    const std::string xml = "<Auskunft version=\"1.0\"><Steuerpflichtiger>" + natuerlich + ulm +
                            "</Steuerpflichtiger><Lager>" + c.lager + "</Lager></Auskunft>";
    EXPECT_EQ(befunde(pruefe(validator, xml), "/Auskunft/Lager"), c.befunde) << c.lager;
  }
}

TEST(Personen, KnowsWhatTheirValuesLookLike) {
  using namespace datenarten;
  const struct {
    FormatRecord format;
    const char* wert;
    const char* fehler;
  } cases[] = {
      {telefonnummer(), "+49/731-1,2.3", ""},
      {telefonnummer(), "0731 12", "stringFalschesMuster"},
      {telefonnummer("[0-9+/-]+"), "+49/731-12", ""},
      {telefonnummer("[0-9+/-]+"), "0731.12", "stringFalschesMuster"},
      {fuenfstelligePostleitzahl, "00123", ""},
      {fuenfstelligePostleitzahl, "890731", "stringFalschesMuster"},
      {deutschePostleitzahl, "01067", ""},
      {deutschePostleitzahl, "00123", "stringFalschesMuster"},
      {deutscherOrt, "Berlin 2", "stringFalschesMuster"},
      {auswahl(auslandsstaaten), "KO", ""},
      {auswahl(auslandsstaaten), "DE", "stringFalschesMuster"},
  };
  for (const auto& c : cases)
    EXPECT_EQ(check(*createFormatDefinition(c.format, testModel()), c.wert).errorKey, c.fehler) << c.wert;
}

TEST(Personen, TellsWhichPartOfAnAddressAFieldHolds) {
  const auto teile = boost::any_cast<std::map<std::string, std::string>>(
      validator.getMeta().getWertParams(KEY_ALL_AnnotatedEntities, {std::string("K7_TDG_TDH")}));
  EXPECT_EQ(teile.size(), 15u);  // all but the number of a Postfach and the address of a large customer
  EXPECT_EQ(teile.at("/Auskunft/Lager/StrAdr/Ort"), "CITY_DE");
  EXPECT_EQ(teile.at("/Auskunft/Lager/AuslAdr/Ort"), "CITY_INT");
}

}  // namespace
}  // namespace ostralrules_54_0
