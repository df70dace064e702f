// What the XML parser alone needs for a payload: the measure for reading and checking it.
#pragma once

#include <benchmark/benchmark.h>

#include <memory>
#include <string_view>
#include <xercesc/framework/MemBufInputSource.hpp>
#include <xercesc/sax2/DefaultHandler.hpp>
#include <xercesc/sax2/SAX2XMLReader.hpp>
#include <xercesc/sax2/XMLReaderFactory.hpp>
#include <xercesc/util/PlatformUtils.hpp>

namespace ostralrules_54_0 {

// One object serves the whole program, since the variable is inline, however many files include
// the header. It is built before main and destroyed after it, so Xerces is ready for each reader
// that parseOnly creates.
inline const struct Xerces {
  Xerces() { xercesc::XMLPlatformUtils::Initialize(); }
  ~Xerces() { xercesc::XMLPlatformUtils::Terminate(); }
} xerces;

// The reader is created anew in each iteration, so its construction and destruction count as part
// of the measured cost.
inline void parseOnly(benchmark::State& state, std::string_view xml) {
  xercesc::MemBufInputSource source(reinterpret_cast<const XMLByte*>(xml.data()), xml.size(), "xml");
  // Lets the parser read straight from the caller's buffer instead of a copy, so xml must stay
  // alive until the loop ends.
  source.setCopyBufToStream(false);
  for (auto _ : state) {
    xercesc::DefaultHandler handler;
    const std::unique_ptr<xercesc::SAX2XMLReader> parser(xercesc::XMLReaderFactory::createXMLReader());
    parser->setContentHandler(&handler);
    parser->parse(source);
  }
}

}  // namespace ostralrules_54_0
