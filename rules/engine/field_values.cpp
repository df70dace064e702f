#include "rules/engine/field_values.h"

#include <string>
#include <utility>

#include "rules/base/meta_interfaces.h"
#include "rules/engine/runtime_controller.h"
#include "rules/formats/date_format.h"
#include "rules/formats/display_settings.h"
#include "rules/formats/number_format.h"
#include "rules/formats/partial_date.h"

namespace ostralrules_54_0 {

OVRString textValue(const FieldContent& field) {
  if (field.status == FieldStatus::invalid) return invalidString();
  if (field.text.empty()) return emptyString();
  return {std::string(field.text), false, false};
}

OVRRationalNumber numberValue(const FieldContent& field, std::string_view name,
                              const ValidationContext& context) {
  if (field.status == FieldStatus::present && !field.text.empty()) return OVRRationalNumber(field.text);
  return {textValue(field), mayBeNegative(name, context.meta())};
}

OVRDate dateValue(const FieldContent& field, std::string_view name, const ValidationContext& context) {
  const auto* format = dynamic_cast<const FormatDefinitionDatum*>(context.meta().getFormatDefinition(name));
  if (format == nullptr) return noDate();
  if (field.status == FieldStatus::invalid) return invalidDate();
  if (field.text.empty()) return uncertainDate();

  const std::uint32_t jahr = context.meta().getVZJahr();
  TeilbekanntesDatum datum(std::string(field.text), std::string(format->getDatumsformat()));
  const DateTime moment = parseDateWithYear(datum, jahr);
  if (moment.isSet()) return {moment, false, false};  // all of it is known
  if (datum.isJahrUnbekannt()) return invalidDate();
  if (format->isTeilbekannt()) datum.ergaenzeUnbekannteTeile(Ergaenzungsrichtung::anfang);
  return {parseDateWithYear(std::move(datum), jahr), false, false};
}

OVRDateRange dateRangeValue(const FieldContent& field, std::string_view name,
                            const ValidationContext& context) {
  const IMetaDataValidierung& meta = context.meta();
  const auto* format = dynamic_cast<const FormatDefinitionDatumBereich*>(meta.getFormatDefinition(name));
  if (format == nullptr) return noDateRange();
  if (field.status == FieldStatus::invalid) return invalidDateRange();
  if (field.text.empty()) return uncertainDateRange();

  const DatumBereichFormatRecord& bereichsformat = format->getBereichsformat();
  const bool nullenOptional = context.darstellung().datum().isNullenOptional(bereichsformat.datumsformat);
  const auto [anfang, ende] = parseDateRange(field.text, bereichsformat, nullenOptional, meta.getVZJahr());
  return RuntimeController::datesAndFormatsToDateRange(anfang, ende, meta.getVZJahr());
}

bool mayBeNegative(std::string_view name, const IMetaDataValidierung& meta) {
  const auto* format = dynamic_cast<const FormatDefinitionZahl*>(meta.getFormatDefinition(name));
  return format == nullptr || format->isVorzeichenErlaubt();
}

}  // namespace ostralrules_54_0
