// One delivery on its way through the plug-in: the transfer XML, what was read from it, and what the caller
// wants done.
//
// All objects belong to the host and are used by one thread at a time.
#pragma once

#include <cstddef>
#include <string>

#include "host/zoltapi/export.h"

namespace zolt::plugin2::iface {

class INutzdaten;

class ZOLT_API ITransferHeader {
 public:
  virtual ~ITransferHeader();
  virtual std::string getVersion() const = 0;   // "11" or "12"
  virtual std::string getDatenArt() const = 0;  // without version: "AenderungAdresse"
  virtual std::string getHerstellerId() const = 0;
  virtual std::string getTestmerker() const = 0;  // "", "0" and "000000000" mark a real case
  virtual std::string getHashcode() const = 0;
  virtual std::string getVersandart() const = 0;
  virtual bool isSigniert() const = 0;
  virtual std::string getUebermittlungszeitpunkt() const = 0;  // 14 digits, "20240131235959", or empty
  virtual void setEmpfaenger(const std::string& empfaenger) = 0;
  virtual void setEmpfaengerId(const std::string& id) = 0;
};

class ZOLT_API IDeliveryParameters {
 public:
  virtual ~IDeliveryParameters();
  virtual const ITransferHeader* getTransferHeaderConst() const = 0;
  virtual ITransferHeader* getTransferHeader() = 0;
  virtual std::string getDatenart() const = 0;  // with version: "AenderungAdresse_20"

  // Path of the PDF; with several blocks each PDF's path is derived from it. Valid as long as the parameters.
  virtual const std::string& getPdfName() const = 0;
  virtual bool isPdfByTicket() const = 0;  // each PDF is named by its block's ticket instead
  virtual bool isPrintRequested() const = 0;
  virtual bool isPreview() const = 0;
  virtual void setPreview(bool preview) = 0;
  virtual std::string getFusstext() const = 0;

  // Which rules are wanted: errors only (false, any), hints only (true, false), both (true, true).
  virtual bool isHintCheckRequested() const = 0;
  virtual bool isValidationRequested() const = 0;
  virtual bool isTestCase() const = 0;
  // Rules on release dates are left out on request, but only for a privileged producer where one is required.
  virtual bool isReleaseDateCheckOffRequested() const = 0;
  virtual bool requiresPrivilegedProducer() const = 0;
};

class ZOLT_API IDeliveryInput {
 public:
  virtual ~IDeliveryInput();
  // UTF-8. Lives, unchanged, as long as the input: the DatenTeil points into it.
  virtual const std::string& getTransferXml() const = 0;
  // What stands between the tags of the DatenTeil; null and 0 before the delivery was read.
  virtual void setDatenTeil(const char* begin, std::size_t length) = 0;
  virtual void getDatenTeil(const char*& begin, std::size_t& length) const = 0;
  // The input owns the Nutzdaten and deletes those that it held before.
  virtual void setNutzdaten(INutzdaten* nutzdaten) = 0;
  virtual INutzdaten* getNutzdaten() const = 0;  // null before the delivery was read
  virtual IDeliveryParameters* getParameters() = 0;
  // The DatenTeil with each block's PDF. Its elements have no prefix: where it is inserted, the namespace of
  // the envelope must be the default one. Also called after a failure, with the blocks before it: the result
  // code of the operation tells.
  virtual void setEmbeddedDatenTeil(const std::string& datenTeil) = 0;
};

}  // namespace zolt::plugin2::iface
