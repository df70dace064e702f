// Host threads call the plug-in all at once, from its very first call on.

#include <gtest/gtest.h>

#include <latch>
#include <memory>
#include <string>
#include <thread>
#include <vector>

#include "host/zoltapi/host_handle.h"
#include "host/zoltapi/registered_services.h"
#include "host/zoltapi/services.h"
#include "tests/plugins/checkOstralNachricht/module.h"
#include "tests/zoltovr2/captured_log.h"

namespace zolt {
namespace {

using namespace plugin2::iface;

// The service owns its handle; without a service it stays ours.
template <class Service>
std::unique_ptr<Service> make(const std::string& factory) {
  // The factory gets only a raw pointer, so the unique_ptr still frees the handle if no service
  // comes back. Once there is one, release must follow, or the handle would be deleted twice.
  auto handle = std::make_unique<IHostHandle>();
  std::unique_ptr<Service> service(exported<plugin_export::CreateService<Service>>(factory)(handle.get()));
  if (service) handle.release();
  return service;
}

// Calls every export once and returns what the plug-in answered.
std::string useEverything() {
  // The labels are asked for before Initialize, so they have to work on a plug-in that isn't
  // initialized yet. Initialize then fills the registration, whose export names are the factories
  // called in the loop.
  std::string answers = exported<plugin_export::GetOvrLabels>("zolt_plugin_get_ovr_labels")();
  host::Registration registration;
  exported<plugin_export::Initialize>("zolt_plugin2_initialize")(&registration);
  for (const host::RegisteredService& registered : registration.services) {
    answers += registered.exportName;
    switch (registered.kind) {
      case ServiceKind::kSelectList:
        // The service is destroyed at the end of this statement, so creation and destruction both
        // run while other threads do the same.
        answers += make<ISelectListService>(registered.exportName) ? "+" : "-";
        break;
      case ServiceKind::kDataProcessing:
        answers += make<IOstralDataProcessingService>(registered.exportName) ? "+" : "-";
        break;
      case ServiceKind::kSchemaResolver:
        answers += make<ISchemaResolverServiceTh12>(registered.exportName) ? "+" : "-";
        break;
      case ServiceKind::kProcessingInfo:
        std::string datenArt;
        make<IProcessingInfoService>(registered.exportName)->getValue("datenArt", datenArt);
        answers += datenArt;
        break;
    }
  }
  return answers;
}

TEST(Module, AnswersManyThreadsAsItAnswersOne) {
  const CapturedLog log;
  std::vector<std::string> answers(8);
  // The latch lets no thread go before all eight have arrived, so that their first calls fall
  // together.
  std::latch start(answers.size());
  {
    // The jthreads are joined at the end of this block. Only then may the answers be read without
    // a data race.
    std::vector<std::jthread> threads;
    for (std::string& answer : answers)
      threads.emplace_back([&] {
        start.arrive_and_wait();
        // Each thread writes only its own string, so no lock is needed. The answer of the last
        // round is the one that gets compared.
        for (int i = 0; i < 20; ++i) answer = useEverything();
      });
  }
  // The single-threaded answer is taken last on purpose: taken first, it would do the plug-in's
  // first-time setup alone, and the threads would no longer compete for it.
  const std::string expected = useEverything();
  // Equal answers prove little if nothing was registered, so one known service must be among them.
  EXPECT_NE(expected.find("zolt_plugin_get_dataprocessing_service_belegnachreichung_24"), std::string::npos);
  for (const std::string& answer : answers) EXPECT_EQ(answer, expected);
}

}  // namespace
}  // namespace zolt
