/*
 * Chooses how the PDFs of a delivery are named and makes tickets fit for file names.
 * createPdfIdentifier() picks one rule from the parameters and the number of blocks, and the
 * object it returns then turns one ticket after the other into a name. The rules that start from
 * the caller's PDF name only refer to that string, while toFileName() is applied to the tickets
 * and leaves the caller's own path as it is.
 */
#include "zoltovr2/pdf_names.h"

#include <algorithm>

#include "util/file_path.h"
#include "util/text.h"
#include "zoltovr2/host_logger.h"

namespace zolt::ovr2 {
namespace {

using util::FilePath;

class FilenamePdfIdentifier final : public IPdfIdentifier {
 public:
  explicit FilenamePdfIdentifier(const std::string& pdfName) : pdfName_(pdfName) {}
  std::string getPdfName(const std::string&) const override { return pdfName_; }

 private:
  const std::string& pdfName_;
};

class NutzdatenTicketPdfIdentifier final : public IPdfIdentifier {
 public:
  std::string getPdfName(const std::string& ticket) const override {
    return ticket.empty() ? "Uebertragungsprotokoll" : toFileName(ticket);
  }
};

class SammeldatenPdfIdentifier : public IPdfIdentifier {
 public:
  explicit SammeldatenPdfIdentifier(const std::string& pdfName) : pdfName_(pdfName) {}
  std::string getPdfName(const std::string& ticket) const override {
    constexpr std::string_view kPlaceholder = "%t";
    // Without this an empty name would become "_T1", and a PDF would be asked for that nobody
    // named.
    if (pdfName_.empty()) return {};
    const std::string name = toFileName(ticket);
    const FilePath path = pdfName_;
    std::string text = path.str();
    // A placeholder in the folder's name would let tickets choose other folders.
    const std::string file = path.filename();
    // The file name is the tail of the path, so counting back from the end leaves the folder
    // alone: in "out/%t-a.pdf" the last 8 characters are replaced.
    if (util::contains(file, kPlaceholder))
      return text.replace(text.size() - file.size(), file.size(),
                          util::replaceAllText(file, kPlaceholder, name));
    // The ticket goes before the extension: "out/a.pdf" has 9 characters, ".pdf" 4, so "_T1" is
    // inserted at 5.
    return text.insert(text.size() - path.extension().size(), "_" + name);
  }

 private:
  const std::string& pdfName_;
};

class SammeldatenTh11PdfIdentifier final : public SammeldatenPdfIdentifier {
 public:
  using SammeldatenPdfIdentifier::SammeldatenPdfIdentifier;
  std::string getPdfName(const std::string& ticket) const override {
    // Converting first lets toFileName() check the bytes that really end up in the name.
    return SammeldatenPdfIdentifier::getPdfName(convertUtf8ToAnsi(ticket));
  }
};

bool isForbiddenInFileNames(char character) {
  // Where char is signed, bytes from 0x80 up would be negative without the cast and pass for
  // control characters, so umlauts would turn into underscores.
  const auto byte = static_cast<unsigned char>(character);
  return byte < 0x20 || byte == 0x7F || kForbiddenInFileNames.find(character) != std::string_view::npos;
}

}  // namespace

std::unique_ptr<IPdfIdentifier> createPdfIdentifier(const plugin2::iface::IDeliveryParameters& parameters,
                                                    std::size_t blockCount) {
  const std::string& pdfName = parameters.getPdfName();
  // Asked first, so naming by ticket applies to any number of blocks and ignores the PDF name.
  if (parameters.isPdfByTicket()) return std::make_unique<NutzdatenTicketPdfIdentifier>();
  if (blockCount < 2) return std::make_unique<FilenamePdfIdentifier>(pdfName);
  if (parameters.getTransferHeaderConst()->getVersion() == "11")
    return std::make_unique<SammeldatenTh11PdfIdentifier>(pdfName);
  return std::make_unique<SammeldatenPdfIdentifier>(pdfName);
}

std::string toFileName(std::string_view text) {
  // These two hold no forbidden character, so the replacement below would let them through as
  // folder names. ".." becomes "__".
  if (text == "." || text == "..") return std::string(text.size(), '_');
  std::string name(text);
  std::ranges::replace_if(name, isForbiddenInFileNames, '_');
  return name;
}

std::string convertUtf8ToAnsi(const std::string& text, util::platform::CodePage codePage) {
  using util::platform::CodePage;
  if (codePage == CodePage::kUtf8) return text;
  const std::string conversion = "Konvertierung von UTF-8 in die aktuelle ANSI-Codepage";
  // Text that can't be read as UTF-8 is kept unconverted; the warning is the only sign of it.
  const auto wide = util::platform::toWide(text, CodePage::kUtf8);
  if (!wide) {
    log(LogLevel::kWarning, conversion + " fehlgeschlagen: Es wird der Originalstring beibehalten");
    return text;
  }
  // Unlike the failure above, a character that the code page lacks doesn't stop the conversion:
  // the text with underscores is returned after the warning.
  const util::platform::NarrowText narrow = util::platform::fromWide(*wide, codePage, '_');
  if (!narrow.complete) {
    log(LogLevel::kWarning,
        "Problem bei der " + conversion +
            ": Mindestens ein Zeichen konnte nicht konvertiert werden und wurde durch einen "
            "Unterstrich ersetzt");
  }
  return narrow.text;
}

}  // namespace zolt::ovr2
