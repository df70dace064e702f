/*
 * Drives the print attendants by hand, in the way a print run would: begin a block or area, then
 * process a field, then read the variables the layout would see. The attendants pass their results
 * on through the local variables of a FormatState. BasicIteratorAttendant works out spacing, field
 * texts and the wording of keys, while PropertyPublisherAttendant copies the properties of a data
 * item into variables. Problems are expected in the log and not as exceptions.
 */
#include <gtest/gtest.h>

#include <array>
#include <string>
#include <utility>
#include <vector>

#include "host/zoltapi/print/names.h"
#include "tests/zoltovr2/print_field.h"
#include "tests/zoltovr2/print_support.h"
#include "zoltovr2/print/iterator_attendant.h"
#include "zoltovr2/print/print_daten.h"
#include "zoltovr2/print/property_publisher.h"
#include "zoltovr2/print/state_access.h"

namespace zolt::print2 {
namespace {

// The attendants write to state_ and the tests read through local_, which refers to the local
// variables of that same state. local_ is initialised from state_, so state_ has to be declared
// first.
class PrintAttendants : public testing::Test {
 protected:
  std::string get(const std::string& name) const { return getText(*local_, name); }

  FormatState state_;
  const BaseIntrusivePtr<FormatStateVariables> local_ = state_.provideVariables(variable_scope_t::kLocal);
  CapturedLog log_;
};

TEST_F(PrintAttendants, SpaceOnlyTheFirstFieldOfABlock) {
  BasicIteratorAttendant attendant;
  TestFeld feld;
  // Resetting the variable to 0 before each field makes sure that the returned text was set for
  // this field and is not left over from an earlier one.
  const auto spaceBeforeNextField = [&] {
    local_->setStringVariable("haru.platzDavor", "0");
    attendant.processDataField(state_, 0, feld);
    return get("haru.platzDavor");
  };
  EXPECT_EQ(spaceBeforeNextField(), "0");
  // The start of a block arms the space for one field: the next field gets 5, the one after it 0
  // again. Before the first block nothing is armed.
  attendant.beginBlock(state_);
  EXPECT_EQ(spaceBeforeNextField(), "5");
  EXPECT_EQ(spaceBeforeNextField(), "0");
  // A value from the layout takes the place of the default 5. The start of an Mzi area arms the
  // space as a block does, but the start of an Untersachbereich does not.
  local_->setStringVariable("layout.pdf.zeilenabstand.erstesFeldImBlock", "12");
  attendant.beginMziBereich(state_, 0, 3);
  EXPECT_EQ(get("mzibereich.aktuellerMZI"), "3");
  EXPECT_EQ(spaceBeforeNextField(), "12");
  attendant.beginUntersachbereich(state_, 0, 2);
  EXPECT_EQ(get("untersachbereich.aktuellerUSB"), "2");
  EXPECT_EQ(spaceBeforeNextField(), "0");
}

TEST_F(PrintAttendants, TellTheLayoutWhatToPrintForAField) {
  local_->setStringVariable("k_rabe_markierung", "*");
  local_->setStringVariable("export.meta.veranlagungszeitraum", "2024");
  BasicIteratorAttendant attendant;
  TestFeld feld;
  // A date without a year is completed from the Veranlagungszeitraum, so 24.12. becomes
  // 24.12.2024. The value for the Kennzahl is built from the unchanged text and drops the dots,
  // which gives 2412.
  feld.feldformat = "Datum";
  feld.wert = "24.12.";
  feld.muster = "TT.MM.";
  feld.sachbereich = "39";
  feld.kennzahl = "30";
  feld.rabeMarkiert = true;
  attendant.processDataField(state_, 0, feld);
  EXPECT_EQ(get(getPrintOutput_VAR_FIELD_VALUE()), "24.12.2024");
  EXPECT_EQ(get(getPrintOutput_VAR_FIELD_SBKEY()), "99");
  EXPECT_EQ(get(getPrintOutput_VAR_FIELD_SB()), "39");
  EXPECT_EQ(get(getPrintOutput_VAR_FIELD_KZ()), "30");
  EXPECT_EQ(get(getPrintOutput_VAR_FIELD_KZVALUE()), "2412");
  EXPECT_EQ(get(getPrintOutput_VAR_FIELD_RABEMARKIERUNG()), "*");

  // An empty field must overwrite the variables of the field before it, or the layout would print
  // the old value and mark once more.
  attendant.processDataField(state_, 1, *BaseIntrusivePtr<TestFeld>(new TestFeld));
  EXPECT_EQ(get(getPrintOutput_VAR_FIELD_VALUE()), "");
  EXPECT_EQ(get(getPrintOutput_VAR_FIELD_RABEMARKIERUNG()), "");
}

TEST_F(PrintAttendants, LeaveAStateWithoutVariablesAlone) {
  // Nobody has called provideVariables on this state, so there are no local variables to write to.
  // Each of the four calls must then log one error and return.
  FormatState empty;
  TestFeld feld;
  BasicIteratorAttendant attendant;
  attendant.beginBlock(empty);
  attendant.processDataField(empty, 0, feld);
  attendant.beginMziBereich(empty, 0, 1);
  attendant.beginUntersachbereich(empty, 0, 1);
  EXPECT_EQ(log_.lines.size(), 4U);
  for (const std::string& line : log_.lines) EXPECT_TRUE(line.starts_with("4 K")) << line;
}

// --- Keys

TEST_F(PrintAttendants, KnowLegalForms) {
  // The key is read as a number, so 011 means 11, but a sign, letters, an empty text or zero lead
  // to the text for unknown keys.
  const std::pair<const char*, const char*> cases[] = {
      {"35", "Gesellschaft mit beschränkter Haftung"},
      {"011", "Hausgewerbetreibende oder gleichgestellte Person nach dem Heimarbeitergesetz"},
      {"17", "Schlüssel unbekannt"},
      {"+35", "Schlüssel unbekannt"},
      {"GmbH", "Schlüssel unbekannt"},
      {"000", "Schlüssel unbekannt"},
      {"", "Schlüssel unbekannt"}};
  TestFeld feld;
  for (const auto& [wert, text] : cases) {
    feld.wert = wert;
    EXPECT_EQ(BasicIteratorAttendant().getRechtsformText(feld), text) << wert;
  }
}

TEST_F(PrintAttendants, KnowReligionsOfAYear) {
  using ostralrules_54_0::FieldRecord;
  // These two fields hold the religion as free text. For key 10 in 2015 the expected text comes
  // from one of them, depending on the field that is printed: 0100402 leads to the value of
  // 0100422, and 0101021 to that of 0101041.
  const std::array felder = {
      FieldRecord{
          .uniqueName = "0100422", .path = "/Vermieter/A", .format = &ostralrules_54_0::sample::kName},
      FieldRecord{
          .uniqueName = "0101041", .path = "/Vermieter/B", .format = &ostralrules_54_0::sample::kName}};
  const ovr2::SampleValidator validator(felder);
  ovr2::PrintedDelivery delivery;
  ovr2::OVRDaten block;
  block.addWert(ovr2::OVRIdentifier("/Vermieter/A", true), "Quäker");
  block.addWert(ovr2::OVRIdentifier("/Vermieter/B", true), "Mennoniten");
  ovr2::PrintDaten daten(block, 0, 1, validator, *delivery.delivery.getParameters(), "", delivery.parameters);

  // The meaning of a key depends on the year: 06 is known in 2011 but no longer in 2012, and 24 is
  // unknown in 2005 but known in 2006. Key 10 in 2011 gives a fixed text, and so does 0100410 in
  // 2015, although the block holds free texts.
  const struct {
    const char* feld;
    const char* wert;
    int jahr;
    const char* text;
  } cases[] = {
      {"0100402", "06", 2011, "evangelisch-uniert"},
      {"0100402", "06", 2012, "Schlüssel unbekannt"},
      {"0100402", "24", 2005, "Schlüssel unbekannt"},
      {"0100402", "24", 2006, "jüdische Gemeinde Hamburg"},
      {"0100402", "25", 2011, "Schlüssel unbekannt"},
      {"0100402", "25", 2024, "Israelitische Religionsgemeinschaft Baden"},
      {"0100402", "30", 2024, "Schlüssel unbekannt"},
      {"0100402", "10", 2015, "Quäker"},
      {"/E/Person/0101021", "10", 2015, "Mennoniten"},
      {"0100410", "10", 2015, "Sonstige"},
      {"0100403", "10", 2011, "sonstige"},
      {"/E/Religion", "10", 2011, "sonstige"},
  };
  BasicIteratorAttendant attendant;
  TestFeld feld;
  // Until the data set service is registered, the method must return an empty text.
  EXPECT_EQ(attendant.getReligionText(state_, feld, 2024), "") << "without data";
  // The service receives the address of a local object, so daten has to live as long as the
  // attendant is used with this state.
  state_.getServices()[DataSetServiceZoltDataImpl::getDataSetServiceName()] =
      new DataSetServiceZoltDataImpl(&daten);
  for (const auto& c : cases) {
    feld.name = c.feld;
    feld.wert = c.wert;
    EXPECT_EQ(attendant.getReligionText(state_, feld, c.jahr), c.text)
        << c.feld << " " << c.wert << " " << c.jahr;
  }
}

// --- Properties

class Properties final : public BasicIterator {
 public:
  explicit Properties(std::vector<Property> properties) : properties_(std::move(properties)) {}
  bool hasNext() const override { return next_ < properties_.size(); }
  // There is no check for the end, so hasNext must be true before each call. The position moves
  // forward only, which makes an iterator good for a single pass.
  Property next() override { return properties_[next_++]; }

 private:
  const std::vector<Property> properties_;
  std::size_t next_ = 0;
};

struct TestItem final : AbstractDataItem {
  // Each call returns a new iterator that starts at the first property. The values have three
  // types, so that the tests can see whether a number keeps its type when it is published.
  BaseIntrusivePtr<BasicIterator> createPropertyIterator() const override {
    using Names = DataItemSetZoltData2;
    return new Properties({{Names::getPropertyWert(), "Ulm"},
                           {Names::getPropertyWertlaenge(), std::uint32_t{3}},
                           {Names::getPropertyIndex() + "1", std::int32_t{7}},
                           {Names::getPropertyFeldformat(), "String"},
                           {"neu", "x"}});
  }
  // Lookup by name finds nothing here, so the published values can have come only from the
  // iterator.
  bool getStringProperty(const std::string&, std::string&) const override { return false; }
  std::string getKey() const override { return {}; }
};

TEST_F(PrintAttendants, PublishPropertiesUnderFixedNames) {
  PropertyPublisherAttendant attendant;
  // In this mode a property needs a known target name: the index property with the suffix 1
  // becomes feld.index.1. For neu there is no such name, so it is logged and left out.
  attendant.getVariables()->setStringVariable("exportModus", "Mapping");
  attendant.beginIteration();
  TestFeld feld;
  feld.item = new TestItem;
  attendant.processDataField(state_, 0, feld);
  std::uint32_t laenge = 0;
  std::int32_t index = 0;
  EXPECT_EQ(get("feld.wert"), "Ulm");
  EXPECT_TRUE(local_->getUnsignedVariable("feld.wert.laenge", laenge) && laenge == 3);
  EXPECT_TRUE(local_->getIntVariable("feld.index.1", index) && index == 7);
  EXPECT_FALSE(local_->hasVariable("wird.nicht.exportiert"));
  EXPECT_EQ(log_.lines, std::vector<std::string>{"4 Fehlende Information, worunter die Property [neu] "
                                                 "veroeffentlicht werden soll - wird ignoriert"});
}

TEST_F(PrintAttendants, PublishPropertiesUnderTheirOwnNames) {
  PropertyPublisherAttendant attendant;
  // Here the properties keep their names, so even neu is published and nothing is logged.
  attendant.getVariables()->setStringVariable("exportModus", "DURCHREICHEN");
  attendant.beginIteration();
  TestFeld feld;
  feld.item = new TestItem;
  attendant.processDataField(state_, 0, feld);
  EXPECT_EQ(get("neu"), "x");
  EXPECT_EQ(get(DataItemSetZoltData2::getPropertyFeldformat()), "String");
  EXPECT_TRUE(log_.lines.empty());

  // A field without a data item must lead to one log line and not to a crash.
  feld.item = nullptr;
  attendant.processDataField(state_, 0, feld);
  EXPECT_EQ(log_.lines.size(), 1U);
}

}  // namespace
}  // namespace zolt::print2
