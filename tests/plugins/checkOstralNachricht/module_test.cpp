// The plug-in as the host meets it: through the built module and its exported names.

#include "tests/plugins/checkOstralNachricht/module.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cstdio>
#include <fstream>
#include <iterator>
#include <memory>
#include <set>
#include <sstream>
#include <vector>

#include "host/zoltapi/registration.h"
#include "host/zoltapi/services.h"
#include "plugins/checkOstralNachricht/catalogue.h"
#include "plugins/checkOstralNachricht/resources/schema_writer.h"
#include "plugins/checkOstralNachricht/service_factories.h"
#include "rules/base/namespaces.h"
#include "rules/rulebook/validator.h"
#include "tests/zoltovr2/captured_log.h"
#include "tests/zoltovr2/counted_handle.h"
#include "util/characters.h"
#include "util/md5.h"
#include "util/number_text.h"
#include "util/text.h"
#include "util/version.h"

namespace zolt {
namespace {

using namespace plugin2::iface;

// One row for each Datenart, written in the .inc file in the order of these fields. The name finds
// the entry in the catalogue, the suffix ends the names of the exported factories, and the runtime
// name is what the host is told.
const struct Expected {
  std::string name;
  std::string suffix;
  std::string runtimeName;
  std::string labelVersion;
  std::string version;
  std::string printTemplate;
  // The log line expected when the data processing service has no validator, without the "4 " in
  // front.
  std::string missingValidator;
  // Pairs such as "a=1 b=2", taken apart by pairs().
  std::string processingInfo;
  std::string schemas;  // see digestOfSchemas()
} kExpected[] = {
#include "tests/plugins/checkOstralNachricht/expected_datenarten.inc"
};

// All calls in their order, one line each.
class Recorder : public IPluginRegistration {
 public:
  void registerVersions(const std::string& produkt, const std::string& datei,
                        const std::string& plugin) override {
    calls += produkt + " | " + datei + " | " + plugin + "\n";
  }
  // The map hands out its labels sorted by key, so the recorded line does not depend on the order
  // in which the plug-in has filled it.
  void registerService(ServiceKind kind, const std::string& exportName, const std::string& datenart,
                       const std::map<std::string, std::string>& labels) override {
    calls += std::to_string(static_cast<int>(kind)) + " " + exportName + " " + datenart;
    for (const auto& [key, value] : labels) calls += " | " + key + "=" + value;
    calls += "\n";
  }

  std::string calls;
};

// The service type fixes the signature that the exported address is cast to, so it has to fit the
// name of the factory; nothing checks that. The caller owns the result.
template <class Service>
Service* create(const std::string& factory, IHostHandle* handle) {
  return exported<plugin_export::CreateService<Service>>(factory)(handle);
}

// "a=1 b=2"
ovr2::InfoList pairs(const std::string& text) {
  // Blanks separate the pairs, so a value cannot contain one, but it may contain a further '=',
  // because the first one splits. A word needs a '=': without it npos + 1 is 0, and the word would
  // be both key and value.
  ovr2::InfoList list;
  std::istringstream words(text);
  for (std::string word; words >> word;) {
    const auto equals = word.find('=');
    list.emplace_back(word.substr(0, equals), word.substr(equals + 1));
  }
  return list;
}

TEST(Module, RegistersVersionsAndFourServicesForEachDatenart) {
  std::string expected = util::kProductVersionText + std::string(" | ") + util::kFileVersionText + " | " +
                         util::pluginVersionString() + "\n";
  // Follows the order of registration, with kinds 1, 4, 7 and 2 for each Datenart. Within a line
  // the labels are sorted, which is why Druckvorlage-Information of the last kind stands between
  // Datenart and Label-Information.
  for (const Expected& e : kExpected) {
    const std::string name = e.suffix + " " + e.name + " | Datenart=" + e.runtimeName;
    const std::string labels = " | Label-Information=" + e.labelVersion;
    const std::string rest = " | OVR Runtime-Version=54_0 | Version=" + e.version + "\n";
    expected += "1 zolt_plugin_get_selectlistservice_" + name + labels + rest;
    expected += "4 zolt_plugin_get_processinginformation_service_" + name + labels + rest;
    expected += "7 zolt_plugin_get_schema_resolver_" + name + labels + rest;
    expected += "2 zolt_plugin_get_dataprocessing_service_" + name +
                " | Druckvorlage-Information=" + e.printTemplate + labels + " | OVR Paketbezeichnung=" + rest;
  }
  Recorder host;
  EXPECT_TRUE(exported<plugin_export::Initialize>("zolt_plugin2_initialize")(&host));
  EXPECT_EQ(host.calls, expected);
}

// The MD5 digest of all their texts, whatever host their namespaces live on.
std::string digestOfSchemas(const std::string& datenartName) {
  // The cast to a reference throws if a validator is not built from a rulebook, so such a Datenart
  // cannot pass with an empty digest.
  const auto& validator = dynamic_cast<const ostralrules_54_0::rulebook::Validator&>(
      *ostralnachricht::datenart(datenartName).validator());
  digest::MD5 md5;
  // The texts run into one digest in the order in which they are written, so a changed order
  // changes it, too. Without the common start of the namespaces, moving them to another host does
  // not.
  for (const auto& [name, text] : ostralnachricht::writeSchemas(validator.meta()))
    md5.update(util::removeAll(text, ZOLT_NAMENSRAUM("")));
  std::string hex;
  for (const std::uint8_t byte : md5.digest()) hex += util::formatHex8(byte, false);
  return hex;
}

// What a released version accepts stays as it is, whatever a later one changes in the outline that they
// share.
TEST(Module, KeepsTheSchemasOfReleasedVersions) {
  // ADD_FAILURE() does not end the test, so one run names all Datenarten that have changed,
  // together with their new digests.
  for (const Expected& e : kExpected) {
    const std::string schemas = digestOfSchemas(e.name);
    if (schemas != e.schemas)
      ADD_FAILURE()
          << e.name << " has other fields or limits than before. If it is released, take that back: what "
          << "is new gets .ab, what goes .bis (datenarten/README.md). If it is new, or the change is "
          << "meant, write \"" << schemas << "\" for \"" << e.schemas << "\" in expected_datenarten.inc. "
          << "If a released one changes, its label version and the release of its schemas may rise, too: "
          << ".version in aufbau.cpp and column 6 of datenarten.inc.";
  }
}

TEST(Module, AddsItsType) {
  // Starts with an entry from elsewhere: the plug-in has to append its type 2 and leave the list
  // otherwise as it was.
  std::vector<std::uint32_t> types{1};
  exported<plugin_export::GetTypes>("zolt_plugin_get_types")(types);
  EXPECT_EQ(types, (std::vector<std::uint32_t>{1, 2}));
}

TEST(Module, KeepsOneLabelText) {
  const auto getLabels = exported<plugin_export::GetOvrLabels>("zolt_plugin_get_ovr_labels");
  EXPECT_STREQ(getLabels(),
               "20;AenderungAdresse;2.0;2.0;;\n"
               "20;AenderungBankverbindung;2.0;2.0;;\n"
               "1;AntragUStVerguetung4a;10.0;10.0;;\n"
               "1;AntrAnsaessigkeitBesch;3.0;3.0;;\n"
               "1;Aufzeichnung146a;12.0;13.0;;\n"
               "24;Belegnachreichung;1.5;1.5;;\n"
               "24;BZSt2;1.9;1.9;;\n"
               "22;Eing_Fristverl;2.0;2.0;;\n"
               "22;Eing_sonstNachr;1.2;1.2;;\n"
               "22;Eing_Vorauszlg;1.2;1.2;;\n"
               "1;KStAntragEinlagenrueck;3.0;3.0;;\n"
               "2;KStAntragEinlagenrueck;2.9;2.9;;\n"
               "1;KStZerlegungVZ;5.0;5.0;;\n"
               "2;KStZerlegungVZ;2.0;2.0;;\n"
               "1;StundungAntrag;12.0;13.0;;\n"
               "23;Belegnachreichung;1.0;1.0;;\n"
               "21;Eing_Fristverl;11.0;11.0;;\n"
               "21;Eing_sonstNachr;6.0;6.0;;\n"
               "21;Eing_Vorauszlg;5.0;5.0;;\n");
  // Compares the addresses, not the texts. Both calls have to return the same pointer, so a host
  // may keep it.
  EXPECT_EQ(getLabels(), getLabels());
}

TEST(Module, ExportsNothingElse) {
  std::vector<std::string> expected{"zolt_plugin2_initialize", "zolt_plugin_get_types",
                                    "zolt_plugin_get_ovr_labels"};
  // Four factories and two validator functions belong to each Datenart. A runtime name Brief with
  // version 1 would stand here as zolt_brief_1::ErzeugeOVValidator_zolt_brief_1, with the same
  // part as namespace and as end of the function name.
  for (const Expected& e : kExpected) {
    for (const char* service : {"selectlistservice_", "processinginformation_service_", "schema_resolver_",
                                "dataprocessing_service_"})
      expected.push_back("zolt_plugin_get_" + std::string(service) + e.suffix);
    const std::string validator = util::toLowerUtf8(e.runtimeName) + "_" + e.version;
    for (const char* function : {"::ErzeugeOVValidator_zolt_", "::ReleaseOVValidator_zolt_"})
      expected.push_back("zolt_" + validator + function + validator);
  }
  // Both lists are sorted and compared whole, so a missing name, an additional one and a doubled
  // one are noticed alike.
  std::ranges::sort(expected);

  std::vector<std::string> names;
  // Asks nm for the dynamic symbols that the module defines, without their addresses. pclose()
  // belongs to popen() and runs when the pointer goes.
  const std::unique_ptr<FILE, int (*)(FILE*)> nm(
      popen("nm --dynamic --defined-only --demangle --just-symbols '" ZOLT_PLUGIN_FILE "'", "r"), pclose);
  ASSERT_TRUE(nm);
  // Holds the 255 characters that the format below allows and the final zero. The blank at the
  // start of that format skips the previous line end. Its last part drops the rest of the line and
  // does not count, so the result is 1 with or without arguments.
  char name[256];
  // Without the arguments that C++ functions have.
  while (std::fscanf(nm.get(), " %255[^(\n]%*[^\n]", name) == 1) names.push_back(name);
  std::ranges::sort(names);
  EXPECT_EQ(names, expected);
}

TEST(Module, HoldsItsVersionForToolsThatSearchIt) {
  // Read as raw bytes, because the markers lie among binary data with zeros in it.
  std::ifstream file(ZOLT_PLUGIN_FILE, std::ios::binary);
  const std::string bytes(std::istreambuf_iterator<char>(file), {});
  // The final zero belongs to the search, so that the version has to be complete: without it a
  // search for 1.2 would also accept 1.20.
  for (const std::string& marker : {std::string("§ZOLTVERSIONPROD=") + util::kProductVersionText,
                                    std::string("§ZOLTVERSIONFILE=") + util::kFileVersionText})
    EXPECT_NE(bytes.find(marker + '\0'), std::string::npos) << marker;
}

TEST(Module, ServesTheProcessingInformationOfEachDatenart) {
  // Collected from all rows, so that a service is also asked for keys that other Datenarten have.
  // It has to refuse those, or the list served gets too long.
  std::set<std::string> allKeys;
  for (const Expected& e : kExpected)
    for (const auto& [key, value] : pairs(e.processingInfo)) allKeys.insert(key);

  for (const Expected& e : kExpected) {
    SCOPED_TRACE(e.name);
    const ovr2::InfoList expected = pairs(e.processingInfo);
    // The catalogue has to give the pairs in the order of the table. The service is asked in the
    // order of the sorted keys, so its answers are compared below without regard to order.
    EXPECT_EQ(ostralnachricht::processingInformation(ostralnachricht::datenart(e.name)), expected);

    const std::unique_ptr<IProcessingInfoService> service(create<IProcessingInfoService>(
        "zolt_plugin_get_processinginformation_service_" + e.suffix, new IHostHandle));
    ovr2::InfoList served;
    for (const std::string& key : allKeys)
      if (std::string value; service->getValue(key, value)) served.emplace_back(key, value);
    EXPECT_TRUE(std::ranges::is_permutation(served, expected)) << testing::PrintToString(served);
  }
}

// The host keeps its handle and finds the reason in its log.
TEST(Module, RefusesWhatNeedsTheTablesOfADatenartThatHasNone) {
  for (const Expected& e : kExpected) {
    // A copy, so the changes below leave the catalogue alone. The new name has to turn up in the
    // log of the first two factories.
    ostralnachricht::Datenart datenart = ostralnachricht::datenart(e.name);
    datenart.name = "Neu_1";
    datenart.validator = []() -> const ostralrules_54_0::IOVValidator* { return nullptr; };
    // The handle lives on the stack and is still there when the count is compared, so a count
    // above 0 would mean that a factory has deleted what belongs to the caller.
    int deleted = 0;
    CountedHandle handle(deleted);
    const CapturedLog log;
    EXPECT_FALSE(createSchemaResolver(datenart, &handle));
    EXPECT_FALSE(createSelectListService(datenart, &handle));
    EXPECT_FALSE(createDataProcessingService(datenart, &handle));
    // One line for each factory, in the order of the calls above.
    EXPECT_EQ(log.lines, (std::vector<std::string>{"4 Schemata fuer Neu_1 sind nicht verfuegbar",
                                                   "4 Auswahllisten fuer Neu_1 sind nicht verfuegbar",
                                                   "4 " + e.missingValidator}));
    EXPECT_EQ(deleted, 0);
  }
}

}  // namespace
}  // namespace zolt
