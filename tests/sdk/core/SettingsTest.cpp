/*
 * Checks settings that a remote document can change, values that notify listeners, feature flags
 * and the log filter. The tests share a fixture with an application and preferences, and build
 * second objects on the same preferences to imitate a restart. Random numbers are scripted, so the
 * share of devices that get a feature can be checked at its exact limit.
 */
#include <gtest/gtest.h>

#include "engine/Application.h"
#include "engine/core/Json.h"
#include "engine/core/Random.h"
#include "sdk/core/CommonConfig.h"
#include "sdk/core/FeatureFlag.h"
#include "sdk/core/KXLogger.h"
#include "sdk/core/ObservableValue.h"
#include "sdk/core/RemoteSettings.h"

namespace Kestrix {
namespace {

struct HeartbeatConfig : RemoteSettings {
  using RemoteSettings::RemoteSettings;
  // Each member registers with its owner through this, and names its default, its path in the
  // document and its key. {1, 60} and AtLeast include their limits; Above excludes its own, so a
  // delay of 0 is refused.
  RemoteValue<bool> Enabled{this, true, "heartbeat/enabled", "Enabled"};
  RemoteValue<float> Interval{this, 15, "heartbeat/interval", "Interval", {1, 60}};
  RemoteValue<float> Delay{this, 0.5f, "heartbeat/delay", "Delay", {.Above = 0}};
  RemoteValue<int32_t> Retries{this, 5, "retries", "Retries", {.AtLeast = 1}};
  RemoteValue<std::string> Events{this, "", "heartbeat/events", "Events"};

  std::string Text() const {
    return Engine::Format("{0} {1} {2} {3} {4}", Enabled.Get(), Interval.Get(), Delay.Get(), Retries.Get(),
                          Events.Get());
  }
};

struct SettingsTest : testing::Test {
  Engine::Application App;
  EnginePlayerPrefs Prefs;
};

TEST_F(SettingsTest, SettingsStayWithinTheirLimitsAndSurviveARestart) {
  HeartbeatConfig config(Prefs);
  // The documents are applied in turn to one object, so each result builds on the one before. A
  // number out of range restores the default: interval 61 turns 30 into 15. A missing member or
  // one of the wrong type keeps the current value, as "a,b" shows.
  const std::pair<const char*, const char*> documents[] = {
      {"{}", "True 15 0.5 5 "},
      {R"({"heartbeat": {"enabled": false, "interval": 30, "delay": 2, "events": "a,b"}, "retries": 1})",
       "False 30 2 1 a,b"},
      {R"({"heartbeat": {"interval": 61, "delay": 0}, "retries": 0})", "False 15 0.5 5 a,b"},
      {R"({"heartbeat": {"enabled": true, "interval": 1, "delay": null, "events": ["a"]}, "retries": "many"})",
       "True 1 0.5 5 a,b"},
      {R"({"heartbeat": "damaged", "retries": 7})", "True 1 0.5 7 a,b"}};
  for (const auto& [document, expected] : documents) {
    config.ProcessRemoteConfig(Engine::Json::Parse(document));
    EXPECT_EQ(config.Text(), expected) << document;
  }
  config.StoreValues();
  EXPECT_EQ(HeartbeatConfig(Prefs).Text(), config.Text());
  // Clearing empties only the store; the object keeps 7 retries until it loads again and finds
  // nothing but defaults.
  config.ClearCachedValues();
  EXPECT_EQ(config.Retries, 7);
  config.LoadCachedValues();
  EXPECT_EQ(config.Text(), "True 15 0.5 5 ");
}

TEST_F(SettingsTest, AnObservableValueIsStoredBeforeItsListenersAreCalled) {
  ObservableValue<std::string> userId(Prefs, "UserId");
  std::string received;
  // The listener reads the preferences during the call, so the expected text proves that the new
  // value was stored first.
  userId.Changed().Add(
      [&](const std::string& value) { received += value + "=" + Prefs.GetString("UserId", "none") + ";"; });
  userId.Set("Ann");
  EXPECT_EQ(ObservableValue<std::string>(Prefs, "UserId").Get(), "Ann");
  userId.Set("");
  EXPECT_EQ(received, "Ann=Ann;=none;");
}

TEST_F(SettingsTest, ADeviceKeepsItsRandomNumberForAFeature) {
  FeatureFlag flag(Prefs);
  // The second draw, 0.38, becomes number 37 for "Watchdog". A feature is on if the number is
  // below the percentage: 37 < 37 fails, 37 < 38 holds.
  Engine::Random::Script({0.999999, 0.38});
  EXPECT_TRUE(flag.ShouldEnableFeature("Everywhere", 99));  // 98 is the highest number drawn
  EXPECT_FALSE(flag.ShouldEnableFeature("Watchdog", 37));
  EXPECT_TRUE(flag.ShouldEnableFeature("Watchdog", 38));
  // Both scripted numbers are used up after three calls, so the second question about "Watchdog"
  // took the stored number.
  EXPECT_EQ(Engine::Random::Scripted(), 0u);
  EXPECT_EQ(Prefs.GetInt("Kestrix.FeatureFlag.Watchdog", -1), 37);
  Engine::Random::Script({0});
  // The last argument forces a new draw: 0 is below 1, while the stored 37 would not be.
  EXPECT_TRUE(flag.ShouldEnableFeature("Watchdog", 1, true));
}

TEST_F(SettingsTest, InProductionOnlyFailuresAreLogged) {
  auto lines = [] {
    // The log is shared, so it is emptied to let each call of lines() see only its own messages.
    Engine::Log::Clear();
    KXLogger::LogInternal(Engine::Severity::Info, "detail", "");
    KXLogger::LogInternal(Engine::Severity::Exception, "failure", "ADS");
    KXLogger::LogError("there is no such line in this build");
    std::string text;
    for (const Engine::LogLine& line : Engine::Log::Lines()) text += line.Text + ";";
    return text;
  };
  EXPECT_EQ(lines(), "[KESTRIX-SDK][ADS] failure;");
  CommonConfig::GetConfig().SetProductionMode(false);
  EXPECT_EQ(lines(), "[KESTRIX-SDK] detail;[KESTRIX-SDK][ADS] failure;");
  KestrixServiceFactory::End();
}

}  // namespace
}  // namespace Kestrix
