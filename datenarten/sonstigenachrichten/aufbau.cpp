// What a message of SonstigeNachrichten holds. The two versions differ in their names only.
#include "datenarten/gemeinsam/anhaenge.h"
#include "datenarten/gemeinsam/formate.h"
#include "datenarten/gemeinsam/gruppen.h"
#include "datenarten/gemeinsam/ordnungsbegriff.h"
#include "datenarten/gemeinsam/zeichen.h"
#include "datenarten/sonstigenachrichten/regeln.h"
#include "datenarten/sonstigenachrichten/sonstigenachrichten.h"
#include "rules/base/namespaces.h"

namespace ostralrules_54_0::datenarten::sonstigenachrichten {
namespace {

using rulebook::Zeile;

// No row carries ab or bis, so both versions use the whole table. Each of the three persons takes
// its fields from a shared definition and adds Telefon, Email and four kinds of address. The table
// itself lets all four kinds stand side by side; limits on that are left to the shared rules on
// persons. Likewise Betreff and Text are not marked as mandatory here but are made so in
// regeln.cpp.
constexpr Zeile aufbau[] = {
    {"/Nachricht"},
    {"Steuernummer", steuernummer, {.steuernummer = true}},
    {"Aktenzeichen", aktenzeichen},

    {"/Nachricht/Steuerpflichtiger", steuerpflichtiger},
    {"Telefon", telefonnummer()},
    {"Email", email(128)},
    {"/Nachricht/Steuerpflichtiger/Adresse"},
    {"/Nachricht/Steuerpflichtiger/Adresse/StrAdrInl", strAdrInl},
    {"/Nachricht/Steuerpflichtiger/Adresse/StrAdrAusl", strAdrAusl},
    {"/Nachricht/Steuerpflichtiger/Adresse/PostfAdrInl", postfAdrInl},
    {"/Nachricht/Steuerpflichtiger/Adresse/GKAdrInl", gkAdrInl},

    {"/Nachricht/Ehegatte", ehegatte},
    {"Telefon", telefonnummer()},
    {"Email", email(128)},
    {"/Nachricht/Ehegatte/Adresse"},
    {"/Nachricht/Ehegatte/Adresse/StrAdrInl", strAdrInl},
    {"/Nachricht/Ehegatte/Adresse/StrAdrAusl", strAdrAusl},
    {"/Nachricht/Ehegatte/Adresse/PostfAdrInl", postfAdrInl},
    {"/Nachricht/Ehegatte/Adresse/GKAdrInl", gkAdrInl},

    {"/Nachricht/Uebermittler", uebermittler},
    {"Telefon", telefonnummer()},
    {"Email", email(128)},
    {"/Nachricht/Uebermittler/Adresse"},
    {"/Nachricht/Uebermittler/Adresse/StrAdrInl", strAdrInl},
    {"/Nachricht/Uebermittler/Adresse/StrAdrAusl", strAdrAusl},
    {"/Nachricht/Uebermittler/Adresse/PostfAdrInl", postfAdrInl},
    {"/Nachricht/Uebermittler/Adresse/GKAdrInl", gkAdrInl},

    {"/Nachricht/Inhalt"},
    {"Betreff", zeichenkette(99)},
    {"Text", mehrzeilig(15000)},

    {"/Anhaenge"},
    {"/Anhaenge/Anhaenge"},
    {"/Anhaenge/Anhaenge/Rueckmeldung", rueckmeldung},
    {"/Anhaenge/Anhaenge/Anhang", anhaengeJeNachricht, anhang},
};

// The root element has the same name as the group /Nachricht, and rootGroupLevelAsRoot is set;
// KStZerlegungVZ, whose root bears a name that none of its groups has, does without it.
constexpr rulebook::Datenartversion nachricht(const char* appVersion, const char* version,
                                              const char* dvlNamespace) {
  // The datenart is "Eing_sonstNachr", which is neither the name of the namespace nor the one that
  // regeln passes to anhaenge, so none of these names can be derived from another.
  return {.descriptor = {.datenart = "Eing_sonstNachr",
                         .appVersion = appVersion,
                         .version = version,
                         .rootElementName = "Nachricht",
                         .rootGroupLevelAsRoot = true,
                         .dvlNamespace = dvlNamespace,
                         .anhaengeVersion = "3",
                         .anhaengeNamespace = namensraum::kAnhaenge3},
          .aufbau = aufbau,
          .zeichen = erlaubteZeichen,
          .regeln = regeln};
}

}  // namespace

const rulebook::Datenartversion version21 =
    nachricht("21", "6.0", ZOLT_NAMENSRAUM("/ostral/ostralnachricht/sonstigenachrichten/v21"));
// Its version string "1.2" is lower than the "6.0" of version21, so only the first argument shows
// which of the two is the later one.
const rulebook::Datenartversion version22 =
    nachricht("22", "1.2", ZOLT_NAMENSRAUM("/ostral/ostralnachricht/sonstigenachrichten/v22"));

}  // namespace ostralrules_54_0::datenarten::sonstigenachrichten
