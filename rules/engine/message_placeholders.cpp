/*
 * Fills the placeholders in a rule's message. expandRuleMessage cuts the message at dollar signs
 * and hands every second part to resolvePlaceholder, which tells the forms apart by fixed names
 * and prefixes and takes the rest as a field reference. Occurrences come from the state, values
 * and paths from the context. Text that was put in is not searched for placeholders again, so
 * values and paths may contain dollar signs.
 */
#include "rules/engine/message_placeholders.h"

#include <algorithm>
#include <charconv>
#include <cstddef>
#include <cstdint>
#include <optional>

#include "rules/base/exceptions.h"
#include "rules/base/meta_interfaces.h"
#include "rules/base/text.h"
#include "rules/engine/validation_context.h"
#include "rules/formats/format_definition.h"
#include "rules/model/bound_reference.h"
#include "rules/model/iteration.h"
#include "rules/model/validation_meta.h"

namespace ostralrules_54_0 {

namespace {

constexpr std::string_view kKeyFieldMark = "index(";
constexpr std::string_view kWertMark = ".Wert";
constexpr std::string_view kSpalteMark = "->";

// Nothing unless the text is all digits and fits an Index.
std::optional<Index> parseDigits(std::string_view text) {
  Index number = 0;
  const char* const end = text.data() + text.size();
  const auto [stop, error] = std::from_chars(text.data(), end, number);
  // from_chars reports an error for an empty text, so front() is not reached then. It accepts a
  // leading minus, which the last test rules out.
  if (error != std::errc() || stop != end || text.front() == '-') return std::nullopt;
  return number;
}

// Position 0 is the id, the levels of the paths start at 1. Past the end the answer is a marker
// instead of a read out of bounds.
Index occurrenceAt(const IterationState& state, std::size_t position) {
  return position < state.getIndices().size() ? state.getIndex(position) : index::kKeyMissing;
}

std::string occurrenceText(Index occurrence) {
  return occurrence < 0 ? "?" : std::to_string(occurrence);  // below 0 are markers
}

std::string ehegatteText(Index occurrence) {
  switch (occurrence) {
    case 1:
      return "steuerpflichtige Person/Ehemann/Person A";
    case 2:
      return "Ehefrau/Person B";
    default:
      return "?";
  }
}

// "1+3" and "1-3"; nothing for a text of another form.
std::optional<std::string> movedOccurrenceText(const IterationState& state, std::string_view text) {
  const std::size_t sign = text.find_first_of("+-");
  // A reference such as "Zeile_1@-2" also contains a sign, but what precedes it is not all digits,
  // so it is left to the caller to read as a reference.
  if (sign == std::string_view::npos || !parseDigits(text.substr(0, sign))) return std::nullopt;
  const std::optional<Index> distance = parseDigits(text.substr(sign + 1));
  if (!distance) return std::nullopt;
  const std::int64_t last = state.getLastIndex();
  // Held at 0 or above: with a last occurrence of 2, "1+3" gives 5 and "1-3" gives 0.
  return std::to_string(std::max<std::int64_t>(text[sign] == '-' ? last - *distance : last + *distance, 0));
}

RtInternalIdentifier identifierOf(std::string_view referenceText, const IterationState& state) {
  const FieldReference reference = FieldReference::parseReference(referenceText);
  return BoundFieldReference(reference, state).firstIdentifier();
}

// What stands behind "#".
std::string occurrencePlaceholder(const ValidationContext& context, const IterationState& state,
                                  std::string_view text) {
  // Level 2 is read from position 3, behind the id and levels 0 and 1. Plain digits and moved
  // occurrences are tried first, since whatever is left gets parsed as a reference and may throw.
  if (const auto level = parseDigits(text))
    return occurrenceText(occurrenceAt(state, std::size_t{1} + *level));
  if (auto moved = movedOccurrenceText(state, text)) return std::move(*moved);
  const RtInternalIdentifier selected = context.resolveSemanticIndex(identifierOf(text, state));
  return selected.indices().empty() ? "?" : occurrenceText(selected.indices().back());
}

// The key of the group on which the state stands.
std::string keyText(const ValidationContext& context, const IterationState& state,
                    std::string_view feldName) {
  // A key text that the state carries itself wins over a look at the key field.
  if (!state.getUsbText().empty()) return state.getUsbText();
  const IMetaDataValidierung& meta = context.meta();
  IndexVector fullIndices = state.getIndices();
  // Cut to the id and the levels of the key field. With two levels, indices 3, 4, 5, 6 become 3,
  // 4, 5 and then kNoContext, 4, 1: the outer level stays that of the group, the last one is
  // always 1.
  fullIndices.resize(1 + meta.getMaxIndices(meta.getMetaFeld(feldName)).size());
  fullIndices.front() = index::kNoContext;
  fullIndices.back() = 1;
  RtInternalIdentifier keyField(std::string(feldName), {}, index::kNoContext);
  keyField.setFullIndices(fullIndices);
  return std::string(context.getValue(keyField));
}

// What stands behind "index(".
std::string keyFieldPlaceholder(const ValidationContext& context, const IterationState& state,
                                std::string_view text) {
  const std::string_view feldName = text.substr(0, text.find(')'));
  // "Feld).Wert" splits into "Feld" and ".Wert". The min keeps substr from throwing when the
  // closing bracket is missing.
  const std::string_view form = text.substr(std::min(feldName.size() + 1, text.size()));
  std::string key = keyText(context, state, feldName);
  if (key.empty()) return key;
  if (form.starts_with(kSpalteMark)) {
    return std::string(enumerationTableValue(context.meta(), feldName, key, form.substr(kSpalteMark.size())));
  }
  // Any other form, also an empty one, yields the key as stored.
  if (form != kWertMark) return key;
  try {
    const CheckSettings& settings = context.settings();
    return context.meta().getMetaFeld(feldName).convert(key, &settings.darstellungsInformation, true,
                                                        settings.defdatenSteuernummer);
  } catch (const FormalUngueltigException&) {
    // A key that its format rejects leaves a gap in the message instead of losing the finding.
    return {};
  }
}

std::string payloadValue(const ValidationContext& context, const RtInternalIdentifier& feld) {
  if (const std::string_view text = context.payloadText(feld); !text.empty()) return std::string(text);
  const IFormatDefinition* format = context.meta().getFormatDefinition(feld.name());
  return format ? format->getNullWert(context.meta(), context.settings().darstellungsInformation)
                : std::string();
}

std::string fieldPlaceholder(const ValidationContext& context, const IterationState& state,
                             std::string_view text, bool keepMappedId) {
  // The suffix is no part of the reference and has to go before parsing.
  if (text.ends_with(kWertMark)) {
    text.remove_suffix(kWertMark.size());
    return payloadValue(context, identifierOf(text, state));
  }
  const RtInternalIdentifier feld = identifierOf(text, state);
  // Here the column stays in the reference, and getValue answers with its entry.
  if (text.find(kSpalteMark) != std::string_view::npos) return std::string(context.getValue(feld));
  RtExternalIdentifier external = context.toExternal(feld);
  if (!keepMappedId) external.setId(feld.id());
  return "$" + context.daten().getFeldPfad(external) + "$";
}

std::string resolvePlaceholder(const ValidationContext& context, const IterationState& state,
                               std::string_view placeholder, bool keepMappedId) {
  // Tested before trimming, so "$$" gives a dollar sign but "$ $" does not.
  if (placeholder.empty()) return "$";
  const std::string trimmed = trimChars(placeholder, " ");
  const std::string_view name = trimmed;
  // The two fixed names must come before the general "#" case, which would try to read them as
  // references.
  if (name == "#LfdNr.AnlageNBez") return ehegatteText(occurrenceAt(state, 1));
  if (name == "#Usb") return context.usbContextMap().usbNumberText(state.getIndex(0));
  if (name.starts_with('#')) return occurrencePlaceholder(context, state, name.substr(1));
  if (name.starts_with(kKeyFieldMark)) {
    return keyFieldPlaceholder(context, state, name.substr(kKeyFieldMark.size()));
  }
  return fieldPlaceholder(context, state, name, keepMappedId);
}

}  // namespace

std::string expandRuleMessage(const ValidationContext& context, const IterationState& state,
                              std::string_view message, bool keepMappedId) {
  std::string text;
  // Text and placeholder alternate, beginning with text: "A $#2$ b" gives "A ", "#2" and " b". The
  // part after the last dollar sign is handled before the return. With an odd number of signs it
  // counts as a placeholder.
  for (bool isPlaceholder = false;; isPlaceholder = !isPlaceholder) {
    const std::size_t end = message.find('$');
    const std::string_view part = message.substr(0, end);
    if (isPlaceholder) {
      text += resolvePlaceholder(context, state, part, keepMappedId);
    } else {
      text += part;
    }
    if (end == std::string_view::npos) return text;
    message.remove_prefix(end + 1);
  }
}

}  // namespace ostralrules_54_0
