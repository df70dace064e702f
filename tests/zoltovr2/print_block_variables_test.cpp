/*
 * Checks how placeholders in block headings are replaced while a form is printed. The attendant is
 * first told of a block's context, which holds the heading in block.text, and it changes that text
 * later, when the next field is processed and its indices are known. Indices come from the
 * variables of the FormatState, and values from the PrintDaten registered as a service. The last
 * test repeats this with metadata whose k7dv is off, where values are found in another way.
 */
#include "zoltovr2/print/block_variables.h"

#include <gtest/gtest.h>

#include <boost/lexical_cast.hpp>
#include <string>
#include <utility>

#include "host/zoltapi/print/data_set_service.h"
#include "tests/zoltovr2/print_field.h"
#include "tests/zoltovr2/print_support.h"
#include "zoltovr2/print/print_daten.h"

namespace zolt::print2 {
namespace {

using ovr2::OVRIdentifier;

// The first field of the third Einheit in the second Gebaeude is printed.
class PrintBlockVariables : public testing::Test {
 protected:
  // The variables say which field is being printed: index 0 is the Gebaeude, here 2, and index 1
  // the Einheit, here 3. The values are added after daten_ was built on block_, so the tests rely
  // on it seeing later additions.
  PrintBlockVariables() {
    local_->setStringVariable("feld.kennung", "/Gebaeude/Einheit/Lage");
    local_->setIntVariable("feld.index.0", 2);
    local_->setIntVariable("feld.index.1", 3);
    // This value contains placeholders itself, to show that text which has been filled in is not
    // searched again.
    block_.addWert(OVRIdentifier("/Gebaeude/Anschaffung", {2, 1}), "$#/Gebaeude$ $Lage.Wert$");
    block_.addWert(OVRIdentifier("/Gebaeude/Einheit/Lage", {2, 3, 1}), "OG1");
    block_.addWert(OVRIdentifier("/Gebaeude/Einheit/Beteiligter", {2, 3, 1}), "4");
    block_.addWert(OVRIdentifier("/_Beteiligter_/4", {1, 1}), "Ohm $Lage.Wert$");
    useDaten(daten_);
  }

  // A second call replaces the registered service, which lets a test switch to other data. The
  // caller keeps daten alive, as just its address is passed on.
  void useDaten(ovr2::PrintDaten& daten) {
    state_.getServices()[DataSetServiceZoltDataImpl::getDataSetServiceName()] =
        new DataSetServiceZoltDataImpl(&daten);
  }

  // Returns the context so that the test can read the heading after the attendant has changed it.
  // No placeholder is replaced yet at this point.
  BaseIntrusivePtr<FormatContext> announce(const std::string& text) {
    BaseIntrusivePtr<FormatContext> context(new FormatContext);
    context->setStringVariable("block.text", text);
    context->setStringVariable("kontext", "/Gebaeude/Einheit");
    context->setStringVariable("vordrucknr", "1");
    context->setStringVariable("untersachbereich.aktuellerUSB", "5");
    attendant_.blockContextCreated(0, context);
    return context;
  }
  static std::string getBlockText(const FormatContext& context) {
    std::string text;
    context.getStringVariable("block.text", text);
    return text;
  }
  // Goes through both steps, announcing the block and then processing a field, since the heading
  // is completed in the second.
  std::string complete(const std::string& text) {
    const auto context = announce(text);
    attendant_.processDataField(state_, 0, feld_);
    return getBlockText(*context);
  }

  TestFeld feld_;
  FormatState state_;
  const BaseIntrusivePtr<FormatStateVariables> local_ = state_.provideVariables(variable_scope_t::kLocal);
  ovr2::PrintedDelivery delivery_;
  ovr2::OVRDaten block_;
  // This is built from block_ and delivery_, which therefore have to be declared above it.
  ovr2::PrintDaten daten_{
      block_, 0, 1, delivery_.validator, *delivery_.delivery.getParameters(), "", delivery_.parameters};
  BlockVariableAttendant attendant_;
};

TEST_F(PrintBlockVariables, CompleteHeadings) {
  // $#path$ stands for the index of that level, and $name.Wert$ for a value as it is printed: OG1
  // appears as 1. Stock. With a Beteiligter the text stored for number 4 is appended in brackets
  // at the end of the heading.
  const std::pair<const char*, const char*> cases[] = {
      {"Einheit", "Einheit"},
      {"$#/Gebaeude/Einheit$. Einheit in Gebäude $#/Gebaeude$", "3. Einheit in Gebäude 2"},
      {"$Lage.Wert$ ($#/Gebaeude/Einheit$)", "1. Stock (3)"},
      {"Beteiligter $Beteiligter.Wert$, $Lage.Wert$", "Beteiligter 4, 1. Stock (Ohm $Lage.Wert$)"},
      // A value that looks like placeholders is printed as it is.
      {"$/Gebaeude/Anschaffung.Wert$: $Lage.Wert$", "$#/Gebaeude$ $Lage.Wert$: 1. Stock"},
      // What is missing stays, with what follows of its kind.
      {"$Miete.Wert$ $Lage.Wert$ $#/Gebaeude$", "$Miete.Wert$ $Lage.Wert$ 2"},
      {"$#/Vermieter$ $#/Gebaeude$ $Lage.Wert$", "$#/Vermieter$ $#/Gebaeude$ 1. Stock"},
  };
  for (const auto& [text, completed] : cases) EXPECT_EQ(complete(text), completed);
}

TEST_F(PrintBlockVariables, WaitForDataAndCompleteAllBlocksAtTheNextField) {
  const auto outer = announce("$#/Gebaeude$. Gebäude");
  const auto inner = announce("$#/Gebaeude/Einheit$. Einheit");
  FormatState empty;
  // A state without variables cannot supply indices. The headings have to stay as they are and
  // keep waiting, so that the next field with data still completes the outer and the inner one
  // together.
  attendant_.processDataField(empty, 0, feld_);
  EXPECT_EQ(getBlockText(*outer), "$#/Gebaeude$. Gebäude");
  attendant_.processDataField(state_, 0, feld_);
  EXPECT_EQ(getBlockText(*outer) + ", " + getBlockText(*inner), "2. Gebäude, 3. Einheit");
}

// Finds values by the number of the form and the context of the block.
class ValidatorWithoutK7DV final : public ostralrules_54_0::IOVValidator {
 public:
  // Nothing is checked here, because printing needs this validator for its metadata.
  void checkAll(const ostralrules_54_0::IDaten&, const ostralrules_54_0::ApplikationsBedingungen&,
                ostralrules_54_0::IErgebnis&, const ostralrules_54_0::CheckSettings&,
                ostralrules_54_0::ILogger&) const override {}
  ostralrules_54_0::MetaDatenartVZApp& getMeta() const override { return *meta_; }
  boost::any getProperty(std::string_view) const override { return {}; }

 private:
  // Changes a copy of the sample descriptor, so that other tests keep theirs. Being static, it can
  // be called while meta_ is still being initialised.
  static ostralrules_54_0::DatenartDescriptor describe() {
    auto descriptor = ostralrules_54_0::sample::kDatenart;
    descriptor.k7dv = false;
    return descriptor;
  }
  const std::unique_ptr<ostralrules_54_0::MetaDatenartVZApp> meta_ =
      ostralrules_54_0::sample::makeDatenart(describe());
};

TEST_F(PrintBlockVariables, CompleteHeadingsWithoutK7DV) {
  const ValidatorWithoutK7DV validator;
  block_.addWert(OVRIdentifier("/Beteiligter/Nummer", {1, 1}, 5), "1234.5");
  ovr2::PrintDaten daten(block_, 0, 1, validator, *delivery_.delivery.getParameters(), "",
                         delivery_.parameters);
  useDaten(daten);
  EXPECT_EQ(complete("$Nummer.Wert$ Anteil"), "1234.5 Anteil");
  // A value that is not found becomes empty in this mode, whereas with k7dv its placeholder stays
  // in the text.
  EXPECT_EQ(complete("$Fremd.Wert$ Anteil"), " Anteil");
  // Index placeholders are left alone here, although the state holds the index 2 for Gebaeude.
  EXPECT_EQ(complete("$#/Gebaeude$ Anteil"), "$#/Gebaeude$ Anteil");

  // Unlike announce, this context sets no vordrucknr and no number of the Untersachbereich.
  // Announcing it is still accepted; the exception comes with the field, when the heading is
  // completed.
  BaseIntrusivePtr<FormatContext> context(new FormatContext);
  context->setStringVariable("block.text", "$Nummer.Wert$");
  attendant_.blockContextCreated(0, context);
  EXPECT_THROW(attendant_.processDataField(state_, 0, feld_), boost::bad_lexical_cast);
}

}  // namespace
}  // namespace zolt::print2
