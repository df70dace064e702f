// Reads values out of an XML text in one pass, without building a document tree.
//
// Works with the Xerces-C parser, whose platform the hosting process has initialised. Elements and attributes
// are found by their local names. Documents that declare entities or attribute lists are refused: values are
// slices of the source, and what a declaration supplies stands elsewhere or nowhere. So are documents in XML
// 1.1, with more than 300 elements within each other, with an element that declares more than 100 namespaces,
// with more than 1000 namespaces at one place, or with a document type of more than 64 KB.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "util/xml/result_set.h"
#include "util/xml/transform.h"

namespace zolt::util::xml {

// One parse that several readings advance, each from where the one before stopped, over the same source. For
// one reading at a time; of no use after a reading that failed.
struct XmlReaderContext;
std::shared_ptr<XmlReaderContext> newXmlReaderContext();

struct XmlReadOptions {
  // A declaration that names another encoding is an error. Empty: the parser finds out by itself.
  std::string_view expectedEncoding = {};
  // Stop at the start of the first element with this path; its attributes are not read. Empty: read on.
  std::string_view stopPath = {};
  XmlReaderContext* context = nullptr;
};

// Runs the queries below `root`. The source must outlive the result. A source that cannot be read to its end
// is reported there, with a German message; a path with an index that is no number throws
// boost::bad_lexical_cast. Once every query has found its maximum, the rest of the source is not looked at.
//
//   const auto found = readXmlResultSet(xml, root, {.expectedEncoding = "UTF-8"});
XmlResultSet readXmlResultSet(std::string_view source, const XmlQuery& root,
                              const XmlReadOptions& options = {});

// Also appends a copy of the source to `output`, in which the content of the registered elements is replaced.
// With a context, a reading that stops leaves the rest of the copy to the next one.
XmlResultSet readXmlWithTransformations(std::string_view source, const XmlQuery& root,
                                        TransformationRegistry& registry, std::string& output,
                                        const XmlReadOptions& options = {});

// The first value that the path selects, as text or as written; empty without one. Throw std::runtime_error
// for a document that is not well-formed, unless the value stands before the error.
std::string readXmlString(std::string_view source, std::string_view xpath);
std::string readXmlRaw(std::string_view source, std::string_view xpath);

// The source with the content of every selected element replaced. Throws std::runtime_error for a document
// that is not well-formed.
std::string transformXml(std::string_view source, std::string_view xpath, std::string_view replacement);

}  // namespace zolt::util::xml
