/*
 * Checks how a block stores values under identifiers, which of them it knows as its own, and when
 * it accepts a Th12 text. It also covers the log output of the list of blocks and the lookup of a
 * path by field name. Blocks are filled directly, without a delivery around them.
 */
#include "zoltovr2/payload/daten.h"

#include <gtest/gtest.h>

#include <stdexcept>

#include "tests/rules/model/sample_datenart.h"
#include "tests/zoltovr2/captured_log.h"
#include "util/exceptions.h"
#include "zoltovr2/host_logger.h"

namespace zolt::ovr2 {
namespace {

const OVRIdentifier kOrt("/Adresse/Ort", {1, 1});
// The numbers belong to the steps of the path in order: {2, 1} means /Adresse[2]/Ort[1].
const OVRIdentifier kZweiterOrt("/Adresse/Ort", {2, 1});

TEST(OVRDaten, KeepsOneValueForEachIdentifier) {
  OVRDaten block("/Ostral[1]/DatenTeil[1]/Nutzdatenblock[3]/Nutzdaten[1]");
  // addWert replaces a value that is there, so Bonn follows Ulm. insertWert leaves it alone and
  // returns false, so Köln is lost.
  block.addWert(kOrt, "Ulm");
  block.addWert(kOrt, "Bonn");
  EXPECT_FALSE(block.insertWert(kOrt, "Köln"));
  EXPECT_TRUE(block.insertWert(kZweiterOrt, "Kiel"));

  EXPECT_EQ(block.getWert(kOrt), "Bonn");
  EXPECT_EQ(block.getWert(kZweiterOrt), "Kiel");
  // The third argument is part of the identity: with 0 the same path and indexes find nothing. A
  // missing value and a null identifier both give an empty text, whereas the next identifier
  // throws.
  EXPECT_EQ(block.getWert(OVRIdentifier("/Adresse/Ort", {1, 1}, 0)), "");
  EXPECT_EQ(block.getWert(nullptr), "");
  EXPECT_THROW(block.getWert(OVRIdentifier("Ort", true)), std::invalid_argument);
  EXPECT_EQ(block.getFeldPfad(kZweiterOrt),
            "/Ostral[1]/DatenTeil[1]/Nutzdatenblock[3]/Nutzdaten[1]/Adresse[2]/Ort[1]");

  // The copy has its own values, so the later change to Jena doesn't show up in it.
  const OVRDaten copy = block;
  block.addWert(kOrt, "Jena");
  std::string werte;
  for (const auto entry = copy.createIterator(); entry->hasNext(); entry->next())
    werte += entry->getWert() + " ";
  EXPECT_EQ(werte, "Bonn Kiel ");
}

// Printing gives attachments new numbers between two checks.
TEST(OVRDaten, KnowsItsOwnValuesAlsoAfterTheyWereReordered) {
  OVRDaten block;
  block.addWert(kOrt, "Ulm");
  block.addEigenenWert(OVRIdentifier("/Anhang/Dateigroesse", {1, 1}), "12");
  EXPECT_EQ(block.getWert(OVRIdentifier("/Anhang/Dateigroesse", {1, 1})), "12");

  const OVRIdentifier reordered("/Anhang/Dateigroesse", {3, 1});
  // Clearing the values doesn't clear the memory of which were its own. That memory goes by path
  // and not by index: the entry was marked under {1, 1} and is recognised under {3, 1}, although
  // plain addWert put it there.
  block.setWerte({});
  block.addWert(kOrt, "Ulm");
  block.addWert(reordered, "12");
  EXPECT_TRUE(block.isEigenerWert(reordered));
  EXPECT_FALSE(block.isEigenerWert(kOrt));
}

TEST(OVRDaten, HasATh12TextOnlyUnderAHeaderOfVersion12) {
  OVRDaten block;
  // An empty version refuses both reading and writing, just like 11.
  for (const char* version : {"", "11"}) {
    block.setNutzdatenHeaderVersion(version);
    EXPECT_THROW(block.setTh12Text("x"), exception::ZoltException);
    EXPECT_THROW(block.getTh12Text(), exception::ZoltException);
  }
  block.setNutzdatenHeaderVersion("12");
  // The refused calls left nothing behind, so the text starts empty.
  EXPECT_EQ(block.getTh12Text(), "");
  block.setTh12Text("x");
  EXPECT_EQ(block.getTh12Text(), "x");
}

TEST(OVRNutzdatenListe, NamesFieldsButNotValuesInTheLog) {
  OVRNutzdatenListe list;
  list.add(std::make_unique<OVRDaten>());
  list.at(0).addWert(kZweiterOrt, "geheim");
  // An index past the end throws instead of adding a block.
  EXPECT_THROW(list.at(1), std::out_of_range);

  // Capturing starts only now, so the lines below come from dump alone. As they are compared in
  // full, the value "geheim" would be noticed in any of them.
  CapturedLog log;
  list.dump();
  EXPECT_EQ(log.lines, (std::vector<std::string>{
                           "2 OVRNutzdatenListe  Nutzdatenliste mit 1 Nutzdatensaetzen",
                           "1 OVRNutzdatenListe  - 1. Nutzdatensatz:", "1 OVRDaten  Nutzdaten mit 1 Feldern.",
                           "1 OVRDaten  /Adresse/Ort (2, 1), Usb: -2, Index Lieferung: DEFAULT"}));
}

TEST(MetaPfadName, IsFoundByNameOrTellsWhichFieldIsMissing) {
  const auto& meta = ostralrules_54_0::sample::datenart();
  EXPECT_EQ(getMetaPfadName("Name_0", meta), "/Vermieter/Name");
  try {
    getMetaPfadName("Farbe", meta);
    FAIL();
  } catch (const std::runtime_error& error) {
    // The message joins the general complaint and its cause with a colon; both name the field.
    EXPECT_STREQ(error.what(),
                 "Es liegen keine entsprechenden Meta-Informationen zum Feld \"Farbe\" vor: "
                 "Meta-Informationen zum Feld \"Farbe\" koennen nicht geladen werden");
  }
}

}  // namespace
}  // namespace zolt::ovr2
