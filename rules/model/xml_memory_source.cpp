/*
 * Supplies Xerces with input, memory and text conversion. Buffers added to the source become one
 * stream each in makeStream(), and the sequence stream reads these in the order of adding. The
 * memory manager hands out one block front to back and then turns to the heap.
 * XMLPlatformUtils::Initialize() must have run first, since the memory manager and the transcoding
 * service come from there.
 */
#include "rules/model/xml_memory_source.h"

#include <algorithm>
#include <functional>
#include <stdexcept>
#include <utility>
#include <xercesc/util/OutOfMemoryException.hpp>
#include <xercesc/util/PlatformUtils.hpp>

namespace ostralrules_54_0 {

using namespace xercesc;

MemBufSequenceInputSource::MemBufSequenceInputSource(const char* systemId) : InputSource(systemId) {}
MemBufSequenceInputSource::~MemBufSequenceInputSource() = default;

void MemBufSequenceInputSource::addBuffer(std::string_view bytes) {
  auto part = std::make_unique<MemBufInputSource>(reinterpret_cast<const XMLByte*>(bytes.data()),
                                                  bytes.size(), getSystemId());
  // By default Xerces would copy the whole buffer for each stream.
  part->setCopyBufToStream(false);
  part->setEncoding(getEncoding());
  parts_.push_back(std::move(part));
}

void MemBufSequenceInputSource::setEncoding(const XMLCh* encoding) {
  InputSource::setEncoding(encoding);
  for (const auto& part : parts_) part->setEncoding(encoding);
}

BinInputStream* MemBufSequenceInputSource::makeStream() const {
  std::vector<std::unique_ptr<BinMemInputStream>> streams;
  // The declared result is only a BinInputStream, but a MemBufInputSource creates a
  // BinMemInputStream, whose getSize() is needed later.
  for (const auto& part : parts_) streams.emplace_back(static_cast<BinMemInputStream*>(part->makeStream()));
  return new (getMemoryManager()) BinMemSequenceInputStream(std::move(streams));
}

BinMemSequenceInputStream::BinMemSequenceInputStream(std::vector<std::unique_ptr<BinMemInputStream>> parts)
    : parts_(std::move(parts)) {
  for (const auto& part : parts_) total_ += part->getSize();
}

BinMemSequenceInputStream::~BinMemSequenceInputStream() = default;

XMLSize_t BinMemSequenceInputStream::readBytes(XMLByte* toFill, XMLSize_t maxToRead) {
  // Limiting the count to what is left keeps part_ from running past the last part. With parts of
  // 3 and 5 bytes, a request for 4 takes 3 from the first, moves on and takes 1 from the second.
  // An empty part delivers nothing and is skipped.
  const XMLSize_t count = std::min<XMLFilePos>(total_ - position_, maxToRead);
  for (XMLSize_t done = 0; done < count;) {
    BinMemInputStream& part = *parts_[part_];
    done += part.readBytes(toFill + done, count - done);
    if (part.curPos() == part.getSize()) ++part_;
  }
  position_ += count;
  return count;
}

void* ParserMemory::allocate(XMLSize_t size) {
  // An exact fit goes to the heap too. Otherwise a request for 0 bytes on a full piece would get
  // the address just behind it, which deallocate() would take for heap memory.
  if (size >= kSize - used_) return heap_.allocate(size);
  void* const memory = &piece_[used_];
  constexpr std::size_t alignment = alignof(std::max_align_t);
  // Rounds up so that the next block is aligned for every standard type: with an alignment of 16,
  // 20 bytes from offset 0 move used_ to 32.
  used_ = std::min(kSize, (used_ + size + alignment - 1) / alignment * alignment);
  return memory;
}

void ParserMemory::deallocate(void* memory) {
  // std::less orders even pointers into unrelated blocks, for which the built-in comparison
  // guarantees no order.
  const std::less<const void*> isBefore;
  const bool isInPiece = !isBefore(memory, piece_.get()) && isBefore(memory, piece_.get() + kSize);
  // Blocks within the piece are not given back one by one; used_ never goes down.
  if (!isInPiece) heap_.deallocate(memory);
}

UniversalStringTranscoder::UniversalStringTranscoder() {
  XMLTransService::Codes result = XMLTransService::Ok;
  try {
    transcoder_.reset(XMLPlatformUtils::fgTransService->makeNewTranscoderFor("UTF-8", result, 4096));
  } catch (const OutOfMemoryException&) {
    throw std::runtime_error("Could not create transcoder: Out of memory");
  }
  if (!transcoder_ || result != XMLTransService::Ok) {
    throw std::runtime_error("Could not create UTF-8-std::string transcoder.");
  }
}

UniversalStringTranscoder::~UniversalStringTranscoder() = default;

std::string UniversalStringTranscoder::toUtf8(const XMLCh* text) const {
  std::string utf8;
  if (text) appendUtf8(utf8, text);
  return utf8;
}

std::basic_string<XMLCh> UniversalStringTranscoder::fromUtf8(std::string_view text) const {
  text = text.substr(0, text.find('\0'));
  // One unit per byte is enough: one to three bytes become one unit, four bytes become two.
  std::basic_string<XMLCh> units(text.size(), 0);
  std::vector<unsigned char> sizes(text.size());
  XMLSize_t eaten = 0;
  const XMLSize_t written =
      transcoder_->transcodeFrom(reinterpret_cast<const XMLByte*>(text.data()), text.size(), units.data(),
                                 units.size(), eaten, sizes.data());
  // The transcoder stops before an incomplete last character, so unread bytes reveal it.
  if (eaten < text.size()) throw std::runtime_error("Text ends within a character.");
  units.resize(written);
  return units;
}

namespace {

// Xerces joins half a pair with whatever follows it, or leaves it out.
void requireWholePairs(std::basic_string_view<XMLCh> units) {
  const auto isHigh = [](XMLCh unit) { return (unit & 0xFC00) == 0xD800; };
  const auto isLow = [](XMLCh unit) { return (unit & 0xFC00) == 0xDC00; };
  for (std::size_t i = 0; i < units.size(); ++i) {
    const bool pair = isHigh(units[i]) && i + 1 < units.size() && isLow(units[i + 1]);
    if (!pair && (isHigh(units[i]) || isLow(units[i]))) {
      throw std::runtime_error("Text contains half a surrogate pair.");
    }
    // Skips the low half, which would otherwise be reported as single in the next round.
    if (pair) ++i;
  }
}

}  // namespace

// Leading ASCII is copied directly and only the rest goes through the transcoder: of "abä", two
// units are copied and one is transcoded.
void UniversalStringTranscoder::appendUtf8(std::string& text, std::basic_string_view<XMLCh> units) const {
  const auto other = std::find_if(units.begin(), units.end(), [](XMLCh unit) { return unit >= 0x80; });
  const std::size_t ascii = other - units.begin();
  std::size_t size = text.size();
  text.resize(size + ascii);
  std::transform(units.begin(), other, text.begin() + size,
                 [](XMLCh unit) { return static_cast<char>(unit); });
  units.remove_prefix(ascii);
  if (units.empty()) return;

  requireWholePairs(units);
  size = text.size();
  // A single unit needs at most three bytes and a pair four, so this always suffices; the surplus
  // is cut off at the end.
  const std::size_t longest = 3 * units.size();
  text.resize(size + longest);
  XMLSize_t eaten = 0;
  const XMLSize_t written =
      transcoder_->transcodeTo(units.data(), units.size(), reinterpret_cast<XMLByte*>(text.data() + size),
                               longest, eaten, XMLTranscoder::UnRep_Throw);
  text.resize(size + written);
}

}  // namespace ostralrules_54_0
