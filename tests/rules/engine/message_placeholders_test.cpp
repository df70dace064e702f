/*
 * Checks how placeholders between dollar signs in a rule's message become indices, field values,
 * attributes or resolved field paths. The helper expand wraps an index vector in an IterationState
 * and passes it on with the context of a FormalRun, which supplies the payload values. The cases
 * also fix the texts for what can't be resolved, such as "?", "0" or nothing, and the malformed
 * placeholders that throw instead.
 */
#include "rules/engine/message_placeholders.h"

#include <gtest/gtest.h>

#include <stdexcept>

#include "rules/model/iteration.h"
#include "tests/rules/engine/formal_run.h"

namespace ostralrules_54_0 {
namespace {

std::string expand(FormalRun& run, IndexVector state, std::string_view message, bool keepMappedId = false) {
  return expandRuleMessage(run.context(), IterationState(std::move(state)), message, keepMappedId);
}

TEST(MessagePlaceholders, SayWhatTheStateStandsOn) {
  FormalRun run(sample::kPayload);
  const struct {
    const char* message;
    const char* text;
  } cases[] = {
      {"Bei der $#1$. Einheit", "Bei der 2. Einheit"},
      {"$#0$", "1"},
      {"$#7$", "?"},
      {"$#9+3$", "5"},
      {"$#1-5$", "0"},
      {"$ #1 $", "2"},
      {"$#LfdNr.AnlageNBez$", "steuerpflichtige Person/Ehemann/Person A"},
      // Fields
      {"'$Miete@-2@e@e@1$' fehlt", "'$/[]/Gebaeude[1]/Einheit[2]/Miete[1]$' fehlt"},
      {"$Miete@-2@e@1@1.Wert$ Euro", "8400.00 Euro"},
      {"$Name_0@-2@1@1.Wert$", "Käthe Groß & Söhne"},
      {"$Lage@-2@e@e@1->Stockwerk$", "1"},
      {"$Miete@-2@e@-4@1#\"EG\".Wert$", "8400.00"},
      // Absent ones
      {"$Wohnflaeche@-2@2@1@1.Wert$", "0"},
      {"<$Anschaffung@-2@3@1.Wert$>", "<>"},
      // The key field of the state's group
      {"$index(Lage).Wert$", "OG1"},
      {"$index(Lage)->Wohnraum$", "ja"},
      // An occurrence selected by its key
      {"$#/Gebaeude/Einheit@-2@e@-4#\"EG\"$", "1"},
      {"$#/Gebaeude/Einheit@-2@e@-4#\"KG\"$", "?"},
      // Dollar signs
      {"$$", "$"},
      {"5 $", "5 $"},
      {"a$$b$#1$$$", "a$b2$"},
      {"Ende: $#1", "Ende: 2"},
      {"nichts", "nichts"},
      {"", ""},
  };
  // In {-2, 1, 2} the context comes first, so #0 gives 1 and #1 gives 2. #7 lies past the end and
  // gives "?", yet #9+3 gives 5, which is the last index 2 plus 3. #1-5 would be -3 and ends at 0.
  for (const auto& c : cases) EXPECT_EQ(expand(run, {-2, 1, 2}, c.message), c.text) << c.message;
}

TEST(MessagePlaceholders, NameSpouses) {
  FormalRun run(sample::kPayload);
  EXPECT_EQ(expand(run, {-2, 2}, "$#LfdNr.AnlageNBez$"), "Ehefrau/Person B");
  EXPECT_EQ(expand(run, {-2, 3}, "$#LfdNr.AnlageNBez$"), "?");
  EXPECT_EQ(expand(run, {-2}, "$#LfdNr.AnlageNBez$"), "?");
}

TEST(MessagePlaceholders, NumberContextsAsTheRunOrThePayloadDoes) {
  FormalRun run;
  run.add("/Beteiligter/Nummer", {1, 1}, "17", 7);
  run.check();
  // Context 1 was added with id 7, context 2 was never added and gives 0.
  EXPECT_EQ(expand(run, {1, 1, 1}, "$#Usb$"), "7");
  EXPECT_EQ(expand(run, {2, 1, 1}, "$#Usb$"), "0");
  EXPECT_EQ(expand(run, {1, 1, 1}, "$Nummer@e@1@1$"), "$/[1]/Beteiligter[1]/Nummer[1]$");
  // With keepMappedId the path shows the id 7 where it otherwise shows the run's own number 1.
  EXPECT_EQ(expand(run, {1, 1, 1}, "$Nummer@e@1@1$", true), "$/[7]/Beteiligter[1]/Nummer[1]$");
}

TEST(MessagePlaceholders, ShowTheKeyAsTheCallerWantsIt) {
  CheckSettings settings = testSettings();
  settings.darstellungsInformation.setWert(KEY_KonvertiereEnumerationen, "j");
  FormalRun run(settings);
  run.add("/Gebaeude/Einheit/Lage", {1, 1, 1}, "1. Stock");
  run.check();
  EXPECT_EQ(expand(run, {-2, 1, 1}, "$index(Lage).Wert$"), "1. Stock");
  EXPECT_EQ(expand(run, {-2, 1, 1}, "$index(Lage)->Stockwerk$"), "1");
  EXPECT_EQ(expand(run, {-2, 2, 1}, "<$index(Lage).Wert$>"), "<>");
  // A state that stands on a key text.
  const IterationState state({-2, 1, index::kKeyLayer}, "KG");
  // The state holds a key text instead of a number, so the key is shown converted to "Keller"
  // while #1 has no index to show.
  EXPECT_EQ(expandRuleMessage(run.context(), state, "$index(Lage).Wert$, $#1$", false), "Keller, ?");
}

TEST(MessagePlaceholders, ThrowWhatTheHandlersOfRulesCatch) {
  FormalRun run(sample::kPayload);
  // A blank between the dollar signs is an error, whereas "$$" is a plain dollar sign. The last
  // offset doesn't fit into 32 bits.
  for (const char* message : {"$Miete$", "$ $", "$#$", "$#1+99999999999$"})
    EXPECT_THROW(expand(run, {-2, 1, 2}, message), std::runtime_error) << message;
}

}  // namespace
}  // namespace ostralrules_54_0
