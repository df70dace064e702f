/*
 * Builds, parses and compares references and the key templates that may hang on them. Text is cut
 * into key, column, name and positions, and the pieces go through SemanticIndexTemplateBuilder,
 * which also serves the conversion from an identifier. A key template holds either a finished key
 * or another reference; resolve() turns the latter into an identifier through
 * resolveSingleIdentifier, which resolves that reference's own key in turn. The builder collects
 * into one reference and hands it over in build(), where the derived members are set.
 */
#include "rules/model/field_reference.h"

#include <algorithm>
#include <boost/lexical_cast.hpp>
#include <optional>
#include <stdexcept>

#include "rules/base/text.h"
#include "rules/model/bound_reference.h"

namespace ostralrules_54_0 {

namespace {

// Just the memory reserved in advance; deeper references still work and let the vector grow.
constexpr std::size_t kUsualPositions = 8;  // few groups are nested deeper

// One position of the text form: "e", a marker, a number or "from-to".
LayerSpec parseLayer(const std::string& text) {
  if (text == "e") return {index::kCurrent, index::kCurrent};
  // Markers are compared as whole texts before the split, so that a minus sign in one is not taken
  // for the dash of a range.
  for (const Index marker : {index::kNoContext, index::kByKey, index::kKeyLayer}) {
    if (text == std::to_string(marker)) return {marker, marker};
  }
  // "2-5" gives 2 and 5; a lone "3" has one part, which is both front and back and gives 3 to 3.
  // Text that is not a number makes lexical_cast throw.
  const std::vector<std::string> ends = splitAtChar(text, '-');
  return {boost::lexical_cast<Index>(ends.front()), boost::lexical_cast<Index>(ends.back())};
}

// Cuts `text` at the first `mark` and returns what stands behind it; nothing without a mark.
std::optional<std::string_view> cutOff(std::string_view& text, std::string_view mark) {
  const std::size_t position = text.find(mark);
  if (position == std::string_view::npos) return std::nullopt;
  const std::string_view rest = text.substr(position + mark.size());
  text = text.substr(0, position);
  return rest;
}

}  // namespace

FieldReference FieldReference::fromIdentifier(const RtInternalIdentifier& identifier) {
  SemanticIndexTemplateBuilder builder;
  // The kind is read off the name: an absolute path with a leading slash is a group, any other
  // name a field.
  builder.name(identifier.name()).field(!identifier.name().starts_with('/'));
  builder.qualifier(identifier.qualifier()).start(identifier.id());
  for (const Index index : identifier.indices()) builder.addIndex(index);
  return builder.build();
}

FieldReference FieldReference::parseReference(std::string_view text) {
  // Kept for the error message, because `text` is shortened by the cuts below.
  const std::string_view whole = text;
  SemanticIndexTemplateBuilder builder;
  // The key is cut off first, as it can be a reference with a column and positions of its own.
  // "A@e@1->c#B@e@e" gives the key "B@e@e", then the column "c", then the name A with the id e and
  // the index 1.
  if (const auto key = cutOff(text, "#"))
    builder.semanticIndex(SemanticIndexTemplate::fromReferenceText(*key));
  if (const auto column = cutOff(text, "->")) builder.qualifier(std::string(*column));

  std::vector<std::string> parts = splitAtChar(trimChars(text, " "), '@');
  // The name must be followed by at least the id; further positions are optional.
  if (parts.size() < 2) {
    throw std::runtime_error("Der Feldbezug '" + std::string(whole) + "' nennt keine Indizes.");
  }
  builder.name(std::move(parts[0]));
  const LayerSpec id = parseLayer(parts[1]);
  builder.startRange(id.start, id.end);
  for (std::size_t i = 2; i < parts.size(); ++i) {
    const LayerSpec layer = parseLayer(parts[i]);
    builder.addIndexRange(layer.start, layer.end);
  }
  return builder.build();
}

FieldReference FieldReference::withFilter(const FilterPredicate& filter) const {
  FieldReference filtered = *this;
  // Only the address is stored, so the filter must outlive the copy and whatever is copied from
  // it.
  filtered.filter_ = &filter;
  return filtered;
}

const LayerSpec& FieldReference::layer(std::size_t position) const {
  if (position >= layers().size()) throw std::out_of_range("invalid vector subscript");
  return layers()[position];
}

const SemanticIndexTemplate& FieldReference::semanticIndexTemplate() const {
  // Gives references without a key something to refer to, so callers and the comparison need no
  // null check.
  static const SemanticIndexTemplate none;
  return semanticIndexTemplate_ ? *semanticIndexTemplate_ : none;
}

bool FieldReference::hasRangeLayer() const {
  // repeatable_ also covers the id, so false settles the matter at once, but true does not: an id
  // of 1-3 with fixed positions behind it is repeatable and yet has no range layer.
  return repeatable_ && std::ranges::any_of(layers(), &LayerSpec::isRange);
}

// Place and filter do not take part, so references that differ in nothing else count as equivalent
// in sorted containers.
std::strong_ordering operator<=>(const FieldReference& a, const FieldReference& b) {
  if (const auto order = a.name_ <=> b.name_; order != 0) return order;
  if (const auto order = a.layers_ <=> b.layers_; order != 0) return order;
  if (const auto order = a.semanticIndexTemplate() <=> b.semanticIndexTemplate(); order != 0) return order;
  if (const auto order = a.qualifier_ <=> b.qualifier_; order != 0) return order;
  if (const auto order = a.kind_ <=> b.kind_; order != 0) return order;
  return a.outer_ <=> b.outer_;
}

SemanticIndexTemplate SemanticIndexTemplate::fromText(std::string text) {
  return SemanticIndexTemplate(SemanticIndexSpec(std::move(text)));
}

SemanticIndexTemplate SemanticIndexTemplate::fromSpec(const SemanticIndexSpec& spec) {
  if (spec.isNone()) return {};
  if (spec.isText()) return SemanticIndexTemplate(spec);
  return SemanticIndexTemplate(FieldReference::fromIdentifier(spec.identifier()));
}

SemanticIndexTemplate SemanticIndexTemplate::fromReferenceText(std::string_view text) {
  if (text.empty()) return fromText({});
  // Quotes mark a literal key, which is stored without them; anything else is parsed as a
  // reference to the field that supplies the key.
  if (text.front() == '"') return fromText(stripFirstAndLast(text));
  return SemanticIndexTemplate(FieldReference::parseReference(text));
}

SemanticIndexSpec SemanticIndexTemplate::resolve(const IterationState& state) const {
  // A finished key does not depend on the state. A key taken from a field does, and without a
  // state it resolves to no key instead of throwing.
  if (const auto* spec = std::get_if<SemanticIndexSpec>(&source_)) return *spec;
  const auto* keyFrom = std::get_if<FieldReference>(&source_);
  if (keyFrom == nullptr || state.isEmpty()) return {};
  return SemanticIndexSpec(resolveSingleIdentifier(*keyFrom, state));
}

std::strong_ordering operator<=>(const SemanticIndexTemplate& a, const SemanticIndexTemplate& b) {
  return a.source_ <=> b.source_;
}

SemanticIndexTemplateBuilder::SemanticIndexTemplateBuilder() {
  reference_.kind_ = FieldReference::Kind::container;
  reference_.layers_.reserve(kUsualPositions);
  // The first layer is the id and exists from the start, so startRange() can overwrite it while
  // addIndexRange() appends behind it.
  reference_.layers_.emplace_back();
}

SemanticIndexTemplateBuilder& SemanticIndexTemplateBuilder::name(std::string name) {
  // A place belongs to the former name, so place() must be called after name() to have an effect.
  reference_.place_ = kNoPlace;
  reference_.name_ = std::move(name);
  return *this;
}

SemanticIndexTemplateBuilder& SemanticIndexTemplateBuilder::place(std::int32_t number) {
  reference_.place_ = number;
  return *this;
}

SemanticIndexTemplateBuilder& SemanticIndexTemplateBuilder::field(bool isField) {
  reference_.kind_ = isField ? FieldReference::Kind::field : FieldReference::Kind::container;
  return *this;
}

SemanticIndexTemplateBuilder& SemanticIndexTemplateBuilder::start(Index id) { return startRange(id, id); }

SemanticIndexTemplateBuilder& SemanticIndexTemplateBuilder::startRange(Index from, Index to) {
  reference_.layers_.front() = {from, to};
  return *this;
}

SemanticIndexTemplateBuilder& SemanticIndexTemplateBuilder::addIndex(Index index) {
  return addIndexRange(index, index);
}

SemanticIndexTemplateBuilder& SemanticIndexTemplateBuilder::addIndexRange(Index from, Index to) {
  reference_.layers_.push_back({from, to});
  return *this;
}

SemanticIndexTemplateBuilder& SemanticIndexTemplateBuilder::qualifier(std::string column) {
  reference_.qualifier_ = std::move(column);
  return *this;
}

SemanticIndexTemplateBuilder& SemanticIndexTemplateBuilder::filter(const FilterPredicate* filter) {
  reference_.filter_ = filter;
  return *this;
}

SemanticIndexTemplateBuilder& SemanticIndexTemplateBuilder::outer(bool outer) {
  reference_.outer_ = outer;
  return *this;
}

SemanticIndexTemplateBuilder& SemanticIndexTemplateBuilder::semanticIndexText(std::string text) {
  return semanticIndex(SemanticIndexTemplate::fromText(std::move(text)));
}

SemanticIndexTemplateBuilder& SemanticIndexTemplateBuilder::semanticIndexReference(FieldReference keyFrom) {
  return semanticIndex(SemanticIndexTemplate(std::move(keyFrom)));
}

SemanticIndexTemplateBuilder& SemanticIndexTemplateBuilder::semanticIndex(
    SemanticIndexTemplate semanticIndex) {
  semanticIndex_ = std::move(semanticIndex);
  return *this;
}

// Key and filter are not taken over; what the builder already holds of them stays.
SemanticIndexTemplateBuilder& SemanticIndexTemplateBuilder::assignFrom(const FieldReference& reference) {
  reference_.name_ = reference.name_;
  reference_.place_ = reference.place_;
  reference_.layers_ = reference.layers_;
  if (reference_.layers_.empty()) reference_.layers_.emplace_back();  // an undefined one has not even an id
  reference_.qualifier_ = reference.qualifier_;
  reference_.outer_ = reference.outer_;
  return field(reference.isField());
}

SemanticIndexTemplateBuilder& SemanticIndexTemplateBuilder::fixOpenLayers(Index index) {
  // Skips the id, which may stay open: e, e, 2 with the index 1 becomes e, 1, 2.
  for (LayerSpec& layer : std::span(reference_.layers_).subspan(1)) {
    if (layer.start == index::kCurrent) layer = {index, index};
  }
  return *this;
}

// Moves the collected reference and key out, so a builder serves for one build. Repeatability is
// derived here because the layers can change up to this point.
FieldReference SemanticIndexTemplateBuilder::build() {
  reference_.repeatable_ = std::ranges::any_of(reference_.layers_, &LayerSpec::isRange);
  // Without a key the pointer stays null and nothing is allocated; semanticIndexTemplate() covers
  // that case.
  if (!semanticIndex_.isNone()) {
    reference_.semanticIndexTemplate_ =
        std::make_shared<const SemanticIndexTemplate>(std::move(semanticIndex_));
  }
  return std::move(reference_);
}

}  // namespace ostralrules_54_0
