// The host's side of a delivery: plain values to fill in before the plug-in sees them.
//
//   DeliveryParameters parameters;
//   parameters.header.datenArt = "AenderungAdresse";
//   parameters.header.testmerker = "700000004";  // as in the XML; without it, a test counts as a real case
//   parameters.datenart = "AenderungAdresse_20";
//   DeliveryInput delivery(transferXml, parameters);
#pragma once

#include <cstddef>
#include <memory>
#include <string>

#include "host/zoltapi/delivery.h"
#include "host/zoltapi/nutzdaten.h"

namespace zolt::host {

struct ZOLT_API TransferHeader final : plugin2::iface::ITransferHeader {
  std::string version = "11";
  std::string datenArt;  // without version
  std::string herstellerId;
  std::string testmerker;
  std::string hashcode;
  std::string versandart;
  std::string uebermittlungszeitpunkt;  // 14 digits or empty
  bool signiert = false;
  std::string empfaenger;  // both filled by the plug-in's check
  std::string empfaengerId;

  bool isTestfall() const;  // by the testmerker

  std::string getVersion() const override { return version; }
  std::string getDatenArt() const override { return datenArt; }
  std::string getHerstellerId() const override { return herstellerId; }
  std::string getTestmerker() const override { return testmerker; }
  std::string getHashcode() const override { return hashcode; }
  std::string getVersandart() const override { return versandart; }
  bool isSigniert() const override { return signiert; }
  std::string getUebermittlungszeitpunkt() const override { return uebermittlungszeitpunkt; }
  void setEmpfaenger(const std::string& text) override { empfaenger = text; }
  void setEmpfaengerId(const std::string& id) override { empfaengerId = id; }
};

enum class WantedRules { kErrors, kHints, kAll };

struct ZOLT_API DeliveryParameters final : plugin2::iface::IDeliveryParameters {
  TransferHeader header;
  std::string datenart;  // with version
  WantedRules rules = WantedRules::kAll;
  bool testCase = false;  // a test case even without a testmerker
  bool releaseDateCheckOff = false;
  bool privilegedProducerRequired = false;
  std::string file;  // that holds the delivery, if any: its PDFs are for nobody who may not read it
  std::string pdfName;
  bool pdfByTicket = false;
  bool printRequested = false;
  bool preview = false;
  std::string fusstext;

  const plugin2::iface::ITransferHeader* getTransferHeaderConst() const override { return &header; }
  plugin2::iface::ITransferHeader* getTransferHeader() override { return &header; }
  std::string getDatenart() const override { return datenart; }
  const std::string& getPdfName() const override { return pdfName; }
  bool isPdfByTicket() const override { return pdfByTicket; }
  bool isPrintRequested() const override { return printRequested; }
  bool isPreview() const override { return preview; }
  void setPreview(bool wanted) override { preview = wanted; }
  std::string getFusstext() const override { return fusstext; }
  bool isHintCheckRequested() const override { return rules != WantedRules::kErrors; }
  bool isValidationRequested() const override { return rules != WantedRules::kHints; }
  bool isTestCase() const override { return testCase || header.isTestfall(); }
  bool isReleaseDateCheckOffRequested() const override { return releaseDateCheckOff; }
  bool requiresPrivilegedProducer() const override { return privilegedProducerRequired; }
};

// Holds objects of the plug-in once it was read: destroy it before the plug-in is unloaded.
class ZOLT_API DeliveryInput final : public plugin2::iface::IDeliveryInput {
 public:
  explicit DeliveryInput(std::string transferXml, DeliveryParameters parameters = {});
  ~DeliveryInput() override;

  const std::string& getTransferXml() const override { return transferXml_; }
  void setDatenTeil(const char* begin, std::size_t length) override;
  void getDatenTeil(const char*& begin, std::size_t& length) const override;
  void setNutzdaten(plugin2::iface::INutzdaten* nutzdaten) override { nutzdaten_.reset(nutzdaten); }
  plugin2::iface::INutzdaten* getNutzdaten() const override { return nutzdaten_.get(); }
  DeliveryParameters* getParameters() override { return &parameters_; }
  void setEmbeddedDatenTeil(const std::string& datenTeil) override { embeddedDatenTeil_ = datenTeil; }
  // What printEmbedded made; incomplete unless it answered 0.
  const std::string& getEmbeddedDatenTeil() const { return embeddedDatenTeil_; }

 private:
  const std::string transferXml_;
  DeliveryParameters parameters_;
  const char* datenTeil_ = nullptr;
  std::size_t datenTeilLength_ = 0;
  std::unique_ptr<plugin2::iface::INutzdaten> nutzdaten_;
  std::string embeddedDatenTeil_;
};

}  // namespace zolt::host
