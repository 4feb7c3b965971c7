// A character's stats in a battle must be equal to those shown on screens.
#include <random>

#include "protocol/battle_modes.h"
#include "source/Battle/BattleUtils.h"
#include "source/Battle/Common/BattleArena.h"
#include "source/Battle/DataImport/Providers.h"
#include "source/Battle/Model/VadovCharacter.h"
#include "source/Battle/Model/VadovCharacterFactory.h"
#include "source/Features/Characters/Models/PredefinedStats.h"
#include "source/Features/Characters/Models/PredefinedStatsCharacterAttributeData.h"
#include "source/Game/BattleData/VadovDataProviderFactory.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

using Battle::BattleUtils;
using Battle::CustomFloat;
using Battle::EGlobalVadovVariable;

struct StrengthTest : StartedGame {
  std::mt19937 Random{26};
  int32_t Any(int32_t from, int32_t to) { return from + int32_t(Random() % uint32_t(to - from + 1)); }

  Battle::StatBoosts AnyBoosts() {
    Battle::StatBoosts boosts;
    for (auto stat : BattleUtils::AllStatBoostTypes) {
      if (Any(0, 2) > 0) boosts[stat] = CustomFloat(Any(0, 9000), BattleUtils::BoostExpParser);
    }
    return boosts;
  }
  std::shared_ptr<PredefinedStats> AnyLimits() {
    if (Any(0, 2) == 0) return nullptr;
    Client::TPredefinedStats limits;
    auto limit = [&](auto& min, auto& max, int32_t highest) {
      min = Any(0, 2) > 0 ? -1 : Any(1, highest);
      max = Any(0, 2) > 0 ? -1 : Any(std::max<int32_t>(1, min), highest);
    };
    limit(limits.MinLevel, limits.MaxLevel, 12);
    limit(limits.MinQuality, limits.MaxQuality, 29);
    limit(limits.MinEvolution, limits.MaxEvolution, 6);
    limit(limits.MinPromotion, limits.MaxPromotion, 7);
    for (int32_t stat = 0; stat < 9; ++stat) {
      if (Any(0, 3) == 0) limits.StatBoostsMinAndMax[stat]["upperBound"] = Any(0, 3000);
      if (Any(0, 5) == 0) limits.StatBoostsMinAndMax[stat]["lowerBound"] = Any(0, 3000);
    }
    return std::make_shared<PredefinedStats>(limits);
  }
  std::shared_ptr<PlayerCharacterAttributeData> AnyOf(const GICharacter& character) {
    auto owned = std::make_shared<PlayerItemCharacter>();
    owned->ItemId = character.Id();
    owned->Level = Any(1, 12);
    owned->Quality = Any(1, 29);
    owned->EvolutionLevel = Any(1, 6);
    owned->ActivatedPromotionLevel = Any(0, 7);
    auto strength = std::make_shared<PlayerCharacterAttributeData>(owned);
    strength->ApplyAllBoosts(AnyBoosts(), AnyBoosts());
    return strength;
  }
};

// Battles limit stats that are percentages.
static CustomFloat Bounded(CustomFloat share, const Battle::IVadovDataProvider& data, EGlobalVadovVariable min,
                           EGlobalVadovVariable max) {
  return Battle::FloatRangeStat(share, *data.GetGlobalDataProvider(), min, max, false).BaseValue();
}

static void ExpectToFightAsShown(const GICharacterAttributeData& shown, const Battle::IVadovDataProvider& data) {
  Battle::BattleArena arena;
  const Battle::VadovCharacterStats& stats =
      Battle::VadovCharacterFactory::CreateCharacter({.Team = Battle::EVadovTeam::Team1,
                                                      .CharacterId = shown.GameItem->Id(),
                                                      .Level = shown.Level(),
                                                      .Quality = shown.Quality(),
                                                      .Evolution = shown.Evolution(),
                                                      .PromotionLevel = shown.ActivePromotionLevel(),
                                                      .BoostsMap = shown.StatBoosts(),
                                                      .TotalGadgetBoostsMap = shown.GadgetsTotalBoosts()},
                                                     data, Battle::EVadovGameMode::Campaign, arena)
          .Stats;
  EXPECT_EQ(shown.Attack(), stats.Attack.BaseValue().ToInt());
  EXPECT_EQ(shown.Defense(), stats.Defense.BaseValue().ToInt());
  EXPECT_EQ(shown.Health(), stats.Health.BaseValue());
  EXPECT_EQ(shown.Speed(), stats.Speed.BaseValue().ToInt());
  using enum EGlobalVadovVariable;
  EXPECT_EQ(Bounded(shown.Piercing(), data, PiercingMinPercentage, PiercingMaxPercentage), stats.Piercing.BaseValue());
  EXPECT_EQ(Bounded(shown.CriticalDamage(), data, CriticalDamageMinPercentage, CriticalDamageMaxPercentage),
            stats.CriticalDamage.BaseValue());
  EXPECT_EQ(Bounded(shown.CriticalDefense(), data, CriticalDefenseMinPercentage, CriticalDefenseMaxPercentage),
            stats.CriticalDefense.BaseValue());
  EXPECT_EQ(Bounded(shown.DebuffResistance(), data, DebuffResistanceMinPercentage, DebuffResistanceMaxPercentage),
            stats.DebuffResistance.BaseValue());
  EXPECT_EQ(Bounded(shown.DebuffAccuracy(), data, DebuffAccuracyMinPercentage, DebuffAccuracyMaxPercentage),
            stats.DebuffAccuracy.BaseValue());
  EXPECT_EQ(shown.CriticalChance(), (stats.CriticalChance.BaseValue() * 100).ToInt());
  EXPECT_EQ(shown.Power(), BattleUtils::CalculateCharacterPower(
                               data, shown.GameItem->Id(), shown.Level(), shown.Quality(), shown.Evolution(),
                               shown.PromotionBuffing(), BattleUtils::ParseBoostDictionary(shown.StatBoosts()),
                               BattleUtils::ParseBoostDictionary(shown.GadgetsTotalBoosts())));
}

TEST_F(StrengthTest, CharactersFightWithTheStatsThatScreensShow) {
  Start();
  ASSERT_TRUE(GoHome());
  const auto data = VadovDataProviderFactory::GetFactory();
  ASSERT_TRUE(data);
  const auto characters = Locator().Resolve<GameItemFacade>()->GetGameItemsByType<GICharacter>();
  ASSERT_GT(characters.size(), 20u);
  for (const auto& character : characters) {
    for (int round = 0; round < 40 && !HasFailure(); ++round) {
      const auto owned = AnyOf(*character);
      ExpectToFightAsShown(*owned, *data);
      const PredefinedStatsCharacterAttributeData onStage(owned, AnyLimits(), {});
      ExpectToFightAsShown(onStage, *data);
      if (HasFailure()) ADD_FAILURE() << onStage.ToString() << "of\n" << owned->ToString();
    }
  }
}

TEST_F(StrengthTest, StatsFollowTheCharacterAndTheStage) {
  Start();
  ASSERT_TRUE(GoHome());
  const auto ember = Locator().Resolve<GameItemFacade>()->GetGameItemById<GICharacter>("ember");
  auto item = std::make_shared<PlayerItemCharacter>();
  item->ItemId = ember->Id();
  item->Level = item->Quality = item->EvolutionLevel = 1;
  auto owned = std::make_shared<PlayerCharacterAttributeData>(item);
  const int32_t power = owned->Power();
  item->Level = 5;
  EXPECT_GT(owned->Power(), power);

  PredefinedStatsCharacterAttributeData onStage(
      owned, std::make_shared<PredefinedStats>(1, 0, 0, 0, std::map<int32_t, int32_t>()), {});
  EXPECT_EQ(onStage.Level(), 1);
  EXPECT_EQ(onStage.Power(), power);
  onStage.SetPowerBonusPercentage(CustomFloat(1, -1));
  EXPECT_EQ(onStage.Power(), power + power / 10);
  onStage.SetPowerBonusPercentage({});
  onStage.SetPredefinedStats(nullptr);
  EXPECT_EQ(onStage.Power(), owned->Power());
}

}  // namespace
}  // namespace Quib
