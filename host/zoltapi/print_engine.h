// What the host gives a plug-in to print with.
#pragma once

#include <string>
#include <utility>
#include <vector>

#include "host/zoltapi/export.h"

namespace zolt::plugin2::iface {
class IDeliveryInput;
class IPrintDaten;
}  // namespace zolt::plugin2::iface

namespace zolt::print2 {

class ObjectFactory;

// Tax-office knowledge in the form in which it is printed. All operations answer 0 when they set their
// result.
class ZOLT_API IPrintParameters {
 public:
  virtual ~IPrintParameters();
  // From the nationwide form of 13 digits to the form of its Land; for the head of a page and for a field.
  virtual int formatSteuernummer(const std::string& steuernummer, std::string& text) = 0;
  virtual int convertSteuernummer(const std::string& steuernummer, std::string& text) = 0;
  virtual int convertToBescheidEWAz(const std::string& ewAz, std::string& text) = 0;
  // `finanzamt`: its number of four digits. `name2` continues a long name. The other texts are reserved, and
  // the flag is always false.
  virtual int getFinanzamtDaten(const std::string& finanzamt, std::string& name, std::string& name2,
                                std::string& text3, std::string& text4, std::string& text5,
                                bool reserved) = 0;
};

class ZOLT_API IPrintEngine {
 public:
  virtual ~IPrintEngine();
  // Lays one block out by the template `vorlage` (XML). Classes that the template names come from `factory`.
  // With a `buffer` the PDF is appended to it, otherwise it is written under the name that the view gives.
  // 0 when the PDF was made, otherwise a result code. Exceptions of the template's classes pass through.
  virtual int createPdf(plugin2::iface::IDeliveryInput& delivery, plugin2::iface::IPrintDaten& block,
                        ObjectFactory& factory,
                        const std::vector<std::pair<std::string, std::string>>& processingInfo,
                        const std::string& vorlage, bool severalBlocks, std::vector<char>* buffer,
                        bool datenartFlag) = 0;
};

}  // namespace zolt::print2
