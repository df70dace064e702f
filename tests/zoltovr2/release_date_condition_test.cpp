/*
 * Tests the condition that keeps the rules on the release date in force or leaves them out. Each
 * case sets the request, the need for a privileged producer and the producer's id, then compares
 * both the answer and the log.
 */
#include "zoltovr2/validator/release_date_condition.h"

#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "host/zoltapi/delivery_data.h"
#include "rules/model/default_data.h"
#include "tests/zoltovr2/captured_log.h"

namespace zolt::ovr2 {
namespace {

TEST(CheckFreigabedatumPruefen, LeavesRulesOutOnlyForThoseWhoMay) {
  const std::string refused = "3 Pruefungen zum Freigabedatum werden nicht deaktiviert";
  const std::string accepted = "2 Pruefungen zum Freigabedatum werden deaktiviert";
  // Ids are compared as numbers and as whole entries: "12" matches "012", but "34" does not match
  // "34567". An id that is empty or too large for 32 bits, such as 99999999999, is logged as not
  // numeric and then refused.
  const struct {
    bool offRequested, producerRequired;
    std::string herstellerId, privileged;
    std::vector<std::string> log;
  } cases[] = {
      {false, true, "34567", "34567", {}},
      {true, false, "99", "", {accepted}},
      {true, true, "34567", "012,34567", {accepted}},
      {true, true, "12", "012,34567", {accepted}},
      {true, true, "34", "012,34567", {refused}},
      {true, true, "0", "", {refused}},
      {true, true, "", "12", {"4 Die Hersteller-ID  ist nicht numerisch", refused}},
      {true, true, "99999999999", "12", {"4 Die Hersteller-ID 99999999999 ist nicht numerisch", refused}}};
  for (const auto& c : cases) {
    host::DeliveryParameters parameters;
    parameters.releaseDateCheckOff = c.offRequested;
    parameters.privilegedProducerRequired = c.producerRequired;
    parameters.header.herstellerId = c.herstellerId;
    const ostralrules_54_0::DatenImpl daten;
    const ostralrules_54_0::RtExternalIdentifier identifier("/A/B", {1, 1}, -2);
    ostralrules_54_0::LoggerImpl logger;
    const CapturedLog log;
    CheckFreigabedatumPruefen condition(parameters, c.privileged);
    const bool applies = condition.evaluate(daten, identifier, {}, {}, logger);
    // The condition is false, leaving the rules out, only where the request was accepted. Without
    // a request it is true and nothing is logged.
    EXPECT_EQ(applies, c.log != std::vector<std::string>{accepted}) << c.herstellerId;
    EXPECT_EQ(log.lines, c.log);
  }
}

}  // namespace
}  // namespace zolt::ovr2
