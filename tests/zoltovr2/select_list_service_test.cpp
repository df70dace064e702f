/*
 * Tests the service that writes the values of open enumerations as an XML document. A small form
 * with two open lists and a closed one is queried as a whole or for one field, and the text is
 * compared to the byte, including line ends and tabs. Further tests cover queries that find no
 * open list and a field whose path lacks a name.
 */
#include "zoltovr2/select_list_service.h"

#include <gtest/gtest.h>

#include "rules/model/meta_datenart.h"
#include "tests/zoltovr2/counted_handle.h"

namespace zolt::ovr2 {
namespace {

using namespace ostralrules_54_0;

// The ampersand must come out escaped as &amp;amp;, and the empty value as an empty element
// instead of being dropped.
constexpr EnumerationWert kRechtsformen[] = {{"GmbH & Co. KG"}, {""}};
constexpr EnumerationWert kLaender[] = {{"AT"}};
const FormatRecord kOffen = OffeneEnumerationFormatRecord{.werte = kRechtsformen, .maxLaenge = 30};
const FormatRecord kAnderesOffen = OffeneEnumerationFormatRecord{.werte = kLaender, .maxLaenge = 2};
const FormatRecord kGeschlossen = EnumerationFormatRecord{.werte = kLaender};

// In the order of the form: an open list in the inner group, then others beside it.
const std::vector<ContainerRecord> kContainer = {{.path = "/Antrag"}, {.path = "/Antrag/Firma"}};
// Sitz stands before Rechtsform here, yet the list by paths gives Rechtsform first, because the
// inner group is written before the fields beside it.
const std::vector<FieldRecord> kFelder = {
    {.uniqueName = "Sitz", .path = "/Antrag/Sitz", .format = &kAnderesOffen},
    {.uniqueName = "Land", .path = "/Antrag/Land", .format = &kGeschlossen},
    {.uniqueName = "Rechtsform", .path = "/Antrag/Firma/Rechtsform", .format = &kOffen}};

constexpr DatenartDescriptor kAntrag = {
    .datenart = "Antrag", .appVersion = "1", .version = "1.0", .rootElementName = "Antrag"};

std::string list(const std::string& name, const std::string& elements) {
  return "\r\n\t<AuswahlListe>\r\n\t\t<Feldkennung>" + name + "</Feldkennung>" + elements +
         "\r\n\t</AuswahlListe>";
}
const std::string kStart =
    "<?xml version=\"1.0\" encoding=\"UTF-8\"?>\r\n<ZoltGetAuswahlListen "
    "xmlns=\"http://ostral.example/ostral/auswahllisten/v1\">";
const std::string kEnd = "\r\n</ZoltGetAuswahlListen>";
const std::string kRechtsform =
    "\r\n\t\t<ListenElement>GmbH &amp; Co. KG</ListenElement>\r\n\t\t<ListenElement/>";

TEST(SelectListService, ListsOpenEnumerationsByTheirPaths) {
  const MetaDatenartVZApp meta(kAntrag, kContainer, kFelder);
  SelectListService service(meta, nullptr);
  std::string xml;
  EXPECT_EQ(service.getSelectList("", xml), 0);
  EXPECT_EQ(xml, kStart + list("/Antrag/Firma/Rechtsform", kRechtsform) +
                     list("/Antrag/Sitz", "\r\n\t\t<ListenElement>AT</ListenElement>") + kEnd);

  xml.clear();
  // A query for one field puts the name that was asked for into Feldkennung, not the path.
  EXPECT_EQ(service.getSelectList("Rechtsform", xml), 0);
  EXPECT_EQ(xml, kStart + list("Rechtsform", kRechtsform) + kEnd);
}

TEST(SelectListService, WritesNothingWithoutAnOpenEnumeration) {
  const MetaDatenartVZApp meta(kAntrag, kContainer, kFelder);
  // The range holds just the second field, Land, so this form has no open list at all.
  const MetaDatenartVZApp without(kAntrag, kContainer, {kFelder.begin() + 1, kFelder.begin() + 2});
  // A closed list, an unknown field and a form without open lists give the same code, and the text
  // stays empty, without even the root element.
  for (const auto& [model, feld] : {std::pair(&meta, "Land"), {&meta, "Ort"}, {&without, ""}}) {
    std::string xml;
    EXPECT_EQ(SelectListService(*model, nullptr).getSelectList(feld, xml), 610001008) << feld;
    EXPECT_EQ(xml, "") << feld;
  }
}

TEST(SelectListService, StopsAtAFieldWithoutAName) {
  DatenartDescriptor byName = kAntrag;
  // With this off, fields are listed by name: "Sitz" instead of "/Antrag/Sitz".
  byName.k7dv = false;
  std::vector<FieldRecord> felder = kFelder;
  // The path ends in a slash, so no name is left. Land has a closed list and would not be written
  // anyway, but it still ends the run: Sitz before it is kept, Rechtsform after it is missing, and
  // the root element is closed all the same.
  felder[1].path = "/Antrag/";
  const MetaDatenartVZApp meta(byName, kContainer, felder);
  std::string xml;
  EXPECT_EQ(SelectListService(meta, nullptr).getSelectList("", xml), 610001032);
  EXPECT_EQ(xml, kStart + list("Sitz", "\r\n\t\t<ListenElement>AT</ListenElement>") + kEnd);
}

}  // namespace
}  // namespace zolt::ovr2
