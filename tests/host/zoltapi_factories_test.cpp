// What a plug-in gets from the host's factories, asked as a plug-in asks.

#include <gtest/gtest.h>

#include <fstream>
#include <string>
#include <tuple>
#include <vector>

#include "host/zoltapi/factories.h"
#include "host/zoltapi/service_environment.h"
#include "host/zoltapi/settings_keys.h"
#include "host/zoltapi/settings_store.h"
#include "tests/temporary_folder.h"

namespace zolt::host {
namespace {

using namespace plugin2::iface;

// Takes two digits for each byte, so "302a" gives the bytes 0x30 and 0x2a. The input needs an even
// number of digits; a pair that does not start with a hex digit makes std::stoi throw.
std::string fromHex(const std::string& hex) {
  std::string bytes;
  for (std::size_t i = 0; i < hex.size(); i += 2) {
    bytes += static_cast<char>(std::stoi(hex.substr(i, 2), nullptr, 16));
  }
  return bytes;
}

TEST(Factories, ServeOnlyTheirOwnNumbersAndHandles) {
  // A handle that implements the interface but is not the host's own class. The factory has to
  // notice this and return null.
  class ForeignHandle : public IHostHandle {
  } foreign;
  const HostHandle plain;
  EXPECT_EQ(getFactoryFuncById(2), nullptr);
  EXPECT_EQ(create<IFileSystemObject>(&foreign), nullptr);
  // This handle was made without a callback, so there is nobody to report progress to. The logger
  // below needs no handle at all.
  EXPECT_EQ(create<IHostProgress>(&plain), nullptr);
  EXPECT_NE(create<IHostLogger>(), nullptr);
}

TEST(Factories, SettingsTellEmptyFromUnknown) {
  const auto store = std::make_shared<Settings>();
  const HostHandle handle(store);
  ISettingsReader* settings = create<ISettingsReader>(&handle);
  std::string text = "alt";
  bool flag = true;
  // Zero means that the key is known. Nothing was set, so the text is emptied and the flag becomes
  // false, both overwriting their old values. An unknown key is told by a return value other than
  // zero.
  EXPECT_EQ(settings->getValue(settings_key::kTestDatum, text), 0);
  EXPECT_EQ(text, "");
  EXPECT_EQ(settings->getBool(settings_key::kOvrDebug, flag), 0);
  EXPECT_FALSE(flag);
  EXPECT_NE(settings->getValue("unbekannt", text), 0);

  store->set(settings_key::kOvrDebug, "true");
  EXPECT_EQ(settings->getBool(settings_key::kOvrDebug, flag), 0);
  EXPECT_TRUE(flag);
  // Neither true nor false: the reader reports a failure instead of choosing one of them.
  store->set(settings_key::kOvrDebug, "vielleicht");
  EXPECT_NE(settings->getBool(settings_key::kOvrDebug, flag), 0);
}

TEST(Factories, ProgressReachesTheCallback) {
  std::vector<std::tuple<ProgressPhase, int, int>> reports;
  const HostHandle handle(nullptr, [&](auto... report) { reports.emplace_back(report...); });
  create<IHostProgress>(&handle)->reportProgress(ProgressPhase::kReading, 2, 3);
  EXPECT_EQ(reports, (std::vector<std::tuple<ProgressPhase, int, int>>{{ProgressPhase::kReading, 2, 3}}));
}

TEST(Factories, FilesAreNeverOverwritten) {
  const TemporaryFolder temporary;
  const auto& folder = temporary.path;
  // The length is given because the text ends in a zero byte, where a plain literal would be cut:
  // 4 + 2 + 4 + 1 = 11. Together with the binary mode below it shows that reading alters neither
  // line ends nor zero bytes.
  const std::string text("eins\r\nzwei\0", 11);
  std::ofstream(folder / "da", std::ios::binary) << text;

  const HostHandle handle;
  const auto file = create<IFileSystemObject>(&handle);
  std::string content = "alt";

  file->setPath(folder / "neu");
  EXPECT_FALSE(file->access(AccessMode::kExists));
  EXPECT_FALSE(file->readContent(content));
  EXPECT_TRUE(file->create());
  EXPECT_TRUE(file->access(AccessMode::kWrite));
  // The file exists by now, so creating it again has to fail rather than empty it.
  EXPECT_FALSE(file->create());
  EXPECT_TRUE(file->remove(0));
  EXPECT_FALSE(file->access(AccessMode::kExists));

  // A folder exists but has no content to read. After this and the failed read above, the string
  // still holds its old value.
  file->setPath(folder);
  EXPECT_FALSE(file->readContent(content));
  EXPECT_EQ(content, "alt");

  file->setPath(folder / "da");
  // The failed attempt must leave the file as it was, which the comparison after reading shows.
  EXPECT_FALSE(file->create());
  EXPECT_TRUE(file->readContent(content));
  EXPECT_EQ(content, text);
}

TEST(Factories, PublicKeysMustBeWholeStructures) {
  const std::string ed25519 =
      fromHex("302a300506032b6570032100999b76403d03d29a04601922003cd85eadb865b4a33b52072066a05149b321a6");
  const std::string rsa = fromHex(
      "30819f300d06092a864886f70d010101050003818d00308189028181009c090f19656089177ef5e5acf276f9a4a2bcc8fafa"
      "b620362d0c7a9e9a41406b1e1e1954627d333f45ff850613396d7602a5a9d1ed08e3730cd71a67fcaf29e78e2d5e571c5f87"
      "048508a339609ef056a22388c4ad3cd745a486c3e998b1dd1861be91ab8402bc9128df07d00056dd9f518bca57333eb48424"
      "34ae2bf927652f0203010001");
  const HostHandle handle;
  const auto checker = create<IPublicKeyChecker>(&handle);
  EXPECT_EQ(checker->checkPublicKey(ed25519), 0);
  EXPECT_EQ(checker->checkPublicKey(rsa), 0);

  // Cut anywhere, followed by more, a bare key without its algorithm, text.
  for (std::size_t length = 0; length < rsa.size(); ++length) {
    // The lengths run from 0 to one byte less than the whole key, so the empty input is among
    // them. Each has to yield the same error code.
    EXPECT_EQ(checker->checkPublicKey(rsa.substr(0, length)), 610001048) << length;
  }
  // One byte too many: the check must also see that the structure ends where the data ends.
  EXPECT_EQ(checker->checkPublicKey(ed25519 + '\0'), 610001048);
  EXPECT_EQ(checker->checkPublicKey(ed25519.substr(9)), 610001048);
  EXPECT_EQ(checker->checkPublicKey("-----BEGIN PUBLIC KEY-----"), 610001048);
}

}  // namespace
}  // namespace zolt::host
