#include <thread>

#include "engine/files/Preferences.h"
#include "sdk/analytics/AnalyticsPackage.h"
#include "tests/support/StartedSdk.h"

namespace Kestrix::Analytics {
namespace {

using Fault = LoopbackServer::Fault;

struct AnalyticsRoadTest : StartedSdk {
  static void KeepManyBatches() { Engine::Preferences::Plain().SetInt("KX.Analytics.MaxBatchesStored", 1'000'000); }
  // The player leaves and returns, after which all stored events are sent again.
  void Resume() {
    Engine::Application::SetPause(true);
    Engine::Application::SetPause(false);
  }
};

TEST_F(AnalyticsRoadTest, EachEventArrivesOnceAndInOrder) {
  constexpr int32_t threadCount = 4;
  const int32_t eventCount = std::getenv("LONG_RUNS") ? 25'000 : 5'000;
  Start(KeepManyBatches);
  std::atomic<int32_t> running = threadCount;
  std::vector<std::thread> threads;
  for (int32_t thread = 0; thread < threadCount; ++thread) {
    threads.emplace_back([&running, thread, eventCount] {
      for (int32_t number = 0; number < eventCount; ++number) {
        AnalyticsPackage::AnalyticsEventApi->TrackCustomEvent("storm", {{"thread", thread}, {"number", number}});
      }
      --running;
    });
  }
  const std::pair<int32_t, Fault> responses[] = {{200, Fault::None}, {503, Fault::None}, {200, Fault::Closes}};
  for (size_t i = 0; running > 0 || i < 6; ++i) {
    Server.SetCollectorResponse(responses[i % 3].first, responses[i % 3].second);
    App->Frames(100);
  }
  for (std::thread& thread : threads) thread.join();
  Server.SetCollectorResponse(200, Fault::Stalls);  // the collector receives the events, but its response never ends
  Resume();
  App->Frames(100);
  Server.SetCollectorResponse(200);
  Start(KeepManyBatches);
  const size_t all = size_t(threadCount) * eventCount;
  std::vector<Publisher::Event> arrived;
  for (int32_t i = 0; i < 10 && arrived.size() < all; ++i) {
    Resume();
    App->FramesUntil([&, frame = 0]() mutable {
      if (++frame % 500 == 0) arrived = Server.Events("storm");
      return arrived.size() >= all;
    });
  }
  ASSERT_EQ(arrived.size(), all);
  auto place = [](const Publisher::Event& event) { return std::tuple(event.Session, event.Sequence); };
  std::ranges::stable_sort(arrived, {}, place);
  std::vector<int64_t> next(threadCount);
  for (const Publisher::Event& event : arrived) {
    EXPECT_EQ(event.Parameters.at("number"), Engine::Any(next.at(size_t(event.Parameters.at("thread").ToInt()))++));
  }
}

}  // namespace
}  // namespace Kestrix::Analytics
