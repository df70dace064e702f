// Who a message is about, and who sends and receives it.
#include <initializer_list>
#include <optional>
#include <utility>

#include "util/number_text.h"
#include "util/text.h"
#include "zoltovr2/host_logger.h"
#include "zoltovr2/payload/daten.h"
#include "zoltovr2/print/fixation.h"
#include "zoltovr2/print/state_access.h"
#include "zoltovr2/steps/empfaenger.h"

namespace zolt::print2::businesslogic {

using ovr2::log;
using ovr2::logError;
using ovr2::LogLevel;

namespace {

constexpr const char* kFinanzamtName = "export.meta.finanzamtname";

// The values of a block's fields whose IDs follow a common prefix.
class Felder {
 public:
  explicit Felder(const DataSetServiceZoltDataImpl& service, std::string prefix = {})
      : service_(service), prefix_(std::move(prefix)) {}

  std::optional<std::string> find(const std::string& id) const {
    BaseIntrusivePtr<DataField> field;
    if (id.empty() || !service_.getDataField(prefix_ + id, field)) return std::nullopt;
    return field->getValue();
  }
  std::string get(const std::string& id) const { return find(id).value_or(""); }

  // The first value, and a blank before each of the others. Fields without a value are left out.
  std::string join(const std::string& first, std::initializer_list<std::string> others) const {
    std::string text = get(first);
    for (const std::string& id : others) {
      if (const auto wert = find(id)) text += " " + *wert;
    }
    return text;
  }

 private:
  const DataSetServiceZoltDataImpl& service_;
  const std::string prefix_;
};

struct Anschrift {
  std::string strasse;
  std::string plzOrt;
};

// The variables of one sender.
class AbsenderVariablen {
 public:
  AbsenderVariablen(SimplyTypedMap& output, std::int32_t nummer)
      : output_(output), prefix_("export.absender." + zolt::util::formatInt(nummer) + ".") {}

  void set(const std::string& part, const std::string& text) {
    output_.setStringVariable(prefix_ + part, text);
  }
  void set(const Anschrift& anschrift) {
    if (!anschrift.strasse.empty()) set("strasseMitHausNr", anschrift.strasse);
    set("plzort", anschrift.plzOrt);
  }
  void exportKontakt(FormatFixationExternalClass& fixation, FormatState& state, const SimplyTypedMap& input,
                     const std::string& idPrefix, const std::string& telefon, const std::string& email) {
    fixation.exportDataField(state, idPrefix + telefon, output_, prefix_ + "telefonnr", true,
                             getText(input, "absender.prefix.telefonnr"));
    if (email.empty()) return;
    fixation.exportDataField(state, idPrefix + email, output_, prefix_ + "email", true,
                             getText(input, "absender.prefix.email"));
  }

 private:
  SimplyTypedMap& output_;
  const std::string prefix_;
};

void logMissingService() {
  logError("Absender kann nicht exportiert werden, da kein Zugriff auf Datenfeldservice!");
}

std::string findName(const Felder& felder, const SenderFieldIds& ids, std::int32_t namensform) {
  switch (namensform) {
    case 0:
      return felder.join(ids.vorname, {ids.namensvorsatz, ids.name});
    case 1:
    case 3:
      return felder.get(ids.name);
    case 2:
      return felder.get(ids.bezeichnung);
    default:
      return {};
  }
}

Anschrift findAnschrift(const Felder& felder, const AddressFieldIds& inland, const AddressFieldIds& ausland,
                        const AddressFieldIds& postfach) {
  const auto strasse = [&](const AddressFieldIds& ids) {
    return felder.join(ids.strasse, {ids.hausnummer, ids.adresszusatz});
  };
  if (felder.find(inland.plz)) return {strasse(inland), felder.join(inland.plz, {inland.ort})};
  if (felder.find(ausland.plz)) {
    return {strasse(ausland), felder.join(ausland.land, {ausland.plz, ausland.ort})};
  }
  if (const auto nummer = felder.find(postfach.postfach)) {
    return {"Postfach " + *nummer, felder.join(postfach.plz, {postfach.ort})};
  }
  return {};
}

Anschrift findAnschrift(const Felder& felder, const VariantSenderFieldIds& ids) {
  std::string strasse = felder.get(ids.strasse);
  if (const auto nummer = felder.find(ids.hausnummer)) {
    strasse += " " + zolt::util::normalizeNumberText(*nummer);
  }
  if (const auto zusatz = felder.find(ids.adresszusatz)) strasse += " " + *zusatz;

  const std::string& ort = felder.find(ids.ortPostfach) ? ids.ortPostfach : ids.ort;
  if (felder.find(ids.plz)) return {strasse, felder.join(ids.plz, {ids.ort})};
  if (felder.find(ids.plzAusland)) return {strasse, felder.join(ids.plzAusland, {ids.ort, ids.land})};
  if (felder.find(ids.plzGrossempfaenger)) return {strasse, felder.join(ids.plzGrossempfaenger, {ort})};
  if (const auto nummer = felder.find(ids.postfach)) {
    return {"Postfach " + *nummer, felder.join(ids.plzPostfach, {ort})};
  }
  return {strasse, ""};
}

}  // namespace

bool BaseFixation2::exportAbsender(FormatState& state, const SimplyTypedMap& input, SimplyTypedMap& output,
                                   std::int32_t nummer, const std::string& ueberschrift,
                                   std::int32_t namensform, const std::string& prefix,
                                   const SenderFieldIds& absender, const AddressFieldIds& inland,
                                   const AddressFieldIds& ausland, const AddressFieldIds& postfach) {
  BaseIntrusivePtr<DataSetServiceZoltDataImpl> service;
  if (!getDataSetService(state, service)) {
    logMissingService();
    return false;
  }
  const Felder felder(*service, prefix);
  AbsenderVariablen variablen(output, nummer);
  variablen.set("ueberschrift", ueberschrift);
  const std::string name = zolt::util::trimCharacterSet(findName(felder, absender, namensform));
  if (name.empty()) return false;

  variablen.set("name", name);
  const Anschrift anschrift = findAnschrift(felder, inland, ausland, postfach);
  variablen.set(Anschrift{zolt::util::trimCharacterSet(anschrift.strasse),
                          zolt::util::trimCharacterSet(anschrift.plzOrt)});
  variablen.exportKontakt(*this, state, input, prefix, absender.telefon, absender.email);
  return true;
}

bool BaseFixation2::exportAbsenderVariante(FormatState& state, const SimplyTypedMap& input,
                                           SimplyTypedMap& output, std::int32_t nummer,
                                           const std::string& ueberschrift,
                                           const VariantSenderFieldIds& absender) {
  BaseIntrusivePtr<DataSetServiceZoltDataImpl> service;
  if (!getDataSetService(state, service)) {
    logMissingService();
    return false;
  }
  const Felder felder(*service);
  const auto name1 = felder.find(absender.name1);
  const auto name3 = felder.find(absender.name3);
  if (!name1 && !name3) return false;
  std::string name = (name1 ? *name1 + " " : "") + felder.get(absender.name2);
  if (name3) name = zolt::util::trimCharacterSet(zolt::util::trimCharacterSet(name) + " " + *name3);

  AbsenderVariablen variablen(output, nummer);
  variablen.set("name", name);
  variablen.set("ueberschrift", ueberschrift);
  variablen.set(findAnschrift(felder, absender));
  variablen.exportKontakt(*this, state, input, "", absender.telefon, absender.email);
  return true;
}

void BaseFixation2::exportAbsenderEinfach(FormatState& state, const SimplyTypedMap& input,
                                          SimplyTypedMap& output, std::int32_t nummer,
                                          const std::string& ueberschrift,
                                          const SimpleSenderFieldIds& absender) {
  BaseIntrusivePtr<DataSetServiceZoltDataImpl> service;
  if (!getDataSetService(state, service)) return logMissingService();
  const Felder felder(*service);
  const std::string plz = felder.get(absender.plz);
  AbsenderVariablen variablen(output, nummer);
  variablen.set("ueberschrift", ueberschrift);
  variablen.set("name", felder.get(absender.name));
  variablen.set("strasseMitHausNr", felder.get(absender.strasse));
  variablen.set("plzort", plz + (plz.empty() ? "" : " ") + felder.get(absender.ort));
  const std::string telefon = felder.get(absender.telefon);
  const std::string email = felder.get(absender.email);
  if (!telefon.empty()) variablen.set("telefonnr", getText(input, "absender.prefix.telefonnr") + telefon);
  if (!email.empty()) variablen.set("email", getText(input, "absender.prefix.email") + email);
}

bool BaseFixation2::exportSteuernummer(IPrintParameters& parameters, const std::string& steuernummer,
                                       const SimplyTypedMap& input, SimplyTypedMap& output,
                                       const std::string& name) {
  std::string formatted;
  if (parameters.formatSteuernummer(steuernummer, formatted) != 0) {
    logError("Kann Steuernummer nicht in das laenderspezifische Format konvertieren");
    return false;
  }
  output.setStringVariable(name, getText(input, "prefix.steuernummer") + formatted);
  return true;
}

void BaseFixation2::exportSteuernamen(const DataSetServiceZoltDataImpl& service, const SimplyTypedMap& input,
                                      SimplyTypedMap& output) {
  const Felder felder(service);
  const auto findPerson = [&](const std::string& person) {
    return zolt::util::trimCharacterSet(felder.join(getText(input, "feldid." + person + ".nachname"),
                                                    {getText(input, "feldid." + person + ".vorname")}));
  };
  const std::string nachname = getText(input, "feldid.stpfl1.nachname");
  const std::string vorname = getText(input, "feldid.stpfl1.vorname");
  if (nachname.empty() && vorname.empty()) return;

  std::string namen = findPerson("stpfl1");
  if (namen.empty() && getText(input, "stpfl.name.optional") != "ja") {
    logError("Name(n) fuer Steuerpflichtige(r) nicht exportierbar! Entweder >" + nachname + "< oder >" +
             vorname + "< muss im Nutzdatensatz vorhanden sein.");
    return;
  }
  const std::string zweiter = namen.empty() ? "" : findPerson("stpfl2");
  if (!zweiter.empty()) namen += " und " + zweiter;
  output.setStringVariable("export.steuernamen", namen);
}

void BaseFixation2::exportFinanzamtName(const plugin2::iface::IPrintDaten* block, SimplyTypedMap& output) {
  if (!block) {
    logError("Steuerfall ist nicht gesetzt!");
    return;
  }
  const auto* const daten = dynamic_cast<const ovr2::OVRDaten*>(&block->getNutzdatenblock());
  if (!daten) {
    logError("Steuerfalldaten liegen nicht im erwarteten Format vor");
    return;
  }
  const ovr2::Empfaenger empfaenger = ovr2::getEmpfaenger(*daten);
  std::string name, name2, reserved[3];
  if (empfaenger.isFinanzamt() &&
      block->getPrintParameters().getFinanzamtDaten(empfaenger.text, name, name2, reserved[0], reserved[1],
                                                    reserved[2], false) == 0) {
    output.setStringVariable(kFinanzamtName, name2.empty() ? name : name + " " + name2);
    return;
  }
  if (empfaenger.id != "L")  // a Land has no tax office to look for
    logError("Kann Namen fuer Finanzamt mit Nr=" + empfaenger.text + " nicht ermitteln - vermerke Nummer");
  output.setStringVariable(kFinanzamtName, empfaenger.text);
}

void BaseFixation2::exportFinanzamtName(IPrintParameters& parameters, const std::string& finanzamt,
                                        SimplyTypedMap* output) {
  if (!output) {
    logError("Interner Fehler bei der Ermittlung des Finanzamtnamens: Keine Typed Map vorhanden");
    return;
  }
  if (finanzamt.empty()) {
    log(LogLevel::kWarning, "Keine Bundesfinanzamtnummer angegeben");
    return;
  }
  std::string name, reserved[4];
  const bool found = parameters.getFinanzamtDaten(finanzamt, name, reserved[0], reserved[1], reserved[2],
                                                  reserved[3], false) == 0;
  output->setStringVariable(kFinanzamtName, found ? name : finanzamt);
  if (!found) {
    log(LogLevel::kWarning, "Kein Finanzamtname zur Bundesfinanzamtnummer " + finanzamt + " gefunden");
  }
}

}  // namespace zolt::print2::businesslogic
