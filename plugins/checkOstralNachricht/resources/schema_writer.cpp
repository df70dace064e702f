/*
 * Turns the metadata of a Datenart into XSD texts: the payload, its attachments if it has some,
 * the "Nutzdaten" wrapper and two envelopes. Contents sorts the Stellen by parent group,
 * SchemaWriter walks down from the outermost group and writes nested elements, and FacetsOf turns
 * the format of a field into restrictions of xs:string. The wrapper and the envelopes are text
 * forms with placeholders that fill() replaces. writeRoots runs first, since the wrapper needs the
 * namespaces and file names of its roots, and the payload has to be the first root.
 */
#include "plugins/checkOstralNachricht/resources/schema_writer.h"

#include <algorithm>
#include <boost/any.hpp>
#include <initializer_list>
#include <map>
#include <string>
#include <string_view>
#include <utility>
#include <variant>

#include "rules/base/meta_keys.h"
#include "rules/base/namespaces.h"
#include "rules/base/paths.h"
#include "rules/formats/date_pieces.h"
#include "util/text.h"
#include "util/xml/stream_writer.h"

namespace zolt::ostralnachricht {

using namespace ostralrules_54_0;
using rulebook::Stelle;

namespace {

// --- What a value may look like

using Facets = std::vector<std::pair<std::string_view, std::string>>;  // names and values

// The minimum is at least 1, so an element that is present but empty is refused even where the
// format gives 0. A maximum of 0 or less means no limit: {0, 0} gives minLength 1 alone, {3, 30}
// gives minLength 3 and maxLength 30.
Facets lengths(const Laengen& erlaubt) {
  Facets facets{{"minLength", std::to_string(std::max(erlaubt.min, 1))}};
  if (erlaubt.max > 0) facets.emplace_back("maxLength", std::to_string(erlaubt.max));
  return facets;
}

// A character that stands for itself in a pattern.
std::string literal(char character) {
  // These characters have a meaning in XSD patterns and get a backslash: '.' becomes "\.", while
  // ',' stays as it is.
  constexpr std::string_view kSpecial = "\\|.?*+(){}-[]^";
  return (kSpecial.find(character) == std::string_view::npos ? "" : "\\") + std::string(1, character);
}

// `max`: -1 for any number.
std::string digits(int min, int max) {
  // digits(1, 5) gives "[0-9]{1,5}" and digits(1, -1) gives "[0-9]{1,}", which has no upper limit.
  return "[0-9]{" + std::to_string(min) + "," + (max < 0 ? "" : std::to_string(max)) + "}";
}

// The separator belongs to the decimals, so both appear together or not at all. With ',' as
// separator, nachkommastellen 2 and nachkommastellenBis 0 give ",[0-9]{2,2}", which is required; 0
// and 2 give "(,[0-9]{1,2})?"; -1 and 0 give "(,[0-9]{1,})?".
std::string decimals(const ZahlFormatRecord& format, char trenner) {
  const int max = std::max(format.nachkommastellen, format.nachkommastellenBis);
  const bool anyNumber = format.nachkommastellen < 0 && format.nachkommastellenBis <= 0;
  // A maximum of 0 doesn't settle it: -1 and 0 also have the maximum 0, but stand for any number
  // of decimals.
  if (max == 0 && !anyNumber) return "";
  const std::string part =
      literal(trenner) + digits(std::max(format.nachkommastellen, 1), anyNumber ? -1 : max);
  // Decimals are required only if nachkommastellen is above 0. Otherwise the whole part is
  // optional, but a separator without a digit after it is still refused.
  return format.nachkommastellen > 0 ? part : "(" + part + ")?";
}

// Builds the pattern piece by piece, from left to right. takeDatePiece has to shorten the view
// with each call, or the loop wouldn't end. A piece with letter 0 is a separator, which is
// escaped; the others become digits within their limits, so a day 99 passes here.
std::string datePattern(std::string_view datumsformat) {
  std::string pattern;
  while (!datumsformat.empty()) {
    const DatePiece piece = takeDatePiece(datumsformat);
    pattern += piece.letter == 0 ? literal(piece.separator) : digits(piece.minDigits, piece.maxDigits);
  }
  return pattern;
}

// The facets of each format.
struct FacetsOf {
  char dezimaltrenner;

  // Length and pattern must both hold. The base type is a string, so the length counts sign and
  // separator, too. With a sign allowed, 5 vorkommastellen, 2 nachkommastellen and ',' the pattern
  // is "-?[0-9]{1,5},[0-9]{2,2}".
  Facets operator()(const ZahlFormatRecord& format) const {
    Facets facets = lengths(format.formatLaenge);
    facets.emplace_back("pattern", (format.vorzeichenErlaubt ? "-?" : "") +
                                       digits(1, format.vorkommastellen) + decimals(format, dezimaltrenner));
    return facets;
  }
  Facets operator()(const StringFormatRecord& format) const {
    // Without facets even an empty value passes, unlike lengths({}), which still asks for one
    // character.
    if (format.ohneFormalpruefung) return {};
    // Changed in a copy, as the format itself is const. A maximum of 100 becomes 200, enough for a
    // text made of line breaks alone; 0 stays 0 and so unlimited.
    Laengen erlaubt = format.formatLaenge;
    // The formal check counts a line break as one character, even if it is written as two.
    if (format.zeilenumbruchErlaubt) erlaubt.max *= 2;
    return lengths(erlaubt);
  }
  // No lengths are needed, because an XSD pattern has to match the whole value.
  Facets operator()(const DatumFormatRecord& format) const {
    return {{"pattern", datePattern(format.datumsformat)}};
  }
  // Both dates are required and have the same format. Only the first character of trenner goes
  // into the pattern, and trenner must not be empty.
  Facets operator()(const DatumBereichFormatRecord& format) const {
    const std::string datum = datePattern(format.datumsformat);
    return {{"pattern", datum + literal(format.trenner.front()) + datum}};
  }
  Facets operator()(const JaFormatRecord& format) const {
    return {{"enumeration", std::string(format.wertWahr)}};
  }
  // Several enumeration facets in one restriction are alternatives, so either value passes.
  Facets operator()(const JaNeinFormatRecord& format) const {
    return {{"enumeration", std::string(format.wertWahr)}, {"enumeration", std::string(format.wertFalsch)}};
  }
  Facets operator()(const VordefiniertFormatRecord& format) const { return lengths(format.feldLaenge); }
  Facets operator()(const EnumerationFormatRecord& format) const {
    if (format.werte.empty()) return lengths({});  // limits nothing
    Facets facets;
    for (const EnumerationWert& wert : format.werte) facets.emplace_back("enumeration", wert.wert);
    return facets;
  }
  Facets operator()(const OffeneEnumerationFormatRecord& format) const {
    return lengths({.max = format.maxLaenge});
  }
  // The outline doesn't hold the table.
  Facets operator()(const TabellenEnumerationFormatRecord&) const { return lengths({}); }
};

// --- The payload

// What stands in a group of the outline: its fields before its groups, as the payload writer writes them.
class Contents {
 public:
  // Two passes over the same list put the fields of a group before its groups and keep the order
  // of stellen() within both. The lists hold pointers into the Datenart, which must outlive this
  // object. What lies below a group that is nurIntern is still entered, but writeSequence doesn't
  // come to it, as the group is missing from the list of its parent.
  explicit Contents(const rulebook::Datenart& datenart) {
    for (const bool felder : {true, false})
      for (const Stelle& stelle : datenart.stellen())
        if (stelle.isFeld() == felder && !stelle.zeile->angaben.nurIntern)
          ofGroups_[parentPath(stelle.pfad)].push_back(&stelle);
  }

  // A group without contents gets a shared empty list, so callers needn't check. The outermost
  // Stellen are found under "".
  const std::vector<const Stelle*>& operator[](const std::string& gruppe) const {
    static const std::vector<const Stelle*> none;
    const auto found = ofGroups_.find(gruppe);
    return found == ofGroups_.end() ? none : found->second;
  }

 private:
  std::map<std::string, std::vector<const Stelle*>> ofGroups_;
};

// One schema with one outermost element.
class SchemaWriter {
 public:
  SchemaWriter(const Contents& contents, char dezimaltrenner)
      : contents_(contents), facetsOf_{dezimaltrenner}, xml_(text_, "UTF-8", true) {}

  // `optionalAttribute`: empty for none.
  std::string write(std::string_view namensraum, std::string_view element, std::string_view version,
                    const std::vector<const Stelle*>& content, std::string_view optionalAttribute) {
    // Call it once per object: the text gathers in text_, and a second schema would be appended to
    // the first.
    xml_.writeStartDocument();
    start("xs:schema", {{"xmlns:xs", "http://www.w3.org/2001/XMLSchema"},
                        {"targetNamespace", namensraum},
                        {"elementFormDefault", "qualified"}});
    start("xs:element", {{"name", element}});
    start("xs:complexType");
    writeSequence(content);
    // XSD wants attributes after the sequence. "fixed" makes the schema refuse a delivery that
    // states another version.
    writeEmpty("xs:attribute",
               {{"name", "version"}, {"type", "xs:string"}, {"use", "required"}, {"fixed", version}});
    if (!optionalAttribute.empty())
      writeEmpty("xs:attribute", {{"name", optionalAttribute}, {"type", "xs:string"}});
    // Schema, element and complexType are still open here; the end of the document closes them.
    xml_.writeEndDocument();
    return util::removeAll(text_, "\r");
  }

 private:
  using Attributes = std::initializer_list<std::pair<std::string_view, std::string_view>>;

  void start(std::string_view element, Attributes attributes = {}) {
    xml_.writeStartElement(element);
    for (const auto& [name, value] : attributes) xml_.writeAttribute(name, value);
  }
  void writeEmpty(std::string_view element, Attributes attributes) {
    xml_.writeEmptyElement(element);
    for (const auto& [name, value] : attributes) xml_.writeAttribute(name, value);
  }

  // Calls itself for each group, so the depth of the schema is that of the model. A group without
  // contents gets an empty sequence. wiederholungen 0 means any number: 0 and 5,001 give
  // "unbounded", 5,000 gives "5000".
  void writeSequence(const std::vector<const Stelle*>& content) {
    start("xs:sequence");
    for (const Stelle* const stelle : content) {
      start("xs:element", {{"name", std::string_view(stelle->pfad).substr(stelle->pfad.rfind('/') + 1)}});
      // XSD takes 1 for minOccurs and maxOccurs if they are missing, so only deviations are
      // written. These attributes must follow start() directly, before a child element closes the
      // start tag.
      if (!stelle->zeile->angaben.pflicht) xml_.writeAttribute("minOccurs", "0");
      // Java refuses schemas with a limit above 5,000; the formal check tells of one too many.
      if (const auto max = stelle->zeile->wiederholungen; max != 1)
        xml_.writeAttribute("maxOccurs", max == 0 || max > 5000 ? "unbounded" : std::to_string(max));
      // Asked before isFeld(), since this element names a built-in type and gets no facets from
      // its format.
      if (stelle->pfad.ends_with("/Dateiinhalt")) {
        xml_.writeAttribute("type", "xs:base64Binary");
      } else if (stelle->isFeld()) {
        // A field must have a format, as it is dereferenced without a check.
        writeType(std::visit(facetsOf_, *stelle->zeile->format));
      } else {
        start("xs:complexType");
        writeSequence(contents_[stelle->pfad]);
        xml_.writeEndElement();
      }
      xml_.writeEndElement();
    }
    xml_.writeEndElement();
  }

  // xs:string keeps white space, so the facets see the value exactly as delivered. Without facets
  // every text passes.
  void writeType(const Facets& facets) {
    start("xs:simpleType");
    start("xs:restriction", {{"base", "xs:string"}});
    for (const auto& [name, value] : facets) writeEmpty("xs:" + std::string(name), {{"value", value}});
    xml_.writeEndElement();
    xml_.writeEndElement();
  }

  const Contents& contents_;
  FacetsOf facetsOf_;
  // Must stay before xml_, which is given this text when it is constructed.
  std::string text_;
  util::xml::XmlStreamWriter xml_;
};

// An element that stands in "Nutzdaten", with its schema.
struct Root {
  std::string namensraum;
  std::string element;
  File schema;
};

// The value must be held as exactly std::string; boost::any_cast throws for any other type and for
// an empty value.
std::string textOf(const rulebook::Meta& meta, std::string_view key) {
  return boost::any_cast<std::string>(meta.getWert(key));
}

// The payload and, for a Datenart that may have some, its attachments.
std::vector<Root> writeRoots(const rulebook::Meta& meta, const std::string& payloadFile) {
  const Contents contents(meta.datenart());
  const char trenner = boost::any_cast<char>(meta.getWert(KEY_Dezimaltrenner));
  std::vector<Root> roots;
  const auto add = [&](std::string_view namensraumKey, const std::string& element, const std::string& file,
                       const std::string& version, const std::vector<const Stelle*>& content,
                       std::string_view optionalAttribute) {
    const std::string namensraum = textOf(meta, namensraumKey);
    SchemaWriter writer(contents, trenner);
    roots.push_back({namensraum,
                     element,
                     {file, writer.write(namensraum, element, version, content, optionalAttribute)}});
  };

  // A copy, because the attachments are taken out of it: they get a schema of their own.
  std::vector<const Stelle*> daten = contents[""];
  std::erase_if(daten, [](const Stelle* teil) { return teil->pfad == "/Anhaenge"; });
  // With this setting the outermost group falls away and its contents stand directly in the root
  // element. That needs at least one Stelle left in daten, and the group must be the first; a
  // field beside it would come before it.
  if (boost::any_cast<bool>(meta.getWert(KEY_oXMLRootGroupLevelAsRoot)))
    daten = contents[daten.front()->pfad];
  add(KEY_DVLNamespace, textOf(meta, KEY_oXMLRootElementName), payloadFile, textOf(meta, KEY_AppVersion),
      daten, "art");
  // The version of the attachments is read only in here, so a Datenart without them needs no value
  // for it. Version "3" gives "Anhaenge-simple-3.xsd".
  if (const auto& anhaenge = contents["/Anhaenge/Anhaenge"]; !anhaenge.empty()) {
    const std::string version = textOf(meta, KEY_AnhaengeVersion);
    add(KEY_AnhaengeNamespace, "Anhaenge", "Anhaenge-simple-" + version + ".xsd", version, anhaenge, "");
  }
  return roots;
}

// --- What stands around it

#include "plugins/checkOstralNachricht/resources/schema_forms.inc"

// Replaces the names one after the other in the text filled so far, so a value that holds a later
// name would be changed, too.
std::string fill(std::string_view form,
                 std::initializer_list<std::pair<std::string_view, std::string_view>> values) {
  std::string text(form);
  for (const auto& [name, value] : values) text = util::replaceAllText(text, name, value);
  return text;
}

// The first root is the payload, with the prefix "daten" and required; one after it is the
// attachments and may be missing. The comparison by address needs the loop to run over references.
std::string writeNutzdaten(const std::vector<Root>& roots) {
  std::string imports;
  std::string elements;
  for (const Root& root : roots) {
    imports += fill(kImport, {{"$namensraum$", root.namensraum}, {"$datei$", root.schema.name}});
    elements += fill(kElement, {{"$praefix$", &root == &roots.front() ? "daten" : "anhaenge"},
                                {"$namensraum$", root.namensraum},
                                {"$name$", root.element},
                                {"$min$", &root == &roots.front() ? "1" : "0"}});
  }
  return fill(kNutzdaten, {{"$importe$", imports}, {"$elemente$", elements}});
}

}  // namespace

// createSchemaResolver builds the names of the envelopes again from runtimeName() and version().
// Both must stay alike, or the host starts with a URI that isn't registered.
std::vector<File> writeSchemas(const rulebook::Meta& meta) {
  const std::string datenart = textOf(meta, KEY_Datenart);
  const std::string version = textOf(meta, KEY_AppVersion);
  const std::string nutzdaten = datenart + "-" + version + "-Nutzdaten.xsd";
  const std::vector<Root> roots = writeRoots(meta, datenart + "-" + version + ".xsd");

  std::vector<File> files;
  for (const Root& root : roots) files.push_back(root.schema);
  files.push_back({nutzdaten, writeNutzdaten(roots)});
  const auto addUmschlag = [&](const std::string& th, std::string_view namensraum,
                               std::string_view nutzdatenHeader) {
    files.push_back({"th" + th + "/ostral" + th + "_" + datenart + "_" + version + "_extern.xsd",
                     fill(kUmschlag, {{"$namensraum$", namensraum},
                                      {"$version$", th},
                                      {"$nutzdatenHeader$", nutzdatenHeader},
                                      {"$nutzdaten$", nutzdaten}})});
  };
  addUmschlag("11", namensraum::kUmschlag11, "11");
  addUmschlag("12", namensraum::kUmschlag12, "11|12");  // its blocks may have headers of both versions
  return files;
}

}  // namespace zolt::ostralnachricht
