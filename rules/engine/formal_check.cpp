// The formal check: what a payload's addresses and values must be before any rule looks at them.
#include "rules/engine/formal_check.h"

#include <boost/any.hpp>
#include <sstream>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>

#include "rules/base/meta_interfaces.h"
#include "rules/base/meta_keys.h"
#include "rules/base/paths.h"
#include "rules/base/text.h"
#include "rules/base/utf8.h"
#include "rules/engine/validation_command.h"
#include "rules/formats/formal_error.h"
#include "rules/formats/string_format.h"
#include "rules/verifiers/error_keys.h"
#include "rules/verifiers/error_lookup.h"

namespace ostralrules_54_0 {
namespace {

constexpr std::size_t kMaxCharacters = 99999;

struct FormalError {
  std::string_view key;
  RuntimeFormalErrorEnum text;
};

// Of an index beyond one of its limits, by its place in the address.
struct IndexErrors {
  FormalError first;
  FormalError between;
  FormalError last;
};
constexpr IndexErrors kTooSmall = {
    {errorkey::zuKleineLfdNummer, RuntimeFormalErrorEnum::zuKleineLfdNummer},
    {errorkey::zuKleineKontextnummer, RuntimeFormalErrorEnum::zuKleineKontextnummer},
    {errorkey::zuKleineZeile, RuntimeFormalErrorEnum::zuKleineZeile}};
constexpr IndexErrors kTooLarge = {
    {errorkey::zuGrosseLfdNummer, RuntimeFormalErrorEnum::zuGrosseLfdNummer},
    {errorkey::zuGrosseKontextnummer, RuntimeFormalErrorEnum::zuGrosseKontextnummer},
    {errorkey::zuGrosseZeile, RuntimeFormalErrorEnum::zuGrosseZeile}};

template <class... Parts>
std::string streamed(const Parts&... parts) {
  std::ostringstream text;
  (text << ... << parts);
  return text.str();
}

}  // namespace

FeldWerteIteratorWrapper::FeldWerteIteratorWrapper(ILogger& logger, std::unique_ptr<IDatenIterator> iterator)
    : logger_(logger), iterator_(std::move(iterator)), isTracing_(logger.isTraceEnabled()) {
  if (isTracing_) logger_.trace(streamed("Neuer FeldWerteIteratorWrapper fuer iterator @", iterator_.get()));
}

const IIdentifier& FeldWerteIteratorWrapper::current() const {
  if (!hasNext()) {
    const std::string text =
        streamed("Es wird versucht das aktuelle Element fuer den FeldWerteIterator @", iterator_.get(),
                 " abzufragen, aber dieser iterator ist nicht gueltig.");
    if (logger_.isFatalEnabled()) logger_.error(text);
    throw std::runtime_error(text);
  }
  const IIdentifier& identifier = iterator_->getIdentifier();
  if (isTracing_) {
    logger_.trace(streamed("Aktuelles Element des FeldWerteIterators @", iterator_.get(), " liefert <",
                           &identifier, ">."));
  }
  return identifier;
}

void FeldWerteIteratorWrapper::advance() {
  if (isTracing_) logger_.trace(streamed("FeldWerteIterator @", iterator_.get(), " wird weitergeschaltet."));
  iterator_->next();
}

// Data stores hand out their values field by field. What the model says of a field is therefore asked once,
// and kept until the next one comes.
class ValidationCommand::FieldCheck {
 public:
  FieldCheck(ValidationCommand& command, IErgebnis& ergebnis)
      : command_(command),
        context_(command.context_),
        meta_(command.context_.meta()),
        ergebnis_(ergebnis),
        isTracing_(command.logger_.isTraceEnabled()) {}

  void check(const FeldWerteIteratorWrapper& position) {
    const IIdentifier& identifier = position.current();
    if (identifier.getName() != payloadName_) lookUp(identifier.getName());
    if (!place_) return context_.recordUndefined(identifier);
    if (!isAddressValid(identifier)) return;
    if (place_->isField) {
      checkField(identifier, position);
    } else if (const std::string wert = position.getWert(); !wert.empty()) {
      registerValue(identifier, wert, wert);
    }
  }

 private:
  void lookUp(const std::string& payloadName) {
    payloadName_ = payloadName;
    place_ = meta_.findPlace(payloadName);
    if (place_ && !place_->isField && meta_.isNotK7DV()) place_ = nullptr;
    if (!place_ || !place_->isField) return;
    const auto* text = dynamic_cast<const FormatDefinitionString*>(place_->format);
    isExempt_ = text && text->isOhneFormalpruefung();
    // Users may see an enumeration in other characters than the payload may hold.
    isShownConverted_ = text && command_.darstellung_.isKonvertiereEnumerationen() &&
                        boost::any_cast<std::string>(text->getProperty(KEY_Feldtyp)) == feldtyp::Enumeration;
  }

  // --- The address

  bool isAddressValid(const IIdentifier& identifier) const {
    const IndexVector& indices = identifier.getIndices();
    const IndexVector& maxIndices = *place_->maxIndices;
    if (indices.size() != maxIndices.size()) {
      report(identifier, {errorkey::falscheAnzahlIndices, RuntimeFormalErrorEnum::falscheAnzahlIndices},
             {{"<fieldPathName>", identifier.getName()},
              {"<numberOfIndicesSpecified>", std::to_string(indices.size())},
              {"<numberOfIndicesExpected>", std::to_string(maxIndices.size())}});
      return false;
    }
    for (std::size_t i = 0; i < indices.size(); ++i) {
      if (indices[i] < 1) return reportIndex(identifier, i, kTooSmall);
    }
    for (std::size_t i = 0; i < indices.size(); ++i) {
      if (indices[i] > maxIndices[i]) return reportIndex(identifier, i, kTooLarge);
    }
    return !place_->isField || isContextValid(identifier);
  }

  // Answers false, as the check that found the error does.
  bool reportIndex(const IIdentifier& identifier, std::size_t position, const IndexErrors& errors) const {
    const bool isLast = position + 1 == place_->maxIndices->size();
    report(identifier,
           position == 0 ? errors.first
           : isLast      ? errors.last
                         : errors.between,
           {{"<groupName>", pathPrefix(identifier.getName(), position)},
            {"<groupIndexSpecified>", std::to_string(identifier.getIndices()[position])},
            {"<maxGroupIndex>", std::to_string((*place_->maxIndices)[position])}});
    return false;
  }

  bool isContextValid(const IIdentifier& identifier) const {
    const Index usb = identifier.getId();
    const Index maxUsb = place_->maxUsb;
    if (maxUsb == index::kNoContext) {
      if (usb == index::kNoContext) return true;
      report(identifier,
             {errorkey::usbAngegebenBeiMaxUsbNull, RuntimeFormalErrorEnum::usbAngegebenBeiMaxUsbNull});
    } else if (usb == index::kNoContext) {
      report(identifier, {errorkey::keinUsbAngegeben, RuntimeFormalErrorEnum::keinUsbAngegeben});
    } else if (usb < 1) {
      report(identifier, {errorkey::zuKleinerUsb, RuntimeFormalErrorEnum::zuKleinerUsb});
    } else if (usb > maxUsb) {
      report(identifier, {errorkey::zuGrosserUsb, RuntimeFormalErrorEnum::zuGrosserUsb});
    } else {
      return true;
    }
    return false;
  }

  // --- The value

  void checkField(const IIdentifier& identifier, const FeldWerteIteratorWrapper& position) {
    if (isTracing_) command_.logger_.trace("Field == " + context_.daten().getFeldPfad(identifier));
    if (isExempt_) return registerValue(identifier, "X", "X");

    std::string wert = position.getWert();
    const bool isTooLong = wert.size() > kMaxCharacters && utf8Length(wert) > kMaxCharacters;
    if (wert.find('\r') != std::string::npos) wert = replaceAllCopy(wert, "\r\n", "\n");
    const FormalCheckResult result =
        isTooLong ? refuse(identifier, {errorkey::wertZuLang, RuntimeFormalErrorEnum::wertZuLang})
                  : checkWert(identifier, wert);
    if (result == FormalCheckResult::error) return context_.recordFormalErrorExternal(identifier);
    if (result == FormalCheckResult::softError) ++command_.softFormalErrorCount_;
    registerValue(identifier, wert,
                  place_->format ? place_->format->convert(wert, command_.darstellung_, false,
                                                           command_.settings_.defdatenSteuernummer)
                                 : wert);
  }

  FormalCheckResult checkWert(const IIdentifier& identifier, const std::string& wert) const {
    if (wert.empty()) return refuse(identifier, {errorkey::feldLeer, RuntimeFormalErrorEnum::feldLeer});
    if (!isShownConverted_ && !command_.legalChars_.test(wert))
      return refuse(identifier,
                    {errorkey::ZeichenNichtImZeichensatz, RuntimeFormalErrorEnum::zeichenNichtImZeichensatz});
    if (startsWithBlank(wert))
      return refuse(identifier, {errorkey::fuehrendesBlank, RuntimeFormalErrorEnum::fuehrendesBlank});
    if (endsWithBlank(wert))
      return refuse(identifier, {errorkey::nachfolgendesBlank, RuntimeFormalErrorEnum::nachfolgendesBlank});
    if (!place_->format) return FormalCheckResult::valid;
    return place_->format->validate({.wert = wert,
                                     .identifier = identifier,
                                     .ergebnis = ergebnis_,
                                     .reportingSuppressed = !command_.reportFormalErrors_,
                                     .darstellung = command_.darstellung_,
                                     .steuernummern = command_.settings_.defdatenSteuernummer,
                                     .logger = command_.logger_,
                                     .daten = context_.daten()},
                                    meta_);
  }

  FormalCheckResult refuse(const IIdentifier& identifier, const FormalError& error) const {
    report(identifier, error);
    return FormalCheckResult::error;
  }

  void registerValue(const IIdentifier& identifier, std::string_view payloadText,
                     std::string_view internalText) const {
    context_.registerValue(*place_, identifier.getId(), identifier.getIndices(), payloadText, internalText);
  }

  void report(const IIdentifier& identifier, const FormalError& error,
              const Platzhalter& platzhalter = {}) const {
    if (!command_.reportFormalErrors_) return;
    std::string text = lookupFormalErrorText(error.text);
    for (const auto& [name, wert] : platzhalter) text = replaceAllCopy(text, name, wert);
    command_.reportFormalError(ergebnis_, identifier, error.key, text);
  }

  ValidationCommand& command_;
  ValidationContext& context_;
  const IMetaDataValidierung& meta_;
  IErgebnis& ergebnis_;
  bool isTracing_;

  // The field or group of the last value.
  std::string payloadName_;
  const ModelPlace* place_ = nullptr;  // null: the model lacks it
  bool isExempt_ = false;
  bool isShownConverted_ = false;
};

void ValidationCommand::formalCheck(IErgebnis& ergebnis) {
  if (logger_.isDebugEnabled()) logger_.info("Starte die formale Pruefung");
  const auto start = logger_.startTimer();

  FieldCheck field(*this, ergebnis);
  FeldWerteIteratorWrapper position(logger_.getLogger(), context_.daten().createIterator());
  for (; position.hasNext(); position.advance()) field.check(position);
  context_.completeIndex();
  context_.translateFormalErrors();

  for (const auto& [name, first] : context_.undefinedIdentifiers()) {
    const RtExternalIdentifier identifier(name, IndexVector(first.getIndices().size()),
                                          first.getId() == index::kNoContext ? index::kNoContext : 0);
    reportFormalError(ergebnis, identifier, errorkey::feldUnbekannt,
                      lookupFormalErrorText(RuntimeFormalErrorEnum::feldUnbekannt));
  }
  logger_.logElapsed("Die formale Pruefung benoetigt ", start);
}

void ValidationCommand::reportFormalError(IErgebnis& ergebnis, const IIdentifier& identifier,
                                          std::string_view fehlerSchluessel, std::string_view text) const {
  if (!reportFormalErrors_) return;
  const std::string feldPfad = context_.daten().getFeldPfad(identifier);
  const std::string key(fehlerSchluessel);
  if (logger_.isInfoEnabled()) {
    logger_.debug("Feld <" + feldPfad + "> hat formalen Fehler " + key + ": " + std::string(text));
  }
  ergebnis.addFehler(std::string(kFormalePruefung), key, identifier,
                     replaceAllCopy(text, "<fieldName>", feldPfad));
}

}  // namespace ostralrules_54_0
