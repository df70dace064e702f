/*
 * Runs two steps on single blocks and compares return codes and log lines. One step compares the
 * version of the attachments with the permitted one. The other decodes a Base64 key and hands it
 * to a checker that it gets from the host; KeyHost lets each case decide whether there is such a
 * checker.
 */
#include "zoltovr2/steps/attachment_checks.h"

#include <gtest/gtest.h>

#include "tests/zoltovr2/checked_delivery.h"

namespace zolt::ovr2 {
namespace {

TEST(CheckAnhaengeVersion, AllowsOneVersion) {
  // An empty version passes like the permitted one.
  const struct {
    const char* version;
    std::int32_t code;
  } cases[] = {{"3", 0}, {"", 0}, {"2", 610301200}};
  CheckAnhaengeVersion step("3");
  CheckedDelivery delivery;
  OVRDaten& block = delivery.addBlock();
  for (const auto& c : cases) {
    block.setAnhaengeVersion(c.version);
    EXPECT_EQ(delivery.run(step, block), c.code) << c.version;
  }
  // Each run clears the log, so only the last case is seen here; the refused version has to stay
  // last.
  EXPECT_EQ(delivery.log.lines,
            std::vector<std::string>{"4 Es sind nur Anhaenge der Version 3 zulaessig. Die angegebene Version "
                                     "\"2\" ist nicht erlaubt."});
}

// Accepts the key "foo", and can be missing.
class KeyHost final : public host::HostHandle {
 public:
  explicit KeyHost(bool hasChecker) : hasChecker_(hasChecker) {}

  std::unique_ptr<plugin2::iface::IPublicKeyChecker> createPublicKeyChecker() const override {
    class Checker final : public plugin2::iface::IPublicKeyChecker {
      // The key arrives decoded, so this compares with the content and not with the Base64 text of
      // the cases.
      std::int32_t checkPublicKey(const std::string& key) override { return key == "foo" ? 0 : 610001047; }
    };
    return hasChecker_ ? std::make_unique<Checker>() : nullptr;
  }

 private:
  bool hasChecker_;
};

TEST(CheckAnhaengeSchluesselRueckmeldung, AsksTheHostAboutTheFirstKey) {
  const std::string pfad = "/Anhaenge[1]/Anhaenge[1]/Rueckmeldung[1]/SchluesselRueckmeldung[1]";
  const std::string keinBase64 =
      "4 Der Inhalt des Elements " + pfad + " liegt nicht in einer gueltigen Base64-Kodierung vor: ";
  // White space is removed before decoding, also in the middle. An empty key passes even if the
  // host has no checker. Five characters fail for their length, and - and _ lie outside the plain
  // Base64 alphabet.
  const struct {
    bool hasChecker;
    const char* schluessel;
    std::int32_t code;
    std::string line;
  } cases[] = {
      {true, "Zm9v", 0, ""},
      {true, "\r\n\t Zm\n9v \n", 0, ""},
      {true, "", 0, ""},
      {false, "", 0, ""},
      {true, "YmFy", 610001047,
       "4 Das Element " + pfad + " enthaelt keinen gueltigen oeffentlichen Schluessel"},
      {true, "Zm9vY", 610001048, keinBase64 + "Invalid source, size is not a multiple of 4"},
      {true, "Zm9v-_-_", 610001048, keinBase64 + "Invalid source, character outside the alphabet"},
      {false, "Zm9v", 610001032,
       "4 Das Element " + pfad + " kann mit der vorliegenden Version des Zolt-Kerns nicht geprueft werden"},
  };
  CheckAnhaengeSchluesselRueckmeldung step;
  for (const auto& c : cases) {
    CheckedDelivery delivery;
    delivery.host = std::make_unique<KeyHost>(c.hasChecker);
    OVRDaten& block = delivery.addBlock();
    // A block without the element passes, whether or not there is a checker.
    EXPECT_EQ(delivery.run(step, block), 0);
    const std::string name = "/Anhaenge/Anhaenge/Rueckmeldung/SchluesselRueckmeldung";
    block.addWert(OVRIdentifier(name, {1, 1, 1, 1}), c.schluessel);
    // The second key is no Base64 and would be refused if the step read it, so the expected codes
    // show that only the first counts.
    block.addWert(OVRIdentifier(name, {1, 1, 2, 1}), "?");
    EXPECT_EQ(delivery.run(step, block), c.code) << c.schluessel;
    EXPECT_EQ(delivery.log.lines, c.line.empty() ? std::vector<std::string>{} : std::vector{c.line});
  }
}

}  // namespace
}  // namespace zolt::ovr2
