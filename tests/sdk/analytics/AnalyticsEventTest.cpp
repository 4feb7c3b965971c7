#include <thread>

#include "engine/core/Json.h"
#include "engine/device/Device.h"
#include "sdk/analytics/AnalyticsEventInternalApi.h"
#include "sdk/core/CorePackage.h"
#include "sdk/core/Providers.h"
#include "tests/support/StartedSdk.h"

namespace Kestrix::Analytics {
namespace {

using Engine::Any;

ENUM(Difficulty, Easy, Hard);

struct AnalyticsEventTest : StartedSdk {
  void StartWith(const std::string& analyticsConfig) {
    Server.Folder.Write("Assets/BuiltIn/Kestrix/AnalyticsConfig.asset", analyticsConfig);
    Start();
  }
  static AnalyticsEventInternalApi& Events() { return *AnalyticsPackage::AnalyticsEventInternalApi; }
  // Returns the events in the order of the session, after all of them have arrived.
  std::vector<Publisher::Event> Arrived(const std::string& name) {
    std::string last = "last " + std::to_string(++_flushes);
    Events().TrackCustomEvent(last);
    AnalyticsPackage::AnalyticsApi->Flush();
    EXPECT_TRUE(App->FramesUntil(
        [&] { return !Server.Events(last).empty() && Get<EventBatchRepository>().PersistedBatches().empty(); }));
    auto events = Server.Events(name);
    std::ranges::stable_sort(events, {}, &Publisher::Event::Sequence);
    return events;
  }
  std::string Reported(const std::string& name) {
    std::string text;
    for (const Publisher::Event& event : Arrived(name)) text += Engine::Json::Write(event.Parameters);
    return text;
  }
  int32_t _flushes = 0;
};

TEST_F(AnalyticsEventTest, ParametersAreConvertedForTheCollector) {
  StartWith(R"({"type": "AnalyticsConfig", "EventPipelineEnabled": true})");
  Engine::DateTime date = Engine::DateTime::Of({.Year = 2020}, Engine::DateKind::Utc);
  Parameters given{{"Shop.Item", Difficulty::Hard},
                   {"day", date},
                   {"none", nullptr},
                   {"half", 0.5f},
                   {"time_override", date.FileTime()}};
  Events().TrackCustomEvent("Shop.Open", given);
  Events().TrackLevelUp({}, "4", {}, given);
  Events().TrackDeviceProperty("sys.Device", 5);
  const std::string rest = R"("day":1577836800000,"none":null,"half":0.5})";
  EXPECT_EQ(Reported("Shop.Open"), R"({"shop.item":"Hard",)" + rest);
  EXPECT_EQ(Reported("sys.level_up"), R"({"level":null,"previous_level":"4","shop_item":"Hard",)" + rest);
  EXPECT_EQ(Reported("sys.Device"), R"({"sys.device":5})");
  EXPECT_EQ(Server.Events("Shop.Open")[0].Time, 1'577'836'800'000);
  EXPECT_EQ(given.size(), 5u);

  EXPECT_THROW(Events().TrackCustomEvent("refused", {{"a", Engine::ValueList{1}}}), Engine::ArgumentError);
  EXPECT_THROW(Events().TrackLevelUp("5", {}, {}, {{"level", 6}}), Engine::ArgumentError);
  EXPECT_EQ(Reported("refused"), "");
  EXPECT_EQ(Server.Events("sys.level_up").size(), 1u);
}

TEST_F(AnalyticsEventTest, ABatchStaysWithinTheLimitsOfTheCollector) {
  Start();
  Arrived("");
  auto track = [](const std::string& name, size_t count, size_t size) {
    for (size_t i = 0; i < count; ++i) Events().TrackCustomEvent(name, {{"text", std::string(size, 'x')}});
  };
  track("large", 3, 50'000);
  track("too large", 1, 103'000);
  track("small", 33, 1);
  std::map<int32_t, std::string> batches;
  for (const Publisher::Event& event : Arrived("")) {
    if (event.Parameters.contains("text")) batches[event.Sequence] += event.Name[0];
  }
  std::string reported;
  for (const auto& [sequence, events] : batches) reported += events + " ";
  EXPECT_EQ(reported, "ll l " + std::string(30, 's') + " sss ");
}

TEST_F(AnalyticsEventTest, TheInstallationIsReportedOnce) {
  Start();  // the start itself tracks the installation
  EXPECT_FALSE(Engine::Preferences::Plain().Has("Kestrix.Analytics.InstallTracked"));
  Events().TrackInstall();
  Arrived("sys.install");
  EXPECT_TRUE(Engine::Preferences::Plain().Has("Kestrix.Analytics.InstallTracked"));
  Start();
  EXPECT_EQ(Arrived("sys.install").size(), 1u);
}

TEST_F(AnalyticsEventTest, ScreensAreNumberedAndContinueTheCurrentFunnel) {
  Start();
  auto& funnel = *AnalyticsPackage::FunnelTrackingApi;
  funnel.SetScreenName("lost");
  for (const char* name : {"shop", "", "other"}) {
    if (std::string(name) != "other") funnel.StartFunnel(name);
    for (const Text& flow : {Text(name), Text()}) {
      Events().TrackUI({.ScreenId = "s",
                        .ScreenType = Vocabulary::UIScreenType::Popup(),
                        .InteractionType = Vocabulary::UIInteractionType::Tap(),
                        .FlowName = flow,
                        .FlowOrder = funnel.FunnelOrder()},
                       {});
    }
  }
  EXPECT_EQ(funnel.FunnelOrder(), 1);
  EXPECT_EQ(funnel.ScreenName(), "");
  funnel.StopFunnel();
  EXPECT_EQ(funnel.FunnelName() + std::to_string(funnel.FunnelOrder()), "0");
  auto screens = Arrived("sys.ui");
  ASSERT_EQ(screens.size(), 6u);
  EXPECT_EQ(Engine::Json::Write(screens[0].Parameters),
            R"({"screen_id":"s","screen_name":null,"screen_type":"pop-up","screen_category":null,)"
            R"("screen_subcategory":null,"index":1,"interaction_type":"tap","interaction_object":null,)"
            R"("flow_name":"shop","flow_order":0})");
  EXPECT_EQ(screens[5].Parameters.at("index"), Any(int64_t(6)));
}

TEST_F(AnalyticsEventTest, EventsBelongToThePlayerWhoCausedThem) {
  Start();
  auto& userId = Get<UserIdProvider>().UserId;
  Events().TrackCustomEvent("opened");  // before the first sign-in
  userId.Set("Ann");
  EXPECT_EQ(Arrived("opened").at(0).UserId, "Ann");
  for (const char* user : {"Ann", "Bob", "Bob"}) {
    userId.Set(user);
    Events().TrackCustomEvent("played");
  }
  std::string players;
  for (const Publisher::Event& event : Arrived("played")) players += event.UserId + ";";
  EXPECT_EQ(players, "Ann;Bob;Bob;");
  // The other player hasn't given any consent yet.
  EXPECT_EQ(Reported("core.player_consent"),
            R"({"consent":"COPPA","status":"unknown"}{"consent":"GDPR","status":"unknown"})"
            R"({"consent":"COPPA","status":"unknown"}{"consent":"GDPR","status":"unknown"})");
  CorePackage::ConsentApi->SetDataSharingGranted(false);
  CorePackage::ConsentApi->SetCoppaGranted(true);
  EXPECT_TRUE(Reported("core.player_consent")
                  .ends_with(R"({"consent":"share_data","status":"revoked"}{"consent":"COPPA","status":"granted"})"));
  EXPECT_EQ(LogText().find("Ann"), std::string::npos);
}

TEST_F(AnalyticsEventTest, TheFilterPassesRequiredAndListedEvents) {
  Start();
  auto& config = Get<AnalyticsRemoteConfig>();
  FilteringService& filter = Get<FilteringService>();
  auto passing = [&filter] {
    std::string names;
    for (const char* name : {"sys.app_open", "level", "level_up", "store_open", "app_open"}) {
      if (filter.ShouldTrackEvent(name)) names += name + std::string(" ");
    }
    return names;
  };
  Events().AddEventToTrack("level");
  EXPECT_EQ(passing(), "sys.app_open level level_up store_open app_open ");
  Events().SetFilteringEnabled(true);
  EXPECT_EQ(passing(), "sys.app_open level ");
  for (const char* list : {"level_up,store_open", R"(["store_open", "level_up"])", "x.level level_up\nstore_open"}) {
    config.FilteringEventsToTrack.Set(list);
    EXPECT_EQ(passing(), "sys.app_open level_up store_open ") << list;
    Events().AddEventsToTrack({"level"});
  }
  config.FilteringEventsToTrack.Set("");
  EXPECT_EQ(passing(), "sys.app_open ");
  Events().AddEventToTrack("level");
  EXPECT_EQ(passing(), "sys.app_open level ");
  Events().TrackCustomEvent("refused");
  Events().SetFilteringEnabled(false);
  EXPECT_EQ(Reported("refused"), "");
}

TEST_F(AnalyticsEventTest, AListedEventPassesWhileItsListIsReloaded) {
  Start();
  FilteringService& filter = Get<FilteringService>();
  filter.SetFilteringEnabled(true);
  const Any document =
      Engine::ValueMap{{"analytics_config", Engine::ValueMap{{"filtering_events_to_track", "level_up"}}}};
  Get<AnalyticsRemoteConfig>().ProcessRemoteConfig(document);
  std::atomic<int32_t> checkCount = 0;
  int32_t refused = 0;
  std::thread game([&] {
    for (; checkCount < 100'000; ++checkCount) refused += filter.ShouldTrackEvent("level_up") ? 0 : 1;
  });
  while (checkCount < 100'000) Get<AnalyticsRemoteConfig>().ProcessRemoteConfig(document);
  game.join();
  EXPECT_EQ(refused, 0);
}

}  // namespace
}  // namespace Kestrix::Analytics
