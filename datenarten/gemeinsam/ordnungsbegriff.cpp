/*
 * Adds the rules on how a case is identified, by a tax number or a file number, and in which
 * Länder each may be used. Land is told by the first two digits of the number. No section is
 * opened here, so the bare field names rely on the one the caller has set.
 */
#include "datenarten/gemeinsam/ordnungsbegriff.h"

#include <string_view>

#include "datenarten/gemeinsam/bundeslaender.h"

namespace ostralrules_54_0::datenarten {

using namespace rulebook;

namespace {

// They know property tax, too, by the tax number.
constexpr std::string_view ohneAktenzeichen[] = {berlin, schleswigHolstein, bremen, hamburg};

}  // namespace

void ordnungsbegriff(Regelwerk& w, const Ordnungsbegriffschluessel& schluessel) {
  w.fehler("Ordnungskriterium_erforderlich", schluessel.Ordnungskriterium_erforderlich)
      .dokument()
      .wenn(nichtGenauEines("Steuernummer", "Aktenzeichen"))
      .melde("Steuernummer",
             "Es muss genau ein Ordnungskriterium (Steuernummer oder Aktenzeichen) angegeben werden.");

  w.fehler("Nicht_Unterstuetzte_Laender_Aktenzeichen", schluessel.Nicht_Unterstuetzte_Laender_Aktenzeichen)
      .wenn(istEines(bundesland("Aktenzeichen"), ohneAktenzeichen))
      .melde("Aktenzeichen",
             "Das Aktenzeichen ist in Berlin, Schleswig-Holstein, Bremen und Hamburg nicht vorgesehen, bitte verwenden Sie als Ordnungsbegriff eine Steuernummer.");

  // A null key means that the Datenart does not have the last rule. The two rules above are added
  // in either case.
  if (!schluessel.Nicht_Unterstuetzte_Laender_Steuernummer_GrSt) return;

  // Mirrors the rule before it with the same list: with "2190" among the Steuerart values, a tax
  // number beginning with 24 (Bremen) passes and one with 10 (Saarland) is reported.
  w.fehler("Nicht_Unterstuetzte_Laender_Steuernummer_GrSt",
           schluessel.Nicht_Unterstuetzte_Laender_Steuernummer_GrSt)
      .wenn(einWertAus(alle("Steuerart"), {"2190"}) &&
            istKeines(bundesland("Steuernummer"), ohneAktenzeichen))
      .melde("Steuernummer",
             "Die Angabe einer Steuernummer bei Grundsteuer-Angelegenheiten ist nur in den Bundesländern Berlin, Bremen, Hamburg und Schleswig-Holstein vorgesehen. Für andere Bundesländer verwenden Sie stattdessen bitte ein Aktenzeichen als Ordnungsbegriff.");
}

}  // namespace ostralrules_54_0::datenarten
