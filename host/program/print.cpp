/*
 * Checks a delivery and then prints it in up to two ways: as PDF files in a folder, and as a copy
 * of the delivery with the PDFs inside. printFile() rejects unusable targets, opens the delivery,
 * sets its print parameters and runs the check; unless that refuses, writePdfs() does the
 * printing. For the copy, writeWithPdfs() has the service print into the delivery, splices the new
 * DatenTeil into the old text and sends the result through the service again before it is written.
 * Failures leave as Refusal, while the return value is that of the first check.
 */
#include "host/program/print.h"

#include <filesystem>
#include <functional>
#include <stdexcept>
#include <string>
#include <utility>

#include "host/program/report.h"
#include "host/zoltapi/pdf/engine.h"
#include "host/zoltapi/print_parameters.h"
#include "util/file_path.h"
#include "util/replace_file.h"
#include "util/return_codes.h"
#include "util/text.h"
#include "util/xml/reader.h"
#include "util/xml/stream_writer.h"

namespace zolt::program {

using namespace plugin2::iface;

namespace {

void requireFolder(const std::string& folder) {
  // An empty name passes, since it means that no PDFs are wanted.
  if (folder.empty() || util::FilePath(folder).fileType() == util::FilePath::FileType::kDirectory) return;
  throw Refusal("Den Ordner '" + folder + "' gibt es nicht.", util::ZOLT_PRINT_UNGUELTIGER_DATEI_PFAD);
}

// Also behind a link: the original would be gone, with all that the schemas don't know.
void requireOtherFile(const std::string& file, const std::string& embedded) {
  std::error_code ignored;
  // Compares the files that the paths lead to, not their spelling. If the target doesn't exist yet
  // or is empty, the call fails and answers false, which is right here.
  if (!std::filesystem::equivalent(file, embedded, ignored)) return;
  throw Refusal("Die Lieferung würde überschrieben; --embed braucht den Namen einer anderen Datei.",
                util::ZOLT_GLOBAL_DATEIZUGRIFF_VERWEIGERT);
}

// Stricter than exitStatusOf(): a code for hints, too, counts as a failed print.
void requireOk(std::int32_t code) {
  if (code == util::ZOLT_OK) return;
  throw Refusal("Der Druck ist gescheitert: " + resultOf(code), code);
}

void writeFile(const std::string& path, const std::string& content, const std::string& source) {
  try {
    util::replaceFile(path, content, source);
  } catch (const std::runtime_error& error) {
    throw Refusal("Die Datei '" + path + "' kann nicht geschrieben werden: " + error.what(),
                  util::ZOLT_GLOBAL_DATEIZUGRIFF_VERWEIGERT);
  }
}

// The prefix may be declared at the DatenTeil or at the root element, so both are asked.
std::string namespaceOfDatenTeil(const std::string& transferXml, const std::string& prefix) {
  util::xml::XmlQuery root;
  const int datenTeil = root.addChild(util::xml::XmlQuery("/Ostral[1]/DatenTeil[1]"));
  const int ostral = root.addChild(util::xml::XmlQuery("/Ostral[1]"));
  const auto found = util::xml::readXmlResultSet(transferXml, root);
  util::xml::XmlNamespaces declared = found.getNamespaceDeclarations(datenTeil).front();
  // merge() adds only prefixes that are not there yet, so a declaration at the DatenTeil wins over
  // one at the root, as in XML itself.
  declared.merge(found.getNamespaceDeclarations(ostral).front());
  return declared.at(prefix);
}

// The plug-in writes the blocks without a prefix. Where the DatenTeil has one, its new start tag declares the
// namespace for them, too.
void declareForBlocks(std::string& transferXml, std::size_t beginOfDatenTeil) {
  // `beginOfDatenTeil` is the place directly behind the start tag. No "<" may stand inside a tag,
  // so the last one before it opens this tag. With "<e:DatenTeil>" at 100, the content begins at
  // 113 and the name takes the 11 characters from 101 on.
  const std::size_t tag = transferXml.rfind('<', beginOfDatenTeil - 1);
  const std::string name = transferXml.substr(tag + 1, transferXml.find_first_of("> \t\r\n", tag) - tag - 1);
  const std::size_t colon = name.find(':');
  if (colon == name.npos) return;
  const std::string prefix = name.substr(0, colon);
  const std::string uri = namespaceOfDatenTeil(transferXml, prefix);
  std::string startTag;
  util::xml::XmlStreamWriter writer(startTag, "UTF-8", false);
  // The name keeps its prefix, because the end tag stays as it was. Prefix and default namespace
  // then mean the same: xmlns:e and xmlns with one URI.
  writer.writeStartElement(name);
  writer.writeNamespace(prefix, uri);
  writer.writeDefaultNamespace(uri);
  writer.writeCharacters("");  // ends the tag
  transferXml.replace(tag, beginOfDatenTeil - tag, startTag);
}

// The delivery as it was, with the PDFs in its DatenTeil.
std::string withEmbeddedPdfs(const host::DeliveryInput& input) {
  const char* datenTeil = nullptr;
  std::size_t length = 0;
  input.getDatenTeil(datenTeil, length);
  std::string transferXml = input.getTransferXml();
  // The pointer leads into the text that `input` holds, not into the copy, so the distance must be
  // taken there. It fits the copy as well.
  const auto begin = static_cast<std::size_t>(datenTeil - input.getTransferXml().data());
  // Content first, start tag second: the new tag may differ in length, and `begin` would no longer
  // fit after it.
  transferXml.replace(begin, length, input.getEmbeddedDatenTeil());
  declareForBlocks(transferXml, begin);
  return transferXml;
}

// All that `options` ask for, of a delivery that was checked with this result. Names each file.
void writePdfs(Delivery& delivery, std::int32_t result, const PrintOptions& options, Messages& messages,
               const std::function<void(const char* kind, const std::string& path)>& nameFile) {
  if (!options.folder.empty()) {
    host::PrintParameters printParameters;
    host::PdfEngine engine(std::bind_front(&Messages::showProgress, &messages));
    const std::int32_t code = delivery.service->print(&delivery.input, &printParameters, &engine);
    // The progress line must be gone before nameFile() writes, since that uses another stream,
    // which wouldn't wipe it.
    messages.endProgress();
    // Named before the code is looked at, so that the user learns of the files that were finished
    // before a failure.
    for (const std::string& pdf : engine.files()) nameFile("PDF", pdf);
    requireOk(code);
  }
  if (!options.embedded.empty()) {
    // Comes after the folder's PDFs: those of a delivery with errors are already written and named
    // when this refuses.
    if (exitStatusOf(result) != kNoErrors)
      throw Refusal("Wegen der Fehler wird die Lieferung nicht mit PDFs geschrieben.", result);
    writeWithPdfs(*delivery.service, delivery.input, options.embedded);
    messages.endProgress();
    nameFile("Lieferung", options.embedded);
  }
}

}  // namespace

void writeWithPdfs(IOstralDataProcessingService& service, host::DeliveryInput& delivery,
                   const std::string& path) {
  host::PrintParameters printParameters;
  host::PdfEngine engine;
  // Leaves the new DatenTeil in `delivery`, where withEmbeddedPdfs() fetches it.
  requireOk(service.printEmbedded(&delivery, &printParameters, &engine));

  // A copy, so the caller's delivery keeps its own settings. The second pass is there to check and
  // needs no print.
  host::DeliveryParameters parameters = *delivery.getParameters();
  parameters.printRequested = false;
  host::DeliveryInput printed(withEmbeddedPdfs(delivery), std::move(parameters));
  host::ResultList findings;
  // Only the code counts; the findings of this pass are not reported.
  const std::int32_t code = processDelivery(service, printed, findings);
  if (exitStatusOf(code) != kNoErrors)
    throw Refusal(
        "Mit den PDFs würde die Lieferung abgelehnt, also wird sie nicht geschrieben: " + resultOf(code),
        code);
  // Writes the very text that has just passed, and nothing at all if it did not.
  writeFile(path, printed.getTransferXml(), delivery.getParameters()->file);
}

std::int32_t printFile(const std::string& file, const Plugin& plugin, CheckOptions checkOptions,
                       const PrintOptions& options, Messages& messages, std::ostream& out) {
  // Both targets are looked at before the delivery is opened, so a mistyped one costs no check.
  requireFolder(options.folder);
  requireOtherFile(file, options.embedded);
  const bool embeds = !options.embedded.empty();
  // Must happen before openDelivery() and the check, which both take these options: with hints
  // alone, a result without errors would prove nothing. The options are a copy, so the caller's
  // stay the same.
  if (embeds && checkOptions.rules == host::WantedRules::kHints) checkOptions.rules = host::WantedRules::kAll;
  Delivery delivery = openDelivery(file, plugin, checkOptions, messages);

  host::DeliveryParameters& parameters = *delivery.input.getParameters();
  // The reference leads into delivery.input, so these settings hold for the check, the print and
  // the copy that writeWithPdfs() takes.
  parameters.preview = true;
  parameters.printRequested = !options.folder.empty();
  // The plug-in would put a ticket in place of "%t".
  const std::string name = util::replaceAllText(util::FilePath(file).stem(), "%t", "%_t") + ".pdf";
  // Folder "out" and file "a%t.xml" give "out/a%_t.pdf".
  parameters.pdfName = (util::FilePath(options.folder) / name).str();
  // Done before the check, hence also for a delivery that is refused afterwards.
  if (!options.folder.empty()) util::removeLeftovers(parameters.pdfName);
  if (embeds) util::removeLeftovers(options.embedded);
  const std::int32_t result =
      checkDelivery(*delivery.service, delivery.input, delivery.title, checkOptions, messages, out);
  // A delivery with errors passes, too: it still gets its previews, and writePdfs() itself refuses
  // the embedded ones.
  if (exitStatusOf(result) != kRefused) {
    writePdfs(delivery, result, options, messages, [&](const char* kind, const std::string& path) {
      if (checkOptions.tsv) {
        writeTsvFile(out, kind, path);
      } else {
        out << "  " << util::onOneLine(path) << "\n";
      }
    });
  }
  return result;
}

}  // namespace zolt::program
