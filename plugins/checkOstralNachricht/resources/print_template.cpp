#include "plugins/checkOstralNachricht/resources/print_template.h"

#include <algorithm>
#include <set>
#include <stdexcept>
#include <utility>
#include <variant>
#include <vector>

#include "rules/base/meta_keys.h"
#include "rules/base/paths.h"
#include "util/text.h"
#include "util/xml/stream_writer.h"

namespace zolt::ostralnachricht {

using namespace ostralrules_54_0;

namespace {

// --- The model as a tree

struct Gruppe {
  const ContainerRecord* container;
  std::vector<const FieldRecord*> felder;
  std::vector<Gruppe> gruppen;

  bool isRepeated() const { return container->maxOccurs != 1; }
  bool holdsOnlyOneGroup() const { return felder.empty() && gruppen.size() == 1; }
  bool isSum() const {
    return std::ranges::any_of(felder, [](const auto* feld) { return !feld->summiert.empty(); });
  }
  // Values that stand among the fields of the group around them.
  bool isList() const { return isRepeated() && felder.size() == 1 && gruppen.empty(); }
};

class TreeReader {
 public:
  explicit TreeReader(const PrintedDatenart& datenart)
      : container_(datenart.container), felder_(datenart.felder) {}

  // The groups within `path`, with all that they hold. A sum follows what it adds up.
  std::vector<Gruppe> read(std::string_view path) {
    std::vector<Gruppe> gruppen;
    while (!container_.empty() && parentPath(container_.front().path) == path) {
      Gruppe& gruppe = gruppen.emplace_back(Gruppe{&container_.front(), {}, {}});
      container_ = container_.subspan(1);
      while (!felder_.empty() && parentPath(felder_.front().path) == gruppe.container->path) {
        gruppe.felder.push_back(&felder_.front());
        felder_ = felder_.subspan(1);
      }
      // People look for an occurrence by its key, as for a file by its name.
      std::stable_partition(gruppe.felder.begin(), gruppe.felder.end(),
                            [](const FieldRecord* feld) { return feld->indexField; });
      gruppe.gruppen = read(gruppe.container->path);
      if (!gruppe.isSum()) continue;
      if (gruppe.felder.size() > 1 || !gruppe.gruppen.empty())
        throw std::logic_error(
            "aufbau.cpp: .summiert gilt nur fuer ein Feld, das allein in seiner Gruppe steht: " +
            std::string(gruppe.container->path));
      Gruppe sum = std::move(gruppe);
      gruppen.pop_back();
      if (!insertBehind(gruppen, parentPath(sum.felder.front()->summiert), sum))
        throw std::logic_error("Summe vor ihren Werten: " + std::string(sum.container->path));
    }
    return gruppen;
  }

 private:
  // False when the group `path` is none of them, and in none of them.
  static bool insertBehind(std::vector<Gruppe>& gruppen, const std::string& path, Gruppe& inserted) {
    for (auto at = gruppen.begin(); at != gruppen.end(); ++at) {
      if (at->container->path == path) {
        gruppen.insert(at + 1, std::move(inserted));
        return true;
      }
      if (insertBehind(at->gruppen, path, inserted)) return true;
    }
    return false;
  }

  std::span<const ContainerRecord> container_;
  std::span<const FieldRecord> felder_;
};

// --- Fields

// Base64 text of any length.
bool isUnreadable(const FieldRecord& feld) {
  const auto* const text = feld.format ? std::get_if<StringFormatRecord>(feld.format) : nullptr;
  return text && text->ohneFormalpruefung;
}

// "JJJJ" prints a number as it was given, without thousands separators.
std::string_view numberFormat(const FieldRecord& feld) {
  if (!feld.sonderdruck.empty()) return feld.sonderdruck;
  const auto* const zahl = feld.format ? std::get_if<ZahlFormatRecord>(feld.format) : nullptr;
  return zahl && zahl->nummer ? "JJJJ" : "";
}

bool isAmount(const FieldRecord& feld) {
  const auto* const zahl = feld.format ? std::get_if<ZahlFormatRecord>(feld.format) : nullptr;
  return zahl && zahl->geldbetrag;
}

// By which the tax office knows a property, and the case when there is no tax number.
bool isAktenzeichen(const FieldRecord& feld) {
  const auto* const nummer = feld.format ? std::get_if<VordefiniertFormatRecord>(feld.format) : nullptr;
  return nummer && nummer->typ == feldtyp::EinheitswertAktenzeichen;
}

// The values that mean yes and no.
std::pair<std::string_view, std::string_view> yesAndNo(const FieldRecord& feld) {
  if (!feld.format) return {};
  if (const auto* const ja = std::get_if<JaFormatRecord>(feld.format)) return {ja->wertWahr, {}};
  if (const auto* const jaNein = std::get_if<JaNeinFormatRecord>(feld.format))
    return {jaNein->wertWahr, jaNein->wertFalsch};
  return {};
}

// --- Addresses

std::string_view nameOf(Adresszeile zeile) {
  switch (zeile) {
    case Adresszeile::keine:
      return "";
    case Adresszeile::strasse:
      return "Straße";
    case Adresszeile::postfach:
      return "Postfach";
    case Adresszeile::zusatz:
      return "Zusatz";
    case Adresszeile::ort:
      return "Ort";
    case Adresszeile::staat:
      return "Staat";
  }
  throw std::logic_error("unbekannte Adresszeile");
}

bool isAddress(const Gruppe& gruppe) {
  return gruppe.gruppen.empty() && !gruppe.felder.empty() &&
         std::ranges::all_of(gruppe.felder,
                             [](const auto* feld) { return feld->adresszeile != Adresszeile::keine; });
}

// --- The names of the taxpayers

struct Steuername {
  std::string
      variable;  // that tells the preparation where a person's name stands; empty: the field holds none
  bool isFirma = false;  // the field holds the whole name of a taxpayer who may be no person
};

// The head tells whose message this is. Most forms call the groups of the taxpayers by one of these names,
// the others mark the fields.
Steuername steuernameIn(const FieldRecord& feld) {
  constexpr std::pair<std::string_view, std::string_view> personen[] = {{"/Person_A/", "stpfl1"},
                                                                        {"/Steuerpflichtiger/", "stpfl1"},
                                                                        {"/Person_B/", "stpfl2"},
                                                                        {"/Ehegatte/", "stpfl2"}};
  const std::string_view element = feld.path.substr(feld.path.rfind('/') + 1);
  std::string_view person = feld.steuername ? "stpfl1" : "";
  for (const auto& [gruppe, name] : personen)
    if (feld.path.ends_with(std::string(gruppe).append(element))) person = name;
  if (person.empty()) return {};
  const std::string variable = std::string("feldid.").append(person);
  if (element == "Name") return {variable + ".nachname"};
  if (element == "Vorname") return {variable + ".vorname"};
  return {"", feld.steuername || (element == "Bezeichnung" && person == "stpfl1")};
}

// --- The template

// What all templates have in common.
constexpr std::string_view kVariablen = R"(
	<variable bereich="global" name="k_true_drucktext">Ja</variable>
	<variable bereich="global" name="k_false_drucktext">Nein</variable>
	<variable bereich="lokal" name="oberflaechenwertDrucken">1</variable>
	<variable bereich="lokal" name="k_rabe_markierung">*</variable>
	<variable bereich="lokal" name="layout.pdf.zeilenabstand.erstesFeldImBlock">2</variable>
	<komponente name="PropertyPublisherAttendant" klasse="PropertyPublisherAttendant">
		<variable name="exportModus">MAPPING</variable>
	</komponente>
	<komponente name="MainIteratorAttendant" klasse="BasicIteratorAttendant"/>
	<komponente name="BlockVariableAttendant" klasse="BlockVariableAttendant"/>
	<fuss>${export.meta.fusstext}</fuss>
	<fuss>${export.meta.programmversion}</fuss>
	<fuss>Hashcode ${export.hashcode}</fuss>)";

constexpr std::string_view kHinweise = R"(
		<auswahl>
			<bedingung auswerten="Bedingung_nichtFuerFABestimmt">Nicht für das Finanzamt bestimmt</bedingung>
			<bedingung auswerten="Bedingung_istVorschau">${export.druckmodus.hinweis}</bedingung>
			<bedingung auswerten="Bedingung_istWahr"/>
		</auswahl>
		<auswahl>
			<bedingung auswerten="Bedingung_variablenWert" variable="export.steuerfall.istTestfall" wert="ja">Testfall</bedingung>
		</auswahl>
		<auswahl>
			<bedingung auswerten="Bedingung_istGesetzt" variable="zolt.print.nutzdatenblock">Nachricht ${zolt.print.nutzdatenblock}</bedingung>
		</auswahl>
		<zeile name="Steuernummer">${export.steuernummer}</zeile>
		<zeile name="Name">${export.steuernamen}</zeile>)";

constexpr std::string_view kKopfzeilen = R"(
		<zeile name="Empfänger">${zolt.print.empfaenger}</zeile>
		<zeile name="Finanzamt">${export.empfaenger.finanzamt}</zeile>
		<zeile name="Ticket der Nachricht">${zolt.print.ticket}</zeile>
		<zeile name="Übermittelt">${export.meta.datenuebermittlung.datum}, ${export.meta.datenuebermittlung.zeit} Uhr</zeile>
	)";

class TemplateWriter {
 public:
  TemplateWriter(std::string& xml, const Labels& labels) : xml_(xml, "UTF-8", true), labels_(labels) {}

  void write(const PrintedDatenart& datenart) {
    const std::vector<Gruppe> teile = TreeReader(datenart).read("");
    foreignMoney_ = std::ranges::any_of(
        datenart.felder, [](const FieldRecord& feld) { return feld.path.ends_with("Waehrung"); });
    xml_.writeStartDocument();
    xml_.writeStartElement("zoltprint");
    xml_.writeAttribute("ov-datenart", datenart.name);
    xml_.writeAttribute("ov-veranlagungszeitraum", "");
    xml_.writeAttribute("ov-label", datenart.labelVersion);
    xml_.writeRaw(kVariablen);
    writeVorbereitung(datenart.felder);
    writeKopf(labels_.title(teile.front().container->path), datenart.felder);
    for (const Gruppe& teil : teile) writeVordruck(teil, &teil == &teile.front());
    xml_.writeEndDocument();
  }

 private:
  using Attributes = std::initializer_list<std::pair<std::string_view, std::string_view>>;

  // Attributes without a value are left out.
  void writeAttributes(Attributes attributes) {
    for (const auto& [name, value] : attributes)
      if (!value.empty()) xml_.writeAttribute(name, value);
  }

  void start(std::string_view element, Attributes attributes = {}) {
    xml_.writeStartElement(element);
    writeAttributes(attributes);
  }

  void writeEmpty(std::string_view element, Attributes attributes) {
    xml_.writeEmptyElement(element);
    writeAttributes(attributes);
  }

  void writeText(std::string_view element, Attributes attributes, std::string_view text) {
    start(element, attributes);
    xml_.writeCharacters(text);
    xml_.writeEndElement();
  }

  void writeVorbereitung(std::span<const FieldRecord> felder) {
    std::string firmen;
    start("vorbereitung", {{"klasse", "OstralNachrichtVorbereitung"}});
    for (const FieldRecord& feld : felder) {
      const Steuername name = steuernameIn(feld);
      if (!name.variable.empty()) writeText("variable", {{"name", name.variable}}, feld.path);
      if (name.isFirma) firmen.append(firmen.empty() ? "" : ",").append(feld.path);
    }
    writeText("variable", {{"name", "stpfl.name.optional"}}, "ja");
    if (!firmen.empty()) writeText("variable", {{"name", "feldvariablen.feldids.optional"}}, firmen);
    xml_.writeEndElement();
  }

  void writeKopf(std::string_view titel, std::span<const FieldRecord> felder) {
    start("kopf", {{"titel", titel}});
    xml_.writeRaw(kHinweise);
    for (const FieldRecord& feld : felder) {
      if (!steuernameIn(feld).isFirma) continue;
      // Beside a person's name, that of the business is called as in the form.
      const std::string name = feld.steuername ? "Name" : labels_.find(feld.path);
      writeText("zeile", {{"name", name}}, std::string("${").append(feld.path).append("}"));
    }
    xml_.writeRaw(kKopfzeilen);
    xml_.writeEndElement();
  }

  // The title of the page is the heading of the first form.
  void writeVordruck(const Gruppe& teil, bool isFirst) {
    start("vordruck", {{"name", teil.container->path.substr(1)}, {"kontext", teil.container->path}});
    const Gruppe& inhalt = contentOf(teil);
    if (!isFirst) writeHeading(teil, inhalt);
    writeContentOf(teil, inhalt);
    xml_.writeEndElement();
  }

  void writeGruppe(const Gruppe& gruppe) {
    if (!gruppe.isRepeated() && tellsNothing(gruppe)) return writeGruppe(gruppe.gruppen.front());
    start("block", {{"kontext", gruppe.isRepeated() ? gruppe.container->path : ""}});
    const Gruppe& inhalt = contentOf(gruppe);
    if (canBeLine(gruppe)) xml_.writeAttribute("tabelle", labels_.findForAll(gruppe.container->path));
    if (needsHeading(gruppe, inhalt)) writeHeading(gruppe, inhalt);
    writeContentOf(gruppe, inhalt);
    xml_.writeEndElement();
  }

  // Addresses have names of their own, and below "2. Beteiligter" nobody needs "Allgemeine Angaben".
  bool needsHeading(const Gruppe& gruppe, const Gruppe& inhalt) const {
    if (gruppe.isRepeated()) return true;
    if (inhalt.felder.empty() && std::ranges::all_of(inhalt.gruppen, isAddress)) return false;
    const std::string label = labels_.find(inhalt.container->path);
    return occurrences_ == 0 || (label != "Allgemeine Angaben" && label != "Weitere Angaben");
  }

  // Occurrences that hold only fields can be the lines of a table. So can amounts that may stand below others
  // of the same names, as the sums of a plan or the figures of two years.
  bool canBeLine(const Gruppe& gruppe) const {
    if (!gruppe.gruppen.empty() || isAddress(gruppe)) return false;
    std::set<std::string> names;
    for (const FieldRecord* const feld : gruppe.felder)
      if (!names.insert(labels_.find(feld->path)).second) return false;
    return gruppe.isRepeated() ||
           std::ranges::count_if(gruppe.felder, [](const auto* feld) { return isAmount(*feld); }) > 1;
  }

  // As one that holds nothing but another group, unless it has a title of its own.
  bool tellsNothing(const Gruppe& gruppe) const {
    return gruppe.holdsOnlyOneGroup() && !labels_.isNamedByDatenart(gruppe.container->path);
  }

  const Gruppe& contentOf(const Gruppe& gruppe) const {
    if (!tellsNothing(gruppe) || gruppe.gruppen.front().isRepeated()) return gruppe;
    return contentOf(gruppe.gruppen.front());
  }

  void writeHeading(const Gruppe& gruppe, const Gruppe& inhalt) {
    const std::string_view path = inhalt.container->path;
    const std::string text = gruppe.isRepeated()
                                 ? util::replaceAllText(labels_.findWithNumber(path), "#",
                                                        "$#" + std::string(gruppe.container->path) + "$")
                                 : labels_.find(path);
    if (!text.empty()) writeText("textvariable", {{"name", "block.text"}}, text);
  }

  void writeContentOf(const Gruppe& gruppe, const Gruppe& inhalt) {
    occurrences_ += gruppe.isRepeated();
    writeContent(inhalt);
    occurrences_ -= gruppe.isRepeated();
  }

  // Fields come before blocks, so that a list behind a block stands in one of its own.
  void writeContent(const Gruppe& gruppe) {
    for (const FieldRecord* const feld : gruppe.felder) writeFeld(*feld);
    bool anyBlock = false;
    for (const Gruppe& innere : gruppe.gruppen) {
      if (!innere.isList()) {
        writeGruppe(innere);
        anyBlock = true;
        continue;
      }
      if (anyBlock) start("block");
      writeFeld(*innere.felder.front(), labels_.findForAll(innere.container->path));
      if (anyBlock) xml_.writeEndElement();
    }
  }

  // `several`: the label over several values.
  void writeFeld(const FieldRecord& feld, std::string_view several = {}) {
    if (isUnreadable(feld)) return;
    const std::string_view zeile = feld.vordruckZeilennummer;
    const auto [jaWert, neinWert] = yesAndNo(feld);
    writeEmpty("feld", {{"name", feld.path},
                        {"label", labels_.find(feld.path)},
                        {"labelMehrerer", several},
                        {"zeile", zeile == "0" ? "" : zeile},
                        {"imKopf", isSteuernummerOfHead(feld) ? "export.steuernummer" : ""},
                        {"zahlformat", numberFormat(feld)},
                        {"einheit", isAmount(feld) && !foreignMoney_ ? "EUR" : ""},
                        {"adresszeile", nameOf(feld.adresszeile)},
                        {"benennt", feld.benennt ? "ja" : ""},
                        {"kennzeichnet", isAktenzeichen(feld) ? "ja" : ""},
                        {"summiert", feld.summiert},
                        {"jaWert", jaWert},
                        {"neinWert", neinWert}});
  }

  // One whose label says more stands in the form, too.
  bool isSteuernummerOfHead(const FieldRecord& feld) const {
    return feld.steuernummer && labels_.find(feld.path) == "Steuernummer";
  }

  util::xml::XmlStreamWriter xml_;
  const Labels& labels_;
  int occurrences_ = 0;        // repeated groups around what is written
  bool foreignMoney_ = false;  // the message names the currency of its amounts
};

}  // namespace

std::string writePrintTemplate(const PrintedDatenart& datenart, const Labels& labels) {
  std::string xml;
  TemplateWriter(xml, labels).write(datenart);
  return util::removeAll(xml, "\r");
}

}  // namespace zolt::ostralnachricht
