#include <gtest/gtest.h>

#include "source/Battle/Score/BattleAchievements.h"
#include "source/Battle/Score/ScoringRules.h"
#include "tests/support/TestBattle.h"

using namespace Quib::Battle;
using namespace Quib::Battle::Support;

namespace {

using Rules = std::vector<std::shared_ptr<IScoringRule>>;
using Achievements = std::vector<std::shared_ptr<IBattleAchievement>>;

// Ann and Bob against Xan and Yve, with rules that count the outcomes of the test.
struct ScoredBattle {
  BattleInstance Battle;
  VadovModel& Model;
  VadovStateContext Context;
  VadovCharacter &Ann, &Bob, &Xan, &Yve;

  explicit ScoredBattle(Rules rules, Achievements achievements = {})
      : Battle(MakeData(std::move(rules), std::move(achievements))),
        Model(*Battle.VadovModel),
        Context(Model),
        Ann(*Model.Team1[0]),
        Bob(*Model.Team1[1]),
        Xan(*Model.Team2[0]),
        Yve(*Model.Team2[1]) {
    Model.ScoringModule->ResetScores();
  }
  static BattleInstanceData MakeData(Rules rules, Achievements achievements) {
    BattleInstanceData data =
        MakeBattleData({{.Id = "ann"}, {.Id = "bob", .Health = 500}}, {{.Id = "xan"}, {.Id = "yve"}}, 1);
    data.LeftTeam.Powers = {1500, 1600};
    data.ScoringRules = std::move(rules);
    data.Achievements = std::move(achievements);
    return data;
  }

  void Hit(VadovCharacter& from, VadovCharacter& to, int32_t damage) {
    Context.AddOutcome<DamageOutcome>(HealthBefore(to), _hit, from, to).Delta = damage;
  }
  void Bleed(VadovCharacter& from, VadovCharacter& to, int32_t damage) {
    Context.AddOutcome<DamageOverTimeOutcome>(HealthBefore(to), _bleeding, from, to).Damage = damage;
  }
  void KnockOut(VadovCharacter& from, VadovCharacter& to, const BaseEffect& effect) {
    Context.AddOutcome<KnockoutOutcome>(effect, from, to);
  }
  // The scores since the last call: each as "who amount", in order.
  std::string Score(EVadovFlowState state = EVadovFlowState::None) {
    const size_t before = Context.NewOutcomes.size();
    Model.ScoringModule->HandleScores(state, Context);
    std::string text;
    for (size_t i = before; i < Context.NewOutcomes.size(); ++i) {
      const auto& score = *Context.NewOutcomes[i]->As<ScoreOutcome>();
      text += (text.empty() ? "" : ", ") + score.Perpetrator->GameItemId() + " " + std::to_string(score.Amount);
    }
    Context.NewOutcomes.clear();
    return text;
  }

  const DamageEffect _hit;
  const StatusEffectUnit _bleeding{EStatusEffectType::DamageOverTime, EffectDuration(), _hit};
};

ScoreRestriction Only(const std::vector<std::string>& characters) {
  return CharacterScoreRestriction({CharacterRestrictionRule(characters, 1, {}, "")});
}

}  // namespace

TEST(ScoringTest, DamageCountsByWholeUnitsOfEachHitOfTheAttackers) {
  ScoredBattle battle({std::make_shared<DamageScoringRule>("d", "d", 1000, 5, Only({"ann"}), std::nullopt)});
  battle.Hit(battle.Ann, battle.Xan, 2999);
  battle.Hit(battle.Ann, battle.Xan, 999);
  battle.Hit(battle.Ann, battle.Xan, 999);
  battle.Hit(battle.Bob, battle.Xan, 5000);
  battle.Hit(battle.Xan, battle.Ann, 5000);
  battle.Bleed(battle.Ann, battle.Yve, 1000);
  EXPECT_EQ(battle.Score(), "ann 10, ann 5");
  EXPECT_EQ(battle.Model.ScoringModule->AttackerScore, 15);
}

TEST(ScoringTest, EachDefenderIsKnockedOutForPointsOnce) {
  ScoredBattle battle({std::make_shared<KnockoutScoringRule>("k", "k", 7, std::nullopt, std::nullopt)});
  battle.Bleed(battle.Ann, battle.Xan, 30);
  battle.Bleed(battle.Bob, battle.Xan, 20);
  battle.Bleed(battle.Bob, battle.Xan, 20);
  battle.Bleed(battle.Ann, battle.Yve, 90);
  battle.KnockOut(battle.Ann, battle.Xan, battle._bleeding);  // Bob dealt most of the damage
  battle.KnockOut(battle.Ann, battle.Yve, battle._hit);
  battle.KnockOut(battle.Xan, battle.Ann, battle._hit);
  EXPECT_EQ(battle.Score(), "ann 7, bob 7");
  battle.KnockOut(battle.Ann, battle.Yve, battle._hit);  // Yve was revived, and gives no points a second time
  EXPECT_EQ(battle.Score(), "");
}

TEST(ScoringTest, ADrawBetweenDealersGoesToTheFirst) {
  ScoredBattle battle({std::make_shared<KnockoutScoringRule>("k", "k", 7, std::nullopt, std::nullopt)});
  battle.Bleed(battle.Bob, battle.Xan, 30);
  battle.Bleed(battle.Ann, battle.Xan, 30);
  battle.KnockOut(battle.Ann, battle.Xan, battle._bleeding);
  EXPECT_EQ(battle.Score(), "bob 7");
}

TEST(ScoringTest, TheTotalIsNeverNegative) {
  ScoredBattle battle({std::make_shared<InjectableScoringRule>("i", "i", "", 10, "curse", true, std::nullopt)});
  ScorePointsEffect curse, other;
  curse.RelatedSkill = "curse";
  curse.Power = CustomFloat(-25, -1);
  other.RelatedSkill = "other";
  other.Power = CustomFloat(9);
  battle.Context.AddOutcome<ScorePointsOutcome>(curse, battle.Xan, battle.Xan);
  battle.Context.AddOutcome<ScorePointsOutcome>(other, battle.Xan, battle.Xan);
  EXPECT_EQ(battle.Score(), "ann -20");
  EXPECT_EQ(battle.Model.ScoringModule->TotalScore, 0);
  EXPECT_EQ(battle.Model.ScoringModule->AttackerScore, -20);
}

TEST(ScoringTest, TheTeamsPowerIsTheLastPartOfTheFinalScore) {
  const Rules rules = {std::make_shared<TeamPowerMultiplierScoringRule>("power", "", 1000, 10),
                       std::make_shared<AbsoluteHpLeftScoringRule>("health", "", 300, 2, std::nullopt),
                       std::make_shared<HpLeftScoringRule>("percent", "", 1000, 1, Only({"bob"})),
                       std::make_shared<BattleTurnsScoringRule>("turns", "", 40, 5, 10),
                       std::make_shared<SurvivorScoringRule>("survivors", "", 100, std::nullopt)};
  ScoredBattle battle(rules);
  battle.Bob.Damage(125);
  battle.Model.TurnCount = 10;
  EXPECT_EQ(battle.Score(EVadovFlowState::TurnEnd), "");
  // In the order of the rules, except that the first and the last are swapped.
  EXPECT_EQ(battle.Score(EVadovFlowState::BattleEnd), "ann 100, ann 6, bob 2, bob 7, ann 40, ann 46");

  ScoredBattle lost(rules);
  lost.Ann.Damage(1000);
  lost.Bob.Damage(500);
  lost.Model.TurnCount = 10;
  EXPECT_EQ(lost.Score(EVadovFlowState::BattleEnd), "");

  ScoredBattle slow(rules);
  slow.Ann.Damage(1000);
  slow.Model.TurnCount = 11;
  EXPECT_EQ(slow.Score(EVadovFlowState::BattleEnd), "bob 100, bob 2, bob 10, ann 33");
}

TEST(ScoringTest, TheTeamsPowerSwapsPlacesWithTheLastRule) {
  // The server also sends rules of kinds that aren't scored in battles. They are null here.
  ScoredBattle battle({std::make_shared<TeamPowerMultiplierScoringRule>("power", "", 1000, 100),
                       std::make_shared<BattleTurnsScoringRule>("first", "", 1, 0, -1),
                       std::make_shared<BattleTurnsScoringRule>("second", "", 2, 0, -1), nullptr});
  EXPECT_EQ(battle.Score(EVadovFlowState::BattleEnd), "ann 1, ann 2, ann 9");
}

TEST(ScoringTest, RestrictionsDecideWhichCharactersCount) {
  struct Character : IRestrictedCharacter {
    std::string Id;
    int32_t Numbers[3];
    Character(std::string id, int32_t level, int32_t quality, int32_t evolution)
        : Id(std::move(id)), Numbers{level, quality, evolution} {}
    const std::string& GameItemId() const override { return Id; }
    int32_t Level() const override { return Numbers[0]; }
    int32_t Quality() const override { return Numbers[1]; }
    int32_t Evolution() const override { return Numbers[2]; }
  };
  using enum ECharacterRestrictionAttribute;
  const Character ann("ann", 20, 3, 5), bob("bob", 21, 9, 0);
  const CharacterRestrictionRule levels({}, 2, {{Level, 10, 20}}, ""),
      ranks({"ann"}, 1, {{Rank, 3, -1}, {TuneUp, 5, 5}}, "");
  EXPECT_FALSE(CharacterScoreRestriction({levels, ranks}).Restricts(ann));
  EXPECT_TRUE(CharacterScoreRestriction({levels}).Restricts(bob));
  EXPECT_TRUE(CharacterScoreRestriction({ranks}).Restricts(bob));
  EXPECT_FALSE(CharacterScoreRestriction({}).Restricts(bob));

  // Every rule is reported, also after one that failed.
  struct Reporter : RestrictedCharactersListValidator {
    std::string Report;
    void AddEntryRequirement(const CharacterRestrictionRule&, bool hasPassed) override {
      Report += hasPassed ? "+" : "-";
    }
  } reporter;
  reporter.Validate({levels, ranks}, {&ann, &bob}, 0);
  EXPECT_EQ(reporter.Report, "-+");
  EXPECT_FALSE(reporter.HasPassed);
  reporter.Validate({ranks, ranks}, {&ann, &bob}, 2);
  EXPECT_TRUE(reporter.HasPassed);
  reporter.Validate({ranks}, {&ann, &bob}, 2);
  EXPECT_FALSE(reporter.HasPassed);
}

TEST(ScoringTest, AchievementsCompleteOnceInACopy) {
  auto score = std::make_shared<ScoreBattleAchievement>("rich", 100);
  ScoredBattle battle(
      {std::make_shared<SurvivorScoringRule>("s", "", 100, std::nullopt)},
      {score, std::make_shared<ToonRequirementBattleAchievement>("both", true, std::vector<std::string>{"bob", "ann"}),
       std::make_shared<ToonRequirementBattleAchievement>("twins", false, std::vector<std::string>{"ann", "ann"}),
       std::make_shared<InjectableBattleAchievement>("skill", "trick")});
  BattleAchievementCompleteEffect trick;
  trick.RelatedSkill = "trick";
  BattleAchievementModule& module = *battle.Model.BattleAchievementModule;
  auto handle = [&](EVadovFlowState state) {
    battle.Model.ScoringModule->HandleScores(state, battle.Context);
    module.HandleBattleAchievements(state, battle.Context);
  };
  for (int i = 0; i < 2; ++i) {
    battle.Context.AddOutcome<BattleAchievementCompleteOutcome>(trick, battle.Xan, battle.Xan);
    handle(EVadovFlowState::None);
  }
  handle(EVadovFlowState::BattleEnd);
  EXPECT_EQ(module.CompletedAchievementsList, (std::vector<std::string>{"skill", "rich", "both"}));
  EXPECT_EQ(module.BattleAchievementsCompletedMap.size(), 3u);
  EXPECT_FALSE(score->Achieved());
  module.ResetAchievements();
  EXPECT_TRUE(module.CompletedAchievementsList.empty());
}
