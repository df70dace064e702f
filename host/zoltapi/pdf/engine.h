// The host's print engine: makes a PDF of A4 pages from a template (vorlage.h).
#pragma once

#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "host/zoltapi/print_engine.h"
#include "host/zoltapi/service_environment.h"

namespace zolt::host {

namespace pdf {
struct Vorlage;
}  // namespace pdf

// For one thread at a time.
//
// A PDF file is there completely or not at all; an older one of its name stays until then. Why there is none
// stands in the log.
class ZOLT_API PdfEngine final : public print2::IPrintEngine {
 public:
  // `progress` hears of each block before it is printed.
  explicit PdfEngine(ProgressCallback progress = nullptr) : progress_(std::move(progress)) {}

  // 610501002: the template is missing, broken or one of another Datenart, or names an unknown class.
  // 610501004: the file cannot be written. 610501012: the text for the foot is too long.
  int createPdf(plugin2::iface::IDeliveryInput& delivery, plugin2::iface::IPrintDaten& block,
                print2::ObjectFactory& factory,
                const std::vector<std::pair<std::string, std::string>>& processingInfo,
                const std::string& vorlage, bool severalBlocks, std::vector<char>* buffer,
                bool datenartFlag) override;

  // All that it has written until now. The list only grows, so each delivery deserves an engine of its own.
  const std::vector<std::string>& files() const { return files_; }

 private:
  const pdf::Vorlage& getVorlage(const std::string& xml);

  ProgressCallback progress_;
  std::vector<std::string> files_;
  // The last template: the blocks of a delivery share one.
  std::string xml_;
  std::shared_ptr<const pdf::Vorlage> vorlage_;
};

}  // namespace zolt::host
