// A delivery with all that steps may ask for, and what they did to it.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <utility>

#include "host/zoltapi/delivery_data.h"
#include "host/zoltapi/result_list.h"
#include "host/zoltapi/service_environment.h"
#include "host/zoltapi/tax_offices.h"
#include "tests/zoltovr2/captured_log.h"
#include "zoltovr2/steps/step.h"

// Tests add blocks, set parameters on the input and call run, then read the returned code and the
// log.
class CheckedDelivery {
 public:
  // The body runs after all members are made, so blocks_ is ready here although it is declared
  // last.
  explicit CheckedDelivery(std::string transferXml = {}) : input(std::move(transferXml)) {
    input.setNutzdaten(blocks_);
  }

  // The list owns the new block; the caller gets a reference to set more fields.
  zolt::ovr2::OVRDaten& addBlock(const std::string& ticket = {}) {
    blocks_->add(std::make_unique<zolt::ovr2::OVRDaten>());
    zolt::ovr2::OVRDaten& block = blocks_->at(blocks_->size() - 1);
    block.setNutzdatenTicket(ticket);
    return block;
  }
  zolt::ovr2::OVRDaten& addBlockFor(const std::string& empfaengerId, const std::string& empfaenger) {
    zolt::ovr2::OVRDaten& block = addBlock();
    block.setEmpfaengerId(empfaengerId);
    block.setEmpfaenger(empfaenger);
    return block;
  }

  // The log holds the lines of the last step.
  std::int32_t run(zolt::ovr2::IProcessingStep& step) {
    log.lines.clear();
    // Only the log starts afresh; the results object is the same in each run.
    return step.process(input, {host.get(), &taxOffices}, results);
  }
  std::int32_t run(zolt::ovr2::INutzdatenProcessingStep& step, zolt::ovr2::OVRDaten& block) {
    log.lines.clear();
    return step.process(*input.getParameters(), block, {host.get(), &taxOffices}, results);
  }

  zolt::host::DeliveryInput input;
  // A test may replace this before run, which passes on the plain pointer.
  std::unique_ptr<zolt::host::HostHandle> host = std::make_unique<zolt::host::HostHandle>();
  zolt::host::ProcessContext taxOffices;
  zolt::host::ResultList results;
  CapturedLog log;

 private:
  // Once a test gives the input another list or null, addBlock must not be called again, because
  // it still uses this pointer.
  zolt::ovr2::OVRNutzdatenListe* blocks_ = new zolt::ovr2::OVRNutzdatenListe;  // belongs to the input
};
