#include "engine/core/DateTime.h"
#include "engine/core/Json.h"
#include "engine/device/Bridge.h"
#include "sdk/analytics/AnalyticsPackage.h"
#include "sdk/attribution/AttributionPackage.h"
#include "sdk/attribution/adjust/AdjustConfig.h"
#include "sdk/core/CorePackage.h"
#include "sdk/core/Providers.h"
#include "sdk/remoteconfig/RemoteConfigPackage.h"
#include "sdk/ruleengine/RuleEnginePackage.h"
#include "tests/support/SilentEventApi.h"
#include "tests/support/StartedSdk.h"

namespace Kestrix::Attribution {
namespace {

using Engine::Any;
using Engine::Bridge;

struct AttributionTest : StartedSdk {
  void SetUp() override {
    Server.SetCollectorResponse(503);  // so the device's token is set only by the tests
    Server.Folder.Write("Assets/BuiltIn/Kestrix/AdjustConfig.asset", R"({"type": "AdjustConfig",
      "_adjustAppTokenAndroid": "app", "_adjustSetPropsTokenAndroid": "props", "_adjustSetUserIdTokenAndroid": "user"})");
  }
  void Start() {
    StartedSdk::Start();
    Analytics::AnalyticsPackage::AnalyticsEventApi = Events;
    _known = Bridge::Calls("Adjust.trackEvent").size();
  }
  void Settle() {
    EXPECT_TRUE(App->FramesUntil([] { return Engine::PendingWork::Count() == 0; }));
    App->Frames(3);
  }
  static IAttributionApi& Api() { return *AttributionPackage::AttributionApi; }
  // Returns the tokens of the events since the last call, with the parameters that not every event has.
  std::string Sent() {
    std::string sent;
    auto calls = Bridge::Calls("Adjust.trackEvent");
    for (; _known < calls.size(); ++_known) {
      const Any& event = calls[_known].Arguments[0];
      auto parameters = event["callbackParameters"].Get<Engine::ValueMap>();
      for (const char* name : {"sandbox", "os", "device_brand", "device_model", "package_name", "mac_address",
                               "app_version", "device_carrier"}) {
        EXPECT_EQ(parameters.erase(name), 1u) << name;
      }
      sent += event["eventToken"].ToText() + event["revenue"].ToText() + event["currency"].ToText();
      for (const auto& [name, value] : parameters) sent += " " + name + "=" + value.ToText();
      sent += ";";
    }
    return sent;
  }
  Analytics::RecordingEventApi Events;

 private:
  size_t _known = 0;
};

TEST_F(AttributionTest, TheAttributionServiceReceivesPlayerDeviceAndConsent) {
  Start();
  auto started = Bridge::Calls("Adjust.start");
  ASSERT_EQ(started.size(), 1u);
  EXPECT_EQ(Engine::Json::Write(started[0].Arguments[0]),
            R"({"appToken":"app","environment":"Sandbox","logLevel":"Error"})");
  for (const char* user : {"Ann", "Ann", "", "Bob/2"}) CorePackage::CoreApi->SetProfileUserId(user);
  for (const char* token : {"t-1", "t-1", "t-2"}) Get<DeviceTokenProvider>().DeviceTokenChanged(token);
  EXPECT_EQ(Sent(),
            "user user_id=Ann;user user_id=Bob%2F2;props user_id=Bob%2F2 device_token=t-1;"
            "props user_id=Bob%2F2 device_token=t-2;");
  CorePackage::ConsentApi->SetCoppaGranted(true);
  CorePackage::ConsentApi->SetDataSharingGranted(false);
  std::string consent;
  for (const auto& call : Bridge::Calls("Adjust.trackThirdPartySharing")) consent += call.Arguments[0].ToText();
  EXPECT_EQ(consent, "TrueFalse");

  Get<IBrisomiPlayerPrefs>().SetString("Kestrix.Analytics.ClientGeneratedKey", "key");
  Start();
  Get<DeviceTokenProvider>().DeviceTokenChanged("t-2");
  EXPECT_EQ(Sent(), "");
  EXPECT_EQ(Bridge::Calls("Adjust.addSessionCallbackParameter").back().Arguments[1], Any("key"));
}

TEST_F(AttributionTest, ThePaymentEventHasItsRevenueInDollars) {
  Start();
  Api().SendEvent("pay", {{"event_name", "sys_payment"}, {"amount_us", "499"}, {"amount_local", "549"}, {"os", "x"}});
  Api().SendEvent("pay", {{"event_name", "sys_payment"}, {"amount_us", "much"}});
  Api().SendEvent("pay", {{"event_name", "other"}, {"amount_us", "499"}});
  EXPECT_EQ(Sent(), "pay4.99USD amount_local=549;pay0USD;pay amount_us=499 event_name=other;");
}

TEST_F(AttributionTest, AChangedConversionValueIsReportedOnce) {
  Start();
  for (int32_t value : {3, 3, 0}) Bridge::Raise("Adjust.conversionValueUpdated", {value});
  EXPECT_EQ(std::exchange(Events.Tracked, ""),
            R"(sys.skan_conversion_value{"value":3};sys.skan_conversion_value{"value":0};)");
  Bridge::Raise("Adjust.conversionValueUpdated", {5});
  Start();
  Events.Tracked = "";
  Bridge::Raise("Adjust.conversionValueUpdated", {5});
  EXPECT_EQ(Events.Tracked, "");
}

TEST_F(AttributionTest, TheTrackingPermissionIsConvertedToAKnownStatus) {
  Start();
  std::string received;
  auto requestPermission = [&] {
    Api().RequestTrackingAuthorizationWithCompletionHandler(
        [&](IDFAPermissionStatus status) { received += Engine::EnumName(status) + " "; });
    App->Frames(2);
  };
  requestPermission();
  for (int32_t status : {3, 7, -1, -2}) {
    Bridge::SetResponse("Adjust.requestTrackingAuthorizationWithCompletionHandler", status);
    requestPermission();
  }
  EXPECT_EQ(received, "Authorized Invalid Invalid ");
}

TEST_F(AttributionTest, WithoutTokensOnlyAttributionIsOff) {
  Server.Folder.Write("Assets/BuiltIn/Kestrix/AdjustConfig.asset", R"({"type": "AdjustConfig"})");
  Start();
  CorePackage::CoreApi->SetProfileUserId("Ann");
  EXPECT_TRUE(Bridge::Calls("Adjust.start").empty());
  EXPECT_EQ(Sent(), "");
}

// ---- Rules from the publisher

// Evaluates "Event:level_up" as true if that event is being processed.
struct EventNamespace : RuleEngine::GenericNamespaceProcessor {
  RuleEngine::RuleValue Get(const std::string& key) override { return key == Happening; }
  std::string Happening;
};

struct AttributionRuleTest : AttributionTest {
  void SetUp() override {
    AttributionTest::SetUp();
    Server.SetConfiguration(R"({"attribution_config": {"client_event_forwarder_enabled": true}})");
    Start();
    Settle();
    for (const auto& request : Server.RequestsFor("/resolver/")) {  // the flag takes effect at the next start
      EXPECT_EQ(request.Body.find("AttributionConfig"), std::string::npos);
    }
  }
  static Any Property(const std::string& key, const std::string& rule) {
    return Engine::ValueMap{{"key", key}, {"value", rule}, {"configType", "AttributionConfig-android"}};
  }
  static Any Rule(const std::string& key, const std::string& event, const std::string& eventId, bool isEnabled = true) {
    return Property(key, Engine::Json::Write(Engine::ValueMap{
                             {"predicate", "Event:" + event}, {"eventId", eventId}, {"enabled", isEnabled}}));
  }
  std::string SentAfter(const std::string& event) {
    EventNamespace events;
    events.Happening = event;
    RuleEngine::RuleEnginePackage::PredicateNamespaceApi->AddNamespaceProcessor("Event", &events);
    RuleEngine::RuleEnginePackage::ReactivePredicateApi->EvalAllPredicates(
        RuleEngine::EventMetaData({{"event_name", event}, {"amount_us", 250}, {"local_currency_type", "EUR"}}));
    return Sent();
  }
};

TEST_F(AttributionRuleTest, RulesSelectTheForwardedEvents) {
  Server.SetConfigProperties(Engine::Json::Write(Engine::ValueList{
      Rule("level", "level_up", "id-1"), Rule("LEVEL", "level_up", "id-2"), Property("torn", R"({"enabled": true)"),
      Rule("off", "win", "id-3", false), Rule("pay", "sys_payment", "id-4"), Rule("buy", "sys_payment", "id-5")}));
  Start();
  Settle();
  EXPECT_EQ(SentAfter("level_up"), "id-1;");
  EXPECT_EQ(SentAfter("win"), "");
  EXPECT_EQ(SentAfter("sys_payment"), "id-42.5USD local_currency_type=EUR;id-52.5USD local_currency_type=EUR;");

  Server.SetConfigProperties(Engine::Json::Write(Engine::ValueList{Rule("off", "win", "id-3")}));
  Engine::Time::SetUtc(Engine::Time::Utc() + Engine::TimeSpan::Seconds(721 * 60));
  RemoteConfig::RemoteConfigPackage::DynamicRemoteConfigApi->Fetch();
  Settle();
  EXPECT_EQ(SentAfter("win"), "id-3;");
  // The rule has been removed from the configuration, but is valid until the next start.
  EXPECT_EQ(SentAfter("level_up"), "id-1;");
}

}  // namespace
}  // namespace Kestrix::Attribution
