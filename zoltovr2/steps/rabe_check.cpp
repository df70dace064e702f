/*
 * Checks the RABE data of a block: whether it may have any, whether its ids are well formed, and
 * whether its references to single fields are valid, permitted and unique. CheckRabeDaten first
 * settles the permission, then the ids, and then hands the references one by one to a
 * ReferenzIdPruefung that remembers what the block has shown so far. The first code other than
 * ZOLT_OK ends everything, and the memory of forms relies on that. What forms and fields permit
 * comes from annotations in the meta information.
 */
#include "zoltovr2/steps/rabe_check.h"

#include <algorithm>
#include <boost/any.hpp>
#include <set>
#include <string_view>
#include <unordered_set>

#include "rules/base/meta_interfaces.h"
#include "rules/base/meta_keys.h"
#include "util/characters.h"
#include "util/number_text.h"
#include "util/text.h"
#include "zoltovr2/steps/failure.h"

namespace zolt::ovr2 {
namespace {

using ostralrules_54_0::IMetaContainer;
using ostralrules_54_0::IMetaDatenartVZApp;
using ostralrules_54_0::IMetaFeld;

constexpr std::size_t kMaxVerifikationsId = 250;

// Most faults are the sender's, and no error of the plug-in: they are logged as a step.
std::int32_t refuse(util::ReturnCode code, const std::string& line) {
  log(LogLevel::kStep, line);
  return code;
}

std::string quote(std::string_view text) { return "\"" + std::string(text) + "\""; }

template <class Entity>
bool hasAnnotation(const Entity& entity, const char* name) {
  // Only the presence of the annotation counts, not its value.
  return !entity.getWertParams(ostralrules_54_0::KEY_Annotation, {std::string(name)}).empty();
}

// Null when the Datenart does not have it.
template <class Entity>
const Entity* findEntity(const IMetaDatenartVZApp& meta, std::string_view key, const std::string& path) {
  const boost::any answer = meta.getWertParams(key, {path});
  // Given a pointer, any_cast answers null for another type instead of throwing, so an empty
  // answer and one of the wrong type end alike. What is returned is the pointer that was stored,
  // which does not depend on `answer`.
  const auto* entity = boost::any_cast<const Entity*>(&answer);
  return entity ? *entity : nullptr;
}

// A delivery without a Testmerker is never covered, not even by an empty list, which permits any
// other. Whole entries are compared: "A1|A2" permits "A1" but not "A".
bool isTestmerkerErlaubt(const std::string& testmerker, const std::string& erlaubte) {
  if (testmerker.empty()) return false;
  if (erlaubte.empty()) return true;
  const std::vector<std::string> liste = util::splitAtAny(erlaubte, "|");
  return std::find(liste.begin(), liste.end(), testmerker) != liste.end();
}

// "rc", the day of the year, 26 characters and a check character: rc36600000000000000000000000000n is valid,
// rc36600000000000000000000000000m is not.
bool isGueltigeRabeId(std::string_view rabeId) {
  // The position of a character is its value: digits are 0 to 9, "k" is 20, and as "l" is left
  // out, "m" is 21 and "n" is 22. That makes 35 characters.
  constexpr std::string_view kAlphabet = "0123456789abcdefghijkmnopqrstuvwxyz";  // without "l"
  if (rabeId.size() != 32 || !rabeId.starts_with("rc")) return false;
  // Text that is no number becomes 0 and so falls out of the range. 366 is for leap years.
  const std::int32_t tag = util::toIntOrDefault(rabeId.substr(2, 3), 0);
  if (tag < 1 || tag > 366) return false;

  std::size_t summe = 0;
  // Leaves out the last character, which is the result and not part of the sum.
  for (std::size_t i = 0; i < rabeId.size() - 1; ++i) {
    const std::size_t wert = kAlphabet.find(rabeId[i]);
    if (wert == std::string_view::npos) return false;
    // Weights 4 and 9 take turns. For rc366 followed by zeros: 26 * 4 + 12 * 9 + 3 * 4 + 6 * 9 + 6
    // * 4 = 302, and 302 % 35 = 22, which is "n". Neither weight shares a factor with 35, so a
    // single character replaced by another of the alphabet always shows.
    summe += wert * (i % 2 == 0 ? 4 : 9);
  }
  return rabeId.back() == kAlphabet[summe % kAlphabet.size()];
}

// What keeps a text from being a UUID of version 4; empty when it is one.
std::string_view findUuidFehler(std::string_view text) {
  constexpr std::string_view kHex = "0123456789abcdefABCDEF";
  // Must come first, since the fixed positions below exist only in a text of 36 characters.
  if (text.size() != 36) return "Falsche Laenge";
  for (const std::size_t i : {8, 13, 18, 23})
    if (text[i] != '-') return "Bindestriche \"-\" nicht richtig gesetzt";
  // The third group begins with the version, as in 00000000-0000-4000-8000-000000000000.
  if (text[14] != '4') return "Falsche UUID-Version";
  for (std::size_t i = 0; i < text.size(); ++i) {
    const bool hyphen = i == 8 || i == 13 || i == 18 || i == 23;
    if (!hyphen && !util::contains(kHex, text.substr(i, 1))) return "Unerlaubte Zeichen";
  }
  // The fourth group begins with the variant: its two highest bits must be 1 and 0, which leaves
  // the digits 8, 9, a and b.
  if (!util::contains("89abAB", text.substr(19, 1))) return "Falsche Variant-Bits";
  return {};
}

std::int32_t checkIds(const OVRDaten& block) {
  const std::string ticket = quote(block.getNutzdatenTicket());
  const std::string rabeId = block.getRabeDaten().getRabeId();
  // Blocks without any RABE data never get here, so an empty id means that other RABE data lacks
  // it.
  if (rabeId.empty())
    return refuse(
        util::ZOLT_IO_READER_KEINE_RABEID,
        "RabeDaten: Nutzdatenblock " + ticket + " enthaelt RABE-bezogene Angaben, aber keine RabeId");
  if (!isGueltigeRabeId(rabeId))
    return refuse(util::ZOLT_IO_READER_RABEID_UNGUELTIG,
                  "RabeDaten: Ungueltig formatierte RabeId in Nutzdatenblock " + ticket);

  const std::string verifikationsId = block.getRabeDaten().getVerifikationsId();
  const bool tooLong = verifikationsId.size() > kMaxVerifikationsId;
  // Excludes blanks, control characters and all bytes beyond ASCII, whether `char` is signed or
  // not. An empty id passes, so it is optional.
  const bool printable = std::all_of(verifikationsId.begin(), verifikationsId.end(),
                                     [](char character) { return character >= '!' && character <= '~'; });
  if (!tooLong && printable) return util::ZOLT_OK;
  return refuse(util::ZOLT_IO_READER_RABE_VERIFIKATIONSID_UNGUELTIG,
                "RabeDaten: VerifikationsId in Nutzdatenblock " + ticket +
                    (tooLong ? " enthaelt zu viele Zeichen" : " enthaelt unerlaubte Zeichen"));
}

// The references of one block, one after the other.
class ReferenzIdPruefung {
 public:
  // Keeps references, so block and meta information must outlive it. Each block needs a new
  // object, as references must be unique within one block only.
  ReferenzIdPruefung(const OVRDaten& block, const IMetaDatenartVZApp& meta) : block_(block), meta_(meta) {}

  std::int32_t check(const IIdentifier& identifier, const std::string& referenzId) {
    std::int32_t code = checkWert(identifier, referenzId);
    if (code == util::ZOLT_OK) code = checkFeld(identifier);
    // An id is remembered only after it has passed the other checks. It is stored in lower case,
    // since the same UUID may be written with "ab" or "AB".
    if (code != util::ZOLT_OK || seen_.insert(util::toLowerUtf8(referenzId)).second) return code;
    return refuse(util::ZOLT_IO_READER_RABE_REFERENZIDS_NICHT_EINDEUTIG,
                  "RabeDaten: Der Nutzdatenblock " + quote(block_.getNutzdatenTicket()) +
                      " enthaelt mehrfach vorkommende ReferenzIDs");
  }

 private:
  std::int32_t checkWert(const IIdentifier& identifier, const std::string& referenzId) const;
  std::int32_t checkFeld(const IIdentifier& identifier);

  const OVRDaten& block_;
  const IMetaDatenartVZApp& meta_;
  std::set<std::string> checkedForms_;
  std::unordered_set<std::string> seen_;
};

std::int32_t ReferenzIdPruefung::checkWert(const IIdentifier& identifier,
                                           const std::string& referenzId) const {
  const std::string_view uuidFehler = findUuidFehler(referenzId);
  // A reference must belong to a value, looked up with the indices of the field. When both are
  // wrong, the message names the format.
  if (uuidFehler.empty() && !block_.getWert(identifier).empty()) return util::ZOLT_OK;
  const std::string feld = quote(getIndexPfad(identifier));
  return refuse(
      util::ZOLT_IO_READER_RABE_REFERENZID_UNGUELTIG,
      "RabeDaten: Nutzdatenblock " + quote(block_.getNutzdatenTicket()) +
          (uuidFehler.empty()
               ? ", fuer das Feld " + feld + " wurde eine ReferenzId aber kein Wert angegeben."
               : ", ReferenzID von Feld " + feld + " ist nicht im UUID-Format: " + std::string(uuidFehler)));
}

// Whether the field, or the whole form that it belongs to, may have references.
std::int32_t ReferenzIdPruefung::checkFeld(const IIdentifier& identifier) {
  constexpr const char* kKeineRabe = "KEINE_RABE_NUTZDATEN_FELDER";
  const std::string& name = identifier.getName();
  // A field "/A/B/C" belongs to the form "/A". If no first element is found, just the slash
  // remains.
  const std::string form = "/" + std::string(getErstesElement(name));
  if (form.size() == 1)
    return fail(util::ZOLT_GLOBAL_INTERNER_FEHLER, "Name des Vordrucks konnte nicht bestimmt werden");

  bool erlaubt = true;
  // A form is looked up once per block. A form seen before counts as permitted, which holds
  // because a refusal ends the walk in process(); a caller that went on after one would let
  // further fields of that form through.
  if (checkedForms_.insert(form).second) {
    const auto* container = findEntity<IMetaContainer>(meta_, ostralrules_54_0::KEY_MetaContainer, form);
    if (!container) return fail(util::ZOLT_GLOBAL_INTERNER_FEHLER, "Kann nicht auf Metacontainer zugreifen");
    erlaubt = !hasAnnotation(*container, kKeineRabe);
  }
  // The form's refusal covers all its fields, so the field is looked up only if the form permits
  // references.
  if (erlaubt) {
    const auto* feld = findEntity<IMetaFeld>(meta_, ostralrules_54_0::KEY_MetaFeld, name);
    if (!feld) return fail(util::ZOLT_GLOBAL_INTERNER_FEHLER, "Kann nicht auf Metafeld zugreifen");
    erlaubt = !hasAnnotation(*feld, kKeineRabe);
  }
  if (erlaubt) return util::ZOLT_OK;
  return refuse(util::ZOLT_IO_READER_RABE_REFERENZID_NICHT_ERLAUBT,
                "RabeDaten: Fuer das Feld " + quote(name) + " darf keine ReferenzId angegeben werden.");
}

}  // namespace

std::int32_t CheckRabeDaten::process(IDeliveryParameters& parameters, OVRDaten& block, const StepContext&,
                                     IResultList&) {
  // Comes before the permissions: a Datenart without RABE is no fault as long as the block has no
  // such data.
  if (block.getRabeDaten().isLeer()) return util::ZOLT_OK;
  // The Testmerker matters only if the permission is tied to it.
  if (!erlaubt_ || (nurFuerTestmerker_ &&
                    !isTestmerkerErlaubt(parameters.getTransferHeaderConst()->getTestmerker(), testmerker_)))
    return fail(util::ZOLT_IO_READER_RABE_FEHLER,
                "Fuer diese Kombination von Datenart und Testmerker duerfen keine RABE-bezogenen Angaben "
                "gemacht werden");
  if (!hasAnnotation(meta_, "RABE_DV"))
    return fail(util::ZOLT_IO_READER_RABE_FEHLER,
                "Fuer diese Datenart duerfen keine RABE-bezogenen Angaben gemacht werden");

  std::int32_t code = checkIds(block);
  ReferenzIdPruefung pruefung(block, meta_);
  const auto entry = block.getRabeDaten().createIterator();
  // A bad id in `code` keeps the loop from starting. hasNext() is asked before the current entry
  // is read, and next() moves on after it.
  for (; code == util::ZOLT_OK && entry->hasNext(); entry->next())
    code = pruefung.check(entry->getIdentifier(), entry->getReferenzId());
  return code;
}

}  // namespace zolt::ovr2
