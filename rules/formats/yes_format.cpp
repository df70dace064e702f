/*
 * Handles fields that hold a fixed text for yes, or one of two texts for yes and no. The record
 * gives the stored texts, and the display settings may replace each of them by one for users.
 * Checks expect the text for users where there is one, and convert translates between the two
 * forms. An empty setting means that the stored text is shown.
 */
#include "rules/formats/yes_format.h"

#include <algorithm>

#include "rules/base/meta_keys.h"
#include "rules/formats/display_settings.h"
#include "rules/formats/formal_error.h"
#include "rules/verifiers/error_keys.h"

namespace ostralrules_54_0 {

namespace {

// The text that a check expects: the one for users, where there is one.
std::string_view effectiveText(const std::string& darstellung, std::string_view gespeichert) {
  // The result views one of the two arguments, so both must outlive it.
  return darstellung.empty() ? gespeichert : std::string_view(darstellung);
}

}  // namespace

FormatDefinitionJa::FormatDefinitionJa(const JaFormatRecord& record) : record_(record) {
  // There is one permitted text, so its size in bytes is both minimum and maximum.
  const auto laenge = static_cast<std::int32_t>(record_.wertWahr.size());
  setProperty(KEY_Feldtyp, std::string(feldtyp::Ja));
  setProperty(KEY_WertWahr, std::string(record_.wertWahr));
  setProperty(KEY_MinLaenge, laenge);
  setProperty(KEY_MaxLaenge, laenge);
}

FormalCheckResult FormatDefinitionJa::validate(const FormalCheckContext& context,
                                               const IMetaDataValidierung&) const {
  // Once users have a text of their own, the stored one is rejected unless the two are the same.
  const std::string_view ja = effectiveText(context.darstellung.getWertWahr(), record_.wertWahr);
  if (context.wert == ja) return FormalCheckResult::valid;
  return reportFormalError(context, errorkey::feldJaFalsch, RuntimeFormalErrorEnum::feldJaFalsch,
                           {{"<trueValue>", std::string(ja)}});
}

std::string FormatDefinitionJa::convert(const std::string& wert, const DarstellungsEinstellungen& darstellung,
                                        bool toDisplayForm, IDefdatenSteuernummer*) const {
  if (wert.empty() || darstellung.getWertWahr().empty()) return wert;
  // Does not look at the value: anything not empty is taken for yes. Telling a wrong text apart is
  // left to validate.
  return toDisplayForm ? darstellung.getWertWahr() : std::string(record_.wertWahr);
}

std::weak_ordering FormatDefinitionJa::compareValues(const std::string&, const std::string&) const {
  // A field of this kind has a single valid value, so there is nothing to order.
  return std::weak_ordering::equivalent;
}

FormatDefinitionJaNein::FormatDefinitionJaNein(const JaNeinFormatRecord& record) : record_(record) {
  // For "ja" and "nein" this gives 2 and 4. The list overload of minmax returns values, so nothing
  // refers to the temporaries.
  const auto [kuerzer, laenger] = std::minmax({static_cast<std::int32_t>(record_.wertWahr.size()),
                                               static_cast<std::int32_t>(record_.wertFalsch.size())});
  setProperty(KEY_Feldtyp, std::string(feldtyp::JaNein));
  setProperty(KEY_WertWahr, std::string(record_.wertWahr));
  setProperty(KEY_WertFalsch, std::string(record_.wertFalsch));
  setProperty(KEY_MinLaenge, kuerzer);
  setProperty(KEY_MaxLaenge, laenger);
}

FormalCheckResult FormatDefinitionJaNein::validate(const FormalCheckContext& context,
                                                   const IMetaDataValidierung&) const {
  // Each text falls back by itself. If only yes has a text for users, that text and the stored no
  // are accepted.
  const std::string_view ja = effectiveText(context.darstellung.getWertWahr(), record_.wertWahr);
  const std::string_view nein = effectiveText(context.darstellung.getWertFalsch(), record_.wertFalsch);
  if (context.wert == ja || context.wert == nein) return FormalCheckResult::valid;
  return reportFormalError(context, errorkey::feldJaNeinFalsch, RuntimeFormalErrorEnum::feldJaNeinFalsch,
                           {{"<trueValue>", std::string(ja)}, {"<falseValue>", std::string(nein)}});
}

std::string FormatDefinitionJaNein::convert(const std::string& wert,
                                            const DarstellungsEinstellungen& darstellung, bool toDisplayForm,
                                            IDefdatenSteuernummer*) const {
  // Needed for the way back: with an empty setting, an empty value would equal `ja` or `nein`
  // below and become a stored answer.
  if (wert.empty()) return wert;
  const std::string& ja = darstellung.getWertWahr();
  const std::string& nein = darstellung.getWertFalsch();
  if (toDisplayForm) {
    // Without a text for users the stored value goes on to the end and is returned as it is.
    if (wert == record_.wertWahr && !ja.empty()) return ja;
    if (wert == record_.wertFalsch && !nein.empty()) return nein;
  } else {
    // Yes is tested first, so it wins if both texts for users are the same.
    if (wert == ja) return std::string(record_.wertWahr);
    if (wert == nein) return std::string(record_.wertFalsch);
  }
  // Also the way out for texts that are neither yes nor no, which stay as they are for validate to
  // judge.
  return wert;
}

std::weak_ordering FormatDefinitionJaNein::compareValues(const std::string& a, const std::string& b) const {
  // The operands are swapped so that yes sorts before no: for a = yes and b = no this is false <=>
  // true, which is less. Any text other than the stored yes counts as no.
  return (b == record_.wertWahr) <=> (a == record_.wertWahr);
}

}  // namespace ostralrules_54_0
