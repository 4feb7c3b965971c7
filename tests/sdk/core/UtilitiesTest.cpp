#include "sdk/core/Utilities.h"

#include <gtest/gtest.h>

#include "engine/Application.h"
#include "engine/core/Json.h"
#include "sdk/core/ClockProvider.h"
#include "sdk/core/ProvidersApi.h"

namespace Kestrix {
namespace {

TEST(JsonUtilsTest, JsonMembersAreReadWithDefaults) {
  Engine::Any node = Engine::Json::Parse(R"({"minus": -1, "null": null, "text": "x", "number": 1.5, "yes": true,
    "numbers": [1, -2], "none": [], "date": 2.5, "map": {"a": [1], "b": 3, "c": true}})");
  EXPECT_EQ(JsonUtils::Get<int32_t>(node, "minus", 9), 9);
  EXPECT_THROW(JsonUtils::Get<int32_t>(node, "minus"), Engine::ArgumentError);
  EXPECT_EQ(JsonUtils::Get<std::string>(node, "null", "otherwise"), "otherwise");
  EXPECT_EQ(JsonUtils::Get<std::string>(node, "text"), "x");
  EXPECT_EQ(JsonUtils::Get<std::string>(node, "yes"), "true");
  EXPECT_EQ(JsonUtils::Get<double>(node, "number"), 1.5);
  EXPECT_EQ(JsonUtils::Get<std::vector<int32_t>>(node, "numbers"), (std::vector<int32_t>{1, -2}));
  EXPECT_EQ(JsonUtils::Get<std::vector<int32_t>>(node, "none", {7}), std::vector<int32_t>{7});
  EXPECT_THROW(JsonUtils::Get<std::vector<int32_t>>(node, "text"), Engine::ArgumentError);
  EXPECT_EQ(JsonUtils::Get<Engine::DateTime>(node, "date"), DateTimeExt::FromUnixTime(2));
  EXPECT_EQ(Engine::Json::Write(JsonUtils::GetDictionaryProperties(node, "map")), R"({"a":[1],"b":"3","c":"true"})");
  EXPECT_FALSE(JsonUtils::Find<std::string>(Engine::Any(), "anything"));
}

TEST(DateTimeExtTest, UnixTimesAreWholeSecondsAndDurationsShowMinutes) {
  EXPECT_EQ(DateTimeExt::ToUnixTime(Engine::DateTime::FromUnixSeconds(2.5)), 2);
  EXPECT_EQ(DateTimeExt::ToUnixTime(Engine::DateTime::FromUnixSeconds(1.5)), 2);
  for (auto [milliseconds, text] : {std::pair(61'000, "01:01"), {3'725'000, "02:05"}, {59'999, "00:59"}, {-5, "00:00"}})
    EXPECT_EQ(DateTimeExt::LongToMinutes(milliseconds), text);
}

TEST(CommandLineArgsProviderTest, CommandLineArgumentsAreFoundByName) {
  Engine::Application app({.CommandLine = {"prog", "--tracking_payload", "abc", "-v"}});
  EXPECT_EQ(CommandLineArgsProvider::GetArgument("--tracking_payload"), "abc");
  EXPECT_TRUE(CommandLineArgsProvider::Contains("-v"));
  EXPECT_EQ(CommandLineArgsProvider::GetArgument("-v"), "");
  EXPECT_FALSE(CommandLineArgsProvider::Contains("abc"));
}

struct ServerClock : Engine::Object, IClockProvider {
  Engine::DateTime GetServerTime() const override { return Now; }
  Engine::DateTime GetDeviceTime() const override { return Now; }
  Engine::DateTime Now = Engine::DateTime::FromUnixSeconds(1e9);
};

TEST(ThrottledActionTest, AThrottledActionFollowsTheClockOfTheGame) {
  ServerClock clock;
  ProvidersApi::SetupProvider<IClockProvider>(clock);
  auto& reference =
      // Ignored, since there already is one.
      ProvidersApi::SetupProvider<IClockProvider>(KestrixServiceFactory::GetService<DefaultClock>());
  EXPECT_EQ(reference.Get(), Engine::Ref<IClockProvider>(clock));

  int32_t runs = 0;
  ThrottledAction action([&] { ++runs; }, Engine::TimeSpan::Seconds(60), reference, false);
  EXPECT_TRUE(action.UpdateIfNeeded());
  clock.Now = clock.Now + Engine::TimeSpan::Seconds(60);
  EXPECT_FALSE(action.UpdateIfNeeded());
  EXPECT_TRUE(action.UpdateIfNeeded(true));
  clock.Now = clock.Now + Engine::TimeSpan::Seconds(61);
  EXPECT_TRUE(action.UpdateIfNeeded());
  clock.Now = clock.Now - Engine::TimeSpan::Seconds(86400);  // the clock was fast and has been corrected
  EXPECT_TRUE(action.UpdateIfNeeded());
  EXPECT_FALSE(action.UpdateIfNeeded());
  EXPECT_EQ(runs, 4);
  EXPECT_FALSE(ThrottledAction([] {}, Engine::TimeSpan::Seconds(60), reference, true).UpdateIfNeeded());
  KestrixServiceFactory::End();
}

}  // namespace
}  // namespace Kestrix
