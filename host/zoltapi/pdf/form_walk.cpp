#include "host/zoltapi/pdf/form_walk.h"

#include "host/zoltapi/print/block_field.h"
#include "host/zoltapi/print/names.h"
#include "util/number_text.h"

namespace zolt::host::pdf {

using namespace print2;

namespace {

constexpr const char* kPlatzDavor = "haru.platzDavor";  // points before the field

class VordruckInstanz final : public FormatTemplateInstanceAbstract, FormatTemplate {
 public:
  explicit VordruckInstanz(std::string name) : name_(std::move(name)) {}
  const FormatTemplate& getTemplate() const override { return *this; }

 private:
  std::string getName() const override { return name_; }

  std::string name_;
};

std::string get(const FormatStateVariables& variables, const std::string& name) {
  std::string wert;
  variables.getStringVariable(name, wert);
  return wert;
}

}  // namespace

void FormWalk::run(const std::vector<Vordruck>& vordrucke) {
  for (const auto& attendant : attendants_) attendant->beginIteration();
  for (const Vordruck& vordruck : vordrucke) {
    for (const Occurrence& at : values_.findOccurrences(vordruck.block, {})) {
      walk(vordruck.block, &vordruck, at);
    }
  }
  for (const auto& attendant : attendants_) attendant->endIteration();
}

void FormWalk::walk(const Block& block, const Vordruck* vordruck, const Occurrence& at) {
  open_.push_back({block, vordruck, at.back(), nullptr});
  for (const Feld& feld : block.felder) {
    if (isInHead(feld)) continue;
    for (const Value& value : values_.find(feld.name, at)) print(feld, value);
  }
  for (const Block& inner : block.bloecke) {
    if (inner.kontext.empty()) {
      walk(inner, nullptr, at);
    } else {
      for (const Occurrence& within : values_.findOccurrences(inner, at)) walk(inner, nullptr, within);
    }
  }
  if (begun_ == open_.size()) {
    end(open_.back());
    --begun_;
  }
  open_.pop_back();
}

bool FormWalk::isInHead(const Feld& feld) const {
  return !feld.imKopf.empty() && !get(*state_.provideVariables(variable_scope_t::kGlobal), feld.imKopf).empty();
}

void FormWalk::begin(OpenBlock& open) {
  std::string kontext;
  for (const OpenBlock& outer : open_) {
    if (!outer.block.kontext.empty()) kontext = outer.block.kontext;
    if (&outer == &open) break;
  }
  open.context = new FormatContext;
  open.context->setStringVariable("block.text", open.block.text);
  open.context->setStringVariable("kontext", kontext);
  open.context->setStringVariable("vordrucknr", std::to_string(open_.front().nummer));
  open.context->setStringVariable("untersachbereich.aktuellerUSB", "1");

  for (const auto& attendant : attendants_) {
    if (open.vordruck) attendant->beginVordruck(state_, VordruckInstanz(open.vordruck->name), open.nummer);
    attendant->blockContextCreated(0, open.context);
    attendant->beginBlock(state_);
    if (!open.vordruck && !open.block.kontext.empty()) attendant->beginMziBereich(state_, 0, open.nummer);
  }
}

void FormWalk::end(const OpenBlock& open) {
  for (const auto& attendant : attendants_) {
    if (!open.vordruck && !open.block.kontext.empty()) attendant->endMziBereich(state_);
    attendant->endBlock(state_);
    if (open.vordruck) attendant->endVordruck(state_);
  }
}

void FormWalk::print(const Feld& feld, const Value& value) {
  const std::size_t firstNew = begun_;
  for (; begun_ < open_.size(); ++begun_) begin(open_[begun_]);

  // Attendants only set what a field has: nothing of the one before may be left.
  const auto local = state_.provideVariables(variable_scope_t::kLocal);
  for (const auto name :
       {getPrintOutput_VAR_FIELD_SBKEY, getPrintOutput_VAR_FIELD_SB, getPrintOutput_VAR_FIELD_RABEMARKIERUNG,
        getPrintOutput_VAR_FIELD_KZ, getPrintOutput_VAR_FIELD_KZVALUE}) {
    local->setStringVariable(name(), "");
  }
  local->setStringVariable(getPrintOutput_VAR_FIELD_VALUE(), value.text);
  local->setStringVariable(kPlatzDavor, "0");
  local->setStringVariable("jaWert", feld.jaWert);
  local->setStringVariable("neinWert", feld.neinWert);

  const BaseIntrusivePtr<DataField> field(new BlockField(
      daten_, *value.identifier, value.text, {open_.front().nummer, open_.back().nummer, feld.zahlformat}));
  for (const auto& attendant : attendants_) attendant->processDataField(state_, position_, *field);
  ++position_;

  page_.addSpace(static_cast<float>(zolt::util::toIntOrDefault(get(*local, kPlatzDavor), 0)));
  addHeadings(firstNew);
  const std::string markierung = get(*local, getPrintOutput_VAR_FIELD_RABEMARKIERUNG());
  page_.addField(
      feld.zeile, feld.label,
      get(*local, getPrintOutput_VAR_FIELD_VALUE()) + (markierung.empty() ? "" : " " + markierung));
}

// Headings are read only now: the attendants complete them when they know the first field.
void FormWalk::addHeadings(std::size_t firstNew) {
  std::size_t rang = 0;
  for (std::size_t i = 0; i < open_.size(); ++i) {
    std::string text;
    open_[i].context->getStringVariable("block.text", text);
    if (text.empty()) continue;
    if (i >= firstNew) page_.addHeading(rang, text);
    ++rang;
  }
}

}  // namespace zolt::host::pdf
