/*
 * Checks the numbers and texts shown for fighters: how boosts change attributes and power, how
 * records of predefined attackers, stage defenders and reported defenders become attribute data,
 * and how the limits of a stage are applied and worded. Attribute data keeps base values apart
 * from two groups of boosts, those of the character's stats and those of gadgets, and each group
 * is calculated from the base. The records write boosts as whole numbers in hundredths of a
 * percent, so 500 there equals Percent(5) here.
 */
#include <gtest/gtest.h>

#include "engine/Application.h"
#include "framework/Framework.h"
#include "protocol/battle_modes.h"
#include "protocol/campaign_stages.h"
#include "source/Common/Localization/LocInternalImpl.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Features/Characters/Models/PredefinedStats.h"
#include "source/Features/Characters/Models/RiggedCharacterAttributeData.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "tests/support/TableOfTexts.h"

namespace Quib {

using Battle::CustomFloat;
using Stat = Battle::EStatBoostType;

// The second argument is a power of ten: Percent(15) is 15 * 10^-2 = 0.15.
static CustomFloat Percent(int32_t value) { return CustomFloat(value, -2); }

TEST(AttributesTest, EachBoostIsRoundedSeparately) {
  CharacterAttributeData data(101, 100, 1000, 100, 5, 5);
  data.ApplyAllBoosts({{Stat::Attack, Percent(15)}, {Stat::Defense, Percent(-15)}}, {{Stat::Attack, Percent(10)}});
  EXPECT_EQ(data.BaseAttack(), 101);
  // 15% of 101 is 15.15 and 10% is 10.1; each is rounded up by itself, to 16 and 11, which makes
  // 128. Rounding the sum of 25.25 would give 127.
  EXPECT_EQ(data.Attack(), 101 + 16 + 11);
  EXPECT_EQ(data.Defense(), 85);
  EXPECT_FALSE(data.HasAnyCoreBoostApplied());  // the two changes cancel each other out
  // The new gadget boosts replace the old ones, so the 11 points of attack from gadgets are gone
  // while the 16 from stats remain.
  data.ApplyGadgetsTotalBoosts({{Stat::Piercing, Percent(5)}});
  EXPECT_EQ(data.Attack(), 101 + 16);
  EXPECT_TRUE(data.HasAnyBoostApplied());
  EXPECT_EQ(data.Piercing(), Percent(5));
}

TEST(AttributesTest, PowerIncludesBoosts) {
  CharacterAttributeData data(100, 100, 1000, 100, 5, 5);
  EXPECT_EQ(data.Power(), 2476);
  data.ApplyAllBoosts({{Stat::Attack, Percent(50)}}, {{Stat::Health, Percent(50)}});
  CharacterAttributeData strong(150, 100, 1000, 100, 5, 5), healthy(100, 100, 1500, 100, 5, 5);
  EXPECT_EQ(data.BasePower(), 2476);
  // Each figure counts one group of boosts on top of the base: the stat boost gives the power of a
  // fighter with 150 attack, the gadget boost that of one with 1500 health, and neither includes
  // the other.
  EXPECT_EQ(data.StatsBoostPower(), strong.Power());
  EXPECT_EQ(data.GadgetsBoostPower(), healthy.Power());
  EXPECT_EQ(CharacterAttributeData::Default().Power(), 39);
}

TEST(AttributesTest, PredefinedFightersHaveTheirBoosts) {
  Morvent::AddFramework();
  Engine::Application app;
  app.Start();
  Client::TPredefinedAttacker record;
  record.Level = 7;
  record.BoostMap[int32_t(Stat::Attack)] = 500;
  // Two gadgets of 10% each and 20% from their set add up to the 40% expected below.
  for (int32_t i = 0; i < 2; ++i) record.BattleGadgetList.emplace_back().Stats[int32_t(Stat::Health)] = 1000;
  record.BattleGadgetSet->ActivatedStats[int32_t(Stat::Health)] = 2000;
  const PredefinedAttackerCharacterAttributeData attacker(std::make_shared<GICharacter>(),
                                                          GIPredefinedAttacker(record));
  EXPECT_EQ(attacker.Level(), 7);
  EXPECT_EQ(attacker.StatBoosts().at(Stat::Attack), Percent(5));
  EXPECT_EQ(attacker.GadgetsTotalBoosts().at(Stat::Health), Percent(40));

  Client::TStageDefender enemy;
  enemy.BoostMap[int32_t(Stat::Speed)] = 300;
  enemy.Evolution = -1;  // no such evolution, but the character can still be shown
  const GICharacterAttributeData defender(std::make_shared<GICharacter>(), GICampaignDefender(enemy));
  EXPECT_EQ(defender.StatBoosts().at(Stat::Speed), Percent(3));
  EXPECT_NO_THROW(defender.CriticalChance());
}

// ---- Limits of stages

struct LimitsTest : testing::Test {
  Engine::Application App;
  TableOfTexts Table;
  // Optional, because the service can only be built once the application has started. It is
  // declared after the table it is built from, so it is destroyed first.
  std::optional<LocalizationService> Texts;

  void SetUp() override {
    Morvent::AddFramework();
    App.Start();
    LocInternalImpl::Managers managers{Table};
    Texts.emplace(Engine::MakeOwned<LocInternalImpl>(managers));
    Table.Bring("1", R"(ui_predefined_stats_description|Limits
ui_predefined_stats_level|Level
ui_predefined_stats_rank|Rank
ui_predefined_stats_tune_up|Tune-up
ui_predefined_stats_cosmic_star|Star
ui_predefined_stats_max|up to {0}
ui_predefined_stats_min|from {0}
ui_predefined_stats_specific|{0}
ui_predefined_stats_min_max|{0} to {1}
boosts|No boosts
stats_cap_quality_evolution|Rank {0} and tune-up {1}
stats_cap_promotion|Star {0})");
    // The texts arrive over several frames, and descriptions can only be compared once they are
    // ready.
    ASSERT_TRUE(App.FramesUntil([&] { return Texts->Ready(); }));
  }
  static PredefinedStats Open(void (*close)(Client::TPredefinedStats& limits)) {
    Client::TPredefinedStats limits;
    // -1 means no limit. The record's own default is 0, which would count as a limit, so all eight
    // are opened before close sets the ones a test needs.
    limits.MinLevel = limits.MaxLevel = limits.MinQuality = limits.MaxQuality = -1;
    limits.MinEvolution = limits.MaxEvolution = limits.MinPromotion = limits.MaxPromotion = -1;
    close(limits);
    return PredefinedStats(limits);
  }
};

TEST_F(LimitsTest, LimitsAreListedOneByOne) {
  const auto all = Open([](Client::TPredefinedStats& limits) {
    limits.MaxLevel = 40;
    limits.MinQuality = limits.MaxQuality = 5;
    limits.MinEvolution = 2;
    limits.MinPromotion = 1;
    limits.MaxPromotion = 3;
    // This bound doesn't appear in the text; the line about boosts comes from the key in
    // BoostsDescription.
    limits.StatBoostsMinAndMax[0]["upperBound"] = 500;
    limits.BoostsDescription = "boosts";
  });
  // The flag chooses between one limit per line and a single line with bars. Equal bounds are
  // written as one value, and limits that are open on both sides are left out.
  EXPECT_EQ(all.GetDescription(*Texts, true),
            "Limits\nLevel: up to 40\nRank: 3.1\nTune-up: from 2\nStar: 1 to 3\nNo boosts");
  const auto rank = Open([](Client::TPredefinedStats& limits) { limits.MaxQuality = 7; });
  EXPECT_EQ(rank.GetDescription(*Texts, false), "Limits | Rank: up to 4");
  // Without a limit there is no heading either.
  EXPECT_EQ(Open([](Client::TPredefinedStats&) {}).GetDescription(*Texts, true), "");
  EXPECT_EQ(all.Level.Clamp(60), 40);
  // Only the lower bound is set here, so the open maximum of -1 must not pull the value down.
  EXPECT_EQ(all.Evolution.Clamp(0), 2);
  EXPECT_EQ(PredefinedStats(Client::TPredefinedStats()).Level.Clamp(9), 0);  // a limit that isn't set counts as 0
}

TEST_F(LimitsTest, LimitsAreDescribedInASentence) {
  // Rank and tune-up share one sentence, stars have their own, and zeros leave the text empty.
  EXPECT_EQ(PredefinedStats(0, 7, 3, 0, {}).StatsAsDescription(*Texts), "Rank 4 and tune-up 3");
  EXPECT_EQ(PredefinedStats(0, 0, 0, 2, {}).StatsAsDescription(*Texts), "Star 2");
  EXPECT_EQ(PredefinedStats(0, 0, 0, 0, {}).StatsAsDescription(*Texts), "");
}

// ---- Defenders of the server

TEST(RiggedCharacterTest, ScreensShowTheServersStats) {
  Morvent::AddFramework();
  Engine::Application app;
  app.Start();
  // Defence is -1 here, which means that the server gave no value for it.
  auto attributes = std::make_shared<CharacterAttributeData>(70, -1, 900, 0, -1, 0);
  RiggedCharacterAttributeData reported(std::make_shared<GICharacter>(), true, 2,
                                        {.Level = 10, .Quality = 3, .Evolution = 1}, "ogre_ai",
                                        {.Level = 99, .Power = 5000, .Attributes = attributes});
  EXPECT_EQ(reported.Level(), 10);
  EXPECT_EQ(reported.GetVisualStatsOverride()->Level(), 99);
  // The reported stats name no quality, so it is taken from the fighter's own.
  EXPECT_EQ(reported.GetVisualStatsOverride()->Quality(), 3);
  EXPECT_EQ(reported.AttackOverride(), 70);
  // For the missing value the override falls back to the calculated defence.
  EXPECT_EQ(reported.DefenseOverride(), reported.Defense());
  reported.SetPowerBonusPercentage(Percent(50));
  // Power reported by the server is final, and the bonus isn't added to it.
  EXPECT_EQ(reported.Power(), 5000);
  RiggedCharacterAttributeData own(std::make_shared<GICharacter>(), false, 0, {}, "", {});
  const int32_t power = own.Power();
  own.SetPowerBonusPercentage(Percent(10));
  // Without reported stats the bonus does count, on top of the calculated power.
  EXPECT_EQ(own.Power(), power + power / 10);
}

}  // namespace Quib
