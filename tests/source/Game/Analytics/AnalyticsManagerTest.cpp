#include "source/Game/Analytics/AnalyticsManager.h"

#include <gtest/gtest.h>

#include "engine/core/Json.h"
#include "engine/core/Time.h"
#include "engine/device/Bridge.h"
#include "engine/device/Device.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "sdk/analytics/AnalyticsPackage.h"
#include "source/Common/Errors/ServiceErrors.h"
#include "source/Game/Account/AccountSystem.h"
#include "tests/support/SilentEventApi.h"
#include "tests/support/TestScene.h"

namespace Quib {
namespace {

namespace Sdk = Kestrix::Analytics;

// Records each event with its own fields, without those that all events have.
struct EventApi : Sdk::SilentEventApi {
  std::vector<std::string> Events;
  std::vector<Sdk::UIEvent> Screens;
  std::vector<Sdk::Connection> Connections;
  bool IsFailing = false;

  void TrackCustomEvent(const std::string& name, const Sdk::Parameters& parameters,
                        Sdk::EventPriority priority) override {
    if (IsFailing) Engine::Log::Error("The event can't be stored");
    Sdk::Parameters own = parameters;
    EXPECT_EQ(own.erase("stack_name") + own.erase("backend_version"), 2u);
    Events.push_back(name + (priority == Sdk::EventPriority::High ? "! " : " ") + Engine::Json::Write(own));
  }
  void TrackConnect(const Sdk::Connection& connection, const Sdk::Parameters&) override {
    Connections.push_back(connection);
  }
  void TrackUI(const Sdk::UIEvent& event, const Sdk::Parameters&) override { Screens.push_back(event); }
};

struct AnalyticsManagerTest : testing::Test {
  TestScene Scene;
  EventApi Api;

  AnalyticsManagerTest() {
    Sdk::AnalyticsPackage::AnalyticsEventApi = &Api;
    Scene.Load("");
  }
  AnalyticsManager& Analytics() { return AnalyticsManager::Instance(); }

  std::vector<std::string> Events() { return std::exchange(Api.Events, {}); }
  std::string Event() {
    std::vector<std::string> events = Events();
    return events.size() == 1 ? events[0] : std::to_string(events.size()) + " events";
  }
  static std::vector<std::string> FirebaseEvents() {
    std::vector<std::string> events;
    for (const auto& call : Engine::Bridge::Calls("Firebase.LogEvent")) {
      events.push_back(call.Arguments[0].ToText() + " " + Engine::Json::Write(call.Arguments[1]));
    }
    return events;
  }
  void StartWithFirebase() {
    AnalyticsManager::Initialize();
    EXPECT_FALSE(AnalyticsManager::FirebaseInitialized());
    Scene.App->Frames(2);
    EXPECT_TRUE(AnalyticsManager::FirebaseInitialized());
  }
};

}  // namespace

// ---- Firebase

TEST_F(AnalyticsManagerTest, FirebaseReceivesPurchases) {
  StartWithFirebase();
  Analytics().TrackStorePurchase("GoogleAppStore", {.IsoCurrencyCode = "EUR", .LocalizedPrice = 1.5, .UsdAmount = 100});
  Analytics().TrackStorePurchase("GoogleAppStore", {.UsdAmount = 99});
  auto events = FirebaseEvents();
  ASSERT_EQ(events.size(), 4u);
  const std::string reported =
      R"( {"store_type":"GoogleAppStore","sku":"","localized_price":1.5,"currency":"EUR","price":1})";
  EXPECT_EQ(events[0], "purchase" + reported);
  EXPECT_EQ(events[1], "p100" + reported);
  EXPECT_EQ(events[3].substr(0, 4), "p99 ");
  EXPECT_EQ(Api.Events.size(), 0u);
}

TEST_F(AnalyticsManagerTest, TheGameStartsWithoutFirebase) {
  Engine::Bridge::SetResponse("Firebase.CheckAndFixDependencies", "UnavailableMissing");
  StartWithFirebase();
  Analytics().TrackSessionStart();
  EXPECT_TRUE(FirebaseEvents().empty());
}

TEST_F(AnalyticsManagerTest, FirebaseReceivesOnlySupportedTypes) {
  auto parameters = AnalyticsManager::ConvertExtrasToFirebaseParameters(
      {{"text", "a"}, {"int", 1}, {"float", 0.5f}, {"bool", true}, {"none", {}}});
  EXPECT_EQ(Engine::Json::Write(parameters), R"({"text":"a","int":1,"float":0.5,"bool":null,"none":null})");
  EXPECT_TRUE(parameters["int"].Is<int64_t>());
}

// ---- What goes wrong

TEST_F(AnalyticsManagerTest, ErrorsAreReportedEvenAfterAReset) {
  AnalyticsManager::Initialize();
  Morvent::MessageRouter::Reset();
  AnalyticsManager::Initialize();
  AnalyticsManager::Initialize();
  Morvent::MessageRouter::RaiseMessage(ErrorNotificationMessage{
      .Behaviour = EErrorBehaviour::NetworkError, .Service = EServiceErrorGroup::Gacha, .Code = 7, .Message = "m"});
  EXPECT_EQ(Event(), R"(client_crash {"error_type":"internet_error","error_description":)"
                     R"("ClientServices: subservice has reported an error\nSubservice: Gacha Error: 7 Msg: m"})");
  Analytics().TrackClientCrash(EClientCrashErrorType::UnhandledException, nullptr);
  EXPECT_NE(Event().find("Subservice: Unknown Error: -1"), std::string::npos);
}

TEST_F(AnalyticsManagerTest, ALoggedErrorIsReportedOnce) {
  AnalyticsManager::Initialize();
  Api.IsFailing = true;
  Engine::Log::Warning("a warning");
  EXPECT_EQ(Events().size(), 0u);
  Engine::Log::Error("an error");
  Engine::Log::Error("an error");
  Scene.App->Frames(3);
  auto events = Events();
  ASSERT_EQ(events.size(), 1u);
  EXPECT_TRUE(events[0].starts_with(R"(client_error {"exception":"an error","is_kill":false,"signal":"")"))
      << events[0];
}

TEST_F(AnalyticsManagerTest, RepeatedErrorsSendOnlyAFewEvents) {
  AnalyticsManager::Initialize();
  for (int32_t frame = 0; frame < 300; ++frame) {
    for (const char* text : {"one", "another"}) Engine::Log::Error(text);
  }
  EXPECT_EQ(Events().size(), 2u);
  for (int32_t frame = 0; frame < 300; ++frame) Engine::Log::Error("frame " + std::to_string(frame));
  EXPECT_EQ(Events().size(), 10u);  // so that other errors are still reported
  for (int32_t frame = 0; frame < 300; ++frame) Engine::Log::Error(std::string(size_t(frame), 'x'));
  EXPECT_EQ(Events().size(), 88u);
}

TEST_F(AnalyticsManagerTest, MemoryUseIsReportedBeforeAndAfterBattles) {
  AnalyticsManager::Initialize();
  const auto change = [](const char* from, const char* to) {
    Engine::Device().MemoryUsed = 3;  // set each time, because frames overwrite it
    Engine::Device().MemoryHeap = 5;
    Morvent::UIManager::Instance().NotifyViewStateChanged(from, to, 0, {});
  };
  change("HOME", "VADOV");
  EXPECT_EQ(Event(), R"(client_memory_usage {"used":3,"heap":5,"enter_battle":true})");
  change("VADOV", "HOME");
  EXPECT_EQ(Event(), R"(client_memory_usage {"used":3,"heap":5,"enter_battle":false})");
}

// ---- What happens in the game

TEST_F(AnalyticsManagerTest, StoreEventsContainAllKnownValues) {
  Analytics().TrackStoreEvent({.Action = StoreAction::InitializationFailed});
  std::string event = Event();
  EXPECT_TRUE(event.starts_with(R"(store {"action":"store_init_failed","store_version_id":null,"user_id":null,)"
                                R"("transaction_id":"unknown","time":)"))
      << event;
  EXPECT_TRUE(event.ends_with(R"("product_id":"unknown","price":"unknown"})")) << event;

  FailedStorePayment failed;
  failed.LocalizedPrice = 19.99;
  Analytics().TrackSysPaymentError(failed);
  EXPECT_NE(Event().find(R"("amount_local":1999,)"), std::string::npos);

  EXPECT_EQ(AnalyticsManager::ToStoreAction(EStoreIdentifier(1)), "buildings");
  EXPECT_EQ(AnalyticsManager::ToStoreAction(EStoreIdentifier(6)), "");
  EXPECT_EQ(AnalyticsManager::ToStoreAction(EStoreIdentifier(19)), "generic_store_10");
  EXPECT_EQ(AnalyticsManager::ToStoreAction(EStoreIdentifier(24)), "");
  EXPECT_EQ(AnalyticsManager::ToStoreAction(EStoreIdentifier(-1)), "");
}

TEST_F(AnalyticsManagerTest, BattleEventsContainTheStageAndTheResult) {
  Analytics().TrackPveEvent(VadovAnalyticsEvent::VadovStart, BattleStage{.StageId = "s1", .StageName = "Roof"}, true,
                            false);
  EXPECT_EQ(Event(), R"(vadov_start {"action":"vadov_start","game_mode":"pve","is_ftue":false,"stage_id":"s1",)"
                     R"("stage_name":"Roof","act_id":null,"act_name":null,)"
                     R"("predefined_attackers":"which toons are predefined??"})");
  Analytics().TrackPvpEvent(VadovAnalyticsEvent::VadovEnd, true, true, false);
  EXPECT_EQ(Event(), R"(vadov_end {"action":"vadov_end","game_mode":"pvp","is_ftue":false,"victory":true})");
  Analytics().TrackBattleCharacterStats("b1", "Arena", false, {{"team", "Ann"}, {"kills", 1}},
                                        {{"kills", 2}, {"battle_type", "Brawl"}});
  EXPECT_EQ(
      Event(),
      R"(battle_character_stats! {"battle_id":"b1","battle_type":"Brawl","is_ftue":false,"team":"Ann","kills":2})");
}

TEST_F(AnalyticsManagerTest, TutorialEventsContainThePlayer) {
  AccountSystem::Instance().AccountData = LoginData{.Owner = "ann-1"};
  AccountSystem::Instance().SetTutorialOwner("somebody");
  Analytics().TrackCompleteTutorialEvent({.Step = "7.01", .StartTime = 1000, .EndTime = 1500, .IsContextual = true});
  std::string event = Event();
  EXPECT_TRUE(event.starts_with(R"(fte_flow_contextual {"step":"7.01","duration":500,)")) << event;
  EXPECT_NE(event.find(R"("user_id":"ann-1")"), std::string::npos) << event;
}

TEST_F(AnalyticsManagerTest, AConnectedAccountIsReportedWithItsProvider) {
  Analytics().TrackConnect(std::nullopt);
  Analytics().TrackConnect(ExternalProfileInfo{.ConnectionType = ESocialConnection::APPLE_ACCOUNT, .Name = "Ann"});
  ASSERT_EQ(Api.Connections.size(), 1u);
  EXPECT_EQ(Api.Connections[0].ConnectionType.Value, "SIWA");
  EXPECT_EQ(Api.Connections[0].FirstName, "Ann");
  EXPECT_FALSE(Api.Connections[0].LastName);
}

// ---- How fast the game is

TEST_F(AnalyticsManagerTest, EachStartReportsOnlyItsOwnServices) {
  Analytics().AddStoreServiceInitialization(true, 20, 5);
  Analytics().SetupClientServicesInitialization();
  Analytics().AddGoalInitialization(true, 30, 6);
  Analytics().TrackClientServicesInitializationParallel(true);
  std::string event = Event();
  EXPECT_EQ(std::ranges::count(event, ':'), 1 + 15 * 3);
  EXPECT_NE(event.find(R"("store_service_success":false,"store_service_duration":0,"store_service_timestamp":0)"),
            std::string::npos);
  EXPECT_NE(event.find(R"("goal_success":true,"goal_duration":30)"), std::string::npos);
  EXPECT_NE(event.find(R"("resource_search_local_success":false)"), std::string::npos);
}

TEST_F(AnalyticsManagerTest, AScreenIsMeasuredFromItsLastStart) {
  auto& analytics = Analytics();
  analytics.EndSnappinessMeasure("open");
  analytics.StartSnappinessMeasure("open");
  Scene.App->Frames(30);
  analytics.StartSnappinessMeasure("open");
  const double start = Engine::Time::Real();
  Scene.App->Frames(6);
  analytics.EndSnappinessMeasure("open");
  analytics.EndSnappinessMeasure("open");
  analytics.StartSnappinessMeasure("open");
  Engine::Application::SetPause(true);  // a pause cancels the measurement
  Engine::Application::SetPause(false);
  analytics.EndSnappinessMeasure("open");
  const int64_t waited = int64_t((Engine::Time::Real() - start) * 1000);
  EXPECT_EQ(Event(), R"(snappiness_measure {"action_name":"open","action_time":)" + std::to_string(waited) + "}");
}

// ---- Screens

TEST_F(AnalyticsManagerTest, ScreenEventsHaveTheExpectedFormat) {
  AllianceCheckIn event{.EventId = "e1",
                        .EventName = "Gold",
                        .TodaysCount = 2,
                        .YesterdaysCount = 3,
                        .NextClaimTimestamp = 99,
                        .State = AllianceCheckIn::ClaimAndCheckIn};
  AnalyticsManager::TrackAllianceCheckInHub("HOME", {event, event});
  AnalyticsManager::TrackAllianceCheckInHub("HOME", {});
  AnalyticsManager::TrackAllianceCheckInPopup("HOME", event);
  AnalyticsManager::TrackZaphAllianceTrendingToonsPopup("Score", {"ann", "bo"});
  AnalyticsManager::TrackIdleMissionOnEnter("HOME", "120", "7");
  ASSERT_EQ(Api.Screens.size(), 5u);

  const std::string block = R"(
                                     [
                                        [type:"checkin", value:"e1"],
                                        [type:"checkin_name", value:"Gold"],
                                        [type:"event_progression", value:2],
                                        [type:"progression_time", value:99],
                                        [type:"event_notification_badge", value:"claim"]
                                     ])";
  EXPECT_EQ(Api.Screens[0].ScreenContent, "[ " + block + "," + block + " ]");
  EXPECT_EQ(Api.Screens[1].ScreenContent, "[  ]");
  EXPECT_EQ(Api.Screens[2].ScreenContent, R"([
                                        [type:"event", value:"e1"],
                                        [type:"progress", value:2],
                                        [type:"button", value:"claimandcheckin"],
                                        [type:"yesterday_check_in", value:3]
                                    ])");
  EXPECT_EQ(Api.Screens[3].ScreenContent, "[\n                                        type:\"trending_toons\", \n" +
                                              std::string(40, ' ') + "value:\"[ann, bo]\"\n" + std::string(38, ' ') +
                                              "]");
  EXPECT_EQ(Api.Screens[3].PreviousScreenId, "ZAPH_EVENT_BATTLE_INFO_POPUP_SCORE");
  EXPECT_EQ(Api.Screens[4].ScreenContent, "[ [type:\"collection_power\", value:\"120\"] ],\n" + std::string(38, ' ') +
                                              "[ [type:\"show_icon\", value:\"7\"] ]");
}

}  // namespace Quib
