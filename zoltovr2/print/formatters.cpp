/*
 * Turns the stored value of a field into the text for the paper and, along with it, the text that
 * stands beside the Kennzahl. A caller asks FormatterRegistry for the formatter of a field format
 * and calls format, which fetches the value and hands it to the private print of the formatter
 * found. The formatters keep no data of their own; what they need comes with the FieldContext,
 * from the field, the variables of the template or the print data. Where a conversion of numbers,
 * tax numbers or e-mail addresses fails, the stored value is printed instead.
 */
#include "zoltovr2/print/formatters.h"

#include <algorithm>
#include <initializer_list>
#include <optional>
#include <string_view>

#include "host/zoltapi/print_engine.h"
#include "host/zoltapi/print_view.h"
#include "util/characters.h"
#include "util/number_text.h"
#include "util/punycode.h"
#include "util/text.h"
#include "zoltovr2/host_logger.h"
#include "zoltovr2/print/state_access.h"

namespace zolt::print2::businesslogic::formatter {

using ovr2::log;
using ovr2::logError;
using ovr2::LogLevel;
using zolt::util::keepDigits;

namespace {

// Gives the same text to both outputs. It also serves the formats that the registry doesn't know.
class StringFormatter final : public Formatter {
  std::string print(const FieldContext&, const std::string& wert, std::string& kennzahlText) const override {
    return kennzahlText = wert;
  }
};

// --- Numbers

// 12345 square metres are 1/23/45: hectares, ares and square metres.
std::string printArea(const std::string& wert) {
  // Five digits leave at least one for the hectares: "45" becomes "00045" and is printed as
  // "0/00/45".
  const std::string padded = zolt::util::padLeft(wert, 5, u'0');
  const std::string last4 = zolt::util::utf8Right(padded, 4);
  return zolt::util::utf8DropRight(padded, 4) + "/" + zolt::util::utf8Left(last4, 2) + "/" +
         zolt::util::utf8Right(last4, 2);
}

// A number without a comma counts cents.
std::string printCents(const std::string& wert) {
  if (zolt::util::contains(wert, ",")) return wert;
  // Zeros must go behind a minus sign, so counting starts after it. "-5" is filled up to "-005"
  // and becomes "-0,05"; "5" becomes "0,05", and an empty text "0,00".
  const std::size_t begin = wert.size() > 1 && wert.starts_with('-') ? 1 : 0;
  std::string zahl = wert;
  if (zahl.size() < begin + 3) zahl.insert(begin, begin + 3 - zahl.size(), '0');
  return zahl.insert(zahl.size() - 2, ",");
}

class ZahlFormatter final : public Formatter {
  std::string print(const FieldContext& context, const std::string& wert,
                    std::string& kennzahlText) const override {
    const std::string zahlFormat = context.feld.getZahlFormat();
    // A year isn't grouped into thousands, and kennzahlText stays as the caller passed it.
    if (zahlFormat == "JJJJ") return wert;
    return kennzahlText = zahlFormat == "ha/a/m" ? printArea(wert) : printNumber(context.feld, wert);
  }

  // What is no number stays as it is, so that nothing of it gets lost.
  static std::string printNumber(const DataField& feld, const std::string& wert) {
    // The point has to become a comma first, because printCents takes a number without a comma for
    // cents. "12.5" thus stays 12,5, while "1234567" with two decimal places becomes "12345,67"
    // before the separators are set. If the check then fails, the value is returned with its own
    // points, not the changed copy.
    std::string zahl = zolt::util::replaceAllText(wert, ".", ",");
    if (feld.getNachkommastellen() == 2) zahl = printCents(zahl);
    return zolt::util::isCommaNumber(zahl) ? zolt::util::insertThousandsSeparators(zahl) : wert;
  }
};

// --- Yes and no

// "${wert}" in a text of the template stands for the value, as the whole text does when it is empty.
std::string fill(const std::string& vorlage, const std::string& wert) {
  return vorlage.empty() ? wert : zolt::util::replaceAllText(vorlage, "${wert}", wert);
}

std::string getGlobalText(const FieldContext& context, const char* name) {
  return getText(context.state, variable_scope_t::kGlobal, name);
}

// Which values mean yes and no, where the template tells it for the field. Any other value is printed as it
// stands: the paper must not say what the message doesn't.
std::string getLocalText(const FieldContext& context, const char* name) {
  return getText(context.state, variable_scope_t::kLocal, name);
}

// For fields that are there or not.
class JaFormatter final : public Formatter {
  std::string print(const FieldContext& context, const std::string& wert,
                    std::string& kennzahlText) const override {
    const std::string jaWert = getLocalText(context, "jaWert");
    // Without a jaWert every value of the field counts as yes. With the jaWert "1" a "2" is
    // printed as "2" in both places.
    if (!jaWert.empty() && wert != jaWert) return kennzahlText = wert;
    kennzahlText = fill(getGlobalText(context, "k_true_kennzahltext"), wert);
    return fill(getGlobalText(context, "k_true_drucktext"), wert);
  }
};

class JaNeinFormatter final : public Formatter {
  std::string print(const FieldContext& context, const std::string& wert,
                    std::string& kennzahlText) const override {
    const std::string jaWert = getLocalText(context, "jaWert");
    const std::string neinWert = getLocalText(context, "neinWert");
    // Without a jaWert the word "true" means yes.
    const bool ja = wert == (jaWert.empty() ? "true" : jaWert);
    // Only a given neinWert makes a third case possible. With "1" for yes and "2" for no, a "3" is
    // printed as it stands; without the neinWert the same "3" counts as no.
    if (!ja && !neinWert.empty() && wert != neinWert) return kennzahlText = wert;
    kennzahlText = fill(getGlobalText(context, ja ? "k_true_kennzahltext" : "k_false_kennzahltext"), wert);
    // These two words are printed as fixed German ones, whatever print text the template has. The
    // text beside the Kennzahl was filled from the template just before and keeps that wording.
    if (wert == "true" || wert == "false") return ja ? "Ja" : "Nein";
    return fill(getGlobalText(context, ja ? "k_true_drucktext" : "k_false_drucktext"), wert);
  }
};

// --- Dates

class DatumFormatter final : public Formatter {
  std::string print(const FieldContext& context, const std::string& wert,
                    std::string& kennzahlText) const override {
    const std::string muster = context.feld.getDatumFormat();
    const std::string& jahr = context.veranlagungszeitraum;
    // TTMM and JJJJMMTT return without setting a text for the Kennzahl, so one left over from an
    // earlier field has to go first.
    kennzahlText.clear();
    // "03" with the year 2024 gives "03.2024" in both places.
    if (muster == "MM") return kennzahlText = wert + "." + jahr;
    if (muster == "TTMM") return wert.substr(0, 2) + "." + wert.substr(2, 2) + ".";
    // "20240131" becomes "31.01.2024".
    if (muster == "JJJJMMTT") return wert.substr(6, 2) + "." + wert.substr(4, 2) + "." + wert.substr(0, 4);
    kennzahlText = keepDigits(wert);
    // With TT.MM. the year is added to the print alone: "31.12." is printed as "31.12.2024", and
    // "3112" stands beside the Kennzahl.
    return muster == "TT.MM." ? wert + jahr : wert;
  }
};

// Only the length of this pattern is used, 21 characters.
constexpr std::string_view kBereichsmuster = "TT.MM.JJJJ-TT.MM.JJJJ";

// Beside the Kennzahl of these fields stands only what lies in the Veranlagungszeitraum.
constexpr std::string_view kFelderMitZeitraumDesJahres[] = {"/0500703", "/0501903", "/0503903"};

// "01072024" and "31122025" with 2024 are "01073112": days and months within the year.
std::string cutToYear(const std::string& beginn, const std::string& ende, const std::string& jahr) {
  // Both dates come as TTMMJJJJ, so the year starts at position 4. Years are compared as texts,
  // which gives the order of the numbers as long as all have four digits. A range that lies wholly
  // before or after the year gives "keinWert": "01072022" and "30062023" do so with 2024. So does
  // every range when `jahr` is empty, since any year is greater than an empty text.
  const std::string erstesJahr = beginn.substr(4);
  const std::string letztesJahr = ende.substr(4);
  if ((erstesJahr < jahr && letztesJahr < jahr) || (erstesJahr > jahr && letztesJahr > jahr)) {
    return "keinWert";
  }
  return (erstesJahr < jahr ? "0101" : beginn.substr(0, 4)) +
         (letztesJahr > jahr ? "3112" : ende.substr(0, 4));
}

class DatumBereichFormatter final : public Formatter {
  std::string print(const FieldContext& context, const std::string& wert,
                    std::string& kennzahlText) const override {
    constexpr std::size_t kZiffernEinesDatums = 8;
    const std::string name = context.feld.getName();
    kennzahlText = keepDigits(wert);
    // The length together with 16 digits makes sure that cutToYear gets two full dates. In all
    // other cases the plain digits of the value stay beside the Kennzahl. The printed range itself
    // isn't cut.
    if (wert.size() == kBereichsmuster.size() && kennzahlText.size() == 2 * kZiffernEinesDatums &&
        std::ranges::any_of(kFelderMitZeitraumDesJahres,
                            [&](std::string_view feld) { return name.ends_with(feld); })) {
      kennzahlText = cutToYear(kennzahlText.substr(0, kZiffernEinesDatums),
                               kennzahlText.substr(kZiffernEinesDatums), context.veranlagungszeitraum);
    }
    return wert;
  }
};

// --- Values with a form of their own

std::string printSteuernummer(const FieldContext& context, const std::string& wert) {
  std::string text;
  // The conversion reports success with 0. Without print data, or when it fails, the value is
  // printed as stored and nothing is logged, unlike with the Aktenzeichen below.
  if (!context.daten || context.daten->getPrintParameters().convertSteuernummer(wert, text) != 0) return wert;
  return text;
}

std::string printEinheitswertAktenzeichen(const FieldContext& context, const std::string& wert) {
  std::string text;
  // Missing print data and a failed conversion share the error message and the way back to the
  // stored value.
  if (context.daten && context.daten->getPrintParameters().convertToBescheidEWAz(wert, text) == 0)
    return text;
  logError("VordefiniertFormatter: convertToBescheidEWAz fehlgeschlagen bei Feld " + context.feld.getName());
  return wert;
}

std::string printEMail(const FieldContext& context, const std::string& wert) {
  const std::optional<std::string> decoded = zolt::util::utf8str::decodeEmailDomain(wert);
  if (!decoded) {
    logError("VordefiniertFormatter: Dekodierung von E-Mail-Addresse \"" + wert + "\" in Feld " +
             context.feld.getName() + " fehlgeschlagen.");
    return wert;
  }
  // A decoded address may hold characters that are not allowed on the paper. Then the encoded form
  // is printed, and the log gets a warning instead of an error.
  if (!zolt::util::checkAllowedCharacters(*decoded, true)) {
    log(LogLevel::kWarning,
        "VordefiniertFormatter: Die E-Mail-Addresse \"" + wert + "\" in Feld " + context.feld.getName() +
            " wird nicht dekodiert gedruckt, weil die dekodierte Zeichenfolge Zeichen ausserhalb "
            "von VDM-ZulZeich beinhaltet.");
    return wert;
  }
  return *decoded;
}

class VordefiniertFormatter final : public Formatter {
  std::string print(const FieldContext& context, const std::string& wert,
                    std::string& kennzahlText) const override {
    // The registry chose this formatter by the field format; which conversion applies is decided
    // by the type that the field itself names. Types without a branch below, such as IBAN or BIC,
    // are printed as stored.
    const std::string typ = context.feld.getVordefinierterTyp();
    if (typ.empty()) {
      logError("Illegales Feldformat für VordefiniertFormatter: " + context.feld.getName());
      kennzahlText.clear();
      return wert;
    }
    // Set before the conversions, so the Kennzahl shows the stored value even where the print
    // shows a converted one. The two date types show their digits alone.
    kennzahlText = typ == "DATUM_MMJJ" || typ == "DATUM_TTMMJJ" ? keepDigits(wert) : wert;
    if (typ == "Steuernummer") return printSteuernummer(context, wert);
    if (typ == "EinheitswertAktenzeichen") return printEinheitswertAktenzeichen(context, wert);
    if (typ == "EMail") return printEMail(context, wert);
    return wert;
  }
};

// Prints the key, or what it stands for when the template wants that.
class EnumerationFormatter final : public Formatter {
  std::string print(const FieldContext& context, const std::string& wert,
                    std::string& kennzahlText) const override {
    kennzahlText = wert;
    const auto local = findVariables(context.state, variable_scope_t::kLocal);
    // It counts that the variable exists, not what it holds. The Kennzahl has the key in either
    // case.
    if (!context.daten || !local || !local->hasVariable("oberflaechenwertDrucken")) return wert;
    return context.daten->getOberflaechenwert(context.feld.getName(), wert);
  }
};

}  // namespace

// Gives print a string to write to even when the caller wants no Kennzahl text, so no formatter
// has to check for null.
std::string Formatter::format(const FieldContext& context, std::string* kennzahlText) const {
  std::string unused;
  return print(context, context.feld.getValue(), kennzahlText ? *kennzahlText : unused);
}

// One formatter serves several names: each entry of the map holds a reference to it, and it lives
// as long as the registry. "String" must stay among the names, since getFormatter falls back on
// it. A name listed twice would keep its first formatter, as emplace doesn't replace.
FormatterRegistry::FormatterRegistry() {
  const auto add = [this](const Formatter* formatter, std::initializer_list<const char*> feldformate) {
    const BaseIntrusivePtr<const Formatter> shared(formatter);
    for (const char* const feldformat : feldformate) formatters_.emplace(feldformat, shared);
  };
  add(new StringFormatter,
      {"String", "NichtAbgeschlosseneEnumeration", "Bundessteuernummer", "WirtschaftsIdentifikationsnummer",
       "WirtschaftsIdentifikationsnummerU", "EORINummer", "StrafAktenzeichen"});
  add(new ZahlFormatter, {"Zahl", "GeldBetragMitCent", "GeldBetragOhneCent"});
  add(new DatumFormatter, {"Datum"});
  add(new DatumBereichFormatter, {"DatumBereich"});
  add(new JaFormatter, {"Ja"});
  add(new JaNeinFormatter, {"JaNein"});
  add(new VordefiniertFormatter,
      {"EMail", "IDNr", "EinheitswertAktenzeichen", "IBAN", "BIC", "Steuernummer", "Bundesfinanzamtsnummer",
       "Länderkürzel", "Laenderkuerzel", "UStIdNr", "DATUM_MMJJ", "DATUM_TTMMJJ"});
  add(new EnumerationFormatter, {"Enumeration"});
}

const FormatterRegistry& FormatterRegistry::instance() {
  // Built at the first call; the language makes sure that threads arriving at the same time wait
  // for it.
  static const FormatterRegistry registry;
  return registry;
}

const Formatter& FormatterRegistry::getFormatter(const std::string& feldformat) const {
  const auto found = formatters_.find(feldformat);
  if (found != formatters_.end()) return *found->second;
  logError("Unbekanntes Feldformat: " + feldformat + ". Es wird das Feldformat 'String' verwendet.");
  // at() would throw if the constructor didn't register "String".
  return *formatters_.at("String");
}

}  // namespace zolt::print2::businesslogic::formatter
