/*
 * Checks what an EventPayload contains and whether it is sent: its time, its unique keys, the
 * sampling of sessions and the frame rate of a banner. A payload is filled by chained calls and
 * ends with Send. The first test follows an event through the real pipeline to the server, while
 * the sampling and banner tests read the recorder Events.
 */
#include "sdk/ads/events/EventPayload.h"

#include "engine/core/Random.h"
#include "sdk/ads/events/FpsReporter.h"
#include "sdk/ads/services/AdsEventsSamplingService.h"
#include "tests/support/StartedAds.h"

namespace Kestrix::Ads {
namespace {

using EventPayloadTest = StartedAds;

TEST_F(EventPayloadTest, AnEventIsSentWithItsOwnTime) {
  Settings.Ship(Server);
  StartedSdk::Start();  // uses the real analytics pipeline
  EventPayload(EventType::AD_CLICKED, AdType::INTERSTITIAL)
      .WithNetwork("AppLovin")
      .With(EventKey::UNIX_TIMESTAMP_MS, int64_t(1'700'000'000'123))
      .Send();
  Analytics::AnalyticsPackage::AnalyticsApi->Flush();
  // Delivery takes some frames, and the at(0) below would throw on an empty list.
  App->FramesUntil([&] { return !Server.Events("sys.ad_clicked").empty(); });
  Publisher::Event event = Server.Events("sys.ad_clicked").at(0);
  EXPECT_EQ(event.Time, 1'700'000'000'123);
  EXPECT_EQ(event.Parameters["ad_type"].ToText() + " " + event.Parameters["ad_network"].ToText(),
            "interstitial applovin");
  // The key sets the time of the event and must not remain as a parameter.
  EXPECT_FALSE(event.Parameters.contains("unix_timestamp_ms"));
  EXPECT_FALSE(event.Parameters.contains("time_override"));
}

TEST_F(EventPayloadTest, AParameterCanBeAddedOnlyOnce) {
  Start();
  EventPayload payload(EventType::AD_LOADED);
  payload.With(EventKey::REASON, "a");
  EXPECT_THROW(payload.With(EventKey::REASON, "b"), Engine::DuplicateKeyError);
}

TEST_F(EventPayloadTest, OnlySampledSessionsSendAllEvents) {
  struct Case {
    const char *Share, *Mandatory;
    double Draw;
    const char* Reported;
  };
  const std::vector<EventType> types = {EventType::AD_LOADED, EventType::AD_WILL_DISPLAY, EventType::AD_DISPLAY_FAILED};
  // A session is sampled if the draw is below the share: 0.2 is below 0.25, 0.3 is not, and 0 is
  // not below 0. Other sessions send just the mandatory events. A configured list replaces the
  // default one, with spaces trimmed and blank names skipped, so "," leaves nothing to send.
  // Without a share, even a draw of 0.99 is sampled.
  for (auto [share, mandatory, draw, reported] :
       {Case{"0.25", nullptr, 0.2, "ad_loaded ad_will_display ad_display_failed"},
        {"0.25", nullptr, 0.3, "ad_will_display ad_display_failed"},
        {"0", nullptr, 0, "ad_will_display ad_display_failed"},
        {"0", " sys.ad_loaded , ,sys.ad_clicked", 0, "ad_loaded"},
        {"0", ",", 0, ""},
        {nullptr, nullptr, 0.99, "ad_loaded ad_will_display ad_display_failed"}}) {
    Settings = {};
    if (share) Settings.Set("AdsConfig-android", "events_sampling_ratio", share);
    if (mandatory) Settings.Set("AdsConfig-android", "events_mandatory", mandatory);
    Start();
    // Comes after Start and right before the service is asked, so that the start cannot use up the
    // scripted number.
    Engine::Random::Script({draw});
    const bool isTracked = Get<AdsEventsSamplingService>().IsSamplingEnabled();
    for (EventType type : types) {
      EventPayload payload(type);
      payload.AddIsSessionTracked().Send();
      // The flag is in the payload even if the event was not sent.
      EXPECT_EQ(payload.Build().at("is_tracked_session"), Engine::Any(isTracked));
    }
    EXPECT_EQ(Events.TakeNames(), reported);
  }
}

TEST_F(EventPayloadTest, TheEndOfABannerReportsTheFrameRate) {
  Start();
  // Take empties the recorder, so at(0) is the event just sent.
  auto send = [&](EventType type) {
    EventPayload(type, AdType::BANNER).Send();
    return Events.Take().at(0).Parameters;
  };
  send(EventType::AD_DISPLAYED);
  // Frames while the game time stands still must not change the averages below.
  Engine::Time::SetScale(0);
  App->Frames(2);
  Engine::Time::SetScale(1);
  for (float seconds : {0.02f, 0.04f, 0.02f}) App->Frame(seconds);
  auto reported = send(EventType::AD_DISMISSED);
  // Three frames in 0.08 seconds give 37.5.
  EXPECT_NEAR(reported["fps_avg"].ToNumber(), 37.5, 0.01);
  EXPECT_NEAR(reported["fps_min"].ToNumber(), 25, 0.01);
  EXPECT_NEAR(reported["fps_max"].ToNumber(), 50, 0.01);
  // This is the mean of the rates 50, 25 and 50, not of the frame times. The variance divides by
  // one less than the count: 416.67 / 2 = 208.33.
  EXPECT_NEAR(reported["fps_welford_mean"].ToNumber(), 41.67, 0.01);
  EXPECT_NEAR(reported["fps_welford_variance"].ToNumber(), 208.33, 0.01);
  // The first dismissal ended the measurement, so a second one has nothing to report.
  EXPECT_FALSE(send(EventType::AD_DISMISSED).contains("fps_avg"));
}

TEST(FpsRecordersTest, TheMovingAverageForgetsOldFrames) {
  MovingAverageFpsRecorder recorder(4);
  recorder.OnFrame(0.02f);
  recorder.OnFrame(0.02f);
  // The full window of 4 is divided by the time so far: 4 / 0.04 = 100.
  EXPECT_NEAR(recorder.Fps(), 100, 0.01);
  for (int32_t i = 0; i < 4; ++i) recorder.OnFrame(0.05f);
  // Four new frames push out both old ones: 4 / 0.2 = 20.
  EXPECT_NEAR(recorder.Fps(), 20, 0.01);
}

}  // namespace
}  // namespace Kestrix::Ads
