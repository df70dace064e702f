// Host threads check messages all at once through one validator, from the first use of its model on.
#include <gtest/gtest.h>

#include <latch>
#include <set>
#include <string>
#include <thread>
#include <vector>

#include "rules/base/text.h"
#include "rules/model/oxml_writer.h"
#include "tests/rules/engine/sample_validator.h"

namespace ostralrules_54_0 {
namespace {

// Reads each payload, checks it and writes it back: all findings and the XML.
std::string process(const sample::Validator& validator, const std::vector<std::string>& messages) {
  std::string result;
  for (const std::string& xml : messages) {
    Payload payload;
    payload.read(xml, sample::readerSettings());
    LoggerImpl logger;
    RecordingErgebnis ergebnis;
    validator.checkAll(payload.daten, {}, ergebnis, testSettings(), logger);
    for (const auto& finding : ergebnis.findings)
      result += finding.fehlerSchluessel + ": " + finding.text + "\n";
    result += OXMLWriter(sample::datenart()).write(payload.daten, {}, nullptr, {}) + "\n";
  }
  return result;
}

TEST(SharedValidator, AnswersManyThreadsAsItAnswersOne) {
  const std::vector<std::string> messages = {
      std::string(sample::kPayload),
      replaceAllCopy(sample::kPayload, "2801045678903", "1"),
      replaceAllCopy(sample::kPayload, "Käthe Groß &amp; Söhne", "12 34"),
      replaceAllCopy(sample::kPayload, "01.07.1998", "02.01.2023"),
      replaceAllCopy(sample::kPayload, "OG1", "EG"),
  };
  const sample::Validator validator;
  std::vector<std::set<std::string>> results(8);  // by thread, all that differ
  std::latch start(static_cast<std::ptrdiff_t>(results.size()));
  {
    std::vector<std::jthread> threads;
    for (std::set<std::string>& result : results)
      threads.emplace_back([&] {
        start.arrive_and_wait();
        for (int i = 0; i < 200; ++i) result.insert(process(validator, messages));
      });
  }
  const std::set<std::string> expected = {process(validator, messages)};
  for (const std::set<std::string>& result : results) EXPECT_EQ(result, expected);
}

}  // namespace
}  // namespace ostralrules_54_0
