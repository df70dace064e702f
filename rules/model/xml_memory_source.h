// Feeds the XML parser from memory and turns its texts into ours. For sources only: it brings in Xerces.
#pragma once

#include <cstddef>
#include <memory>
#include <string>
#include <string_view>
#include <vector>
#include <xercesc/framework/MemBufInputSource.hpp>
#include <xercesc/framework/MemoryManager.hpp>
#include <xercesc/sax/InputSource.hpp>
#include <xercesc/util/BinInputStream.hpp>
#include <xercesc/util/BinMemInputStream.hpp>
#include <xercesc/util/PlatformUtils.hpp>
#include <xercesc/util/TransService.hpp>

namespace ostralrules_54_0 {

// Several pieces of text that the parser sees as one document. The pieces are read in place: they must stay
// alive and unchanged until parsing ends.
class MemBufSequenceInputSource final : public xercesc::InputSource {
 public:
  explicit MemBufSequenceInputSource(const char* systemId = "");
  ~MemBufSequenceInputSource() override;

  void addBuffer(std::string_view bytes);
  void setEncoding(const XMLCh* encoding) override;      // of all pieces, those added later included
  xercesc::BinInputStream* makeStream() const override;  // the parser's, which deletes it

 private:
  std::vector<std::unique_ptr<xercesc::MemBufInputSource>> parts_;
};

// The bytes of its parts, one after the other.
class BinMemSequenceInputStream final : public xercesc::BinInputStream {
 public:
  explicit BinMemSequenceInputStream(std::vector<std::unique_ptr<xercesc::BinMemInputStream>> parts);
  ~BinMemSequenceInputStream() override;

  XMLFilePos curPos() const override { return position_; }
  // May be served from several parts at once; 0 only at the end.
  XMLSize_t readBytes(XMLByte* toFill, XMLSize_t maxToRead) override;
  const XMLCh* getContentType() const override { return nullptr; }

 private:
  std::vector<std::unique_ptr<xercesc::BinMemInputStream>> parts_;
  XMLFilePos total_ = 0;
  XMLFilePos position_ = 0;
  std::size_t part_ = 0;
};

// What a parser needs for one parse on one thread. For a usual payload this is one piece, freed as a whole;
// what exceeds it comes from the heap. Parsers, and exceptions that they throw, must not outlive it.
class ParserMemory final : public xercesc::MemoryManager {
 public:
  void* allocate(XMLSize_t size) override;
  void deallocate(void* memory) override;
  xercesc::MemoryManager* getExceptionMemoryManager() override { return &heap_; }

 private:
  static constexpr std::size_t kSize = 512 * 1024;  // the buffers of a parser alone take some 200 KB

  xercesc::MemoryManager& heap_ = *xercesc::XMLPlatformUtils::fgMemoryManager;
  const std::unique_ptr<std::byte[]> piece_ = std::make_unique_for_overwrite<std::byte[]>(kSize);
  std::size_t used_ = 0;
};

// For one parse on one thread.
class UniversalStringTranscoder {
 public:
  // Throws std::runtime_error when Xerces has no transcoder for UTF-8.
  UniversalStringTranscoder();
  ~UniversalStringTranscoder();

  std::string toUtf8(const XMLCh* text) const;  // null counts as empty
  // Ends at the first NUL. Throws for a text that is not UTF-8.
  std::basic_string<XMLCh> fromUtf8(std::string_view text) const;
  // Throws for a text that ends within a surrogate pair or holds half of one: a parser may cut a text there,
  // so its pieces must be joined first.
  void appendUtf8(std::string& text, std::basic_string_view<XMLCh> units) const;

 private:
  std::unique_ptr<xercesc::XMLTranscoder> transcoder_;
};

}  // namespace ostralrules_54_0
