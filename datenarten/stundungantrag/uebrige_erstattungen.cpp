// Refund claims for levies other than income, corporation and inheritance tax and VAT.
#include "datenarten/gemeinsam/bundeslaender.h"
#include "datenarten/stundungantrag/erstattungsformen.h"
#include "datenarten/stundungantrag/regelformen.h"
#include "datenarten/stundungantrag/regeln.h"

namespace ostralrules_54_0::datenarten::stundungantrag {

using namespace rulebook;

void uebrigeErstattungen(Regelwerk& w) {
  w.abschnitt("/Stundung/ErstattungsAnsp/AbgabeArtErst/Uebrige");
  // An expression, not a value: no tax number is read while the rules are being set up. It names
  // the Steuernummer of this refund claim, so the Land below is that of the claim and may differ
  // from that of the application.
  const Text land = bundesland("Steuernummer");

  pflichtZurVerrechnung(w, "Stund_066", "AbgabeArt", "Bitte wählen Sie eine Abgabeart aus.");
  pflichtBei(w, "Stund_069", "Stichtag", {"0000022", "0000023", "0000024"},
             "Bitte geben Sie einen Stichtag an.");
  pflichtBei(w, "Stund_070", "Zeitraum", {"1000000", "4000000", "4100000", "4100009", "4320100", "4320000"},
             "Bitte geben sie einen gültigen Zeitraum für die von Ihnen gewählte Abgabeart an.");
  pflichtZurVerrechnung(w, "Stund_071", "ErwErstattung",
                        "Bitte geben Sie den erwarteten Erstattungsbetrag ein.");
  jahrZuSpaet(w, "Stund_091");
  stichtagInZukunft(w, "Stund_099", "Der angegebene Stichtag liegt in der Zukunft und ist daher ungültig.");

  // The levies here, those of Stund_280 and those of Stund_069 cover uebrigeErstattungsabgaben
  // except 3200000 and 3200009. No list asks these two for a year or a key date; Stund_279 deals
  // with them.
  pflichtBei(w, "Stund_270", "Jahr", {"4000000", "4100000", "4100009", "4360000", "4310000", "4320000"},
             "Bitte geben Sie ein Jahr an.");
  ohneStichtag(w, "Stund_271", {"4100000", "4100009", "4360000", "4310000", "4320000"});
  grundsteuerBremen(w, "Stund_272", "Steuernummer");
  grundsteuerBerlinHamburg(w, "Stund_273", "Steuernummer");
  grundsteuerNurInStadtstaaten(w, "Stund_274", "Steuernummer");
  hundesteuerBremen(w, "Stund_275", "Steuernummer");
  // The condition describes the forbidden case. istKeines lists what is permitted, so a period
  // added to zeitraeumeErstattungen would be refused here, while istEines in Stund_277 lists what
  // is forbidden and would let it through. March, "03", is reported for Hamburg but passes for
  // Berlin.
  zeitraum(w, "Stund_276", "Steuernummer", {"4360000"},
           land == hamburg && istKeines("Zeitraum", {"21", "22", "00"}),
           "Bei der ausgewählten Abgabeart sind nur folgende Zeiträume zulässig: Jahreszahlung und Halbjahr. Bitte geben Sie einen zulässigen Zeitraum an.");
  zeitraum(w, "Stund_277", "Steuernummer", {"4360000"},
           land == berlin && istEines("Zeitraum", {"21", "22", "45"}),
           "Bei der ausgewählten Abgabeart sind nur folgende Zeiträume zulässig: Jahreszahlung, Quartal und Monat. Bitte geben Sie einen zulässigen Zeitraum an.");
  zweitwohnungsteuer(w, "Stund_278", "Steuernummer");
  grunderwerbsteuerOhneZeit(w, "Stund_279");

  pflichtBei(w, "Stund_280", "Jahr", {"1000000", "4000000", "4330000", "4331000", "4320100", "4322000"},
             "Bitte geben Sie ein Jahr an.");
  // 4330000, 4331000, 4320100 and 4322000 need a year as well but aren't listed: a key date beside
  // that year is a matter for Stund_312.
  ohneStichtag(w, "Stund_281", {"1000000", "4000000"});
  gewerbesteuerHamburg(w, "Stund_282", "Steuernummer");
  // Hamburg has its own rule, Stund_282. For the other two, "43" and "45" pass, while "07" and
  // "21" are reported.
  zeitraum(w, "Stund_283", "Steuernummer", {"4000000"},
           istEines(land, {berlin, bremen}) && istKeines("Zeitraum", {"41", "42", "43", "44", "45", "00"}),
           "Bei der ausgewählten Abgabeart sind folgende Zeiträume nicht zulässig: Halbjahr, Monat und Sondervorauszahlung. Bitte geben Sie einen zulässigen Zeitraum an.");
  gewerbesteuerNurInStadtstaaten(w, "Stund_284", "Steuernummer");
  kulturtaxeHamburg(w, "Stund_285", "Steuernummer");
  zeitraum(w, "Stund_286", "Steuernummer", {"4331000"},
           land == berlin && istEines("Zeitraum", {"45", "21", "22"}),
           "Bei der ausgewählten Abgabeart sind folgende Zeiträume nicht zulässig: Halbjahr, Nachträgliche Vorauszahlung. Bitte geben Sie einen zulässigen Zeitraum an.");
  // Two levies of two Länder share one rule because the same periods remain for both: the months
  // and "00".
  zeitraum(w, "Stund_288", "Steuernummer", {"4320100", "4322000"},
           istEines(land, {bremen, hamburg}) &&
               istEines("Zeitraum", {"41", "42", "43", "44", "45", "21", "22"}),
           "Bei der ausgewählten Abgabeart sind folgende Zeiträume nicht zulässig: Halbjahr, Quartal und Nachträgliche Vorauszahlung. Bitte geben Sie einen zulässigen Zeitraum an.");
  // The condition asks for no Land, since this levy isn't confined to the three city states.
  zeitraum(w, "Stund_289", "Steuernummer", {"1000000"}, istEines("Zeitraum", {"45", "00"}),
           "Bei der ausgewählten Abgabeart sind folgende Zeiträume nicht zulässig: Jahreszahlung, Sondervorauszahlung, Nachträgliche Vorauszahlung. Bitte geben Sie einen zulässigen Zeitraum an.");

  auchGestundet(w, "Stund_304", "PersSt/Uebrige", {"Jahr", "Stichtag", "Zeitraum"},
                "Abgabenart $AbgabeArt.Wert$");
  // The same check against the other branch. Refundable levies are spread over both: 4100000 is in
  // uebrigePersonensteuern, 4000000 in uebrigeBetriebsteuern, and none is in both.
  auchGestundet(w, "Stund_305", "BetriebSt/Uebrige", {"Jahr", "Stichtag", "Zeitraum"},
                "Abgabenart $AbgabeArt.Wert$");
  jahrOderStichtag(w, "Stund_312");
  zeitraum(w, "Stund_313", "Steuernummer", {"4320000"},
           land == berlin && istEines("Zeitraum", {"21", "22", "41", "42", "43", "44", "45"}),
           "Bei der ausgewählten Abgabeart sind folgende Zeiträume nicht zulässig: Halbjahr, Quartal und Nachträgliche Vorauszahlung. Bitte geben Sie einen zulässigen Zeitraum an.");
}

}  // namespace ostralrules_54_0::datenarten::stundungantrag
