#include "engine/core/Json.h"
#include "engine/device/Device.h"
#include "sdk/analytics/AnalyticsPackage.h"
#include "sdk/analytics/FpsRecorderServiceBehaviour.h"
#include "sdk/analytics/HearBeatServiceBehaviour.h"
#include "tests/support/StartedSdk.h"

namespace Kestrix::Analytics {
namespace {

struct PerformanceTest : StartedSdk {
  void SetUp() override {
    Start();
    App->FramesUntil([] { return Engine::PendingWork::Count() == 0; });  // until the configuration has been requested
  }
  std::vector<Publisher::Event> Arrived(const std::string& name) {
    AnalyticsPackage::AnalyticsEventApi->TrackCustomEvent("last");
    AnalyticsPackage::AnalyticsApi->Flush();
    EXPECT_TRUE(App->FramesUntil(
        [&] { return !Server.Events("last").empty() && Get<EventBatchRepository>().PersistedBatches().empty(); }));
    auto events = Server.Events(name);
    std::ranges::stable_sort(events, {}, &Publisher::Event::Sequence);
    return events;
  }
  void Pause(float seconds) {
    Engine::Application::SetPause(true);
    App->Frame(seconds);
    Engine::Application::SetPause(false);
  }
};

TEST_F(PerformanceTest, TheFrameRateIsReportedByPlaceAndPeriod) {
  auto& recorder = Get<FpsRecorderServiceBehaviour>();
  auto& context = Get<AnalyticsContext>().CurrentContext;
  Engine::Device().TargetFrameRate = 16;
  recorder.Init(10);
  auto play = [&](const char* place, int32_t frames, float seconds) {
    context = place;
    App->Frames(frames, seconds);
  };
  const float frame = 1.0f / 16;
  play("Startup", 1, frame);
  play("Startup", 1, 2 * frame);
  play("Home", 24, frame);    // the player leaves after 1.5 s
  play("Fight", 200, frame);  // two seconds after the arrival, then ten more; the remaining time isn't reported yet
  std::string reported;
  for (const Publisher::Event& event : Arrived("sys.framerate")) {
    const Engine::ValueMap& sample = event.Parameters;
    reported += Engine::Format("{0} {1} {2:0.#}-{3:0.#} {4:0.##};", sample.at("context"), sample.at("fps_samples"),
                               sample.at("fps_low"), sample.at("fps_high"), sample.at("fps_droprate"));
  }
  EXPECT_EQ(reported, "Startup 3 8-16 0.33;->Home 24 16-16 0;->Fight 32 16-16 0;Fight 162 16-16 0;");
}

TEST_F(PerformanceTest, TheHeartbeatContinuesThroughShortPauses) {
  Get<HearBeatServiceBehaviour>().StartHeartbeat();
  App->Frames(20, 1);
  Pause(47);
  Pause(61);
  std::string beats;
  auto arrived = Arrived("sys.heartbeat");
  for (const Publisher::Event& event : arrived) {
    beats += std::to_string((event.Time - arrived[0].Time + 500) / 1000) + " ";
  }
  EXPECT_EQ(beats, "0 15 20 35 50 67 128 ");
}

TEST_F(PerformanceTest, PausesDoNotCountAsStartupTime) {
  auto& performance = *AnalyticsPackage::AnalyticsPerformanceApi;
  performance.StopStartupTimer();
  performance.StartInstallTimer(false);
  performance.StartStartupTimer();
  App->Frame(2);
  performance.TrackStartupEvent("loaded");
  App->Frame(1);
  Pause(100);
  performance.StopStartupTimer();
  performance.StopInstallTimer();
  performance.TrackStartupEvent("late");
  performance.StartInstallTimer(false);
  performance.StopInstallTimer();
  std::string reported;
  for (const Publisher::Event& event : Arrived("sys.startup_timing")) reported += Engine::Json::Write(event.Parameters);
  EXPECT_EQ(reported, R"({"phase_completed":"START","phase_time":0,"total_time":0,"first_open":true})"
                      R"({"phase_completed":"loaded","phase_time":2,"total_time":2,"first_open":true})"
                      R"({"phase_completed":"END","phase_time":1,"total_time":3,"first_open":true})");
  ASSERT_EQ(Server.Events("sys.install_time").size(), 1u);
  EXPECT_EQ(Server.Events("sys.install_time")[0].Parameters.at("duration").ToNumber(), 3);
}

}  // namespace
}  // namespace Kestrix::Analytics
