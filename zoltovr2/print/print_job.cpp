/*
 * Makes one PDF for each block handed to it. The constructor does once what all blocks share: it
 * picks the template text, with the host's setting ahead of the built-in stream, works out the
 * mark for the engine and fills the factory with the print classes. Each print() then wraps its
 * block in a PrintDaten, calls the engine and turns failures into return codes. Trouble in getting
 * the template is only logged, and the engine receives whatever text resulted.
 */
#include "zoltovr2/print/print_job.h"

#include <zlib.h>

#include <algorithm>
#include <exception>
#include <new>
#include <string_view>

#include "host/zoltapi/factories.h"
#include "host/zoltapi/settings_keys.h"
#include "util/file_path.h"
#include "util/return_codes.h"
#include "util/text.h"
#include "zoltovr2/host_logger.h"
#include "zoltovr2/print/print_daten.h"

namespace zolt::ovr2 {

using plugin2::iface::IFileSystemObject;
using plugin2::iface::IHostHandle;
using plugin2::iface::ISettingsReader;

namespace {

// What the setting for a print template holds: a template, the path of one, or nothing.
std::string getSetting(const IHostHandle* host) {
  if (!plugin2::iface::getCreator<ISettingsReader>())
    logError("Factory fuer Zolt-Einstellungen koennen nicht instanziiert werden");
  auto* const settings = plugin2::iface::create<ISettingsReader>(host);
  if (!settings) {
    logError("Kann Objekt fuer Zolt-Einstellungen nicht instanziieren");
    return {};
  }
  std::string text;
  // A failure does not end the function. If the text is still empty afterwards, getPageDescription
  // uses the built-in template.
  if (settings->getValue(plugin2::iface::settings_key::kDruckvorlage, text) != 0) {
    logError("Die in den Einstellungen uebergebene Druckvorlage konnte nicht ausgelesen werden");
  }
  return text;
}

// Puts the content of the file in place of its path. Any other text stays: the engine refuses it.
void readFile(const IHostHandle* host, std::string& text) {
  const auto file = plugin2::iface::create<IFileSystemObject>(host);
  if (!file) {
    logError("Interner Fehler: Die Klasse 'IFileSystemObject' konnte nicht instanziiert werden");
    return;
  }
  file->setPath(text);
  // A copy, because readContent below writes into `text`, which held the path until then, and the
  // log still has to name the file.
  const util::FilePath path = file->getPath();
  if (path.fileType() != util::FilePath::FileType::kFile) return;
  log(LogLevel::kProgress,
      "Die in den Einstellungen uebergebene Druckvorlage enthaelt keine XML-Praeambel. Interpretiere sie als "
      "Dateipfad.");
  if (!file->readContent(text))
    logError("Die Druckvorlage \"" + path.str() + "\" konnte nicht gelesen werden");
}

// Empty when the stream is broken.
std::string unpack(const Druckvorlage& vorlage) {
  std::string text(vorlage.unpackedSize, '\0');
  // Goes in as the room in the buffer and comes out as the length written. uncompress does not
  // enlarge the buffer: if unpackedSize is too small it fails and the result is empty. If 1000 is
  // given and the stream yields 900 bytes, the text is cut to 900.
  uLongf size = text.size();
  const int result = uncompress(reinterpret_cast<Bytef*>(text.data()), &size, vorlage.data.data(),
                                static_cast<uLong>(vorlage.data.size()));
  text.resize(result == Z_OK ? size : 0);
  return text;
}

std::string getPageDescription(const IHostHandle* host, const Druckvorlage& vorlage) {
  std::string text = getSetting(host);
  if (text.empty()) return unpack(vorlage);
  // The XML declaration tells a template from a path. A template without one is therefore tried as
  // a path, and readFile leaves it unchanged if no such file exists.
  if (!util::contains(text, "<?xml")) readFile(host, text);
  log(LogLevel::kProgress, "zolt::ovr2::PrintUtils::getPageDescription  Externe Druckvorlage verwendet");
  return text;
}

// A mark for the engine; nothing else depends on it.
bool isMarked(const std::string& datenart) {
  constexpr std::string_view kMarked[] = {"Fristverlaengerung",     "SonstigeNachrichten",
                                          "AnpassungVorauszahlung", "KStAntragEinlagenrueck",
                                          "StundungAntrag",         "KStZerlegungVZ"};
  // Looks for a part of the name, so a Datenart with something before or after one of these words
  // is marked too.
  return std::ranges::any_of(kMarked, [&](std::string_view name) { return util::contains(datenart, name); });
}

}  // namespace

// The job is kept by reference and read again in every print(), so it must outlive the printer.
BlockPrinter::BlockPrinter(const PrintJob& job, PrintTarget target, std::size_t blockCount)
    : job_(job),
      blockCount_(blockCount),
      vorlage_(getPageDescription(job.host, job.vorlage)),
      datenartFlag_(isMarked(job.delivery.getParameters()->getDatenart())) {
  registerPrintClasses(factory_, target);
}

std::int32_t BlockPrinter::print(OVRDaten& block, std::size_t index, const std::string& pdfName,
                                 std::vector<char>* buffer) {
  // Built anew for each block, so kept identifiers and the switch for ignoring the Kennzahl do not
  // carry over to the next one. It stands before the try block, so an exception from the
  // reordering of groups reaches the caller.
  PrintDaten view(block, static_cast<std::uint32_t>(index), static_cast<std::uint32_t>(blockCount_),
                  job_.validator, *job_.delivery.getParameters(), pdfName, job_.parameters);
  const std::string which = "PDF-Erstellung des " + std::to_string(index) + "-ten Nutzdatenblocks";
  log(LogLevel::kStep, "Beginn " + which);
  try {
    const std::int32_t code = job_.engine.createPdf(job_.delivery, view, factory_, job_.info, vorlage_,
                                                    blockCount_ > 1, buffer, datenartFlag_);
    if (code == util::ZOLT_OK) {
      log(LogLevel::kStep, "Beende " + which + ": Keine Fehler");
    } else {
      logError(std::string("Aufruf der PDF-Erstellung ist gescheitert, Fehlercode = ") +
               util::returnCodeName(code));
    }
    return code;
  } catch (const std::bad_alloc&) {
    // std::bad_alloc derives from std::exception, so its handler has to come first; otherwise lack
    // of memory would be answered with ZOLT_GLOBAL_UNKNOWN.
    logError("Der Arbeitsspeicher reicht zum Drucken nicht aus");
    return util::ZOLT_GLOBAL_NICHT_GENUEGEND_ARBEITSSPEICHER;
  } catch (const std::exception& error) {
    logError(std::string("Es wurde eine Ausnahme beim Druck erzeugt und gefangen: ") + error.what());
    return util::ZOLT_GLOBAL_UNKNOWN;
  }
}

}  // namespace zolt::ovr2
