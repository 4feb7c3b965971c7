// The points and achievements of a battle on the end screens.
#include "protocol/battle_achievements.h"
#include "source/Battle/Score/BattleAchievements.h"
#include "source/Battle/Score/ScoringRules.h"
#include "source/Features/BattleModes/BattleAchievementFeedbackContext.h"
#include "source/Features/BattleModes/BattleAchievementThriftParser.h"
#include "source/Features/BattleModes/BattleAchievementsFacade.h"
#include "source/Features/BattleModes/EndMatchSystem.h"
#include "source/Features/BattleModes/ScoreFacade.h"
#include "tests/support/OwnedItems.h"
#include "tests/support/TestBattle.h"

namespace Quib {
namespace {

using namespace Battle;

struct Stage : IStageInfo {
  bool IsArena = false;
  bool GivesPointsWhenLost() const override { return IsArena; }
  std::string GetRegionId() const override { return ""; }
  std::string GetStageId() const override { return ""; }
};

struct ScoreFacadeTest : OwnedItemsTest {
  EndMatchSystem System{{}, {}, {}};
  ScoreFacade Scores{System};
  BattleAchievementsFacade Achievements{System};

  int32_t Power = 2500;  // of Ann's team

  // Ann beats Xan, and then beats Yve or loses to her. Or Ann surrenders at once.
  enum Outcome { Won, Lost, Surrendered };
  void End(Outcome outcome, bool isArena = false) {
    using namespace Support;
    const auto strike = MakeSkill("strike", ESkillType::Active, One<DamageEffect>([](auto& strike) {
                                    strike.Variance = CustomFloat(5, -2);
                                    strike.Target = ETargetType::SelectedTarget;
                                  }));
    Fighter yve{.Id = "yve", .Health = 1, .Attack = 9999, .Speed = 50, .Skills = {strike}};
    if (outcome == Lost) yve.Health = 99'999;
    const auto numbers = std::make_shared<TestBattleData>();
    numbers->SetGlobal(EGlobalVadovVariable::BaseDodgeChance, {});
    auto data = MakeBattleData({{.Id = "ann", .Skills = {strike}}},
                               {{.Id = "xan", .Health = 1, .Speed = 1, .Skills = {strike}}, yve}, 1, numbers);
    data.LeftTeam.Powers = {Power};
    data.ScoringRules = {std::make_shared<SurvivorScoringRule>("survivor", "alive", 16, std::nullopt),
                         std::make_shared<KnockoutScoringRule>("ko", "beaten", 80, std::nullopt, std::nullopt),
                         std::make_shared<TeamPowerMultiplierScoringRule>("power", "strong", 100, 1)};
    data.Achievements = {std::make_shared<ScoreBattleAchievement>("low", "low", "", "", "", 100),
                         std::make_shared<ScoreBattleAchievement>("high", "high", "", "", "", 10'000),
                         std::make_shared<ScoreBattleAchievement>("middle", "middle", "", "", "", 200)};
    const auto battle = std::make_shared<TestBattle>(std::move(data));
    battle->IsResponding = outcome != Surrendered;
    battle->Play();
    if (outcome == Surrendered) battle->Instance.SurrenderBattle();
    System.LastBattle = std::shared_ptr<BattleInstance>(battle, &battle->Instance);
    auto stage = std::make_shared<Stage>();
    stage->IsArena = isArena;
    System.SetCurrentStage(std::move(stage));
  }
  std::string Rows() const {
    std::vector<ScoreInfo> rows;
    Scores.GetScorePoints(rows);
    std::string text;
    for (const ScoreInfo& row : rows) {
      text += row.LocKey + " " + (row.SpecialScore.empty() ? std::to_string(row.ScoreAmount) : row.SpecialScore) + ", ";
    }
    return text;
  }
};

TEST_F(ScoreFacadeTest, TheScoreListsItsRulesAndTheTeamsPowerBonus) {
  EXPECT_EQ(Rows(), "");
  EXPECT_EQ(Scores.GetTotalScorePoints(), 0);
  for (const auto& [outcome, isArena, power, rows, total] :
       {std::tuple(Won, false, 2500, "beaten 160, alive 16, battle_points 176, strong x1.25, ", 220),
        {Lost, false, 2500, "beaten 0, ", 0},
        {Lost, true, 1300, "beaten 80, battle_points 80, strong x1.13, ", 90},  // an eighth more
        {Surrendered, true, 2500, "", 0}}) {
    Power = power;
    End(outcome, isArena);
    EXPECT_EQ(Rows(), rows);
    EXPECT_EQ(Scores.GetTotalScorePoints(), total);
  }
}

TEST_F(ScoreFacadeTest, AchievementsAreShownOneAfterTheOther) {
  EXPECT_TRUE(Achievements.GetBattleAchievementsContexts(true, 1, 1).empty());
  End(Won);
  std::string shown;
  for (const auto& one : Achievements.GetBattleAchievementsContexts(true, 0.25f, 0.5f)) {
    shown += one->TitleKey + " " + std::to_string(one->AnimationDelay) + " ";
  }
  EXPECT_EQ(shown, "low 0.750000 middle 1.000000 ");
}

TEST(BattleAchievementThriftParserTest, ScoreAchievementsHavePriorityAndRewardsByStage) {
  Client::TBattleAchievement both, none;
  both.ToonRequirementBattleAchievement->Id = "toons";
  both.ToonRequirementBattleAchievement->Toons = {"imp"};
  both.ScoreBattleAchievement->Id = "score";
  both.ScoreBattleAchievement->BaseInfo->LocalizationKeyMap["TITLE"] = "title";
  std::vector<Client::TItemDrop> drops(2);
  for (Client::TItemDrop& drop : drops) drop.ItemId = "gold", drop.Amount = 5;
  both.ScoreBattleAchievement->BaseInfo->DifficultyRewardMap = {{"easy", drops}, {"nightmare", drops}};

  const auto parsed = BattleAchievementThriftParser::Parse({none, both});
  ASSERT_EQ(parsed.size(), 1u);
  EXPECT_EQ(parsed[0]->Type(), EBattleAchievementType::Score);
  EXPECT_EQ(parsed[0]->TitleKey(), "title");
  EXPECT_EQ(parsed[0]->DescriptionKey(), "");
  const auto rewards = BattleAchievementThriftParser::ParseAchievementsRewardsMap({both}, {{"easy", "bay"}});
  ASSERT_EQ(rewards.size(), 1u);
  const auto& ofBay = rewards.at({"score", "bay"}).ItemDrops;
  ASSERT_EQ(ofBay.size(), 1u);
  EXPECT_EQ(ofBay[0]->Amount, 10);
}

}  // namespace
}  // namespace Quib
