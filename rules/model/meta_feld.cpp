/*
 * Turns one field record into an object that answers questions about the field: its attributes,
 * its SbKz entry for given indices, whether a value is formally valid and how it converts between
 * stored and display form. The constructor fills the members and werte_, and the format's
 * properties step in for attributes that werte_ leaves empty. linkIndexFeld has to follow once the
 * model can find the field that the record names, because getSbKz depends on its result. convert
 * and validate share firstFormalError, which lets the format judge a value.
 */
#include "rules/model/meta_feld.h"

#include <algorithm>
#include <iterator>
#include <stdexcept>

#include "rules/base/exceptions.h"
#include "rules/base/meta_keys.h"
#include "rules/base/paths.h"
#include "rules/base/utf8.h"
#include "rules/base/validation_logger.h"
#include "rules/formats/date_format.h"
#include "rules/formats/display_settings.h"
#include "rules/formats/string_format.h"
#include "rules/model/default_data.h"
#include "rules/model/meta_datenart.h"
#include "rules/verifiers/error_lookup.h"

namespace ostralrules_54_0 {
namespace {

using Texte = std::vector<std::string>;
using SbKz = std::pair<std::string, std::string>;

// One set serves all fields. MetaEntity keeps only a reference to it, so it has to be static. A
// key missing here throws in getWert even if the format has a property of that name, because
// werte_ is asked first.
const MetaEntity::Keys& feldKeys() {
  static constexpr std::string_view declared[] = {KEY_Name,
                                                  KEY_PfadName,
                                                  KEY_MaxZeile,
                                                  KEY_MaxLaenge,
                                                  KEY_MinLaenge,
                                                  KEY_Feldtyp,
                                                  KEY_Fehlertext,
                                                  KEY_Nachkommastellen,
                                                  KEY_Format,
                                                  KEY_WertWahr,
                                                  KEY_WertFalsch,
                                                  KEY_EnumerationWerte,
                                                  KEY_DezimalTrenner,
                                                  KEY_FormatKennzeichen,
                                                  KEY_UniqueName,
                                                  KEY_Sonderdruck,
                                                  KEY_EingefuegtKennzeichen,
                                                  KEY_EnumerationFreitextBezeichnung,
                                                  KEY_VordruckZeilennummer,
                                                  KEY_MaxIndices,
                                                  KEY_EnumerationOberflaechenwerte,
                                                  KEY_SValue,
                                                  KEY_ExplicitlyMandatory,
                                                  KEY_EnumerationCategoryValues,
                                                  KEY_InterneNr,
                                                  KEY_Validierung,
                                                  KEY_TransientField,
                                                  KEY_SbKzRepetition1,
                                                  KEY_SbKz,
                                                  KEY_IndexFieldRequired4SbKzQuery,
                                                  KEY_IndexField,
                                                  KEY_HierarchyLevel4UsbMapping,
                                                  KEY_CustomErrorMessageForRequired,
                                                  KEY_Annotation};
  static const MetaEntity::Keys keys(std::begin(declared), std::end(declared));
  return keys;
}

[[noreturn]] void refuse(std::string_view path, std::string_view reason) {
  throw std::runtime_error("Feld <" + std::string(path) + ">: " + std::string(reason));
}

// The record's own text counts only for an explicitly mandatory field. A field that is required
// merely as an index field gets the standard text, and a field that is neither gets an empty one.
std::string requiredMessageOf(const FieldRecord& record) {
  if (!record.explicitlyMandatory && !record.indexField) return {};
  if (record.explicitlyMandatory && !record.customErrorMessageForRequired.empty())
    return std::string(record.customErrorMessageForRequired);
  return lookupFormalErrorText(RuntimeFormalErrorEnum::mandatoryField);
}

// Works on a copy of the container's limits: zeros are dropped, then the field's own row limit
// becomes the last level. Limits {1, 0, 3} with maxZeile 2 give {1, 3, 2}. Level numbers elsewhere
// in this class are positions in this shortened list.
IndexVector maxIndicesOf(const MetaContainer& container, std::uint32_t maxZeile) {
  IndexVector maxIndices = container.maxIndices();
  std::erase(maxIndices, 0);
  maxIndices.push_back(static_cast<Index>(maxZeile));
  return maxIndices;
}

// The records count only the levels that can repeat, the result all of them.
std::map<IndexVector, SbKz> readSbKz(const FieldRecord& record, const IndexVector& maxIndices) {
  const auto repeating = std::count_if(maxIndices.begin(), maxIndices.end(), [](Index i) { return i > 1; });
  std::map<IndexVector, SbKz> result;
  for (const SbKzRecord& entry : record.sbKz) {
    // Keeps next from running past the end below, where one index is consumed for each level with
    // a limit above 1.
    if (static_cast<std::size_t>(repeating) > entry.indices.size())
      refuse(record.path, "zu viele Wiederholungsebenen fuer eine Kennzahl");
    IndexVector indices;
    auto next = entry.indices.begin();
    // Levels that cannot repeat get index 1, the others take the record's indices in order. With
    // limits {1, 3, 2}, a record with {2, 1} is stored under {1, 2, 1}, the full form that getSbKz
    // looks up.
    for (const Index maxIndex : maxIndices) indices.push_back(maxIndex < 2 ? 1 : *next++);
    result.insert_or_assign(std::move(indices),
                            SbKz(std::string(entry.sachbereich), std::string(entry.kennzahl)));
  }
  return result;
}

// Levels count from 0 and must lie within maxIndices, because getSbKz uses them as subscripts
// without a further check.
IndexVector readSbKzRepetition1(const FieldRecord& record, const IndexVector& maxIndices) {
  for (const Index level : record.sbKzRepetition1)
    if (level < 0 || static_cast<std::size_t>(level) >= maxIndices.size())
      refuse(record.path, "unbekannte Ebene in SbKzRepetition1");
  return {record.sbKzRepetition1.begin(), record.sbKzRepetition1.end()};
}

void setRecordWerte(MetaEntity& werte, const FieldRecord& record) {
  werte.setWert(KEY_FormatKennzeichen, std::string(record.formatKennzeichen));
  werte.setWert(KEY_Sonderdruck, std::string(record.sonderdruck));
  werte.setWert(KEY_EingefuegtKennzeichen, std::string(record.eingefuegtKennzeichen));
  werte.setWert(KEY_VordruckZeilennummer, std::string(record.vordruckZeilennummer));
  // The cast fixes the type that callers must name, since any_cast accepts only the exact type
  // stored.
  werte.setWert(KEY_MaxZeile, static_cast<std::int32_t>(record.maxZeile));
  werte.setWert(KEY_TransientField, record.transientField);
  werte.setWert(KEY_ExplicitlyMandatory, record.explicitlyMandatory);
  werte.setWert(KEY_IndexField, record.indexField);
  werte.setWert(KEY_HierarchyLevel4UsbMapping, record.hierarchyLevel4UsbMapping);
  auto annotations = readAnnotations(record.annotations);
  // emplace leaves an annotation of the same name from the record untouched, whereas
  // insert_or_assign would blank its text.
  if (record.steuernummer) annotations.emplace(ANNOTATION_Steuernummer, "");
  // Without annotations the key stays unset, so getWert passes the question on to the format.
  if (!annotations.empty()) werte.setWert(KEY_Annotation, std::move(annotations));
}

// Empty for a field without format.
std::string_view feldtypOf(const IFormatDefinition* format) {
  if (!format) return {};
  // The pointer form of any_cast gives null for a missing or differently typed property instead of
  // throwing.
  const auto* typ = boost::any_cast<std::string>(&format->getProperty(KEY_Feldtyp));
  return typ ? std::string_view(*typ) : std::string_view();
}

// The list is not copied into werte_ for an enumeration; getWert of a MetaFeld fetches it from the
// format. Null when the answer is not a list of texts.
const Texte* enumerationWerteOf(const IMetaEntity& feld) {
  return boost::any_cast<Texte>(&feld.getWert(KEY_EnumerationWerte));
}

void setEnumerationWerte(MetaEntity& werte, const FormatDefinitionString& format, std::string_view path) {
  const auto* texte = boost::any_cast<Texte>(&format.getProperty(KEY_EnumerationWerte));
  // An empty list has to be refused first, because minmax_element would then return end iterators,
  // which are dereferenced below.
  if (!texte || texte->empty()) refuse(path, "Enumeration ohne Werte");
  const auto kuerzer = [](const std::string& a, const std::string& b) {
    return utf8Length(a) < utf8Length(b);
  };
  // Lengths come from utf8Length rather than from the byte count. The values "A" and "Bcd" give a
  // minimum of 1 and a maximum of 3.
  const auto [kuerzester, laengster] = std::minmax_element(texte->begin(), texte->end(), kuerzer);
  werte.setWert(KEY_MinLaenge, static_cast<std::int32_t>(utf8Length(*kuerzester)));
  werte.setWert(KEY_MaxLaenge, static_cast<std::int32_t>(utf8Length(*laengster)));
  werte.setWert(KEY_Fehlertext, format.getFehlertext());
}

// What the field answers in place of its format.
void setFormatWerte(MetaEntity& werte, const IFormatDefinition* format, std::string_view path) {
  const std::string_view typ = feldtypOf(format);
  // Enumerations return before the empty category map is set, so that getWert finds their
  // categories in the format. Every other field, even one without format, answers with that empty
  // map.
  if (typ == feldtyp::Enumeration) {
    setEnumerationWerte(werte, dynamic_cast<const FormatDefinitionString&>(*format), path);
    return;
  }
  werte.setWert(KEY_EnumerationCategoryValues, std::map<std::string, std::map<std::string, std::string>>());
  if (typ == feldtyp::String) {
    const auto& text = dynamic_cast<const FormatDefinitionString&>(*format);
    werte.setWert(KEY_MinLaenge, text.getMinLaenge());
    werte.setWert(KEY_MaxLaenge, text.getMaxLaenge());
  }
}

// These can only be checked by somebody who knows the tax offices.
bool needsTaxOfficeData(std::string_view typ) {
  return typ == feldtyp::Steuernummer || typ == feldtyp::Laenderkuerzel ||
         typ == feldtyp::Bundesfinanzamtsnummer || typ == feldtyp::Bundessteuernummer;
}

// Only string formats can carry this mark; for other formats the cast gives null and the answer is
// false.
bool isOhneFormalpruefung(const IFormatDefinition& format) {
  const auto* text = dynamic_cast<const FormatDefinitionString*>(&format);
  return text && text->isOhneFormalpruefung();
}

// Selects the formats whose length depends on how a value is displayed. displayLength relies on
// this choice: a type added here needs a case there, or it falls into the branch for dates.
bool hasDisplayLength(const IFormatDefinition* format) {
  if (!format) return false;
  const FormatTyp typ = format->getFormatTyp();
  return typ == FormatTyp::Ja || typ == FormatTyp::JaNein || typ == FormatTyp::Datum ||
         typ == FormatTyp::DatumBereich;
}

// Of the text that users see for yes or no; without one they see what is stored.
std::int32_t shownLength(const std::string& shown, const IFormatDefinition& format, std::string_view key) {
  // Both operands are const strings, so the reference binds to the existing text without a copy. A
  // property that is not a string throws boost::bad_any_cast.
  const std::string& text =
      shown.empty() ? boost::any_cast<const std::string&>(format.getProperty(key)) : shown;
  return static_cast<std::int32_t>(utf8Length(text));
}

}  // namespace

// Members are initialised in the order of their declaration, not of this list, so maxIndices_ has
// to be declared before sbKzRepetition1_ and sbKz_, which are computed from it. The model and the
// container are kept for later calls and must outlive the field.
MetaFeld::MetaFeld(const MetaDatenartVZApp& model, const FieldRecord& record, std::int32_t number,
                   const MetaContainer& container)
    : model_(model),
      container_(container),
      name_(nameOfPath(record.path)),
      uniqueName_(record.uniqueName),
      pfadName_(record.path),
      number_(number),
      maxZeile_(record.maxZeile),
      explicitlyMandatory_(record.explicitlyMandatory),
      indexField_(record.indexField),
      transientField_(record.transientField),
      requiredMessage_(requiredMessageOf(record)),
      maxIndices_(maxIndicesOf(container, record.maxZeile)),
      format_(record.format ? createFormatDefinition(*record.format, model) : nullptr),
      sbKzIndexFeldName_(record.indexFieldRequired4SbKzQuery),
      sbKzRepetition1_(readSbKzRepetition1(record, maxIndices_)),
      sbKz_(readSbKz(record, maxIndices_)),
      werte_(feldKeys()) {
  werte_.setWert(KEY_Name, name_);
  werte_.setWert(KEY_UniqueName, uniqueName_);
  werte_.setWert(KEY_PfadName, pfadName_);
  // getWert answers this key with the field's number, while getWertParams uses the same key to
  // validate a value.
  werte_.setWert(KEY_Validierung, number_);
  werte_.setWert(KEY_MaxIndices, maxIndices_);
  werte_.setWert(KEY_SbKz, sbKz_);
  werte_.setWert(KEY_DezimalTrenner, model.descriptor().dezimaltrenner);
  if (!sbKzRepetition1_.empty()) werte_.setWert(KEY_SbKzRepetition1, sbKzRepetition1_);
  // A field that is required only as an index field has a requiredMessage_ too, but does not
  // answer with it under this key.
  if (explicitlyMandatory_) werte_.setWert(KEY_CustomErrorMessageForRequired, requiredMessage_);
  setRecordWerte(werte_, record);
  setFormatWerte(werte_, format_.get(), pfadName_);
}

MetaFeld::~MetaFeld() = default;

// Separate from the constructor because the named field may come later in the records than this
// one. A name that the model lacks leaves a null pointer, and getSbKz then treats the field as one
// without index field.
void MetaFeld::linkIndexFeld() {
  if (!sbKzIndexFeldName_.empty()) {
    const MetaFeld* feld = model_.findFeld(sbKzIndexFeldName_);
    // getSbKz writes to the key at position depth - 1, and the key has as many entries as
    // maxIndices_. With three levels, depth 3 still fits as position 2, while depth 4 would write
    // past the end.
    if (feld && pathDepth(feld->pfadName()) > maxIndices_.size())
      refuse(pfadName_, "das Feld '" + sbKzIndexFeldName_ + "' liegt tiefer als dieses");
    sbKzIndexFeld_ = feld;
  }
  // Set even when null: an any that holds a null pointer is not empty, so getWert does not turn to
  // the format.
  werte_.setWert(KEY_IndexFieldRequired4SbKzQuery, sbKzIndexFeld_);
}

// The field's own value takes precedence, and the format is asked only when that is empty. The
// minimum length of a string field thus comes from werte_, that of a date field from the format.
// Without a format the empty any is returned.
const boost::any& MetaFeld::getWert(std::string_view key) const {
  const boost::any& wert = werte_.getWert(key);
  return wert.empty() && format_ ? format_->getProperty(key) : wert;
}

boost::any MetaFeld::getWertParams(std::string_view key, const std::vector<boost::any>& parameter) const {
  if (key == KEY_Validierung) return validate(parameter);
  if (key == KEY_Annotation) return werte_.getAnnotationWert(key, parameter);
  // For keys other than these four the parameters are ignored.
  if (key != KEY_MinLaenge && key != KEY_MaxLaenge) return getWert(key);

  if (parameter.size() > 1)
    throw std::runtime_error(
        "Anzahl der zusaetzlich zum Schluessel uebergebenen Parameter darf hoechstens 1 sein");
  // A field whose length does not depend on the display ignores the parameter, so its type is not
  // checked either.
  if (parameter.empty() || !hasDisplayLength(format_.get())) return getWert(key);
  const auto* darstellung = boost::any_cast<DarstellungsInformation>(&parameter.front());
  if (!darstellung)
    throw std::runtime_error("Falscher Datentyp fuer Parameter (erwartet: DarstellungsInformation).");
  return displayLength(key == KEY_MaxLaenge, *darstellung);
}

// Translates the caller's indices into a key of sbKz_ in three steps: check the range, put the
// position of indexWert at the level of the index field, then reset the levels in sbKzRepetition1_
// to 1. Whatever does not fit yields the shared empty pair rather than an exception.
const std::pair<std::string, std::string>& MetaFeld::getSbKz(const IndexVector& indices,
                                                             const std::string& indexWert) const {
  static const SbKz keine;
  const auto exists = [](Index i, Index maxIndex) { return i >= 1 && i <= maxIndex; };
  // The form of std::equal with four iterators also fails for different lengths. With limits {1,
  // 3, 2}, {1, 2, 1} passes, while {1, 4, 1} and {1, 2} do not.
  if (!std::equal(indices.begin(), indices.end(), maxIndices_.begin(), maxIndices_.end(), exists))
    return keine;
  // indexWert must be given exactly when there is an index field; one without the other finds
  // nothing.
  if (indexWert.empty() != (sbKzIndexFeld_ == nullptr)) return keine;

  IndexVector key = indices;
  if (sbKzIndexFeld_) {
    const Texte* werte = enumerationWerteOf(*sbKzIndexFeld_);
    if (!werte) return keine;
    const auto wert = std::find(werte->begin(), werte->end(), indexWert);
    if (wert == werte->end()) return keine;
    const auto& pfad = boost::any_cast<const std::string&>(sbKzIndexFeld_->getWert(KEY_PfadName));
    // Positions count from 1 like all indices. If the values are "A", "B", "C" and the index field
    // has depth 2, "B" turns {1, 1, 1} into {1, 2, 1}.
    key[pathDepth(pfad) - 1] = static_cast<Index>(wert - werte->begin()) + 1;
  }
  // All repetitions of such a level share the entry of the first: with level 2 listed, {1, 3, 2}
  // becomes {1, 3, 1}. This runs last, so it also overrides a position that the index field has
  // just set.
  for (const Index level : sbKzRepetition1_) key[static_cast<std::size_t>(level)] = 1;

  const auto entry = sbKz_.find(key);
  return entry == sbKz_.end() ? keine : entry->second;
}

std::string MetaFeld::convert(const std::string& wert, const DarstellungsInformation* darstellung,
                              bool toDisplayForm, IDefdatenSteuernummer* steuernummern) const {
  // Without a format, or with one that is exempt from the formal check, the value comes back
  // unchanged and nothing can be rejected.
  if (!format_ || isOhneFormalpruefung(*format_)) return wert;
  const DarstellungsEinstellungen einstellungen = darstellungsEinstellungen(darstellung);
  // A stored value looks the same whatever the display is.
  const auto fehler = firstFormalError(
      wert, toDisplayForm ? darstellungsEinstellungen(nullptr) : einstellungen, steuernummern);
  // Tests whether there is an error, not whether it has a text, since firstFormalError may report
  // one with an empty message.
  if (fehler)
    throw FormalUngueltigException(
        "Der Wert '" + wert + "' ist mit der gegebenen Darstellungsinformation formal ungueltig: " + *fehler);
  return format_->convert(wert, einstellungen, toDisplayForm, steuernummern);
}

DarstellungsEinstellungen MetaFeld::darstellungsEinstellungen(
    const DarstellungsInformation* darstellung) const {
  const DatenartDescriptor& datenart = model_.descriptor();
  // A null display stands for a default one, and a vz of 0 is replaced by 2000.
  return DarstellungsEinstellungen(datenart.dezimaltrenner,
                                   darstellung ? *darstellung : DarstellungsInformation(),
                                   datenart.vz != 0 ? datenart.vz : 2000);
}

// Runs the format's check with a logger and a result that live only for this call, so nothing is
// reported elsewhere. An empty optional means that no error was found, which includes a field
// without format.
std::optional<std::string> MetaFeld::firstFormalError(const std::string& wert,
                                                      const DarstellungsEinstellungen& darstellung,
                                                      IDefdatenSteuernummer* steuernummern) const {
  if (!format_) return {};
  LoggerImpl logger;
  const ValidationLogger validationLogger(logger);
  const DatenImpl daten;
  ErgebnisFacade ergebnis;
  // The method is not told a row, so the identifier carries the fixed indices {1, 1}.
  const RtExternalIdentifier identifier(name_, {1, 1}, index::kNoContext);
  const FormalCheckContext context{.wert = wert,
                                   .identifier = identifier,
                                   .ergebnis = ergebnis,
                                   .reportingSuppressed = false,
                                   .darstellung = darstellung,
                                   .steuernummern = steuernummern,
                                   .logger = validationLogger,
                                   .daten = daten};
  if (format_->validate(context, model_.metaDataValidierung()) != FormalCheckResult::error) return {};
  const auto& eintraege = ergebnis.getEintraege();
  // An error without an entry still has to return a string, because an empty optional would pass
  // for a valid value.
  return eintraege.empty() ? std::string() : eintraege.front().meldungstext;
}

// Expects the value in stored form and, optionally, the tax office data. Returns true for a valid
// value and ValidType::ungeprueft where the data is needed but absent; an invalid value throws.
boost::any MetaFeld::validate(const std::vector<boost::any>& parameter) const {
  if (parameter.empty())
    throw std::runtime_error(
        "Unerwarteter Fehler beim Aufruf des internen Schluessels MetaFeld::KEY_Validierung.");
  const auto& wert = boost::any_cast<const std::string&>(parameter[0]);
  // The any must hold exactly this pointer type: a pointer to a derived class throws
  // boost::bad_any_cast. A null pointer counts as no data.
  auto* const steuernummern =
      parameter.size() > 1 ? boost::any_cast<IDefdatenSteuernummer*>(parameter[1]) : nullptr;
  if (!steuernummern && needsTaxOfficeData(feldtypOf(format_.get()))) return ValidType::ungeprueft;
  if (firstFormalError(wert, darstellungsEinstellungen(nullptr), steuernummern))
    throw std::runtime_error("Der Wert '" + wert + "' ist fuer das Feld '" + pfadName_ + "' nicht gueltig.");
  return true;
}

// Requires that hasDisplayLength holds for format_, as getWertParams ensures; format_ is
// dereferenced here without a check.
std::int32_t MetaFeld::displayLength(bool longest, const DarstellungsInformation& darstellung) const {
  const DarstellungsEinstellungen einstellungen = darstellungsEinstellungen(&darstellung);
  const DatumDarstellung& datum = einstellungen.datum();
  switch (format_->getFormatTyp()) {
    case FormatTyp::Ja:
      // There is only one text to show, so the shortest and the longest length are the same.
      return shownLength(einstellungen.getWertWahr(), *format_, KEY_WertWahr);
    case FormatTyp::JaNein: {
      // The braces choose the overload that returns a pair of values. With two plain arguments
      // std::minmax would return references to temporaries that are gone after this statement.
      // Texts of 2 and 4 characters give 2 as the shortest and 4 as the longest.
      const auto [kuerzer, laenger] =
          std::minmax({shownLength(einstellungen.getWertWahr(), *format_, KEY_WertWahr),
                       shownLength(einstellungen.getWertFalsch(), *format_, KEY_WertFalsch)});
      return longest ? laenger : kuerzer;
    }
    case FormatTyp::DatumBereich: {
      const auto& format = dynamic_cast<const FormatDefinitionDatumBereich&>(*format_).getBereichsformat();
      return longest ? datum.getMaxLaengeDatumBereich(format) : datum.getMinLaengeDatumBereich(format);
    }
    // Only FormatTyp::Datum is left here; a format that is not a FormatDefinitionDatum would make
    // the cast throw std::bad_cast.
    default: {
      const auto format = dynamic_cast<const FormatDefinitionDatum&>(*format_).getDatumsformat();
      return longest ? datum.getMaxLaengeDatum(format) : datum.getMinLaengeDatum(format);
    }
  }
}

}  // namespace ostralrules_54_0
