#include "engine/core/Json.h"
#include "engine/core/Random.h"
#include "sdk/analytics/AnalyticsPackage.h"
#include "sdk/analytics/AnalyticsRemoteConfig.h"
#include "sdk/analytics/EventProcessorService.h"
#include "sdk/ruleengine/RuleEnginePackage.h"
#include "tests/support/StartedSdk.h"

namespace Kestrix::Analytics {
namespace {

struct EventRulesTest : StartedSdk {
  void StartWith(const char* isEnabled) {
    Server.Folder.Write("Assets/BuiltIn/Kestrix/AnalyticsConfig.asset",
                        std::string(R"({"type": "AnalyticsConfig", "EventPipelineEnabled": )") + isEnabled + "}");
    Start();
    for (const char* rule : {"Event:shop_open.item_id >= 5 AND Event:shop_open", "Event:shop_open.missing = 1"}) {
      RuleEngine::RuleEnginePackage::ReactivePredicateApi->AddPredicate(
          rule,
          Engine::Callback<void(const RuleEngine::EventMetaData&)>([this](const RuleEngine::EventMetaData& event) {
            EXPECT_TRUE(Engine::IsMainThread());
            Received += event.GetData("event_name").ToText() + event.GetData("item_id").ToText() + ";";
          }));
    }
  }
  void Track() {
    auto& events = *AnalyticsPackage::AnalyticsEventApi;
    for (int32_t id : {4, 5, 6}) events.TrackCustomEvent("Shop.Open", {{"Item.ID", id}});
    events.TrackCustomEvent(EventType::Custom, "Shop.Open", {{"Item.ID", 7}}, EventPriority::Low);
    AnalyticsPackage::EventPipelineProcessorApi->ProcessEvent("shop.open", {{"item_id", 8}});
    events.TrackCustomEvent("end");
    AnalyticsPackage::AnalyticsApi->Flush();
    EXPECT_TRUE(App->FramesUntil([&] { return !Server.Events("end").empty(); }));
    App->Frames(2);
  }
  std::string Received;
};

struct Greedy : Engine::Object, IEventProcessor {
  explicit Greedy(int32_t priority) : _priority(priority) {}
  int32_t Priority() const override { return _priority; }
  void Process(EventProcess& event) override {
    if (event.Name == "shop_open" && event.Parameters.at("item_id") == Engine::Any(5)) throw Engine::Error("greedy");
  }
  int32_t _priority;
};

TEST_F(EventRulesTest, RulesAreEvaluatedForEachEvent) {
  StartWith("true");
  Track();
  EXPECT_EQ(Received, "shop_open5;shop_open6;shop_open8;");
  EXPECT_EQ(Server.Events("Shop.Open").size(), 4u);
}

TEST_F(EventRulesTest, AFailingProcessorHidesOneEventFromTheNextOnes) {
  StartWith("true");
  Greedy ignored(100), greedy(101);  // another processor already has priority 100
  for (Greedy* processor : {&ignored, &greedy}) {
    AnalyticsPackage::EventPipelineProcessorApi->RegisterEventProcessor(processor);
  }
  Track();
  EXPECT_EQ(Received, "shop_open6;shop_open8;");
  EXPECT_EQ(Server.Events("Shop.Open").size(), 4u);
}

TEST_F(EventRulesTest, EventsAreRecordedWithoutProcessors) {
  StartWith("false");
  Track();
  EXPECT_EQ(Received, "");
  EXPECT_EQ(Server.Events("Shop.Open").size(), 4u);
}

TEST_F(EventRulesTest, OnlySampledDevicesSendAHeartbeat) {
  Start();
  auto& config = Get<AnalyticsRemoteConfig>();
  config.ClearCachedValues();
  Engine::Random::Script({0.4});
  for (auto [document, isEnabled] : {std::pair(R"({"heartbeat": {"enabled": true, "samplingPercentage": 40}})", true),
                                     {R"({"heartbeat": {"enabled": true, "samplingPercentage": 39}})", false},
                                     {R"({"analytics_config": {"flush_time": 0}})", false},
                                     {R"({"heartbeat": {"enabled": true, "samplingPercentage": 100}})", true},
                                     {R"({"heartbeat": {"enabled": true}})", false}}) {
    config.ProcessRemoteConfig(Engine::Json::Parse(document));
    EXPECT_EQ(config.HeartbeatPulseEnabled.Get(), isEnabled) << document;
    EXPECT_EQ(config.FlushTime.Get(), 120);
  }
}

}  // namespace
}  // namespace Kestrix::Analytics
