/*
 * Reads one block of values through PrintDaten and checks what printing gets for a field: its
 * metadata, the text shown for a stored key, and its values in printed order. The fixture fills
 * the block in its constructor, and view() puts a PrintDaten over it with the validator and
 * parameters of the PrintedDelivery. Lookups report problems to the captured log of that delivery,
 * so table tests clear the log before a row and compare its lines afterwards.
 */
#include "zoltovr2/print/print_daten.h"

#include <gtest/gtest.h>

#include "tests/zoltovr2/print_support.h"

namespace zolt::ovr2 {
namespace {

class PrintDatenTest : public testing::Test {
 protected:
  // A group without a number means its first occurrence. Gebaeude[2] alone has an Anschaffung,
  // which the lookup by path depends on.
  PrintDatenTest() {
    for (const auto& [pfad, wert] : {std::pair{"/Vermieter/Name", "Ohm"},
                                     {"/Gebaeude[2]/Anschaffung", "01.07.1998"},
                                     {"/Gebaeude/Einheit[1]/Lage", "OG1"},
                                     {"/Gebaeude/Einheit[1]/Miete", "8400.00"},
                                     {"/Gebaeude/Einheit[2]/Lage", "KG"},
                                     {"/Gebaeude/Einheit[2]/Miete", "60.00"},
                                     {"/Fremd/Feld", "x"},
                                     {"/_Vorsatz/Feld", "x"}})
      block_.addWert(parseIdentifier(pfad), wert);
  }

  PrintDaten view() {
    return PrintDaten(block_, 1, 3, delivery_.validator, *delivery_.delivery.getParameters(), "a.pdf",
                      delivery_.parameters);
  }

  PrintedDelivery delivery_;
  OVRDaten block_{"/Nutzdaten[1]"};
};

TEST_F(PrintDatenTest, TellsWhatTheDatenartKnowsOfAField) {
  // Einheit[3] is not in the block but has a Kennzahl of its own, 32 instead of 30: the index
  // matters, a value is not needed.
  const struct {
    const char* feld;
    const char* typ;
    const char* format;
    int nachkommastellen;
    const char* kennzahl;
    const char* line;
  } cases[] = {
      {"/Gebaeude/Einheit[3]/Miete", "GeldBetragMitCent", "", 2, "32", nullptr},
      {"/Gebaeude/Einheit[1]/Miete", "GeldBetragMitCent", "", 2, "30", nullptr},
      {"/Gebaeude[2]/Anschaffung", "Datum", "TT.MM.JJJJ", -1, "", nullptr},
      {"/Fremd/Feld", "", "", 0, "", "3 Meta-Informationen zum Feld /Fremd/Feld nicht gefunden"},
      {"/_Vorsatz/Feld", "", "", 0, "", nullptr},
  };
  PrintDaten daten = view();
  for (const auto& c : cases) {
    delivery_.log.lines.clear();
    const OVRIdentifier feld = parseIdentifier(c.feld);
    EXPECT_EQ(daten.getFeldtyp(feld), c.typ) << c.feld;
    EXPECT_EQ(daten.getFormat(feld), c.format) << c.feld;
    EXPECT_EQ(daten.getNachkommastellen(feld), c.nachkommastellen) << c.feld;
    EXPECT_EQ(daten.getKennzahl(feld), c.kennzahl) << c.feld;
    EXPECT_EQ(daten.getSachbereich(feld), *c.kennzahl ? "39" : "") << c.feld;
    if (c.line) {
      // Five lookups above, five equal lines: that the field was already reported is not
      // remembered.
      EXPECT_EQ(delivery_.log.lines, std::vector<std::string>(5, c.line));
    } else {
      EXPECT_TRUE(delivery_.log.lines.empty()) << c.feld;
    }
  }
  // The flag takes effect on the existing view: the field that gave 32 above now gives an empty
  // text.
  daten.setKennzahlIgnoriert(true);
  EXPECT_EQ(daten.getKennzahl(parseIdentifier("/Gebaeude/Einheit[3]/Miete")), "");
}

TEST_F(PrintDatenTest, ShowsKeysOfAnEnumerationAsUsersKnowThem) {
  // A value without a translation comes back unchanged, and the log tells whether its key is
  // undefined or no display value could be determined.
  const struct {
    const char* feld;
    const char* wert;
    const char* shown;
    const char* line;
  } cases[] = {
      {"/Gebaeude/Einheit/Lage", "OG1", "1. Stock", nullptr},
      {"/Gebaeude/Einheit/Lage", "Dach", "Dach",
       "3 Schluesselwert 'Dach' ist fuer /Gebaeude/Einheit/Lage nicht definiert"},
      {"/Vermieter/Name", "Ohm", "Ohm",
       "2 Oberflaechenwert konnte nicht bestimmt werden, Feldname: /Vermieter/Name"},
  };
  const PrintDaten daten = view();
  for (const auto& c : cases) {
    delivery_.log.lines.clear();
    EXPECT_EQ(daten.getOberflaechenwert(c.feld, c.wert), c.shown);
    EXPECT_EQ(delivery_.log.lines, c.line ? std::vector<std::string>{c.line} : std::vector<std::string>{});
  }
}

TEST_F(PrintDatenTest, FindsTheFirstOccurrenceOfAField) {
  const PrintDaten daten = view();
  EXPECT_TRUE(daten.hasField("/Gebaeude/Einheit/Lage"));
  EXPECT_FALSE(daten.hasField("/Gebaeude/Anschaffung")) << "only the second Gebaeude has one";
  // A name without a leading slash throws instead of counting as absent.
  EXPECT_THROW(daten.hasField("Lage"), std::invalid_argument);

  std::shared_ptr<plugin2::iface::IPrintDatenIterator> values;
  EXPECT_FALSE(daten.createIterator("/Gebaeude/Anschaffung", values));
  EXPECT_EQ(values, nullptr);
  ASSERT_TRUE(daten.createIterator("/Gebaeude/Einheit/Lage", values));
  std::string all;
  // Iteration starts at the field found but goes on to other fields. Both Lagen precede both
  // Mieten, with Einheit[2] before Einheit[1].
  for (; values->hasNext(); values->next()) {
    EXPECT_EQ(daten.getWert(values->getIdentifier()), values->getWert());
    all += values->getWert() + " ";
  }
  EXPECT_EQ(all, "KG OG1 60.00 8400.00 Ohm x ") << "up to the end of the block, groups in printed order";

  EXPECT_EQ(daten.getWertByName("Name_0"), "Ohm");
  // An empty text and an exception are different answers: Steuernummer merely yields nothing,
  // while Umsatz raises AbortPrintException.
  EXPECT_EQ(daten.getWertByName("Steuernummer"), "");
  EXPECT_THROW(daten.getWertByName("Umsatz"), print2::AbortPrintException);
}

}  // namespace
}  // namespace zolt::ovr2
