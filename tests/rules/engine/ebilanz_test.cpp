/*
 * Checks the layer that lets the rules work with internal names while the caller keeps names
 * containing ':' and '.'. The name functions convert text in both directions, and the identifier
 * map keeps one translated object per name. On top of these, one wrapper shows the caller's data
 * under internal names, one passes findings on under external names, and one shows the model's
 * groups and fields under external names. The tests build each wrapper over a small payload, sink
 * or model and compare both sides.
 */
#include "rules/engine/ebilanz.h"

#include <gtest/gtest.h>

#include <array>

#include "rules/base/meta_keys.h"
#include "rules/model/default_data.h"
#include "tests/rules/model/sample_datenart.h"

namespace ostralrules_54_0 {
namespace {

// The tables use internal names, as the model does; the tests below expect them back with ':' and
// '.'.
constexpr std::array kGruppen = {
    ContainerRecord{.path = "/de-gcd"},
    ContainerRecord{.path = "/de-gcd/id__coFirma", .maxOccurs = 5},
};
constexpr std::array kFelder = {
    FieldRecord{.uniqueName = "id__coName__ptkurz_1",
                .path = "/de-gcd/id__coFirma/id__coName__ptkurz",
                .format = &sample::kName},
};

RtExternalIdentifier name(const char* path) { return {path, {1, 2, 1}, index::kNoContext}; }

// any_cast throws when the stored type is not std::string, so this checks the type of the answer
// as well as its text.
template <class Entity>
std::string text(const Entity& entity, std::string_view key) {
  return boost::any_cast<std::string>(entity.getWert(key));
}

// ':' becomes "__co" and '.' becomes "__pt", while '/' and a single underscore stay. "a:b.c"
// therefore gives "a__cob__ptc", and "Ort_4" is the same on both sides.
TEST(EBilanzNames, ReplaceEverySign) {
  const struct {
    const char* external;
    const char* internal;
  } cases[] = {{"a:b.c", "a__cob__ptc"}, {"/a:b/c:d.e.f", "/a__cob/c__cod__pte__ptf"}, {"Ort_4", "Ort_4"}};
  for (const auto& c : cases) {
    EXPECT_EQ(toInternalName(c.external), c.internal);
    EXPECT_EQ(toExternalName(c.internal), c.external);
  }
}

TEST(EBilanzIdentifierMap, TranslatesEachIdentifierOnce) {
  EBilanzIdentifierMap identifiers;
  // The reference is compared by address after further translations, so entries must not move when
  // the map grows.
  const EBilanzIdentifier& first = identifiers.translate(name("/a:b"));
  EXPECT_EQ(first.getName(), "/a__cob");
  EXPECT_EQ(first.external(), name("/a:b"));
  EXPECT_EQ(&identifiers.translate(name("/a:b")), &first);
  // A name that is already internal finds the same entry as its external form, so both spellings
  // share one object.
  EXPECT_EQ(&identifiers.translate(name("/a__cob")), &first);
  EXPECT_EQ(&identifiers.translate(first), &first);
  EXPECT_NE(&identifiers.translate(name("/a:c")), &first);
}

TEST(EBilanzDaten, ShowTheCallersDataUnderInternalNames) {
  DatenImpl payload;
  payload.addWert(name("/de-gcd/id:Firma/id:Name.kurz"), "Abel");
  EBilanzIdentifierMap identifiers;
  EBilanzDaten daten(payload, identifiers);

  const auto iterator = daten.createIterator();
  ASSERT_TRUE(iterator->hasNext());
  const IIdentifier& identifier = iterator->getIdentifier();
  EXPECT_EQ(identifier.getName(), "/de-gcd/id__coFirma/id__coName__ptkurz");
  EXPECT_EQ(iterator->getWert(), "Abel");
  EXPECT_EQ(daten.getWert(identifier), "Abel");
  // The clone is a different object with equal content, so the lookup must not depend on the
  // address of the identifier.
  EXPECT_EQ(daten.getWert(*identifier.clone()), "Abel");
  EXPECT_EQ(daten.getFeldPfad(identifier), payload.getFeldPfad(name("/de-gcd/id:Firma/id:Name.kurz")));
  iterator->next();
  EXPECT_FALSE(iterator->hasNext());
  // The view cannot be written to: a value added here throws and does not reach the caller's
  // payload.
  EXPECT_THROW(daten.addWert(identifier, "Bebel"), std::runtime_error);
}

TEST(EBilanzErgebnis, NamesFieldsAsThePayloadDoes) {
  ErgebnisFacade findings;
  EBilanzIdentifierMap identifiers;
  EBilanzErgebnis ergebnis(findings, identifiers);
  ergebnis.addFehler("/R", "k1", name("/a__cob"), "a__cob");
  ergebnis.addHinweis("/R", "k2", name("/a__cob"), "");
  ergebnis.addInfo("/R", "k3", name("/a__cob"), "");

  // One error, one hint and one info give 3, so this count covers all three kinds and not errors
  // alone.
  ASSERT_EQ(ergebnis.getFehlerAnzahl(), 3u);
  const ErgebnisArt arten[] = {ErgebnisArt::fehler, ErgebnisArt::hinweis, ErgebnisArt::info};
  for (std::size_t i = 0; i < 3; ++i) {
    EXPECT_EQ(findings.getEintraege()[i].art, arten[i]);
    EXPECT_EQ(findings.getEintraege()[i].feldIdentifier.name(), "/a:b");
  }
  // Only the identifier is translated. The message text passes through unchanged, even where it
  // looks like an internal name.
  EXPECT_EQ(findings.getEintraege()[0].meldungstext, "a__cob");
}

TEST(EBilanzMetaDatenartVZApp, ShowsTheSameGroupsAndFieldsEverywhere) {
  const auto model = sample::makeDatenart(sample::kDatenart, kGruppen, kFelder);
  const EBilanzMetaDatenartVZApp meta(*model);
  using ContainerListe = std::vector<const IMetaContainer*>;

  const auto& topLevel = boost::any_cast<const ContainerListe&>(meta.getWert(KEY_ContainerListe));
  // The table has two groups but the top level shows one; "id:Firma" is reached through its
  // parent.
  ASSERT_EQ(topLevel.size(), 1u);
  const auto& inner = boost::any_cast<const ContainerListe&>(topLevel[0]->getWert(KEY_ContainerListe));
  ASSERT_EQ(inner.size(), 1u);
  EXPECT_EQ(inner[0]->getName(), "id:Firma");
  EXPECT_EQ(text(*inner[0], KEY_PfadName), "/de-gcd/id:Firma");
  EXPECT_EQ(boost::any_cast<Index>(inner[0]->getWert(KEY_MaxIndex)), 5);

  const auto& felder =
      boost::any_cast<const std::vector<const IMetaFeld*>&>(inner[0]->getWert(KEY_FelderListe));
  ASSERT_EQ(felder.size(), 1u);
  EXPECT_EQ(felder[0]->getName(), "id:Name.kurz");
  EXPECT_EQ(text(*felder[0], KEY_UniqueName), "id:Name.kurz_1");
  EXPECT_EQ(text(*felder[0], KEY_PfadName), "/de-gcd/id:Firma/id:Name.kurz");

  const auto ask = [&](std::string_view key, const char* name) {
    return meta.getWertParams(key, {std::string(name)});
  };
  const auto feld = [&](std::string_view key, const char* name) {
    return boost::any_cast<const IMetaFeld*>(ask(key, name));
  };
  // Comparing pointers shows that a lookup by path or unique name returns the very object found in
  // the lists, not a second translation.
  EXPECT_EQ(boost::any_cast<const IMetaContainer*>(ask(KEY_MetaContainer, "/de-gcd/id:Firma")), inner[0]);
  EXPECT_EQ(feld(KEY_MetaFeld, "/de-gcd/id:Firma/id:Name.kurz"), felder[0]);
  EXPECT_EQ(feld(KEY_MetaFeldUnique, "id:Name.kurz_1"), felder[0]);
  // An unknown path gives a null pointer of the expected type, so the any_cast succeeds and the
  // caller has to test for null.
  EXPECT_EQ(feld(KEY_MetaFeld, "/de-gcd/id:Name"), nullptr);
}

TEST(EBilanzMetaDatenartVZApp, RefusesWhatItCannotTranslate) {
  const EBilanzMetaDatenartVZApp meta(sample::datenart());
  const std::string einheit = "/Gebaeude/Einheit";
  // The lookup takes exactly one parameter: none is refused here, and two in the next line.
  EXPECT_THROW(meta.getWertParams(KEY_MetaFeld, {}), std::runtime_error);
  EXPECT_THROW(meta.getWertParams(KEY_MetaContainer, {einheit, einheit}), std::runtime_error);

  const auto group = [&](const std::string& path) {
    return boost::any_cast<const IMetaContainer*>(meta.getWertParams(KEY_MetaContainer, {path}));
  };
  // The same key is refused for this group and answered for "/Vermieter", so the refusal depends
  // on the group and not on the key.
  EXPECT_THROW(group(einheit)->getWert(KEY_IndexFields), std::runtime_error);
  EXPECT_NO_THROW(group("/Vermieter")->getWert(KEY_IndexFields));
}

}  // namespace
}  // namespace ostralrules_54_0
