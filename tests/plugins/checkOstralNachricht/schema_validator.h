// Validates XML documents with schemas that are known by "zolt://" URIs, as a host does.
#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>
#include <xercesc/framework/MemBufInputSource.hpp>
#include <xercesc/parsers/XercesDOMParser.hpp>
#include <xercesc/sax/ErrorHandler.hpp>
#include <xercesc/sax/SAXParseException.hpp>
#include <xercesc/util/XMLEntityResolver.hpp>
#include <xercesc/util/XMLResourceIdentifier.hpp>
#include <xercesc/validators/common/Grammar.hpp>

#include "rules/model/xml_memory_source.h"

// The constructor loads the start schema and, through resolveEntity, the schemas it refers to, and
// keeps them in the parser. After that validate can be called for one document after another, and
// each call returns the messages of its own document.
class SchemaValidator final : xercesc::ErrorHandler, xercesc::XMLEntityResolver {
 public:
  // Answers the text of a schema, or nothing for an unknown URI.
  using Resolve = std::function<std::optional<std::string>(const std::string& uri)>;

  // `start`: the schema of the outermost element.
  SchemaValidator(Resolve resolve, const std::string& start) : resolve_(std::move(resolve)) {
    parser_.setDoNamespaces(true);
    parser_.setDoSchema(true);
    parser_.setValidationScheme(xercesc::XercesDOMParser::Val_Always);
    parser_.setValidationSchemaFullChecking(true);
    parser_.setXMLEntityResolver(this);
    parser_.setErrorHandler(this);
    const std::unique_ptr<xercesc::InputSource> source(open(start));
    if (!source || !parser_.loadGrammar(*source, xercesc::Grammar::SchemaGrammarType, true))
      errors_.push_back("kein Schema: " + start);
    // The grammar must be in the cache before documents are told to use it. With loading turned
    // off, a document cannot bring in other schemas by its own hints.
    parser_.useCachedGrammarInParse(true);
    parser_.setLoadSchema(false);
    // Moves the errors of the schemas aside, so the first document starts with an empty list.
    schemaErrors_ = std::exchange(errors_, {});
  }

  // Of the schemas themselves.
  const std::vector<std::string>& schemaErrors() const { return schemaErrors_; }

  std::vector<std::string> validate(const std::string& xml) {
    parser_.parse(xercesc::MemBufInputSource(reinterpret_cast<const XMLByte*>(xml.data()), xml.size(), u""));
    return std::exchange(errors_, {});
  }

 private:
  // The caller owns the result: the constructor by its unique_ptr, the parser when it comes
  // through resolveEntity. The source does not copy the text, and a deque keeps its elements in
  // place when it grows at the end.
  xercesc::InputSource* open(const std::string& uri) {
    const auto found = resolve_(uri);
    if (!found) return nullptr;
    const std::string& text = texts_.emplace_back(*found);
    return new xercesc::MemBufInputSource(reinterpret_cast<const XMLByte*>(text.data()), text.size(),
                                          uri.c_str());
  }
  xercesc::InputSource* resolveEntity(xercesc::XMLResourceIdentifier* resource) override {
    return open(transcoder_.toUtf8(resource->getSystemId()));
  }

  // Warnings count as errors, so a document passes only if the parser has nothing to say about it.
  void warning(const xercesc::SAXParseException& problem) override { error(problem); }
  void error(const xercesc::SAXParseException& problem) override {
    errors_.push_back(transcoder_.toUtf8(problem.getMessage()));
  }
  void fatalError(const xercesc::SAXParseException& problem) override { error(problem); }
  void resetErrors() override {}

  const Resolve resolve_;
  const ostralrules_54_0::UniversalStringTranscoder transcoder_;
  std::deque<std::string> texts_;  // the parser reads them in place
  std::vector<std::string> errors_;
  std::vector<std::string> schemaErrors_;
  // Declared last, so it is destroyed first, while the texts and the error list still exist.
  xercesc::XercesDOMParser parser_;
};
