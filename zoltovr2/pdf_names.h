// How the PDFs of a delivery are called.
#pragma once

#include <cstddef>
#include <memory>
#include <string>
#include <string_view>

#include "host/zoltapi/delivery.h"
#include "util/platform.h"

namespace zolt::ovr2 {

// Names one PDF after the other. Tickets come from outside: each becomes a part of a name, never a path, so
// that no ticket leads out of the folder that the caller chose. Different tickets that are not fit for file
// names, or equal ones, may give the same name.
class IPdfIdentifier {
 public:
  virtual ~IPdfIdentifier() = default;
  virtual std::string getPdfName(const std::string& nutzdatenTicket) const = 0;
};

// `parameters` outlive the answer.
//
//   PDF name      blocks   ticket   PDF
//   out/a.pdf     1        T1       out/a.pdf
//   out/a.pdf     3        T1       out/a_T1.pdf
//   out/%t-a.pdf  3        T1       out/T1-a.pdf
//                 any      T1       nothing: it can't be printed
//   (by ticket)   any      T1       T1, a name for the print engine, without folder and extension
std::unique_ptr<IPdfIdentifier> createPdfIdentifier(const plugin2::iface::IDeliveryParameters& parameters,
                                                    std::size_t blockCount);

// The characters that file names can't hold on every system.
inline constexpr std::string_view kForbiddenInFileNames = "<>?\":|\\/*";

// The text as a file name: underscores replace these characters, control characters, and the dots of "." and
// "..". Any other text stays as it is.
std::string toFileName(std::string_view text);

// The text as the file functions spell it. Underscores replace what the code page lacks.
std::string convertUtf8ToAnsi(const std::string& text,
                              util::platform::CodePage codePage = util::platform::kFileCodePage);

}  // namespace zolt::ovr2
