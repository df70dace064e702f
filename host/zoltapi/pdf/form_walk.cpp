/*
 * Goes through the blocks of a template together with the values of a message and gathers sections
 * and entries from them. walk() calls itself for inner blocks and keeps the open ones in open_,
 * outermost first; begun_ says how many of these the attendants have been told about. A block
 * begins when the first value in it is read, so one without values leaves no trace. For each
 * value, read() puts variables into the state, lets the attendants change them, and makes an entry
 * of the result. When a block ends, its section moves into the one around it or, for a form, into
 * the result.
 */
#include "host/zoltapi/pdf/form_walk.h"

#include <algorithm>
#include <cstdlib>
#include <iterator>
#include <set>
#include <utility>

#include "host/zoltapi/pdf/document.h"
#include "host/zoltapi/print/block_field.h"
#include "host/zoltapi/print/names.h"
#include "util/number_text.h"
#include "util/text.h"

namespace zolt::host::pdf {

using namespace print2;

namespace {

constexpr const char* kAdresse = "Adresse";  // the label of one that stands among other fields
constexpr const char* kPostfach = "Postfach";

// read() sets it to "0" before the attendants run, and add() reads what they left there.
constexpr const char* kPlatzDavor = "haru.platzDavor";  // points before the field

// Each line of the form once, in its order: "9a, 12" for "12" and "9a".
std::string joinZeilen(const std::string& some, const std::string& others) {
  // Sorted by number and then by text: compared as text alone, "12" would come before "9a". The
  // set also drops a line that both sides name.
  std::set<std::pair<int, std::string>> zeilen;
  for (const std::string& zeile : zolt::util::splitAtAny(some + "," + others, ", "))
    if (!zeile.empty()) zeilen.emplace(std::atoi(zeile.c_str()), zeile);
  std::string joined;
  for (const auto& [number, zeile] : zeilen) joined += (joined.empty() ? "" : ", ") + zeile;
  return joined;
}

// Instance and template in one object, as the attendants ask the one for the other. It exists for
// the length of the call to beginVordruck().
class VordruckInstanz final : public FormatTemplateInstanceAbstract, FormatTemplate {
 public:
  explicit VordruckInstanz(std::string name) : name_(std::move(name)) {}
  const FormatTemplate& getTemplate() const override { return *this; }

 private:
  std::string getName() const override { return name_; }

  std::string name_;
};

// One that counts something, and not a house number or a year.
bool isNumber(const DataField& field) {
  // A year may have the format "Zahl" as well; its "JJJJ" gives it away.
  const std::string format = field.getFeldformat();
  return (format == "Zahl" || format.starts_with("GeldBetrag")) && field.getZahlFormat() != "JJJJ";
}

// "2. Betrieb (Druckerei)", but "Teil III (2. Betrieb: Druckerei)".
void addName(std::string& heading, const std::string& name) {
  if (heading.ends_with(')')) {
    heading.insert(heading.size() - 1, ": " + name);
  } else {
    heading += " (" + name + ")";
  }
}

std::string get(const FormatStateVariables& variables, const std::string& name) {
  std::string wert;
  variables.getStringVariable(name, wert);
  return wert;
}

void makeForFonts(Section& section) {
  // Done when the walk is over, because headings and labels are compared and joined in UTF-8 until
  // then.
  section.heading = toFontText(section.heading);
  for (Entry& entry : section.entries) {
    for (const auto text : {&Entry::label, &Entry::text, &Entry::zeile, &Entry::kennzahl, &Entry::einheit})
      entry.*text = toFontText(entry.*text);
  }
  for (Section& inner : section.sections) makeForFonts(inner);
}

}  // namespace

std::vector<Section> FormWalk::run(const std::vector<Vordruck>& vordrucke) {
  // Once around all forms, not for each of them.
  for (const auto& attendant : attendants_) attendant->beginIteration();
  for (const Vordruck& vordruck : vordrucke) {
    for (const Occurrence& at : values_.findOccurrences(vordruck.block, {})) {
      walk(vordruck.block, &vordruck, at);
    }
  }
  for (const auto& attendant : attendants_) attendant->endIteration();
  for (Section& form : forms_) makeForFonts(form);
  // Moved out, so a FormWalk is good for one run.
  return std::move(forms_);
}

void FormWalk::walk(const Block& block, const Vordruck* vordruck, const Occurrence& at) {
  // `context` stays null until begin(). The number is that of the innermost occurrence, so `at`
  // must not be empty.
  open_.push_back({.block = block, .vordruck = vordruck, .nummer = at.back(), .context = nullptr});
  for (const Feld& feld : block.felder) {
    for (const Value& value : values_.find(feld.name, at))
      if (!isInHead(feld)) add(read(feld, value));
  }
  for (const Block& inner : block.bloecke) {
    // A block without a kontext doesn't repeat by itself: it belongs to the same occurrence as the
    // block around it.
    if (inner.kontext.empty()) {
      walk(inner, nullptr, at);
    } else {
      for (const Occurrence& within : values_.findOccurrences(inner, at)) walk(inner, nullptr, within);
    }
  }
  // Inner blocks have taken themselves off the count by now, so both are equal exactly if this
  // block was begun. One without values is closed without a word to the attendants.
  if (begun_ == open_.size()) {
    end(open_.back());
    --begun_;
  }
  open_.pop_back();
}

// The head prints one value, but a message may wrongly have several.
bool FormWalk::isInHead(const Feld& feld) {
  // The order of the tests matters: a field is noted in inHead_ when the head really has a value
  // for it. The insertion succeeds once for each field, so a second value goes into the form
  // instead of getting lost.
  return !feld.imKopf.empty() &&
         !get(*state_.provideVariables(variable_scope_t::kGlobal), feld.imKopf).empty() &&
         inHead_.insert(&feld).second;
}

void FormWalk::begin(OpenBlock& open) {
  std::string kontext;
  // Finds the nearest kontext from the outside in. It stops at this block because those within it
  // may already be open, though not begun.
  for (const OpenBlock& outer : open_) {
    if (!outer.block.kontext.empty()) kontext = outer.block.kontext;
    if (&outer == &open) break;
  }
  open.context = new FormatContext;
  open.context->setStringVariable("block.text", open.block.text);
  open.context->setStringVariable("kontext", kontext);
  // The number of the form, which is the outermost block, even for blocks deep within it.
  open.context->setStringVariable("vordrucknr", std::to_string(open_.front().nummer));
  open.context->setStringVariable("untersachbereich.aktuellerUSB", "1");

  // Each attendant hears of the form first, then of the block, and of the repeated area last.
  // end() closes them the other way round.
  for (const auto& attendant : attendants_) {
    if (open.vordruck) attendant->beginVordruck(state_, VordruckInstanz(open.vordruck->name), open.nummer);
    attendant->blockContextCreated(0, open.context);
    attendant->beginBlock(state_);
    if (!open.vordruck && !open.block.kontext.empty()) attendant->beginMziBereich(state_, 0, open.nummer);
  }
}

void FormWalk::end(OpenBlock& open) {
  for (const auto& attendant : attendants_) {
    if (!open.vordruck && !open.block.kontext.empty()) attendant->endMziBereich(state_);
    attendant->endBlock(state_);
    if (open.vordruck) attendant->endVordruck(state_);
  }
  Section& section = open.section;
  section.block = &open.block;
  // Read only now: the attendants complete it when they know the first field.
  open.context->getStringVariable("block.text", section.heading);
  // The name comes from a field within the block, so it can be added no sooner than here.
  if (!section.heading.empty() && !open.name.empty()) addName(section.heading, open.name);
  // Heading and label would say the same thing twice.
  if (section.block->isLoneField() && section.entries.front().label == section.heading)
    section.entries.front().label.clear();
  if (!open.block.kontext.empty()) section.nummer = std::to_string(open.nummer);
  // The block is still on the stack while it ends, so a size of 1 means a form.
  if (open_.size() == 1) {
    forms_.push_back(std::move(section));
  } else {
    add(std::move(section));
  }
}

// To the section around it. What has no heading of its own stands among the entries there, as an address does
// that is one.
void FormWalk::add(Section section) {
  // The last one is the block that is ending; the one before it is around it.
  Section& outer = open_[open_.size() - 2].section;
  if (section.block->isAnschrift() && !section.heading.empty())
    section.entries.front().label = std::exchange(section.heading, {});
  // Once the outer section has sections of its own, nothing moves up into its entries any more: it
  // would get ahead of blocks that come before it in the template.
  if (outer.sections.empty() && section.block->isLoneField()) section.dropHeading();
  if (section.heading.empty() && section.sections.empty() && outer.sections.empty()) {
    std::ranges::move(section.entries, std::back_inserter(outer.entries));
  } else {
    outer.sections.push_back(std::move(section));
  }
}

Entry FormWalk::read(const Feld& feld, const Value& value) {
  // Begins the outer blocks first, as many as wait for their first value.
  for (; begun_ < open_.size(); ++begun_) begin(open_[begun_]);

  // Attendants only set what a field has: nothing of the one before may be left.
  const auto local = state_.provideVariables(variable_scope_t::kLocal);
  for (const auto name :
       {getPrintOutput_VAR_FIELD_SBKEY, getPrintOutput_VAR_FIELD_SB, getPrintOutput_VAR_FIELD_RABEMARKIERUNG,
        getPrintOutput_VAR_FIELD_KZ, getPrintOutput_VAR_FIELD_KZVALUE}) {
    local->setStringVariable(name(), "");
  }
  // Set before the attendants run and read again below, so that they can put a formatted text in
  // its place.
  local->setStringVariable(getPrintOutput_VAR_FIELD_VALUE(), value.text);
  local->setStringVariable(kPlatzDavor, "0");
  local->setStringVariable("jaWert", feld.jaWert);
  local->setStringVariable("neinWert", feld.neinWert);

  const BaseIntrusivePtr<DataField> field(new BlockField(
      daten_, *value.identifier, value.text, {open_.front().nummer, open_.back().nummer, feld.zahlformat}));
  for (const auto& attendant : attendants_) attendant->processDataField(state_, position_, *field);
  // Counts on through all blocks and forms.
  ++position_;

  const std::string kennzahl = get(*local, getPrintOutput_VAR_FIELD_KZ());
  const std::string markierung = get(*local, getPrintOutput_VAR_FIELD_RABEMARKIERUNG());
  // All lines of an address share one label, since add() joins them. A kennzahl "71" becomes "Kz
  // 71", and a mark follows the text after a blank.
  return {
      .feld = &feld,
      .label = feld.adresszeile.empty() ? feld.label : kAdresse,
      .text = get(*local, getPrintOutput_VAR_FIELD_VALUE()) + (markierung.empty() ? "" : " " + markierung),
      .zeile = feld.zeile,
      .kennzahl = kennzahl.empty() ? "" : "Kz " + kennzahl,
      .einheit = feld.einheit,
      .isNumber = isNumber(*field)};
}

// To the innermost block, where a field of an address or a list goes on with the entry before it.
void FormWalk::add(Entry entry) {
  const Feld& feld = *entry.feld;
  if (feld.benennt) {
    // Searches from the innermost block outwards, as the name belongs to the occurrence that
    // repeats. One of the open blocks must have a kontext. The first value that isn't empty stays
    // the name.
    std::string& name = std::find_if(open_.rbegin(), open_.rend(), [](const OpenBlock& open) {
                          return !open.block.kontext.empty();
                        })->name;
    if (name.empty()) name = entry.text;
  }
  // If several fields qualify, the last one counts. Once the head shows a value of its own,
  // nothing is set here any more.
  if (feld.kennzeichnet && inHead_.empty()) kennzeichen_ = entry.label + " " + entry.text;
  Section& section = open_.back().section;
  // The space before the first entry becomes that of the section. The variable still holds what
  // the attendants left for this very field.
  if (section.entries.empty()) {
    const std::string platz = get(*state_.provideVariables(variable_scope_t::kLocal), kPlatzDavor);
    section.platzDavor = static_cast<float>(zolt::util::toIntOrDefault(platz, 0));
  }
  if (feld.adresszeile == kPostfach) entry.text = kPostfach + (" " + entry.text);
  const bool isInAdresse = !feld.adresszeile.empty();
  // An address goes on as long as fields with an adresszeile follow each other, a list as long as
  // the same field does. last_ is looked at when there is an entry already, so it is set by then.
  const bool begins = section.entries.empty() || (isInAdresse ? last_->adresszeile.empty() : &feld != last_);
  if (begins) {
    section.entries.push_back(std::move(entry));
  } else {  // of an address, or of a list
    // Parts with the same adresszeile share a line, as in "Hauptstraße" and "5", which give
    // "Hauptstraße 5". Other parts, and the values of a list, each start a new line.
    const bool sameLine = isInAdresse && feld.adresszeile == last_->adresszeile;
    Entry& whole = section.entries.back();
    whole.text += (sameLine ? " " : "\n") + entry.text;
    // From the second value on, the label is the one for several.
    if (!isInAdresse) whole.label = feld.labelMehrerer;
    whole.zeile = joinZeilen(whole.zeile, entry.zeile);
  }
  // `feld` belongs to the template, so it is still valid though the entry has been moved.
  last_ = &feld;
}

}  // namespace zolt::host::pdf
