#include "source/Battle/DataImport/ValuePhrases.h"

#include <gtest/gtest.h>

#include "source/Battle/Skills/StatusEffectSets.h"

using namespace Quib::Battle;

static std::string Show(Interval<int32_t> interval) {
  return std::to_string(interval.LowerBound) + ".." + std::to_string(interval.UpperBound);
}

// The result of `parse`, or its error message.
template <class Parse>
static std::string Try(Parse parse) {
  try {
    return parse();
  } catch (const Engine::ArgumentError& error) { return error.what(); }
}

TEST(ValuePhrasesTest, IntervalsAreParsed) {
  for (auto [text, result] : {std::pair("3", "3..3"),
                              {"1-3", "1..3"},
                              {" 1  3 ", "1..3"},
                              {"3-1", "3..1"},
                              {"cf(25,-1)", "2..2"},
                              {"abc", "0..0"},
                              {"2x-4", "0..4"},
                              {"99999999999", "0..0"},
                              {"", "Invalid power value: \"\""},
                              {"1-2-3", "Invalid power value: \"1-2-3\""}}) {
    EXPECT_EQ(Try([&] { return Show(ParseInterval(text)); }), result) << text;
  }
}

TEST(ValuePhrasesTest, DurationsAreParsed) {
  auto parse = [](const char* condition, const char* text) {
    return Try([&] {
      EffectDuration duration = ParseDuration(condition, text);
      return Engine::EnumName(duration.TickEvent) + " " + Show(duration.Ticks);
    });
  };
  for (auto [text, result] : {std::pair("2", "TurnEnd 2..2"),
                              {"-2", "TurnEnd 2..2"},
                              {"2-4", "TurnEnd 2..4"},
                              {"0", "Skill 1..1"},
                              {" Permanent ", "Permanent 1..1"},
                              {"has skill", "HasSkill 1..1"},
                              {"0-2", "Invalid duration value found: \"0-2\""},
                              {"two", "Invalid duration value found: \"two\""},
                              {"", "Invalid duration value found: \"\""}}) {
    EXPECT_EQ(parse("none", text), result) << text;
  }
  EXPECT_EQ(parse("X has tag Y on damage activation", "0"), "Damage 1..1");
}

TEST(ValuePhrasesTest, PercentsAreDecimalsOrLeftOut) {
  EXPECT_EQ(ParsePercent("cf(15,-2)", CustomFloat::One), CustomFloat(15, -2));
  EXPECT_EQ(ParsePercent("", CustomFloat::One), CustomFloat::One);
  EXPECT_EQ(ParsePercent("NONE", CustomFloat::Zero), CustomFloat::Zero);
  for (const char* text : {" none", "15", "15%"}) {
    EXPECT_THROW(ParsePercent(text, CustomFloat::One), Engine::ArgumentError) << text;
  }
}

TEST(ValuePhrasesTest, ListsKeepTheirOrderWithoutDuplicates) {
  using enum EStatusEffectType;
  using Types = std::vector<EStatusEffectType>;
  EXPECT_EQ(ParseStatusEffectTypes("stun, Silence,Stun", true), (Types{Stun, Silence}));
  Types negative = ParseStatusEffectTypes("Any Negative, Stun", true);
  EXPECT_TRUE(std::ranges::equal(negative, GetStatusEffectTypes(EStatusEffectSet::NegativeStatusEffects)));

  const char* both = "Stun, critical hit, nonsense";
  EXPECT_EQ(ParseStatusEffectTypes(both, false), Types{Stun});
  EXPECT_EQ(ParseEffectResistances(both, false), std::vector{EVadovEffectResist::CriticalHit});
  EXPECT_EQ(Try([&] { return std::to_string(ParseStatusEffectTypes("Stun,", true).size()); }),
            "Invalid content string for type 'EStatusEffectType[]': ''");
  EXPECT_EQ(Try([&] { return Engine::EnumName(ParseStat("Attack ")); }),
            "Invalid content string for type 'ECharacterStat': 'Attack '");
  EXPECT_EQ(ParseStat("current hp"), ECharacterStat::CurrentHealth);
}
