// What a delivery must fulfil as a whole, before any of its blocks is looked at: size, number of blocks,
// tickets, and a place for its PDFs.
//
// None of these checks adds findings to the result list: the log says what was wrong. Every code but 0 ends
// the check of the delivery.
#pragma once

#include <cstdint>

#include "zoltovr2/processing_info.h"
#include "zoltovr2/steps/step.h"

namespace zolt::ovr2 {

// The DatenTeil is sent compressed and as Base64, and may not be too long then.
class CheckCompressedSize final : public IProcessingStep {
 public:
  explicit CheckCompressedSize(std::uint64_t limit) : limit_(limit) {}
  std::int32_t process(IDeliveryInput& delivery, const StepContext& context, IResultList& results) override;

 private:
  const std::uint64_t limit_;
};

// How many blocks there may be depends on the Datenart.
class CheckMaxNumSammeldaten final : public IProcessingStep {
 public:
  explicit CheckMaxNumSammeldaten(const DataProcessingInfo& info) : limit_(getAllowMultipleData(info)) {}
  std::int32_t process(IDeliveryInput& delivery, const StepContext& context, IResultList& results) override;

 private:
  const std::uint64_t limit_;
};

// Tickets tell the blocks apart and become part of file names.
class CheckNutzdatenTickets final : public IProcessingStep {
 public:
  std::int32_t process(IDeliveryInput& delivery, const StepContext& context, IResultList& results) override;
};

// When the delivery is also to be printed, the files for its PDFs must be writable. Leaves no file behind.
// PDFs that are named by ticket are not looked for: the print engine decides where they go.
class CheckPrintWriteAccess final : public IProcessingStep {
 public:
  std::int32_t process(IDeliveryInput& delivery, const StepContext& context, IResultList& results) override;
};

}  // namespace zolt::ovr2
