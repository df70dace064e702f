/*
 * Checks a delivery as a whole: the size of its compressed data part, the number of its blocks,
 * their tickets, and whether its PDF files can be written. The steps are independent of one
 * another and end at the first fault with its code. Where blocks are needed, a delivery without a
 * block list answers ZOLT_GLOBAL_ILLEGAL_STATE. The print check tries out the file system itself,
 * since rights alone do not tell whether writing will work.
 */
#include "zoltovr2/steps/delivery_checks.h"

#include <array>
#include <fstream>
#include <string>
#include <string_view>
#include <unordered_set>

#include "host/zoltapi/factories.h"
#include "util/base64.h"
#include "util/deflater.h"
#include "util/temporary_file.h"
#include "zoltovr2/pdf_names.h"
#include "zoltovr2/steps/failure.h"

namespace zolt::ovr2 {
namespace {

using plugin2::iface::AccessMode;
using plugin2::iface::IFileSystemObject;

// Turns a number of compressed bytes into the length that limit_ is measured in: Base64 in lines
// of 64 characters. The loop in CheckCompressedSize and its message both use it, so they can't
// disagree.
std::uint64_t sizeAsBase64(std::uint64_t size) {
  constexpr std::size_t kLineLength = 64;
  return util::base64EncodedLength(size, kLineLength);
}

// Other programs may hold a file open in a way that only shows when one opens it, and a directory isn't a
// file.
bool canBeOpenedForWriting(const std::string& path) {
  // Opening for reading and writing at once neither creates a missing file nor empties an existing
  // one, so a PDF that is already there keeps its content. With `out` alone it would be lost.
  return std::fstream(path, std::ios::in | std::ios::out | std::ios::binary).is_open();
}

// Creates a file under a temporary name and removes it at once, which shows that the directory
// takes new files. Afterwards `file` points to that temporary name and no longer to `path`.
bool canCreateFileBeside(IFileSystemObject& file, const std::string& path) {
  constexpr int kAttempts = 3;  // others may draw the same name
  for (int i = 0; i < kAttempts; ++i) {
    file.setPath(util::temporaryNameFor(path));
    // A name already taken and a directory that refuses look the same here, so a failure leads to
    // another name until the attempts are used up.
    if (!file.create()) continue;
    file.remove(0);
    return true;
  }
  return false;
}

std::int32_t checkPrintFile(IFileSystemObject& file, const std::string& path) {
  // Sets the path anew in each call, because the one object serves all blocks and
  // canCreateFileBeside() leaves another path in it.
  file.setPath(path);
  if (file.access(AccessMode::kExists)) {
    // Both tests are needed: the first asks for the rights, the second really opens the file.
    if (file.access(AccessMode::kWrite) && canBeOpenedForWriting(path)) return util::ZOLT_OK;
    return fail(util::ZOLT_PRINT_UNGUELTIGER_DATEI_PFAD,
                "PDF-Datei fuer Ausdruck kann nicht beschrieben werden: " + path);
  }
  // Not the file itself: when the process ends here, an empty PDF would stay.
  if (!canCreateFileBeside(file, path))
    return fail(util::ZOLT_PRINT_UNGUELTIGER_DATEI_PFAD,
                "PDF-Datei fuer Ausdruck kann nicht angelegt werden: " + path);
  return util::ZOLT_OK;
}

}  // namespace

std::int32_t CheckCompressedSize::process(IDeliveryInput& delivery, const StepContext&, IResultList&) {
  using common::zip::Deflater;
  const char* begin = nullptr;
  std::size_t length = 0;
  delivery.getDatenTeil(begin, length);

  constexpr int kSmallest = 9;
  Deflater deflater(kSmallest);
  deflater.setInput({begin, length});
  // The whole input was set in one go, so its end can be announced before the first output is
  // fetched.
  deflater.finish();
  std::array<char, 32768> buffer;
  // Counts the compressed bytes so far. The bytes themselves are not needed, so each round may
  // overwrite the buffer.
  std::uint64_t size = 0;
  // Only as far as it takes to know that the rest fits in any case: nearly always not a single byte.
  while (sizeAsBase64(size + deflater.upperBoundOfRest()) > limit_) {
    // While data is left, a bound above the limit proves nothing, as the rest may turn out
    // smaller. Only at the end is `size` exact and a refusal justified. With a limit of 1000
    // characters, 600 bytes done and at most 300 to come make at least 1200 characters, so the
    // loop goes on; if the rest then shrinks the bound to 700 in all, about 950 characters fit and
    // it stops.
    if (deflater.getState() == Deflater::State::kFinished)
      return fail(util::ZOLT_GLOBAL_DATENSATZ_ZU_GROSS,
                  "Die berechnete Groesse des komprimierten Datenteils ist zu gross: " +
                      std::to_string(sizeAsBase64(size)) + ", erlaubt: " + std::to_string(limit_));
    size += deflater.deflate(buffer);
  }
  return util::ZOLT_OK;
}

std::int32_t CheckMaxNumSammeldaten::process(IDeliveryInput& delivery, const StepContext&, IResultList&) {
  const OVRNutzdatenListe* const blocks = getNutzdatenListe(delivery);
  if (!blocks) return util::ZOLT_GLOBAL_ILLEGAL_STATE;
  if (blocks->size() == 0)
    return fail(util::ZOLT_GLOBAL_INTERNER_FEHLER,
                "Inkonsistenter Zustand: Es sind keine Nutzdaten vorhanden");
  // The limit itself is still allowed: with a limit of 100, block 101 is the first too many.
  if (blocks->size() <= limit_) return util::ZOLT_OK;
  // A limit of 1 means that the Datenart takes no collective deliveries at all, which has a code
  // of its own.
  return limit_ == 1 ? util::ZOLT_IO_READER_MEHRFACHE_NUTZDATENBLOCK_ELEMENTE
                     : util::ZOLT_IO_READER_ZU_VIELE_NUTZDATENBLOCK_ELEMENTE;
}

std::int32_t CheckNutzdatenTickets::process(IDeliveryInput& delivery, const StepContext&, IResultList&) {
  const OVRNutzdatenListe* const blocks = getNutzdatenListe(delivery);
  if (!blocks) return util::ZOLT_GLOBAL_ILLEGAL_STATE;
  if (blocks->size() == 0)
    return fail(util::ZOLT_GLOBAL_INTERNER_FEHLER, "Interner Fehler: Es liegen keine Nutzdaten vor");
  log(LogLevel::kStep, "NutzdatenTickets-Checks");
  // A single block can't be mistaken for another, so its ticket is held to none of the rules
  // below.
  if (blocks->size() == 1) return util::ZOLT_OK;

  // The views own no text: they rely on the tickets staying in place in the blocks until the loop
  // ends.
  std::unordered_set<std::string_view> seen;
  for (std::size_t i = 0; i < blocks->size(); ++i) {
    const std::string& ticket = blocks->at(i).getNutzdatenTicket();
    if (!seen.insert(ticket).second)
      return fail(util::ZOLT_GLOBAL_NUTZDATENTICKETS_NICHT_EINDEUTIG,
                  "Nutzdatenticket " + ticket + " kommt mehrfach vor");
    if (ticket.find_first_of(kForbiddenInFileNames) != std::string::npos)
      return fail(util::ZOLT_IO_READER_FORMALE_FEHLER,
                  "Bei Sammeldaten duerfen die Nutzdatentickets keine Zeichen enthalten, die in Dateinamen "
                  "nicht zulaessig sind. Unzulaessig: " +
                      std::string(kForbiddenInFileNames));
    // Asks the function that makes file names whether it would change the ticket. If it did, two
    // different tickets could end up with the same file name.
    if (toFileName(ticket) != ticket)
      return fail(
          util::ZOLT_IO_READER_FORMALE_FEHLER,
          "Bei Sammeldaten duerfen die Nutzdatentickets keine Steuerzeichen enthalten und nicht \".\" "
          "oder \"..\" lauten");
  }
  return util::ZOLT_OK;
}

std::int32_t CheckPrintWriteAccess::process(IDeliveryInput& delivery, const StepContext& context,
                                            IResultList&) {
  const IDeliveryParameters& parameters = *delivery.getParameters();
  // Comes before the blocks are fetched, so a delivery that needs no such files passes without
  // them.
  if (!parameters.isPrintRequested() || parameters.isPdfByTicket()) return util::ZOLT_OK;
  const OVRNutzdatenListe* const blocks = getNutzdatenListe(delivery);
  if (!blocks) return util::ZOLT_GLOBAL_ILLEGAL_STATE;

  if (!plugin2::iface::getCreator<IFileSystemObject>())
    return fail(util::ZOLT_GLOBAL_INTERNER_FEHLER,
                "Factory fuer Dateisystemobjekt kann nicht instanziiert werden");
  const auto file = plugin2::iface::create<IFileSystemObject>(context.host);
  if (!file)
    return fail(util::ZOLT_GLOBAL_INTERNER_FEHLER, "Dateisystemobjekt kann nicht instanziiert werden");

  // The number of blocks goes into the choice of names, so the list must be known by now.
  const auto identifier = createPdfIdentifier(parameters, blocks->size());
  for (std::size_t i = 0; i < blocks->size(); ++i) {
    const std::string path = identifier->getPdfName(blocks->at(i).getNutzdatenTicket());
    if (path.empty())
      return fail(util::ZOLT_GLOBAL_INTERNER_FEHLER,
                  "Vollstaendiger PDF-Dateiname kann nicht bestimmt werden");
    const std::int32_t code = checkPrintFile(*file, path);
    // The first path that can't be written ends the check; later ones are not tried.
    if (code != util::ZOLT_OK) return code;
  }
  return util::ZOLT_OK;
}

}  // namespace zolt::ovr2
