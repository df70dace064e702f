#include <gtest/gtest.h>
#include <zlib.h>

#include <sstream>
#include <vector>

#include "host/program/catalogue.h"
#include "host/program/messages.h"

namespace zolt::program {
namespace {

using namespace plugin2::iface;

// Knows one schema, "zolt://a.xsd", of `inflatedSize` bytes.
class FakeSchemas final : public ISchemaResolverServiceTh12 {
 public:
  FakeSchemas(const std::string& text, std::uint64_t inflatedSize) : inflatedSize_(inflatedSize) {
    uLongf size = compressBound(text.size());
    stream_.resize(size);
    compress(stream_.data(), &size, reinterpret_cast<const Bytef*>(text.data()), text.size());
    stream_.resize(size);
  }
  bool resolveSchema(const std::string& uri, const unsigned char*& data, std::uint64_t& inflatedSize,
                     std::uint64_t& compressedSize) const override {
    if (uri != "zolt://a.xsd") return false;
    data = stream_.data();
    inflatedSize = inflatedSize_;
    compressedSize = stream_.size();
    return true;
  }
  bool getNutzdatenschemaBasisVersion(std::string& uri) const override {
    uri = "zolt://th" + std::to_string(version_) + "/a.xsd";
    return true;
  }
  bool getBasisschemaVersion(std::string&) const override { return false; }
  std::string getSchemaVersion() const override { return "A (1.0)"; }
  std::string reservedText() const override { return {}; }
  void setThVersion(std::uint32_t version) override { version_ = version; }
  std::uint32_t getThVersion() const override { return version_; }
  IHostHandle* getHostHandle() override { return nullptr; }
  const IHostHandle* getHostHandleConst() const override { return nullptr; }

 private:
  std::vector<unsigned char> stream_;
  std::uint64_t inflatedSize_;
  std::uint32_t version_ = 11;
};

TEST(Catalogue, ShowsSchemas) {
  const std::string text(5000, 'x');
  FakeSchemas schemas(text, text.size());
  std::ostringstream list, schema;
  showSchema(schemas, "", list);
  EXPECT_EQ(list.str(), "A (1.0)\nzolt://th11/a.xsd\nzolt://th12/a.xsd\n");
  showSchema(schemas, "zolt://a.xsd", schema);
  EXPECT_EQ(schema.str(), text);
  EXPECT_THROW(showSchema(schemas, "zolt://b.xsd", schema), Refusal);
  for (const std::size_t wrongSize : {text.size() - 1, text.size() + 1}) {
    FakeSchemas damaged(text, wrongSize);
    EXPECT_THROW(showSchema(damaged, "zolt://a.xsd", schema), Refusal);
  }
}

struct FakeSelectLists final : ISelectListService {
  int code = 0;
  int getSelectList(const std::string&, std::string& xml) override {
    xml = "<ZoltGetAuswahlListen/>";
    return code;
  }
  IHostHandle* getHostHandle() override { return nullptr; }
  const IHostHandle* getHostHandleConst() const override { return nullptr; }
};

TEST(Catalogue, ShowsOnlyWholeSelectLists) {
  FakeSelectLists lists;
  std::ostringstream out;
  showSelectList(lists, "", out);
  EXPECT_EQ(out.str(), "<ZoltGetAuswahlListen/>\n");
  for (const int code : {610001008, 610001032}) {
    lists.code = code;
    std::ostringstream nothing;
    EXPECT_THROW(showSelectList(lists, "", nothing), Refusal) << code;
    EXPECT_EQ(nothing.str(), "") << code;
  }
}

}  // namespace
}  // namespace zolt::program
