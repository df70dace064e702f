// What to look for in an XML document, and what was found there.
#pragma once

#include <cstddef>
#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace zolt::util::xml {

// A query tree: each query selects by a path (see xpath.h) relative to a match of its parent.
//
//   XmlQuery block("/Ostral[1]/DatenTeil[1]/Nutzdatenblock");
//   const int ticket = block.addChild(XmlQuery("NutzdatenHeader/NutzdatenTicket[1]"));
//   XmlQuery root;
//   const int blocks = root.addChild(block);
//
// Adding copies, so a query gets its children before it is added itself.
class XmlQuery {
 public:
  static constexpr std::int64_t kNoLimit = -1;

  // The root, which stands for the document. Only a root is handed to the reader.
  XmlQuery() : path_("/") {}
  explicit XmlQuery(std::string path, std::int64_t maxCount = kNoLimit);

  // Returns the index by which the result set knows the child: 0, 1, ... in the order of adding.
  int addChild(XmlQuery child);

  const std::string& getPath() const { return path_; }
  std::int64_t getMaxCount() const { return maxCount_; }
  const std::vector<XmlQuery>& getChildren() const { return children_; }

 private:
  std::vector<XmlQuery> children_;
  std::string path_;
  std::int64_t maxCount_ = kNoLimit;
};

// A piece of the source text, exactly as it is written there.
using XmlSlice = std::string_view;
// Prefix to name of the namespaces that one element declares; the default namespace has the prefix "".
using XmlNamespaces = std::map<std::string, std::string>;

enum class XmlStatus : std::uint32_t {
  kSuccess = 0,
  kEncoding = 1,   // another encoding than expected, or one that is not known
  kParser = 2,     // the parser failed
  kMalformed = 3,  // no well-formed XML; what stood before the error is in the set
  kForbidden = 4,  // well-formed, but of a kind that is refused: see reader.h
  kNoResults = 5,  // a set below a query that found nothing
};

// A slice as getString() gives it.
std::string toText(XmlSlice value, bool resolveEntities = true, bool removeComments = true);

struct XmlResultNode;  // result_node.h

// The matches of all queries with one parent, within one match of that parent.
//
// A query is named by its index or by its path text, spelled as in the XmlQuery. One that found nothing, or
// that does not exist, has no values.
//
// The value of an element is what stands between its tags, that of an attribute what stands between its
// quotes. All values refer to the source text, which must stay alive and unchanged as long as they are read.
// A set is read-only; copies are cheap and independent of each other.
class XmlResultSet {
 public:
  // A value that cannot be read as text. To show it, put the path behind the message.
  class ParseException : public std::runtime_error {
   public:
    using std::runtime_error::runtime_error;
    std::string xpath;
  };

  using Nodes = std::vector<XmlResultNode>;

  XmlResultSet() = default;
  // For the reader, and for sets below this one. `nodes` holds one node per query; null stands for none.
  XmlResultSet(XmlStatus status, std::string errorMessage, std::shared_ptr<const Nodes> nodes,
               bool encodingDeclared);

  bool hasError() const { return status_ != XmlStatus::kSuccess; }
  XmlStatus getStatus() const { return status_; }
  const std::string& getErrorMessage() const { return errorMessage_; }
  bool isEncodingDeclared() const { return encodingDeclared_; }  // by the XML declaration

  // The index of the query with that path, -1 if it found nothing.
  int findQuery(std::string_view path) const;
  // The path of a query that has a value, otherwise empty.
  std::string getQueryPath(int query) const;

  std::size_t getValueCount(int query) const;
  std::size_t getValueCount(std::string_view path) const { return getValueCount(findQuery(path)); }
  bool hasValue(int query) const { return getValueCount(query) > 0; }
  bool hasValue(std::string_view path) const { return hasValue(findQuery(path)); }

  // The first value as text: without comments and processing instructions, which count as such, with
  // references resolved, line ends as line feeds and the content of CDATA sections as it is. Empty without a
  // value, and for a value with a reference that is malformed or not defined by XML itself. Throws
  // ParseException for a character reference without a number.
  std::string getString(std::string_view path) const;
  // Each of the two steps can be left out.
  std::string getString(int query, bool resolveEntities = true, bool removeComments = true) const;
  // All values in the order of the document, with their comments unless told otherwise.
  std::vector<std::string> getStrings(int query, bool removeComments = false) const;
  std::vector<std::string> getStrings(std::string_view path) const { return getStrings(findQuery(path)); }

  // The first value, or all, as written.
  std::optional<XmlSlice> getRawValue(int query) const;
  std::optional<XmlSlice> getValueSlice(std::string_view path) const { return getRawValue(findQuery(path)); }
  std::vector<XmlSlice> getValueSlices(int query) const;
  std::vector<XmlSlice> getValueSlices(std::string_view path) const {
    return getValueSlices(findQuery(path));
  }
  // The match-th element with its tags; empty for an attribute.
  std::optional<XmlSlice> getOuterSlice(int query, std::size_t match) const;

  // One per match.
  std::vector<XmlNamespaces> getNamespaceDeclarations(int query) const;
  std::vector<XmlNamespaces> getNamespaceDeclarations(std::string_view path) const {
    return getNamespaceDeclarations(findQuery(path));
  }

  // What the children of a query found, below its first match or below each. Without a match the single set
  // has the status kNoResults.
  XmlResultSet getResultSet(int query) const;
  XmlResultSet getResultSet(std::string_view path) const { return getResultSet(findQuery(path)); }
  std::vector<XmlResultSet> getResultSets(int query) const;
  std::vector<XmlResultSet> getResultSets(std::string_view path) const {
    return getResultSets(findQuery(path));
  }

 private:
  const XmlResultNode* find(int query) const;  // null for no node

  XmlStatus status_ = XmlStatus::kSuccess;
  std::string errorMessage_;
  std::shared_ptr<const Nodes> nodes_;  // part of one tree, which all sets of one reading keep alive
  bool encodingDeclared_ = false;
};

}  // namespace zolt::util::xml
