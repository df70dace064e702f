// Encodings of XML texts: the check of the declared one, and the way to and from the parser's UTF-16.
#pragma once

#include <cstdint>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>

namespace zolt::util::xml {

class WrongEncodingException : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

// Compares the encoding that an XML declaration names with the one that is expected, if any.
class XmlEncodingHandler {
 public:
  explicit XmlEncodingHandler(std::string_view expectedEncoding) : expectedEncoding_(expectedEncoding) {}

  // To be called with the declaration's encoding, which may be empty. Throws WrongEncodingException when the
  // names differ by more than their case and blanks around them.
  void XMLDecl(std::string_view encoding);

  bool isEncodingDeclared() const { return encodingDeclared_; }
  // "UTF-8" as long as nothing was compared.
  const std::string& getDeclaredEncoding() const { return declaredEncoding_; }

 private:
  std::string expectedEncoding_;
  std::string declaredEncoding_ = "UTF-8";
  bool encodingDeclared_ = false;
};

// Converts texts of one encoding. For one thread.
class XmlTranscoder;
// Null for an encoding that the parser does not know. Throws std::bad_alloc when memory runs out.
std::shared_ptr<XmlTranscoder> makeTranscoder(const std::string& encoding);

// What becomes of a text that the encoding cannot hold.
enum class TranscodingFailure : std::uint32_t {
  kSubstitute,  // a question mark for every UTF-16 unit outside ASCII
  kThrow,       // std::runtime_error
  kEmpty,
};
std::string transcodeToString(std::u16string_view text, XmlTranscoder& transcoder,
                              TranscodingFailure failure = TranscodingFailure::kSubstitute);
std::u16string toXMLCh(std::string_view text, XmlTranscoder& transcoder);

// UTF-8 of what the parser hands over. Fails only for want of memory: the parser cuts long messages, also
// within a character, and half of one becomes a question mark.
std::string toUtf8(std::u16string_view text);

}  // namespace zolt::util::xml
