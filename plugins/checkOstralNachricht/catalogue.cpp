#include "plugins/checkOstralNachricht/catalogue.h"

#include <algorithm>
#include <boost/algorithm/string/case_conv.hpp>
#include <boost/any.hpp>
#include <iterator>
#include <locale>
#include <stdexcept>

#include "datenarten/aenderungadresse/aenderungadresse.h"
#include "datenarten/aenderungbankverbindung/aenderungbankverbindung.h"
#include "datenarten/anpassungvorauszahlung/anpassungvorauszahlung.h"
#include "datenarten/antragustverguetung4a/antragustverguetung4a.h"
#include "datenarten/antransaessigkeitbesch/antransaessigkeitbesch.h"
#include "datenarten/aufzeichnung146a/aufzeichnung146a.h"
#include "datenarten/belegnachreichung/belegnachreichung.h"
#include "datenarten/bzst2/bzst2.h"
#include "datenarten/fristverlaengerung/fristverlaengerung.h"
#include "datenarten/kstantrageinlagenrueck/kstantrageinlagenrueck.h"
#include "datenarten/kstzerlegungvz/kstzerlegungvz.h"
#include "datenarten/sonstigenachrichten/sonstigenachrichten.h"
#include "datenarten/stundungantrag/stundungantrag.h"
#include "rules/base/meta_keys.h"

namespace zolt::ostralnachricht {
namespace {

// What processingInformation() adds to "datenArt", in that order. Datenarten of the same kind share a list.
constexpr Setting kAenderung[] = {{"allowNonAuthenticatedTransmission", "false"},
                                  {"allowAuthenticatedTransmission", "true"},
                                  {"allowPrinting", "true"},
                                  {"validateXmlFull", "true"},
                                  {"allowMultipleData", "4294967295"}};

constexpr Setting kNachrichtVorversion[] = {{"allowNonAuthenticatedTransmission", "false"},
                                            {"allowAuthenticatedTransmission", "true"},
                                            {"allowPrinting", "true"},
                                            {"transformNutzdaten", "false"},
                                            {"validateXmlFull", "true"},
                                            {"maxInputSize", "104857600"},
                                            {"maxCompressedSize", "52428800"},
                                            {"allowMultipleData", "4294967295"}};

constexpr Setting kNachricht[] = {{"allowNonAuthenticatedTransmission", "false"},
                                  {"allowAuthenticatedTransmission", "true"},
                                  {"allowEchtfall", "true"},
                                  {"allowPrinting", "true"},
                                  {"validateXmlFull", "true"},
                                  {"maxInputSize", "104857600"},
                                  {"maxCompressedSize", "52428800"},
                                  {"allowMultipleData", "4294967295"},
                                  {"transformNutzdaten", "true"}};

constexpr Setting kAntragUStVerguetung4a[] = {{"allowNonAuthenticatedTransmission", "false"},
                                              {"allowAuthenticatedTransmission", "true"},
                                              {"allowPrinting", "true"},
                                              {"validateXmlFull", "true"},
                                              {"maxInputSize", "104857600"},
                                              {"maxCompressedSize", "52428800"},
                                              {"allowMultipleData", "4294967295"}};

constexpr Setting kAntrAnsaessigkeitBesch[] = {{"allowEchtfall", "false"},
                                               {"allowNonAuthenticatedTransmission", "false"},
                                               {"allowAuthenticatedTransmission", "true"},
                                               {"allowPrinting", "true"},
                                               {"validateXmlFull", "true"},
                                               {"validReceiver", "L"},
                                               {"transformNutzdaten", "true"}};

constexpr Setting kBZSt2[] = {{"allowNonAuthenticatedTransmission", "false"},
                              {"allowAuthenticatedTransmission", "true"},
                              {"allowPrinting", "true"},
                              {"validateXmlFull", "true"},
                              {"maxInputSize", "104857600"},
                              {"maxCompressedSize", "52428800"},
                              {"transformNutzdaten", "true"}};

constexpr Setting kKStAntragEinlagenrueck[] = {{"allowNonAuthenticatedTransmission", "false"},
                                               {"allowPrinting", "true"},
                                               {"validateXmlFull", "true"},
                                               {"maxInputSize", "104857600"},
                                               {"maxCompressedSize", "52428800"}};

constexpr Setting kKStZerlegungVZ[] = {{"allowNonAuthenticatedTransmission", "false"},
                                       {"allowAuthenticatedTransmission", "true"},
                                       {"allowPrinting", "true"},
                                       {"validateXmlFull", "true"},
                                       {"maxInputSize", "104857600"},
                                       {"maxCompressedSize", "52428800"}};

constexpr Setting kStundungAntrag[] = {{"allowNonAuthenticatedTransmission", "false"},
                                       {"allowPrinting", "true"},
                                       {"validateXmlFull", "true"},
                                       {"maxInputSize", "104857600"},
                                       {"maxCompressedSize", "52428800"},
                                       {"allowEchtfall", "true"},
                                       {"transformNutzdaten", "true"}};

template <class Validator>
const ostralrules_54_0::IOVValidator* getShared() {
  static const Validator validator;
  return &validator;
}

constexpr Datenart kDatenarten[] = {
#define DATENART(name, suffix, validator, ...) \
  {#name, #suffix, &getShared<zolt_##validator::OVValidator_zolt_##validator>, __VA_ARGS__},
#include "plugins/checkOstralNachricht/datenarten.inc"
#undef DATENART
};

constexpr bool hasEachLabelTextLineOnce() {
  for (int line = 1; line <= std::ssize(kDatenarten); ++line)
    if (std::ranges::count(kDatenarten, line, &Datenart::labelTextLine) != 1) return false;
  return true;
}
static_assert(hasEachLabelTextLineOnce(), "datenarten.inc: the 4th column counts from 1, without gaps");

std::string labelLine(const Datenart& datenart) {
  return datenart.version() + ";" + datenart.runtimeName() + ";" + datenart.lowestLabelVersion + ";" +
         datenart.labelVersion() + ";;\n";
}

std::string buildLabelText() {
  std::string lines[std::size(kDatenarten)];
  for (const Datenart& datenart : kDatenarten) lines[datenart.labelTextLine - 1] = labelLine(datenart);
  std::string text;
  for (const std::string& line : lines) text += line;
  return text;
}

}  // namespace

std::string Datenart::datenArt() const {
  const std::string_view text = name;
  return std::string(text.substr(0, text.rfind('_')));
}

std::string Datenart::version() const {
  const std::string_view text = name;
  return std::string(text.substr(text.rfind('_') + 1));
}

std::string Datenart::runtimeName() const {
  return boost::any_cast<std::string>(validator()->getProperty(ostralrules_54_0::KEY_Datenart));
}

std::string Datenart::labelVersion() const {
  return boost::any_cast<std::string>(validator()->getProperty(ostralrules_54_0::KEY_Version));
}

std::span<const Datenart> datenarten() { return kDatenarten; }

const Datenart& datenart(std::string_view name) {
  const auto found = std::ranges::find(kDatenarten, name, &Datenart::name);
  if (found == std::end(kDatenarten)) throw std::out_of_range("Unbekannte Datenart " + std::string(name));
  return *found;
}

const std::string& labelText() {
  static const std::string text = buildLabelText();
  return text;
}

std::string templateInfo(const Datenart& datenart) {
  const std::string file = datenart.version() + "_" + datenart.runtimeName() + ".xml";
  return boost::algorithm::to_lower_copy(file, std::locale::classic()) + "*" + datenart.labelVersion();
}

ovr2::InfoList processingInformation(const Datenart& datenart) {
  ovr2::InfoList list{
      {"isBetaVersion", "false"}, {"verfahren", "OstralNachricht"}, {"datenArt", datenart.datenArt()}};
  for (const Setting& setting : datenart.settings) list.emplace_back(setting.key, setting.value);
  return list;
}

}  // namespace zolt::ostralnachricht
