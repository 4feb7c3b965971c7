#include <gtest/gtest.h>

#include "engine/core/Json.h"
#include "engine/core/Random.h"
#include "sdk/frequencycapping/FrequencyService.h"

namespace Kestrix::FrequencyCapping {
namespace {

using enum FrequencyUnit;
using enum NextOpportunityType;

Engine::DateTime At(const char* text) { return *Engine::DateTime::Parse(std::string(text) + "Z", "yyyy-MM-dd HH:mmK"); }

struct Clock : Engine::Object, IClockProvider {
  Engine::DateTime GetServerTime() const override { return Now; }
  Engine::DateTime GetDeviceTime() const override { return {}; }
  Engine::DateTime Now = At("2024-01-31 10:00");
};
struct Message : IFrequent {
  Message(FrequencyOperator combination, std::vector<FrequencyOption> options)
      : Rule(std::move(options), combination) {}
  Kestrix::FrequencyCapping::Frequency& Frequency() override { return Rule; }
  Kestrix::FrequencyCapping::Frequency Rule;
};

struct FrequencyTest : testing::Test {
  FrequencyTest() { Reference.Set(Time); }
  std::string Next(Message& message) const {
    auto next = Service.NextOpportunity(message);
    return Engine::EnumName(next.Type) + (next.NextTime ? next.NextTime->Text(" yyyy-MM-dd HH:mm") : "");
  }
  // Stores and restores the message, as its owner does between two sessions.
  static void Restart(Message& message) {
    message.Rule.Stats = Engine::Json::Read<FrequencyState>(Engine::Json::Write(message.Rule.Stats));
  }
  Clock Time;
  AtomicReference<IClockProvider> Reference;
  const FrequencyService Service{Reference};
};

TEST_F(FrequencyTest, ARuleIsReadFromJson) {
  const std::pair<const char*, const char*> cases[] = {
      {"{}", "AND"},
      {R"({"freqOptions": null, "freqOperator": "or"})", "AND"},
      {R"({"freqOperator": "OR", "freqOptions": [{"impressions": 1, "unit": "SESSION"},
          {"impressions": 3, "unit": "DAY", "period": 1}, {"impressions": 2, "unit": "HOUR", "period": -1}]})",
       "OR 1/SESSION/0 3/DAY/1 2/HOUR/0"},
      {R"({"freqOptions": [{"impressions": -1, "unit": "DAY"}]})", "error"},
      {R"({"freqOptions": [{"unit": "DAY"}]})", "error"},
      {R"({"freqOptions": [{"impressions": 1, "unit": "day"}]})", "error"},
      {R"({"freqOptions": [{"impressions": 1, "unit": "3"}]})", "error"},
      {R"({"freqOptions": [{"impressions": 1, "unit": ""}]})", "error"},
      {R"({"freqOptions": [7]})", "error"}};
  for (const auto& [json, expected] : cases) {
    std::string read = "error";
    try {
      auto rule = Frequency::GetFrequencyFromJson(Engine::Json::Parse(json));
      read = Engine::EnumName(rule.Operator);
      for (const auto& option : rule.FrequencyOptions) {
        read += Engine::Format(" {0}/{1}/{2}", option.Impressions, Engine::EnumName(option.Unit), option.Period);
      }
    } catch (const Engine::ArgumentError&) {}
    EXPECT_EQ(read, expected) << json;
  }
}

TEST_F(FrequencyTest, ACapEndsOnePeriodAfterItsStart) {
  const std::pair<FrequencyOption, const char*> cases[] = {
      {{1, MINUTE, 90}, "2024-01-31 11:30"}, {{1, HOUR, 15}, "2024-02-01 01:00"}, {{1, DAY, 1}, "2024-02-01 10:00"},
      {{1, WEEK, 2}, "2024-02-14 10:00"},    {{1, MONTH, 1}, "2024-02-29 10:00"}, {{1, MONTH, 13}, "2025-02-28 10:00"},
      {{1, SECOND, 0}, "2024-01-31 10:00"}};
  for (const auto& [option, end] : cases) EXPECT_EQ(option.CalculateEnd(Time.Now), At(end));
  for (auto unit : {SECOND, WEEK, MONTH}) {
    EXPECT_GT((FrequencyOption{1, unit, INT32_MAX}.CalculateEnd(Time.Now)), At("2090-01-01 00:00"));
  }
  EXPECT_THROW((FrequencyOption{1, SESSION, 1}.CalculateEnd(Time.Now)), Engine::ArgumentError);
}

TEST_F(FrequencyTest, TheFirstUseAfterAPeriodBeginsTheNextOne) {
  Message message(FrequencyOperator::AND, {{2, DAY, 1}});
  for (int32_t shown = 0; shown < 2; ++shown) {
    EXPECT_TRUE(Service.CanDisplay(message));
    Service.AddImpression(message);
  }
  EXPECT_FALSE(Service.CanDisplay(message));
  EXPECT_EQ(Service.FrequencyUnitsUnfulfilled(message), std::set{DAY});
  EXPECT_EQ(Next(message), "DATE_TIME 2024-02-01 10:00");
  Restart(message);
  Time.Now = At("2024-02-01 10:00");
  EXPECT_FALSE(Service.CanDisplay(message));
  Time.Now = At("2024-02-01 10:01");
  EXPECT_TRUE(Service.CanDisplay(message));
  EXPECT_EQ(Next(message), "DATE_TIME 2024-02-01 10:01");  // `CanDisplay` has begun a new period
  Time.Now = At("2024-02-02 10:01");
  for (int32_t shown = 0; shown < 2; ++shown) Service.AddImpression(message);
  EXPECT_EQ(Next(message), "DATE_TIME 2024-02-02 10:01");
  EXPECT_EQ(message.Rule.Stats.totalImpressions, 4);
  Time.Now = At("2024-02-02 10:02");
  Service.AddImpression(message);
  EXPECT_TRUE(Service.CanDisplay(message));
}

TEST_F(FrequencyTest, AClockThatWasAheadDoesNotBlockMessages) {
  Message message(FrequencyOperator::AND, {{1, DAY, 1}});
  Time.Now = At("2031-01-01 10:00");
  Service.AddImpression(message);
  Restart(message);
  Time.Now = At("2024-01-31 10:00");
  EXPECT_TRUE(Service.CanDisplay(message));
  Service.AddImpression(message);
  EXPECT_FALSE(Service.CanDisplay(message));
  EXPECT_EQ(Next(message), "DATE_TIME 2024-02-01 10:00");
}

TEST_F(FrequencyTest, ACapPerSessionEndsWithTheNextStart) {
  Message message(FrequencyOperator::AND, {{1, SESSION, 0}, {2, TOTAL, 0}});
  Service.AddImpression(message);
  EXPECT_EQ(Next(message), "NEXT_SESSION");
  Restart(message);
  EXPECT_TRUE(Service.CanDisplay(message));
  Service.AddImpression(message);
  Restart(message);
  EXPECT_EQ(Next(message), "NEVER");
}

TEST_F(FrequencyTest, TheNextOpportunityDependsOnHowCapsAreCombined) {
  struct Case {
    std::vector<FrequencyOption> Options;
    const char* WhenAllMust;
    const char* WhenOneMay;
  };
  const char *now = "DATE_TIME 2024-01-31 10:00", *hour = "DATE_TIME 2024-01-31 11:00",
             *day = "DATE_TIME 2024-02-01 10:00";
  const Case cases[] = {{{}, "UNKNOWN", "UNKNOWN"},
                        {{{1, DAY, 1}, {1, HOUR, 1}}, day, hour},
                        {{{1, DAY, 1}, {5, TOTAL, 0}}, day, now},
                        {{{1, SESSION, 0}, {1, TOTAL, 0}}, "NEVER", "NEXT_SESSION"},
                        {{{1, SESSION, 0}, {1, DAY, 1}}, "NEXT_SESSION", day},
                        {{{1, TOTAL, 0}, {5, SESSION, 0}, {1, HOUR, 1}}, "NEVER", now}};
  for (auto [options, whenAllMust, whenOneMay] : cases) {
    for (bool isReversed : {false, true}) {
      if (isReversed) std::ranges::reverse(options);
      Message both(FrequencyOperator::AND, options);
      Message either(FrequencyOperator::OR, options);
      Service.AddImpression(both);
      Service.AddImpression(either);
      EXPECT_EQ(Next(both), whenAllMust);
      EXPECT_EQ(Next(either), whenOneMay);
      EXPECT_EQ(Service.CanDisplay(both), options.empty());
      EXPECT_EQ(Service.CanDisplay(either), whenOneMay == now);
    }
  }
}

TEST_F(FrequencyTest, AChangedRuleKeepsTheCountsOfItsOldCaps) {
  Message stored(FrequencyOperator::AND, {{3, DAY, 1}, {9, WEEK, 1}});
  Service.AddImpression(stored);
  Message fresh(FrequencyOperator::AND, {{1, HOUR, 2}, {3, DAY, 1}});
  fresh.Rule.Stats.MergeState(stored.Rule.Stats);
  EXPECT_EQ(
      Engine::Json::Write(fresh.Rule.Stats),
      R"({"totalImpressions":1,"windows":[)"
      R"({"totalImpressions":0,"frequencyOption":{"Impressions":1,"Unit":4,"Period":2},"startJson":0,"endJson":0},)"
      R"({"totalImpressions":1,"frequencyOption":{"Impressions":3,"Unit":5,"Period":1},)"
      R"("startJson":1706695200,"endJson":1706781600}]})");
  EXPECT_EQ(fresh.Rule.Stats.sessionImpressions, 1);

  fresh.Rule.Stats = Engine::Json::Read<FrequencyState>(R"({"windows": [null, {}], "totalImpressions": "2"})");
  Service.AddImpression(fresh);
  EXPECT_EQ(fresh.Rule.Stats.totalImpressions, 3);
}

TEST_F(FrequencyTest, TwoEqualCapsCountOnceAcrossRestarts) {
  const std::vector<FrequencyOption> caps = {{3, DAY, 1}, {3, DAY, 1}};
  Message message(FrequencyOperator::AND, caps);
  for (int32_t shown = 0; shown < 3; ++shown) {
    EXPECT_TRUE(Service.CanDisplay(message)) << shown;
    Service.AddImpression(message);
    Restart(message);
    Message fresh(FrequencyOperator::AND, caps);
    fresh.Rule.Stats.MergeState(message.Rule.Stats);
    message = fresh;
  }
  EXPECT_FALSE(Service.CanDisplay(message));
}

// Any stored state can be used, and new impressions are counted.
TEST_F(FrequencyTest, DamagedCountsNeverCauseAnError) {
  const int64_t numbers[] = {0, 1, -1, INT32_MAX, INT32_MIN, INT64_MAX, INT64_MIN, 1706695200};
  auto number = [&] { return numbers[size_t(Engine::Random::Range(0, 8))]; };
  auto whole = [&] { return int32_t(std::clamp<int64_t>(number(), INT32_MIN, INT32_MAX)); };
  for (int32_t round = 0; round < 2000; ++round) {
    Engine::ValueList windows{Engine::Any()};
    for (int32_t i = 0; i < 3; ++i) {
      windows.push_back(Engine::ValueMap{
          {"startJson", number()},
          {"endJson", number()},
          {"totalImpressions", whole()},
          {"frequencyOption",
           Engine::ValueMap{{"Impressions", 2}, {"Unit", Engine::Random::Range(-1, 9)}, {"Period", whole()}}}});
    }
    std::string stored = Engine::Json::Write(Engine::ValueMap{{"totalImpressions", whole()}, {"windows", windows}});
    Message message(FrequencyOperator::AND, {{2, DAY, 1}, {5, TOTAL, 0}});
    message.Rule.Stats = Engine::Json::Read<FrequencyState>(stored);
    EXPECT_NO_THROW({
      Service.AddImpression(message);
      Service.AddImpression(message);
      Service.NextOpportunity(message);
    }) << stored;
    EXPECT_GE(message.Rule.Stats.totalImpressions, 2) << stored;
  }
}

}  // namespace
}  // namespace Kestrix::FrequencyCapping
