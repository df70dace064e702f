/*
 * Replaces placeholders in block headings by occurrence numbers and field values.
 * blockContextCreated() only queues the contexts whose heading has a placeholder, because the
 * indices come from the variables of a field; processDataField() then completes what is queued and
 * writes the text back into the same context. BlockText does the work for one heading, using the
 * block's context, the field's local variables and the data of the message.
 */
#include "zoltovr2/print/block_variables.h"

#include <optional>
#include <string>
#include <utility>

#include "host/zoltapi/print_view.h"
#include "rules/base/paths.h"
#include "util/number_text.h"
#include "util/regex.h"
#include "zoltovr2/host_logger.h"
#include "zoltovr2/payload/identifier.h"
#include "zoltovr2/print/state_access.h"

namespace zolt::print2 {

using ostralrules_54_0::countSlashes;
using ovr2::IndexVector;
using ovr2::logError;
using ovr2::OVRIdentifier;
using plugin2::iface::IPrintDaten;

namespace {

constexpr const char* kBlockText = "block.text";

// Group 1 is the path of a group, group 2 the name or path of a field.
const zolt::util::Regex& getPlaceholder() {
  // "$#/Umzug/Adresse$" fills group 1 and "$Ort.Wert$" group 2. As neither group may contain "$"
  // or ".", a match can't run on into the next placeholder.
  static const zolt::util::Regex placeholder(R"(\$#([^{.$]+)\$|\$([^{.$]+)\.Wert\$)", true);
  return placeholder;
}

// The text of one block, while the first field below it is printed.
class BlockText {
 public:
  BlockText(const FormatContext& context, const FormatStateVariables& local, const IPrintDaten& daten)
      : context_(context), local_(local), daten_(daten) {}

  // Searches the original text and builds the result beside it. Each kind of placeholder has its
  // own flag, which the first failure clears for good. With K7DV, if A has no value in "$A.Wert$
  // $#/G$ $B.Wert$", B stays a placeholder as well, even if it has a value, while the group
  // between them can still be replaced.
  std::string complete(const std::string& text) {
    std::string completed;
    std::string rest = text;
    bool valuesGoOn = true;
    bool indicesGoOn = true;
    zolt::util::RegexMatchIterator match(getPlaceholder(), text);
    while (match.next()) {
      const std::string gruppe = match.group(1);
      // Neither group can match empty text, so an empty group 1 means that the placeholder names a
      // field.
      bool& goesOn = gruppe.empty() ? valuesGoOn : indicesGoOn;
      std::optional<std::string> found;
      if (goesOn) found = gruppe.empty() ? findWert(match.group(2)) : findIndex(gruppe);
      goesOn = found.has_value();
      completed += match.prefix() + found.value_or(match.group(0));
      rest = match.suffix();
    }
    return completed + rest + anhang_;
  }

 private:
  std::optional<std::string> findIndex(const std::string& gruppe) const {
    if (!daten_.isK7DV()) {
      logError("Keine Ersetzung von Indexvariablen bei dieser Datenart!");
      return std::nullopt;
    }
    // The index is taken from the printed field, so it only means something if that field lies
    // below the group.
    if (!getText(local_, "feld.kennung").starts_with(gruppe)) {
      logError("Indexkontext im Feld passt nicht zum Blockkontext (" + gruppe + ")");
      return std::nullopt;
    }
    // Levels count from 0: "/Umzug/Adresse" has two slashes, so its occurrence is in
    // "feld.index.1".
    return std::to_string(getIndex(countSlashes(gruppe) - 1));
  }

  std::optional<std::string> findWert(const std::string& feld) {
    if (!daten_.isK7DV()) return findWertOfVordruck(feld);
    const std::string pfad = feld.starts_with('/') ? feld : getKontext(feld) + "/" + feld;
    IndexVector indices;
    // All levels above the field take the position of the printed field, and the field itself its
    // first occurrence: "/Umzug/Adresse/Ort" in the second Adresse of the first Umzug gives (1, 2,
    // 1).
    for (std::size_t level = 0; level + 1 < countSlashes(pfad); ++level) indices.push_back(getIndex(level));
    indices.push_back(1);
    // The emptiness check below applies to the text after getOberflaechenwert(), not to the raw
    // value.
    std::string wert = daten_.getOberflaechenwert(pfad, daten_.getWert(OVRIdentifier(pfad, indices)));
    if (wert.empty()) {
      logMissing(pfad);
      return std::nullopt;
    }
    // Only the bare name counts; a path that ends in "Beteiligter" adds no name.
    if (feld == "Beteiligter") addName(wert);
    return wert;
  }

  // In Datenarten without K7DV the number of the form and a context of its own lead to a value.
  std::string findWertOfVordruck(const std::string& feld) const {
    const std::int32_t untersachbereich =
        zolt::util::lexicalCastLong(getText(context_, "untersachbereich.aktuellerUSB"));
    const std::int32_t vordruck = zolt::util::lexicalCastLong(getText(context_, "vordrucknr"));
    std::string pfad;
    if (daten_.getPfadName(feld, pfad)) {
      // Here the indices aren't levels of the path: the first is the number of the form, and the
      // untersachbereich goes in as the id.
      return daten_.getWert(OVRIdentifier(pfad, {vordruck, 1}, untersachbereich));
    }
    logMissing(feld);
    return {};
  }

  // The block may know the person behind the number by which a group refers to him.
  void addName(const std::string& beteiligter) {
    const std::string name = daten_.getWert(OVRIdentifier("/_Beteiligter_/" + beteiligter, {1, 1}));
    // Collected apart from the value, so the name lands at the end of the heading and not beside
    // the placeholder; several names follow one another.
    if (!name.empty()) anhang_ += " (" + name + ")";
  }

  // Where the field that is printed stands.
  std::int32_t getIndex(std::size_t level) const {
    std::int32_t index = 1;
    local_.getIntVariable("feld.index." + std::to_string(level), index);
    return index;
  }

  std::string getKontext(const std::string& feld) const {
    std::string kontext;
    if (!context_.getStringVariable("kontext", kontext)) {
      logError("Kein Kontext für Variablenersetzung im Blocktext vorhanden! (" + feld + ")");
    }
    return kontext;
  }

  static void logMissing(const std::string& feld) {
    logError("Kein Wert für Variablenersetzung im Blocktext vorhanden! (" + feld + ")");
  }

  const FormatContext& context_;
  const FormatStateVariables& local_;
  const IPrintDaten& daten_;
  std::string anhang_;  // comes behind the whole text
};

}  // namespace

void BlockVariableAttendant::blockContextCreated(std::int32_t, BaseIntrusivePtr<FormatContext> context) {
  const std::string text = getText(*context, kBlockText);
  if (zolt::util::RegexMatchIterator(getPlaceholder(), text).next()) pending_.push_back(std::move(context));
}

void BlockVariableAttendant::processDataField(FormatState& state, std::uint32_t, DataField&) {
  const auto local = findLocalVariables(state);
  // The queue is kept, so a later field with local variables can still complete the headings.
  if (!local) return;
  while (!pending_.empty()) {
    const BaseIntrusivePtr<FormatContext> context = std::move(pending_.back());
    // Removed before the lookups, so a heading is tried once, even if they fail or complete()
    // throws.
    pending_.pop_back();
    const auto service = findDataSetService(state);
    if (!service)
      return logError("Es kann kein Steuerfallobjekt im BasicIteratorAttendant ermittelt werden.");
    const IPrintDaten* const daten = service->getPrintDaten();
    // Without print data this heading keeps its placeholders, and the loop goes on with the next
    // outer block.
    if (!daten) continue;
    BlockText text(*context, *local, *daten);
    context->setStringVariable(kBlockText, text.complete(getText(*context, kBlockText)));
  }
}

}  // namespace zolt::print2
