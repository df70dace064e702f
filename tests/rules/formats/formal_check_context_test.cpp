/*
 * Builds a check context by hand for the value "7" and follows a formal error from the context
 * into the result list. It pins how the field is named in message texts, what an entry records,
 * and what suppression changes.
 */
#include "rules/formats/formal_check_context.h"

#include <gtest/gtest.h>

#include "rules/base/validation_logger.h"
#include "rules/model/default_data.h"
#include "rules/verifiers/error_keys.h"
#include "tests/rules/formats/format_check.h"

namespace ostralrules_54_0 {
namespace {

TEST(FormalCheckContext, NamesTheFieldInReports) {
  const std::string wert = "7";
  const RtExternalIdentifier feld("/Feld", {1}, index::kNoContext);
  const DarstellungsEinstellungen darstellung = einstellungen({});
  const DatenImpl daten;
  ErgebnisFacade ergebnis;
  LoggerImpl logger;
  const ValidationLogger validationLogger(logger);
  const FormalCheckContext context{wert,        feld,    ergebnis,         false,
                                   darstellung, nullptr, validationLogger, daten};

  // $Feld$ keeps its dollar signs around the path, whereas $Feld.Wert$ is replaced by the bare
  // value.
  EXPECT_EQ(context.substituteFieldPlaceholders("$Feld$ und $Feld.Wert$"), "$/[]/Feld[1]$ und 7");
  // The plain path replaces every <fieldName>, here twice, without dollar signs.
  EXPECT_EQ(context.reportError(errorkey::zahlZuLang, "<fieldName>, <fieldName>"), FormalCheckResult::error);
  ASSERT_EQ(ergebnis.getEintraege().size(), 1u);
  const ErgebnisEintrag& eintrag = ergebnis.getEintraege()[0];
  EXPECT_EQ(eintrag.art, ErgebnisArt::fehler);
  EXPECT_EQ(eintrag.regel, "formalePruefung");
  EXPECT_EQ(eintrag.fehlerSchluessel, "zahlZuLang");
  EXPECT_EQ(eintrag.meldungstext, "/[]/Feld[1], /[]/Feld[1]");

  // Suppressed errors count all the same.
  EXPECT_EQ(reportFormalErrorTo(ergebnis, errorkey::testIDNummer, feld, "", true),
            FormalCheckResult::softError);
  // Still the one entry from before: the last argument suppressed the report, but the caller got
  // softError all the same.
  EXPECT_EQ(ergebnis.getEintraege().size(), 1u);
}

}  // namespace
}  // namespace ostralrules_54_0
