// Attachments: files that a message brings along, and whether the sender wants an answer on them. The same in
// all Datenarten that have them. In the outline, behind the form:
//
//   {"/Anhaenge"},
//   {"/Anhaenge/Anhaenge"},
//   {"/Anhaenge/Anhaenge/Rueckmeldung", rueckmeldung},
//   {"/Anhaenge/Anhaenge/Anhang", anhaengeJeNachricht, anhang},
//
// and in the descriptor .anhaengeVersion = "3" and .anhaengeNamespace = namensraum::kAnhaenge3. Rules of the
// form name these groups by their whole path.
#pragma once

#include <cstdint>
#include <string>

#include "datenarten/gemeinsam/formate.h"
#include "datenarten/gemeinsam/gruppen.h"
#include "rules/rulebook/regel.h"

namespace ostralrules_54_0::datenarten {

inline constexpr FormatRecord ordnungsbegriffRueckmeldung =
    StringFormatRecord{.formatLaenge = {1, 200}, .feldLaenge = {1, 200}};

inline constexpr Felder<5> rueckmeldung{
    {{"RueckmeldungGewuenscht",
      JaNeinFormatRecord{.wertWahr = "true", .wertFalsch = "false"},
      {.pflicht = true}},
     {"EmailRueckmeldung", email(128)},
     {"SchluesselRueckmeldung", StringFormatRecord{.formatLaenge = {-1, 99999},
                                                   .feldLaenge = {1, 99999},
                                                   .zeilenumbruchErlaubt = true,
                                                   .ohneFormalpruefung = true}},
     {"OrdnungsbegriffRueckmeldung", ordnungsbegriffRueckmeldung},
     {"OrdnungsbegriffDruckRueckmeldung", ordnungsbegriffRueckmeldung}}};

inline constexpr std::uint32_t anhaengeJeNachricht = 20;

// The size is no part of the message: it is filled in before the rules run.
inline constexpr Felder<4> anhang{
    {{"Dateigroesse",
      ZahlFormatRecord{.feldLaenge = {1, 15}},
      {.nurIntern = true, .eingefuegtKennzeichen = "P"}},
     {"Dateibezeichnung",
      StringFormatRecord{.formatLaenge = {1, 50},
                         .feldLaenge = {1, 50},
                         .muster = "[ -~¡-£¥-¥§-§ª-¬®-³µ-µ¹-»¿-ÿŒ-œŠ-šŸ-ŸŽ-ž€-€]+",
                         .fehlertext = ungueltigerWert},
      {.pflicht = true, .schluessel = true}},
     {"Dateityp", zeichenkette(99999), {.pflicht = true}},
     {"Dateiinhalt", StringFormatRecord{.formatLaenge = {-1, 10},
                                        .feldLaenge = {1, 10},
                                        .zeilenumbruchErlaubt = true,
                                        .ohneFormalpruefung = true}}}};

// The rules on attachments. `datenart` ends the name of the rule on their types: "Belegnachreichung".
void anhaenge(rulebook::Regelwerk& w, const std::string& datenart);

}  // namespace ostralrules_54_0::datenarten
