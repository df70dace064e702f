// Blocks of the sample Datenart, to be printed by an engine that only notes what it is asked for.
#pragma once

#include <algorithm>
#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "host/zoltapi/delivery_data.h"
#include "host/zoltapi/print_engine.h"
#include "host/zoltapi/print_parameters.h"
#include "host/zoltapi/service_environment.h"
#include "host/zoltapi/settings_store.h"
#include "rules/engine/validator.h"
#include "rules/model/oxml_writer.h"
#include "tests/rules/model/sample_datenart.h"
#include "tests/zoltovr2/captured_log.h"
#include "zoltovr2/print/print_job.h"

namespace zolt::ovr2 {

// From "/Gebaeude[2]/Einheit[1]/Miete"; levels without a number are the first.
inline OVRIdentifier parseIdentifier(const std::string& text) {
  // Cuts the text into levels, each with its leading slash, and collects names and numbers apart:
  // the example gives /Gebaeude/Einheit/Miete with 2, 1, 1.
  std::string name;
  IndexVector indices;
  for (std::size_t begin = 0; begin < text.size();) {
    // The search starts behind the slash of the current level. After the last level find returns
    // npos, which min turns into the end of the text, and the loop stops.
    const std::size_t end = std::min(text.find('/', begin + 1), text.size());
    const std::string level = text.substr(begin, end - begin);
    const std::size_t bracket = level.find('[');
    name += level.substr(0, bracket);
    // stoi stops at the closing bracket, so that needs no cutting off; a bracket without a number
    // in it throws.
    indices.push_back(bracket == std::string::npos ? 1 : std::stoi(level.substr(bracket + 1)));
    begin = end;
  }
  return OVRIdentifier(name, indices);
}

// Knows the fields, but no rules.
class SampleValidator final : public ostralrules_54_0::IOVValidator {
 public:
  explicit SampleValidator(
      std::span<const ostralrules_54_0::FieldRecord> felder = ostralrules_54_0::sample::kFelder)
      : meta_(ostralrules_54_0::sample::makeDatenart(ostralrules_54_0::sample::kDatenart,
                                                     ostralrules_54_0::sample::kGruppen, felder)) {
    // The writer is made from the finished Datenart, so this can't move into the initialiser of
    // meta_.
    meta_->setXMLWriter(std::make_unique<ostralrules_54_0::OXMLWriter>(*meta_));
  }
  // Leaves the result untouched, so no block is ever reported as faulty.
  void checkAll(const ostralrules_54_0::IDaten&, const ostralrules_54_0::ApplikationsBedingungen&,
                ostralrules_54_0::IErgebnis&, const ostralrules_54_0::CheckSettings&,
                ostralrules_54_0::ILogger&) const override {}
  ostralrules_54_0::MetaDatenartVZApp& getMeta() const override { return *meta_; }
  boost::any getProperty(std::string_view) const override { return {}; }

 private:
  const std::unique_ptr<ostralrules_54_0::MetaDatenartVZApp> meta_;
};

class FakeEngine final : public print2::IPrintEngine {
 public:
  // Holds copies of the strings, so a test can read them after the block is gone.
  struct Call {
    std::string pdfName;
    std::uint32_t blockIndex;
    std::uint32_t blockCount;
    std::string vorlage;
    bool severalBlocks;
    bool preview;
    bool datenartFlag;
  };

  int createPdf(plugin2::iface::IDeliveryInput& delivery, plugin2::iface::IPrintDaten& block,
                print2::ObjectFactory&, const InfoList&, const std::string& vorlage, bool severalBlocks,
                std::vector<char>* buffer, bool datenartFlag) override {
    // Noted before answer runs, so a call that then throws is counted as well.
    calls.push_back({block.getPdfName(), block.getBlockIndex(), block.getBlockCount(), vorlage, severalBlocks,
                     delivery.getParameters()->isPreview(), datenartFlag});
    // The buffer is optional; when there is one, a few bytes are appended in place of a PDF.
    if (buffer) buffer->insert(buffer->end(), {'P', 'D', 'F'});
    return answer ? answer(block) : 0;
  }

  // Decides the result for each block by returning a code or throwing. Left empty, every print
  // succeeds with 0.
  std::function<int(const plugin2::iface::IPrintDaten&)> answer;
  std::vector<Call> calls;
};

class PrintedDelivery {
 public:
  // The members are complete by now, so the list made for blocks_ can be handed over. From then on
  // the delivery owns it and blocks_ only serves to add to it.
  PrintedDelivery() { delivery.setNutzdaten(blocks_); }

  // The list owns the new block; the reference is for filling it before the print.
  OVRDaten& addBlock(const std::string& ticket) {
    blocks_->add(std::make_unique<OVRDaten>());
    OVRDaten& block = blocks_->at(blocks_->size() - 1);
    block.setNutzdatenTicket(ticket);
    return block;
  }
  // Takes the engine separately, so that a test can print the same delivery with a real one.
  PrintJob job(print2::IPrintEngine& with) {
    return {.host = &host,
            .delivery = delivery,
            .parameters = parameters,
            .engine = with,
            .validator = validator,
            .info = info,
            .vorlage = vorlage};
  }
  PrintJob job() { return job(engine); }

  host::DeliveryInput delivery{""};
  // Must stay above host, which is initialised from it. Tests change settings through this pointer
  // after the host has been made.
  const std::shared_ptr<host::Settings> settings = std::make_shared<host::Settings>();
  const host::HostHandle host{settings};
  host::PrintParameters parameters;
  FakeEngine engine;
  SampleValidator validator;
  InfoList info;
  Druckvorlage vorlage;
  CapturedLog log;

 private:
  OVRNutzdatenListe* blocks_ = new OVRNutzdatenListe;  // belongs to the delivery
};

}  // namespace zolt::ovr2
