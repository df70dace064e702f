/*
 * Adds the rules on attachments that several kinds of message share. They go from the outside in:
 * first what holds for the whole block, then what compares the attachments with one another, last
 * what concerns a single one. The section opened before a rule decides how far it sees, so the
 * total size is checked one level above the single size. Callers open no section beforehand, but
 * afterwards the innermost one stays open.
 */
#include "datenarten/gemeinsam/anhaenge.h"

namespace ostralrules_54_0::datenarten {

using namespace rulebook;

namespace {

// 10 * 1024 * 1024. The message of Anhaenge_10 spells the number out, so both must change
// together.
constexpr int bytesJeAnhang = 10485760;       // 10 MiB
// Counted in millions, unlike the limit above. Three attachments of full size fit (31457280), four
// do not (41943040).
constexpr int bytesAllerAnhaenge = 38700000;  // 38.7 MB

}  // namespace

// datenart goes into one rule name and changes no condition.
void anhaenge(Regelwerk& w, const std::string& datenart) {
  w.abschnitt("/Anhaenge");

  // Without the block there is nothing to confirm, hence vorhanden("."). An empty field is named
  // explicitly and counts like a refusal.
  w.fehler("Rueckmeldung_ist_nicht_True", "Anhaenge_21")
      .dokument()
      .wenn(vorhanden(".") && (text("RueckmeldungGewuenscht") != "true" || leer("RueckmeldungGewuenscht")))
      .melde("RueckmeldungGewuenscht",
             "Bei dieser Datenart ist die automatische Ostral-Rückmeldung verpflichtend.");

  w.fehler("Dateitypbeschraenkung_Anh_" + datenart, "Anhaenge_16")
      .wenn(text("Dateityp") != "application/pdf")
      .melde("Dateityp", "Aktuell werden nur Anhänge vom Dateityp \"application/pdf\" unterstützt.");

  w.abschnitt("/Anhaenge/Anhaenge");

  // Has to stand above the section Anhang, as it compares the names across attachments.
  w.fehler("Bezeichnung_eindeutig", "Anhaenge_1")
      .wenn(wiederholt(alle("Dateibezeichnung")))
      .melde("Dateibezeichnung",
             "Die Bezeichnung des Anhangs muss innerhalb einer Datenlieferung eindeutig sein.");

  // Complements the hint Anhaenge_9: once the section is there, either an Anhang is missing and
  // this fires, or there is one and the hint appears.
  w.fehler("Mindestens_ein_Anhang", "Anhaenge_2")
      .wenn(vorhanden(".") && fehlt(alle("Anhang")))
      .melde("Dateiinhalt",
             "Werden Anhänge verwendet, so müssen die vollständigen Daten zu mindestens einem Anhang angegeben werden.");

  // Asks whether the section Rueckmeldung is there at all; the value inside is the matter of
  // Anhaenge_21.
  w.fehler("Rueckmeldung_erforderlich", "Anhaenge_15")
      .wenn(vorhanden(".") && fehlt("Rueckmeldung"))
      .melde("RueckmeldungGewuenscht", "Die Verwendung von Anhängen erfordert Angaben zur Rückmeldung.");

  // Needed besides the single limit: four files of 10000000 bytes each pass that one, but their
  // sum of 40000000 is too much. Exactly 38700000 is still accepted.
  w.fehler("Dateigroesse_Anhaenge_Gesamt_ueberschritten", "Anhaenge_11")
      .wenn(summe(alle("Dateigroesse")) > bytesAllerAnhaenge)
      .melde("Dateigroesse",
             "Die gesamte Dateigröße aller Anhänge übersteigt die maximal zulässige gesamte Dateigröße von 38,7 MB (38.700.000 Byte).");

  w.hinweis("Verarbeitung_Anhaenge_HW", "Anhaenge_9")
      .wenn(vorhanden(".") && einesVorhanden(alle("Anhang")))
      .melde("Dateibezeichnung",
             "Ihre Anhänge werden auf den Servern der Finanzverwaltung automatisiert auf schadhafte Inhalte (zum Beispiel Viren, Trojaner, et cetera) geprüft. Zudem werden zum Schutz der Systeme in der Finanzverwaltung aktive Inhalte (zum Beispiel interaktive Elemente, Schaltflächen, sich selbständig aktualisierende Texte) aus allen Anhängen entfernt. Sollte einer Ihrer Anhänge bei der Prüfung als schadhaft identifiziert werden, wird dieser gelöscht und gelangt nicht zur Bearbeitung in das Finanzamt. Weitere Anhänge, die nicht als schadhaft identifiziert wurden, werden nicht gelöscht. Jede Löschung eines Anhangs wird im System der Finanzverwaltung dokumentiert und der zuständige Bearbeiter im Finanzamt erhält die Information, dass der Anhang gelöscht wurde. Die Finanzverwaltung kann daraufhin nochmals mit Ihnen in Kontakt treten und den Anhang beispielsweise postalisch anfordern. Eine Kontaktaufnahme von Ihrer Seite ist daher nicht erforderlich und führt zu keiner Beschleunigung des Prozesses. Die Löschung eines Anhangs oder die Entfernung aktiver Elemente hat keine Auswirkung auf den Inhalt des Formulars. Vermeiden Sie in den Anhängen zusätzliche Anträge zu stellen, Einspruch einzulegen oder sonstige fristwahrende Dokumente zu übermitteln, da diese wegen einer gegebenenfalls erforderlichen Löschung nicht zur Bearbeitung in das Finanzamt gelangen und daher nicht fristwahrend sein können. Eine sichere Fristwahrung kann nur erreicht werden, wenn sich der zusätzliche Antrag/Einspruch et cetera aus dem elektronischen Formular ergibt. Da digitale Dokumente änderbar sind, stellen sie lediglich ein Mittel der Glaubhaftmachung dar. Bitte verwahren Sie daher weiterhin das Original.");

  w.abschnitt("/Anhaenge/Anhaenge/Anhang");

  // Fires when some of the three are given and others not, such as a type and content without a
  // name. If none is given, this rule says nothing.
  w.fehler("Dateieigenschaften_gemeinsam_zolt", "Anhaenge_3")
      .wenn(vorhanden(".") && teilweise("Dateibezeichnung", "Dateityp", "Dateiinhalt"))
      .melde("Dateibezeichnung",
             "Die Felder Bezeichnung, Dateityp und Inhalt müssen gemeinsam angegeben werden.");

  // The limit itself is allowed: 10485760 passes, 10485761 does not.
  w.fehler("Dateigroesse_einzelner_Anhang_ueberschritten", "Anhaenge_10")
      .wenn(zahl("Dateigroesse") > bytesJeAnhang)
      .melde("Dateigroesse",
             "Die Dateigröße des Anhangs übersteigt die maximal zulässige Dateigröße von 10 MiB (10.485.760 Byte).");
}

}  // namespace ostralrules_54_0::datenarten
