/*
 * Tests how a resolver leads from a URI to a packed schema, and which URI it names as the start of
 * a validation. Both answers depend on the version given to setThVersion. The last test makes a
 * resolver for a real Datenart and checks that the handle passed to it is deleted with it.
 */
#include "plugins/checkOstralNachricht/schema_resolver.h"

#include <gtest/gtest.h>

#include <vector>

#include "plugins/checkOstralNachricht/service_factories.h"
#include "tests/zoltovr2/captured_log.h"
#include "tests/zoltovr2/counted_handle.h"

namespace zolt::ostralnachricht {
namespace {

using Versions = BaseResolverService::Versions;

constexpr unsigned char kData[] = {1, 2};
// The size is ten times the packed size in both files, so resolve can check the two numbers by one
// rule; the sizes 20 and 10 tell which file was found.
constexpr PackedFile kA{"A_1", "a", kData, 2, 20};
constexpr PackedFile kB{"A_1", "b", kData, 1, 10};

// The size of the schema that a URI leads to; 0 for none.
std::uint64_t resolve(const plugin2::iface::ISchemaResolverService& service, const std::string& uri) {
  const unsigned char* data = nullptr;
  std::uint64_t inflatedSize = 0;
  std::uint64_t compressedSize = 0;
  const bool found = service.resolveSchema(uri, data, inflatedSize, compressedSize);
  EXPECT_EQ(data, found ? kData : nullptr);
  EXPECT_EQ(compressedSize, inflatedSize / 10);
  return inflatedSize;
}

std::string basisOf(const BaseResolverService& service) {
  // A uri that still reads - was left alone by the service.
  std::string uri = "-";
  service.getNutzdatenschemaBasisVersion(uri);
  return uri;
}

TEST(SchemaResolver, FindsSchemasByTheirUri) {
  BaseResolverService service({}, nullptr);
  service.registerSchema("zolt://th12/x.xsd", kA);
  service.registerSchema("zolt://x.xsd", kB);
  service.registerSchema("zolt://th12/y.xsd", kA);
  EXPECT_EQ(resolve(service, "zolt://th12/x.xsd"), kA.size);
  EXPECT_EQ(resolve(service, "zolt://z.xsd"), 0);
  // A bare name finds the schema registered without a version folder; y.xsd exists only below th12
  // and stays unfound.
  EXPECT_EQ(resolve(service, "x.xsd"), kB.size);
  EXPECT_EQ(resolve(service, "y.xsd"), 0);
  EXPECT_EQ(resolve(service, ".xsd"), 0);
  // With this version set, the bare name x.xsd finds nothing, not even the schema below th12.
  service.setThVersion(12);
  EXPECT_EQ(resolve(service, "x.xsd"), 0);

  const CapturedLog log;
  service.registerSchema("zolt://x.xsd", kA);
  EXPECT_EQ(log.lines,
            std::vector<std::string>{"3 BaseResolverService: Ein Schema mit diesem Namen existiert bereits"});
  EXPECT_EQ(resolve(service, "zolt://x.xsd"), kB.size);
}

TEST(SchemaResolver, TellsWhereAValidationStarts) {
  const CapturedLog log;
  // Several URIs are separated by semicolons. Version 12 fits two of them and the first wins;
  // version 13 fits none, so uri stays as it was.
  BaseResolverService both({.nutzdatenschemaBasis = "zolt://th11/a;zolt://th12/a;zolt://th12/b"}, nullptr);
  EXPECT_EQ(basisOf(both), "zolt://th11/a");
  both.setThVersion(12);
  EXPECT_EQ(basisOf(both), "zolt://th12/a");
  both.setThVersion(13);
  EXPECT_EQ(basisOf(both), "-");
  EXPECT_EQ(basisOf(BaseResolverService({.nutzdatenschemaBasis = "zolt://a"}, nullptr)), "zolt://a");
  EXPECT_EQ(basisOf(BaseResolverService({.nutzdatenschemaBasis = "zolt://a;zolt://th11/a"}, nullptr)), "-");
  EXPECT_EQ(log.lines, (std::vector<std::string>{"4 Uneindeutige Basisschema-Version des Nutzdatenschemas",
                                                 "4 Uneindeutige Basisschema-Version fuer Nutzdatenschema"}));
}

TEST(SchemaResolver, OfADatenartKnowsItsVersion) {
  int deleted = 0;
  {
    const std::unique_ptr<plugin2::iface::ISchemaResolverServiceTh12> service(
        createSchemaResolver(datenart("AenderungAdresse_20"), new CountedHandle(deleted)));
    ASSERT_TRUE(service);
    EXPECT_EQ(service->getSchemaVersion(), "AenderungAdresse (2.0-43.5-3)");
    std::string uri;
    EXPECT_TRUE(service->getNutzdatenschemaBasisVersion(uri));
    EXPECT_EQ(uri, "zolt://th11/ostral11_AenderungAdresse_20_extern.xsd");
    EXPECT_FALSE(service->getBasisschemaVersion(uri));
  }
  EXPECT_EQ(deleted, 1);
  EXPECT_EQ(BaseResolverService({}, nullptr).getSchemaVersion(), "NN");
}

}  // namespace
}  // namespace zolt::ostralnachricht
