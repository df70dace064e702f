#include <gtest/gtest.h>
#include <zlib.h>

#include <map>
#include <sstream>
#include <string>
#include <vector>

#include "host/program/catalogue.h"
#include "host/program/messages.h"

namespace zolt::program {
namespace {

using namespace plugin2::iface;

struct FakeSchemas final : ISchemaResolverServiceTh12 {
  void add(const std::string& uri, const std::string& text) {
    Schema& schema = schemas[uri];
    schema.inflatedSize = text.size();
    uLongf size = compressBound(text.size());
    schema.stream.resize(size);
    compress(schema.stream.data(), &size, reinterpret_cast<const Bytef*>(text.data()), text.size());
    schema.stream.resize(size);
  }
  bool resolveSchema(const std::string& uri, const unsigned char*& data, std::uint64_t& inflatedSize,
                     std::uint64_t& compressedSize) const override {
    const auto found = schemas.find(uri);
    if (found == schemas.end()) return false;
    data = found->second.stream.data();
    inflatedSize = found->second.inflatedSize;
    compressedSize = found->second.stream.size();
    return true;
  }
  bool getNutzdatenschemaBasisVersion(std::string& uri) const override {
    uri = "zolt://th" + std::to_string(version) + "/a.xsd";
    return true;
  }
  bool getBasisschemaVersion(std::string&) const override { return false; }
  std::string getSchemaVersion() const override { return "A (1.0)"; }
  std::string reservedText() const override { return {}; }
  void setThVersion(std::uint32_t wanted) override { version = wanted; }
  std::uint32_t getThVersion() const override { return version; }
  IHostHandle* getHostHandle() override { return nullptr; }
  const IHostHandle* getHostHandleConst() const override { return nullptr; }

  struct Schema {
    std::vector<unsigned char> stream;
    std::uint64_t inflatedSize;
  };
  std::map<std::string, Schema> schemas;
  std::uint32_t version = 11;
};

TEST(Catalogue, ShowsSchemas) {
  const std::string text(5000, 'x');
  FakeSchemas schemas;
  schemas.add("zolt://b.xsd", text);
  std::ostringstream schema;
  showSchema(schemas, "zolt://b.xsd", schema);
  EXPECT_EQ(schema.str(), text);
  EXPECT_THROW(showSchema(schemas, "zolt://c.xsd", schema), Refusal);
  for (const std::size_t wrongSize : {text.size() - 1, text.size() + 1}) {
    schemas.schemas["zolt://b.xsd"].inflatedSize = wrongSize;
    EXPECT_THROW(showSchema(schemas, "zolt://b.xsd", schema), Refusal);
  }
}

TEST(Catalogue, ListsEachSchemaOnceWithThoseThatItIncludes) {
  FakeSchemas schemas;
  schemas.add("zolt://th11/a.xsd", "<xs:include schemaLocation=\"zolt://b.xsd\"/>");
  schemas.add("zolt://th12/a.xsd", "<xs:include schemaLocation=\"zolt://b.xsd\"/>");
  schemas.add("zolt://b.xsd",
              "<xs:import namespace=\"c\" schemaLocation=\"zolt://c.xsd\"/>"
              "<xs:import namespace=\"b\" schemaLocation=\"zolt://b.xsd\"/>");
  std::ostringstream list;
  EXPECT_THROW(showSchema(schemas, "", list), Refusal);
  EXPECT_EQ(list.str(), "");
  schemas.add("zolt://c.xsd", "");
  showSchema(schemas, "", list);
  EXPECT_EQ(list.str(), "A (1.0)\nzolt://th11/a.xsd\nzolt://th12/a.xsd\nzolt://b.xsd\nzolt://c.xsd\n");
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
