/*
 * Reads the sample payload through the reader and has each value checked by the field its
 * identifier names, so that a failure in a test built on it comes from what that test changed.
 */
#include "tests/rules/model/sample_datenart.h"

#include <gtest/gtest.h>

#include "rules/base/meta_keys.h"
#include "rules/model/default_data.h"

namespace ostralrules_54_0 {
namespace {

class Steuerung final : public ISteuerungsInformation {
 public:
  std::string getArt() const override { return art_; }
  std::string getVersion() const override { return version_; }
  void setArt(const std::string& art) override { art_ = art; }
  void setVersion(const std::string& version) override { version_ = version; }
  const std::string& getAnhaengeVersion() const override { return anhaenge_; }
  void setAnhaengeVersion(const std::string& version) override { anhaenge_ = version; }

 private:
  std::string art_, version_, anhaenge_;
};

// Other tests start from this payload and break one thing.
TEST(SampleDatenart, ItsPayloadIsFormallyValid) {
  Steuerung steuerung;
  DatenImpl daten;
  LoggerImpl logger;
  std::vector<ReadError> errors;
  OXMLReader(sample::readerSettings()).read(sample::kPayload, {steuerung, daten}, logger, errors);
  EXPECT_TRUE(errors.empty());

  int count = 0;
  for (const auto it = daten.createIterator(); it->hasNext(); it->next(), ++count) {
    const MetaFeld* feld = sample::datenart().findFeld(it->getIdentifier().getName());
    // Stops the test here, because the next line uses the pointer.
    ASSERT_NE(feld, nullptr) << it->getIdentifier().getName();
    EXPECT_NO_THROW(feld->getWertParams(KEY_Validierung, {it->getWert()}));
  }
  // Two values of Vermieter, ten of the first Gebaeude and two of the second. The Lage missing
  // there adds no entry for its default. The count also keeps an empty store from passing.
  EXPECT_EQ(count, 14);
}

}  // namespace
}  // namespace ostralrules_54_0
