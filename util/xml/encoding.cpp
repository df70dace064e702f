/*
 * Checks the encoding that an XML declaration names, and converts text between UTF-16 and byte
 * encodings with Xerces transcoders. makeTranscoder answers an unknown name with null, so its
 * result has to be tested before it goes by reference to transcodeToString or toXMLCh. A
 * conversion that fails with an XMLException ends in std::runtime_error or, on the way to bytes,
 * in the replacement that the caller chose. toUtf8 needs no transcoder.
 */
#include "util/xml/encoding.h"

#include <algorithm>
#include <cstring>
#include <new>
#include <utility>
#include <xercesc/util/OutOfMemoryException.hpp>
#include <xercesc/util/PlatformUtils.hpp>
#include <xercesc/util/TransService.hpp>
#include <xercesc/util/XMLException.hpp>

#include "util/characters.h"
#include "util/platform.h"
#include "util/text.h"

namespace zolt::util::xml {

namespace {

// How many characters a transcoder converts at once.
constexpr XMLSize_t kBlockSize = 4096;

// Goes by UTF-16 units, not characters: "ä" gives one question mark, a character beyond U+FFFF
// gives two, one for each surrogate.
std::string substitute(std::u16string_view text) {
  std::string result;
  for (const char16_t unit : text) result += unit < 0x80 ? static_cast<char>(unit) : '?';
  return result;
}

[[noreturn]] void throwTranscodingError(const xercesc::XMLException& error, XmlTranscoder& transcoder) {
  // The message is converted with kEmpty on purpose. With kThrow, a message that the transcoder
  // cannot hold would lead back into this function without end.
  throw std::runtime_error("Fehler beim Transkodieren von Unicode: \"" +
                           transcodeToString(error.getMessage(), transcoder, TranscodingFailure::kEmpty) +
                           "\" Fehlercode: " + std::to_string(error.getCode()));
}

}  // namespace

void XmlEncodingHandler::XMLDecl(std::string_view encoding) {
  // Returns before the flag is set, so a declaration without an encoding counts as none declared.
  if (encoding.empty()) return;
  encodingDeclared_ = true;
  if (expectedEncoding_.empty()) return;
  declaredEncoding_ = encoding;
  if (compareIgnoreCase(trimCharacterSet(declaredEncoding_), trimCharacterSet(expectedEncoding_)) != 0) {
    throw WrongEncodingException("Falsches Encoding der XML-Daten: \"" + declaredEncoding_ +
                                 "\". Erwartetes Encoding ist \"" + expectedEncoding_ + "\"");
  }
}

class XmlTranscoder {
 public:
  explicit XmlTranscoder(std::unique_ptr<xercesc::XMLTranscoder> parserTranscoder)
      : transcoder_(std::move(parserTranscoder)) {}
  // Lets the wrapper stand wherever Xerces wants a raw pointer. Ownership stays with transcoder_.
  operator xercesc::XMLTranscoder*() const { return transcoder_.get(); }

 private:
  std::unique_ptr<xercesc::XMLTranscoder> transcoder_;
};

std::shared_ptr<XmlTranscoder> makeTranscoder(const std::string& encoding) {
  // No name has other characters than those of ASCII, and ICU writes them past the end of a buffer.
  if (std::ranges::any_of(encoding, [](char c) { return static_cast<unsigned char>(c) >= 0x80; }))
    return nullptr;
  try {
    xercesc::XMLTransService::Codes code = xercesc::XMLTransService::Ok;
    std::unique_ptr<xercesc::XMLTranscoder> transcoder(
        xercesc::XMLPlatformUtils::fgTransService->makeNewTranscoderFor(encoding.c_str(), code, kBlockSize));
    if (!transcoder || code != xercesc::XMLTransService::Ok) return nullptr;
    return std::make_shared<XmlTranscoder>(std::move(transcoder));
  } catch (const xercesc::OutOfMemoryException&) {
    throw std::bad_alloc();
  }
}

std::string transcodeToString(std::u16string_view text, XmlTranscoder& transcoder,
                              TranscodingFailure failure) {
  if (text.empty()) return "";
  try {
    const xercesc::TranscodeToStr converted(text.data(), text.size(), transcoder);
    return reinterpret_cast<const char*>(converted.str());
  } catch (const xercesc::OutOfMemoryException&) {
    // Needs a handler of its own because OutOfMemoryException does not derive from XMLException.
    // The text is empty here under kThrow too.
    return "";
  } catch (const xercesc::XMLException& error) {
    if (failure == TranscodingFailure::kThrow) throwTranscodingError(error, transcoder);
    return failure == TranscodingFailure::kSubstitute ? substitute(text) : "";
  }
}

std::u16string toXMLCh(std::string_view text, XmlTranscoder& transcoder) {
  if (text.empty()) return u"";
  try {
    const xercesc::TranscodeFromStr converted(reinterpret_cast<const XMLByte*>(text.data()), text.size(),
                                              transcoder);
    // Passing the length keeps a zero character within the text from cutting it short.
    return {converted.str(), converted.length()};
  } catch (const xercesc::XMLException& error) {
    throwTranscodingError(error, transcoder);
  }
}

std::string toUtf8(std::u16string_view text) {
  const bool ascii = std::ranges::all_of(text, [](char16_t unit) { return unit < 0x80; });
  // Units below 0x80 have the same value as one byte of UTF-8, so copying them is enough. An empty
  // text goes this way too.
  return ascii ? std::string(text.begin(), text.end())
               : platform::fromWide(text, platform::CodePage::kUtf8, '?').text;
}

}  // namespace zolt::util::xml
