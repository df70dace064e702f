/*
 * Prints one block of a delivery after a template and hands the PDF to a buffer or a file. print()
 * sets up a FormatState, lets the template's preparation class add variables to it, makes head and
 * foot from these, and then has FormWalk gather the forms and PageLayout place them. The state is
 * shared by all these steps, so their order matters: what one stores, a later one reads. Whatever
 * is wrong with template, message or file is thrown as a Refusal, which createPdf() logs and turns
 * into its return code.
 */
#include "host/zoltapi/pdf/engine.h"

#include <algorithm>
#include <stdexcept>
#include <string_view>

#include "host/zoltapi/delivery_data.h"
#include "host/zoltapi/log_output.h"
#include "host/zoltapi/nutzdaten.h"
#include "host/zoltapi/pdf/block_values.h"
#include "host/zoltapi/pdf/conditions.h"
#include "host/zoltapi/pdf/form_walk.h"
#include "host/zoltapi/pdf/page_layout.h"
#include "host/zoltapi/pdf/refusal.h"
#include "host/zoltapi/pdf/vorlage.h"
#include "host/zoltapi/print/condition.h"
#include "host/zoltapi/print/data_set_service.h"
#include "host/zoltapi/print/fixation.h"
#include "host/zoltapi/print/names.h"
#include "host/zoltapi/print/object_factory.h"
#include "host/zoltapi/print_view.h"
#include "host/zoltapi/tax_offices.h"
#include "util/file_path.h"
#include "util/replace_file.h"
#include "util/return_codes.h"
#include "util/text.h"

namespace zolt::host {

using namespace pdf;
using namespace print2;
using plugin2::iface::IDeliveryInput;
using plugin2::iface::IDeliveryParameters;
using plugin2::iface::IPrintDaten;

namespace {

// makeState() stores the number itself in the variable for the print mode.
enum class Druckmodus : std::int32_t { kPreview = 1, kLive = 2 };

[[noreturn]] void refuseVorlage(const std::string& fehler) {
  throw Refusal(zolt::util::ZOLT_PRINT_DRUCKVORLAGE_NICHT_GEFUNDEN, "Druckvorlage: " + fehler);
}

void requireDatenart(const Vorlage& vorlage, const std::string& datenart) {
  // The underscore keeps longer names apart: a template for "Abc" takes "Abc" and "Abc_2020", but
  // not "Abcd".
  if (datenart == vorlage.datenart || datenart.starts_with(vorlage.datenart + "_")) return;
  refuseVorlage("Sie ist für " + vorlage.datenart + ", nicht für " + datenart);
}

template <class T>
BaseIntrusivePtr<T> create(const ObjectFactory& factory, const std::string& klasse) {
  // The names come from the template, so a class may exist and still be of the wrong kind. The
  // cast gives null for that, as it does when the factory returned null.
  auto object = boost::dynamic_pointer_cast<T>(factory.create(klasse));
  if (!object) refuseVorlage("\"" + klasse + "\" ist keine Klasse, die hier gebraucht werden kann");
  return object;
}

BaseIntrusivePtr<SimplyTypedMap> toMap(const Variablen& variablen) {
  BaseIntrusivePtr<SimplyTypedMap> map(new SimplyTypedMap);
  for (const auto& [name, wert] : variablen) map->setStringVariable(name, wert);
  return map;
}

void setAll(FormatStateVariables& variables, const Variablen& variablen) {
  for (const auto& [name, wert] : variablen) variables.setStringVariable(name, wert);
}

std::string getEmpfaenger(const plugin2::iface::ITransferHeader* header) {
  // A header of another implementation, or none, gives an empty name. Lines of the head or foot
  // that use it are then left out by expand().
  const auto* const own = dynamic_cast<const TransferHeader*>(header);
  return own ? getLandName(own->empfaenger) : std::string();
}

FormatState makeState(IDeliveryInput& delivery, IPrintDaten& block, const Vorlage& vorlage,
                      bool severalBlocks) {
  FormatState state;
  // Through this service, classes that get the state can reach the data of the block.
  state.getServices()[DataSetServiceZoltDataImpl::getDataSetServiceName()] =
      new DataSetServiceZoltDataImpl(&block);

  const auto& parameters = *delivery.getParameters();
  const auto global = state.provideVariables(variable_scope_t::kGlobal);
  const auto modus = parameters.isPreview() ? Druckmodus::kPreview : Druckmodus::kLive;
  global->setIntVariable(getZOLTPRINT2_CONTEXT_PRINT_MODE(), static_cast<std::int32_t>(modus));
  global->setStringVariable("zolt.betriebsmodus", "2");  // client
  global->setStringVariable("zolt.print.zoltPrintVersion", "1, 0, 0, 0");
  global->setStringVariable("zolt.print.ticket", block.getNutzdatenblock().getNutzdatenTicket());
  global->setStringVariable("zolt.print.empfaenger", getEmpfaenger(parameters.getTransferHeaderConst()));
  // For the first of three blocks this is "1 von 3", as the index counts from 0. With a single
  // block the variable stays unset, and a line of the template that names it disappears.
  if (severalBlocks) {
    global->setStringVariable(
        "zolt.print.nutzdatenblock",
        std::to_string(block.getBlockIndex() + 1) + " von " + std::to_string(block.getBlockCount()));
  }
  // Set after the values above, so that the template can replace them.
  setAll(*global, vorlage.global);

  const auto local = state.provideVariables(variable_scope_t::kLocal);
  local->setStringVariable("export.meta.veranlagungszeitraum", vorlage.veranlagungszeitraum);
  // Here too, the template's own variables come last and win.
  setAll(*local, vorlage.lokal);
  return state;
}

// What the class exports is read by the head, the foot and the conditions.
void prepare(const Komponente& vorbereitung, const ObjectFactory& factory, FormatState& state) {
  const auto fixation = create<FormatFixationExternalClass>(factory, vorbereitung.klasse);
  const auto input = toMap(vorbereitung.variablen);
  // The class reads its settings from one map and writes its results to another, so the settings
  // don't get among the global variables.
  const BaseIntrusivePtr<SimplyTypedMap> output(new SimplyTypedMap);
  fixation->execute(state, {}, *input, *output);
  fixation->reservedOperation();
  // Has to happen before makeFrame() and the walk, which look up global variables.
  setAll(*state.provideVariables(variable_scope_t::kGlobal), output->getVariables());
}

Attendants createAttendants(const std::vector<Komponente>& komponenten, const ObjectFactory& factory) {
  Attendants attendants;
  for (const Komponente& komponente : komponenten) {
    const auto attendant = create<IteratorAttendant>(factory, komponente.klasse);
    attendant->setName(komponente.name);
    // The id is the position in the template, counted from 0. FormWalk calls the attendants in
    // this order too, so one can build on what those before it have set.
    attendant->setId(static_cast<std::uint32_t>(attendants.size()));
    attendant->setVariables(toMap(komponente.variablen));
    attendants.push_back(attendant);
  }
  return attendants;
}

// Puts values in place of "${NAME}". Empty when one is missing; what a value holds is not looked at again.
std::string expand(std::string_view text, const FormatStateVariables& variables) {
  std::string expanded;
  // With "42" for the ticket, "Ticket ${zolt.print.ticket}" becomes "Ticket 42". Each round copies
  // the text up to the placeholder, then the value, and goes on behind the closing brace.
  for (std::size_t begin; (begin = text.find("${")) != std::string_view::npos;) {
    const std::size_t end = text.find('}', begin);
    // Without a closing brace the rest is ordinary text and is appended as it stands.
    if (end == std::string_view::npos) break;
    std::string wert;
    variables.getStringVariable(std::string(text.substr(begin + 2, end - begin - 2)), wert);
    // Trimmed for this test alone: a value of nothing but blanks counts as missing, while any
    // other goes in with its blanks.
    if (zolt::util::trimCharacterSet(wert).empty()) return {};
    expanded.append(text.substr(0, begin)).append(wert);
    text.remove_prefix(end + 1);
  }
  return expanded.append(text);
}

std::string choose(const Auswahl& auswahl, const ObjectFactory& factory, FormatState& state) {
  using formatting::finder::FormatConditionalAssignmentPredicate;
  // The first condition that holds decides, so the order in the template matters, and a general
  // case belongs behind the special ones. When none holds, the empty text makes makeFrame() leave
  // out the hint.
  for (const Bedingung& bedingung : auswahl) {
    const auto condition = create<FormatConditionalAssignmentPredicate>(factory, bedingung.klasse);
    condition->setParameters(bedingung.parameter);
    if (condition->evaluate(state)) return bedingung.text;
  }
  return {};
}

PageFrame makeFrame(const Vorlage& vorlage, const ObjectFactory& factory, FormatState& state) {
  const auto variables = state.provideVariables(variable_scope_t::kGlobal);
  // `kennzeichen` stays empty here, since it becomes known during the walk; print() adds it.
  PageFrame frame{.titel = vorlage.kopf.titel, .hinweise = {}, .zeilen = {}, .kennzeichen = {}, .fuss = {}};
  for (const Auswahl& auswahl : vorlage.kopf.hinweise) {
    std::string text = expand(choose(auswahl, factory, state), *variables);
    if (!text.empty()) frame.hinweise.push_back(std::move(text));
  }
  // A line whose value is missing goes together with its label, so no label stands alone in the
  // head.
  for (const auto& [label, text] : vorlage.kopf.zeilen) {
    std::string expanded = expand(text, *variables);
    if (!expanded.empty()) frame.zeilen.emplace_back(label, std::move(expanded));
  }
  for (const std::string& zeile : vorlage.fuss) {
    std::string text = expand(zeile, *variables);
    if (!text.empty()) frame.fuss.push_back(std::move(text));
  }
  return frame;
}

std::vector<char> print(IDeliveryInput& delivery, IPrintDaten& block, ObjectFactory& factory,
                        const Vorlage& vorlage, bool severalBlocks) {
  // Comes first, so that a template for another Datenart is refused as such and not for the fields
  // it fails to find.
  requireDatenart(vorlage, delivery.getParameters()->getDatenart());
  const BlockValues values(block, vorlage);
  // Values were left out and none remained: template and message don't match. A message that is
  // merely empty gets printed, with a hint that says so.
  if (values.empty() && values.leftOut()) refuseVorlage("Die Nachricht enthält keines ihrer Felder");

  // Has to come before makeFrame(), where choose() creates conditions by their names.
  registerConditions(factory);
  FormatState state = makeState(delivery, block, vorlage, severalBlocks);
  const Attendants attendants = createAttendants(vorlage.komponenten, factory);
  // Before the frame is made, because its texts and conditions may use what the class exports.
  prepare(vorlage.vorbereitung, factory, state);
  PageFrame frame = makeFrame(vorlage, factory, state);
  if (values.empty()) frame.hinweise.emplace_back("Die Nachricht enthält keine Angaben");
  FormWalk walk(block, values, attendants, state);
  const std::vector<Section> forms = walk.run(vorlage.vordrucke);
  // Can be asked for after run() alone, which finds it among the fields.
  frame.kennzeichen = walk.kennzeichen();
  return PageLayout(frame).print(forms);
}

// A name that comes from a ticket is no path: whatever it holds, the file lies in the delivery's folder.
std::string pathOfPdf(const IDeliveryParameters& parameters, const IPrintDaten& block) {
  std::string name = block.getPdfName();
  // Otherwise the caller gave the path, which is used unchanged.
  if (!parameters.isPdfByTicket()) return name;
  // A ticket "a/b" gives "a_b.pdf". The parameter is an unsigned char because the bytes of an
  // umlaut may be negative as char, and would then count as control characters.
  std::ranges::replace_if(
      name, [](unsigned char c) { return c < ' ' || c == 0x7F || c == '/'; }, '_');
  const zolt::util::FilePath folder = zolt::util::FilePath(parameters.getPdfName()).split().directory;
  return (folder / (name + ".pdf")).str();
}

void writePdf(const IDeliveryParameters& parameters, const std::string& path, const std::vector<char>& pdf) {
  const auto* const own = dynamic_cast<const DeliveryParameters*>(&parameters);
  // Turns a failure to write into a Refusal with a code of its own, so that the log names the path
  // and the reason.
  try {
    zolt::util::replaceFile(path, {pdf.data(), pdf.size()}, own ? own->file : "");
  } catch (const std::runtime_error& error) {
    throw Refusal(zolt::util::ZOLT_PRINT_UNGUELTIGER_DATEI_PFAD,
                  "Das PDF \"" + path + "\" kann nicht geschrieben werden: " + error.what());
  }
}

}  // namespace

const Vorlage& PdfEngine::getVorlage(const std::string& xml) {
  // Compares the whole text of the template, so the blocks of a delivery have it read once. The
  // reference returned holds until a call with another text.
  if (!vorlage_ || xml != xml_) {
    // If readVorlage() throws, neither member has changed, and the last template still belongs to
    // its text.
    vorlage_ = std::make_shared<const Vorlage>(readVorlage(xml));
    xml_ = xml;
  }
  return *vorlage_;
}

int PdfEngine::createPdf(IDeliveryInput& delivery, IPrintDaten& block, ObjectFactory& factory,
                         const std::vector<std::pair<std::string, std::string>>&, const std::string& vorlage,
                         bool severalBlocks, std::vector<char>* buffer, bool) {
  if (progress_)
    progress_(plugin2::iface::ProgressPhase::kPrinting, block.getBlockIndex(), block.getBlockCount());
  // Reading the template is inside too, so a broken one ends in a return code. Exceptions other
  // than a Refusal, such as std::bad_alloc, go on to the caller.
  try {
    const std::vector<char> pdf = print(delivery, block, factory, getVorlage(vorlage), severalBlocks);
    if (buffer) {
      // Appended to what the buffer already holds. No file is written then, and files() doesn't
      // grow.
      buffer->insert(buffer->end(), pdf.begin(), pdf.end());
    } else {
      const IDeliveryParameters& parameters = *delivery.getParameters();
      const std::string path = pathOfPdf(parameters, block);
      writePdf(parameters, path, pdf);
      // Noted after writing, so a file that failed is not in the list.
      files_.push_back(path);
    }
    return zolt::util::ZOLT_OK;
  } catch (const Refusal& refusal) {
    Logger::instance().log(plugin2::iface::LogLevel::kError, refusal.getMessage());
    return refusal.getErrorCode();
  }
}

}  // namespace zolt::host
