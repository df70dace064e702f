// Fills the template variables that the messages of all Datenarten share, before a block is laid out.
//
// Parameters come from the template (`input`), and results go to `output`, which the engine hands on to the
// template. Two results are global variables instead, because conditions read them:
// "export.steuerfall.istSigniert" and "export.zoltprint.betriebsmodus". Whoever set them before has the last
// word.
//
// A field is named by its ID: its name in the Datenart, or its path. An empty ID stands for no field.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "host/zoltapi/print/fixation.h"
#include "host/zoltapi/print_engine.h"
#include "host/zoltapi/print_view.h"

namespace zolt::print2::businesslogic {

// Fields of a sender. Their IDs, and those of the addresses, follow a common prefix.
struct SenderFieldIds {
  std::string vorname = {};
  std::string bezeichnung = {};  // in place of a name
  std::string namensvorsatz = {};
  std::string name = {};
  std::string telefon = {};
  std::string email = {};
};

struct AddressFieldIds {
  std::string strasse = {};
  std::string hausnummer = {};
  std::string adresszusatz = {};
  std::string plz = {};
  std::string ort = {};
  std::string land = {};
  std::string postfach = {};
};

// Fields of a sender whose name has up to three parts, of which the first or the third must be there. The
// address is the first of these that is filled: plz, plzAusland, plzGrossempfaenger, postfach.
struct VariantSenderFieldIds {
  std::string name1 = {};
  std::string name2 = {};
  std::string name3 = {};
  std::string strasse = {};
  std::string hausnummer = {};
  std::string adresszusatz = {};
  std::string plz = {};
  std::string ort = {};
  std::string land = {};
  std::string plzAusland = {};
  std::string postfach = {};
  std::string plzPostfach = {};
  std::string ortPostfach = {};  // also of a Grossempfaenger; without it `ort` counts
  std::string plzGrossempfaenger = {};
  std::string telefon = {};
  std::string email = {};
};

struct SimpleSenderFieldIds {
  std::string name = {};
  std::string strasse = {};
  std::string plz = {};
  std::string ort = {};
  std::string telefon = {};
  std::string email = {};
};

// Input variables with the texts of exportDokumentTyp().
struct DokumentTypKeys {
  std::string beschreibungVariante = {};
  std::string beschreibung = {};
  std::string kurztextVariante = {};
  std::string kurztext = {};
  std::string unterschriftlinie = {};
};

// Its operations are virtual where a fixation for certain messages may want to do one step differently.
class BaseFixation2 : public FormatFixationExternalClass {
 public:
  // Throws a PrintException when the state lacks the data service, the block or the global variables.
  void execute(FormatState& state, std::vector<std::string> parameters, SimplyTypedMap& input,
               SimplyTypedMap& output) override;

  // Sets `name` to the number as its Land writes it, behind "prefix.steuernummer". False, with an error in
  // the log, when the host cannot format it.
  virtual bool exportSteuernummer(IPrintParameters& parameters, const std::string& steuernummer,
                                  const SimplyTypedMap& input, SimplyTypedMap& output,
                                  const std::string& name);

  // The three operations on senders set "export.absender.<nummer>.<part>". The parts are ueberschrift, name,
  // strasseMitHausNr, plzort, telefonnr and email.

  // `namensform`: 0 for a person (vorname, namensvorsatz, name), 1 or 3 for the name alone, 2 for the
  // bezeichnung. The first address that is filled counts. False, with only the heading set, without a name.
  virtual bool exportAbsender(FormatState& state, const SimplyTypedMap& input, SimplyTypedMap& output,
                              std::int32_t nummer, const std::string& ueberschrift, std::int32_t namensform,
                              const std::string& prefix, const SenderFieldIds& absender,
                              const AddressFieldIds& inland, const AddressFieldIds& ausland,
                              const AddressFieldIds& postfach);
  // False, with nothing set, without a name.
  virtual bool exportAbsenderVariante(FormatState& state, const SimplyTypedMap& input, SimplyTypedMap& output,
                                      std::int32_t nummer, const std::string& ueberschrift,
                                      const VariantSenderFieldIds& absender);

  // Sets `name` to "März 2024", "2. Kalendervierteljahr 2024" or "Kalenderjahr 2024". Throws
  // boost::bad_lexical_cast for a code that is no number. Always true.
  virtual bool exportZeitraum(SimplyTypedMap& output, const std::string& name, const std::string& jahr,
                              const std::string& zeitraum);
  // Without a block it throws a PrintException.
  virtual bool istSigniert(const plugin2::iface::IPrintDaten* block);
  // Describes the document of the type "export.dokument.typ", at length or in short with a line to sign on.
  // Some types want each sentence of the long text in a variable of its own.
  virtual void exportDokumentTyp(bool ausfuehrlich, bool variante, const DokumentTypKeys& keys,
                                 const SimplyTypedMap& input, SimplyTypedMap& output);
  // "export.steuernamen": "Ohm Anna und Ohm Karl", from the fields that "feldid.stpfl1.nachname" and its like
  // name. A missing name is an error in the log, unless "stpfl.name.optional" is "ja".
  virtual void exportSteuernamen(const DataSetServiceZoltDataImpl& service, const SimplyTypedMap& input,
                                 SimplyTypedMap& output);
  virtual void exportOperatingMode(FormatState& state, FormatStateVariables& global);
  virtual void exportVersion(const plugin2::iface::IPrintDaten& block, const FormatStateVariables& global,
                             const SimplyTypedMap& input, SimplyTypedMap& output);
  // Called when the operating mode was found out.
  virtual void onClientBetrieb(FormatStateVariables&) {}
  virtual void onServerBetrieb(FormatStateVariables&) {}
  virtual std::string formatVersion(const std::string& version);    // "43.5.2" for "43, 5, 2, 0"
  virtual std::string stripCheckPrefix(const std::string& plugin);  // "Nachricht" for "checkNachricht"
  virtual void exportHashcode(const std::string& hashcode, SimplyTypedMap& output);
  // Sets nothing when the time of transmission is unknown.
  virtual void exportUebermittlungszeitpunkt(const plugin2::iface::IPrintDaten* block,
                                             SimplyTypedMap& output);
  // In the print mode DEBUG only: exports the fields `name`.1, `name`.2 and so on, up to the first that is
  // missing, each under the name that its property `name` gives.
  virtual void exportFeldvariablen(FormatState& state, SimplyTypedMap& output, const std::string& name);
  virtual void exportSigniert(FormatStateVariables& global, const plugin2::iface::IPrintDaten* block);
  virtual void exportTestmerker(const DataSetServiceZoltDataImpl& service, SimplyTypedMap& output);
  virtual void exportDruckmodus(std::int32_t druckmodus, SimplyTypedMap& output);
  // Exports the fields that the input variable `key` lists, divided by commas, each under its ID behind
  // "prefix.feldvariablen".
  virtual void exportFeldvariablenPrefix(FormatState& state, const SimplyTypedMap& input,
                                         SimplyTypedMap& output, const std::string& key, bool optional);

  // "export.meta.finanzamtname": the tax office that receives the block, or its number when it has no known
  // name.
  void exportFinanzamtName(const plugin2::iface::IPrintDaten* block, SimplyTypedMap& output);
  void exportFinanzamtName(IPrintParameters& parameters, const std::string& finanzamt,
                           SimplyTypedMap* output);
  // Sets all parts but a missing telephone number or e-mail address.
  void exportAbsenderEinfach(FormatState& state, const SimplyTypedMap& input, SimplyTypedMap& output,
                             std::int32_t nummer, const std::string& ueberschrift,
                             const SimpleSenderFieldIds& absender);
  void exportUnterfallart(const std::string& unterfallart, SimplyTypedMap& output);
  // "zoltprint.output.filename": the Datenart between two texts, "_Preview" for a preview, and ".pdf".
  void exportDateiname(const plugin2::iface::IDeliveryParameters& parameters, const std::string& prefix,
                       const std::string& suffix, SimplyTypedMap& output);
};

}  // namespace zolt::print2::businesslogic
