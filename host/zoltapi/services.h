// The services that a plug-in offers for each Datenart, and implements.
//
// A service owns the handle that it was created with. It is used by one thread at a time; different services
// run in parallel. Operations may throw: whoever calls into a plug-in catches.
#pragma once

#include <cstdint>
#include <string>

#include "host/zoltapi/export.h"

namespace zolt::print2 {
class IPrintEngine;
class IPrintParameters;
}  // namespace zolt::print2

namespace zolt::plugin2::iface {

class IDeliveryInput;
class IHostHandle;
class IProcessContext;
class IResultList;

// Reads a delivery, then checks or prints what was read. Result codes: 0 without findings, 610001003 with
// hints, 610001002 with errors, anything else when the work was given up. util/return_codes.h names them all.
// The reason for giving up is in the log (log_output.h), whose sink is called on the thread that does the
// work.
//
// A host gives up by an exception from the ProgressCallback of its handle (service_environment.h). It ends
// readData, process and printEmbedded, and reaches their caller. What a print engine throws, also from a
// callback of its own, becomes a log line and a result code.
class ZOLT_API IOstralDataProcessingService {
 public:
  virtual ~IOstralDataProcessingService();
  virtual int readData(IDeliveryInput* delivery) = 0;
  virtual int reservedOperation() = 0;  // not supported: always 610001863
  virtual int printEmbedded(IDeliveryInput* delivery, print2::IPrintParameters* parameters,
                            print2::IPrintEngine* engine) = 0;
  virtual int process(IDeliveryInput* delivery, IProcessContext* context, IResultList* results) = 0;
  virtual int print(IDeliveryInput* delivery, print2::IPrintParameters* parameters,
                    print2::IPrintEngine* engine) = 0;
  virtual IHostHandle* getHostHandle() = 0;
  virtual const IHostHandle* getHostHandleConst() const = 0;
};

// What may be done with a Datenart: "allowPrinting", "maxInputSize" and the like.
class ZOLT_API IProcessingInfoService {
 public:
  virtual ~IProcessingInfoService();
  // False, and `value` unchanged, for an unknown key.
  virtual bool getValue(const std::string& key, std::string& value) const = 0;
  // Adds a key; a known one keeps its value.
  virtual void setValue(const std::string& key, const std::string& value) = 0;
  virtual IHostHandle* getHostHandle() = 0;
  virtual const IHostHandle* getHostHandleConst() const = 0;
};

// The XML schemas of a Datenart. Operations that answer false leave their arguments unchanged.
class ZOLT_API ISchemaResolverService {
 public:
  virtual ~ISchemaResolverService();
  virtual bool getNutzdatenschemaBasisVersion(std::string& uri) const = 0;
  virtual bool getBasisschemaVersion(std::string& uri) const = 0;
  // `data`: the schema as a zlib stream, which stays the plug-in's.
  virtual bool resolveSchema(const std::string& uri, const unsigned char*& data, std::uint64_t& inflatedSize,
                             std::uint64_t& compressedSize) const = 0;
  virtual std::string getSchemaVersion() const = 0;  // "NN" when it cannot be told
  virtual std::string reservedText() const = 0;      // always empty
  virtual IHostHandle* getHostHandle() = 0;
  virtual const IHostHandle* getHostHandleConst() const = 0;
};

// Schemas depend on the version of the transfer header: 11 unless set.
class ZOLT_API ISchemaResolverServiceTh12 : public ISchemaResolverService {
 public:
  ~ISchemaResolverServiceTh12() override;
  virtual void setThVersion(std::uint32_t version) = 0;
  virtual std::uint32_t getThVersion() const = 0;
};

class ZOLT_API ISelectListService {
 public:
  virtual ~ISelectListService();
  // Appends an XML document to `xml`, which comes empty. An empty `feld` stands for all fields.
  // 0, 610001008 when there is nothing to list, or 610001032.
  virtual int getSelectList(const std::string& feld, std::string& xml) = 0;
  virtual IHostHandle* getHostHandle() = 0;
  virtual const IHostHandle* getHostHandleConst() const = 0;
};

}  // namespace zolt::plugin2::iface
