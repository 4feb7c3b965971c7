#include <gtest/gtest.h>

#include "engine/core/Log.h"
#include "source/Battle/BattleUtils.h"
#include "source/Battle/DataImport/MomentPhrases.h"
#include "source/Battle/Score/BattleAchievements.h"
#include "source/Battle/Score/ScoringRules.h"
#include "tests/support/TestBattle.h"

using namespace Quib::Battle;
using namespace Quib::Battle::Support;

namespace {

std::shared_ptr<const ISkill> StrikeOfPower(const std::string& id, CustomFloat power) {
  return MakeSkill(id, ESkillType::Active, One<DamageEffect>([&](auto& strike) {
                     strike.CanDealCriticalDamage = true;
                     strike.Power = power;
                     strike.Variance = CustomFloat(5, -2);
                     strike.Target = ETargetType::SelectedTarget;
                   }));
}

std::shared_ptr<const ISkill> Status(const std::string& id, EStatusEffectType status, ETargetType target) {
  return MakeSkill(id, ESkillType::Passive, One<ApplyStatusEffect>([&](auto& effect) {
                     effect.StatusEffectTypes = {status};
                     effect.Duration = EffectDuration::Permanent();
                     effect.Target = target;
                     effect.IgnoreDebuffStats = true;
                   }),
                   NewVadovMomentFactory::CreateMomentEvaluator("at match start", ""));
}

// The request for a battle of these fighters.
BattleData MakeRequest(const std::vector<Fighter>& team1, const std::vector<Fighter>& team2, int32_t seed = 12345) {
  auto data = std::make_shared<TestBattleData>();
  const BattleInstanceData made = MakeBattleData(team1, team2, seed, data);
  auto makeTeam = [](const std::vector<Fighter>& fighters) {
    std::vector<BattleValidationCharacter> team;
    for (const Fighter& fighter : fighters) {
      team.push_back({.Identifier = fighter.Id, .RegionIdentifier = "region", .Level = 1, .Quality = 1});
    }
    return team;
  };
  BattleData request;
  request.AttackerTeam = makeTeam(team1);
  request.DefenderTeam = makeTeam(team2);
  request.Seed = seed;
  request.GameMode = EVadovGameMode::Arena;
  request.ScoringRules = {std::make_shared<DamageScoringRule>("damage", "", 10, 1, std::nullopt, std::nullopt),
                          std::make_shared<SurvivorScoringRule>("survivor", "", 100, std::nullopt)};
  request.BattleAchievements = {std::make_shared<ScoreBattleAchievement>("rich", 100)};
  request.VadovDataProvider = data;
  return request;
}

std::vector<Fighter> Heroes() {
  return {{.Id = "ember", .Attack = 400, .Speed = 120, .Skills = {Strike("strike"), StrikeOfPower("flare", {15, -1})}},
          {.Id = "wall", .Health = 2000, .Attack = 300, .Speed = 95, .Skills = {Strike("bash")}}};
}
std::vector<Fighter> Villains() {
  return {{.Id = "ogre", .Health = 1500, .Attack = 250, .Speed = 100, .Skills = {Strike("club")}},
          {.Id = "imp", .Health = 700, .Attack = 200, .Speed = 120, .Critical = 50, .Skills = {Strike("claw")}}};
}

std::vector<BattleValidationInput> ToInputs(const BattleGenerationResult& generated) {
  std::vector<BattleValidationInput> inputs;
  for (const BattleInput& input : generated.AttackerInputsGenerated) {
    inputs.push_back({int32_t(input.Team), input.CharacterId, input.SkillId});
  }
  return inputs;
}

}  // namespace

TEST(BattleReplayTest, AGeneratedBattleIsValidAndReplaysIdentically) {
  const BattleData request = MakeRequest(Heroes(), Villains());
  const BattleGenerationResult generated = BattleUtils::GenerateBattle({request}, false);
  ASSERT_TRUE(generated.Success) << generated.ErrorMessage;
  EXPECT_EQ(generated.AttackerInputsGenerated, BattleUtils::GenerateBattle({request}, false).AttackerInputsGenerated);

  std::vector<BattleValidationInput> inputs = ToInputs(generated);
  inputs.push_back({1, "nobody", "surplus"});
  const auto replayed = BattleUtils::BattleIsValidWithScoringRule({request, inputs});
  EXPECT_EQ(replayed.BattleCheatType, EBattleCheatType::None) << replayed.ErrorMessage;
  EXPECT_EQ(replayed.Winner, generated.Winner);
  EXPECT_EQ(replayed.Winner, EVadovTeam::Team1);
  EXPECT_EQ(replayed.Stars, generated.Stars);
  EXPECT_EQ(replayed.AchievementsResult, std::vector<std::string>{"rich"});
  ASSERT_EQ(replayed.ScoringRulesResult->ScoringRules.size(), 2u);
  EXPECT_EQ(replayed.ScoringRulesResult->ToString(), generated.ScoringRulesResult->ToString());
  EXPECT_EQ(replayed.finalBattleInstance->BattleInputs(), generated.AttackerInputsGenerated);
  EXPECT_TRUE(replayed.ToString().ends_with("Battle validation result: player is NOT cheating"));
}

TEST(BattleReplayTest, FalseResultsAreReported) {
  std::vector<Fighter> villains = Villains();
  villains[0].Skills.push_back(Status("provoke", EStatusEffectType::Taunt, ETargetType::Self));
  const BattleData request = MakeRequest(Heroes(), villains);
  using enum EBattleCheatType;
  struct Case {
    std::vector<BattleValidationInput> Inputs;
    EBattleCheatType CheatType;
    std::string Message;
  };
  const Case cases[] = {
      {{},
       BattleInputsMismatch,
       "Battle inputs mismatch. Remaining inputs: [0]. Inputs given: [0]. Finished iterations: [0]"},
      {{{1, "ogre", "strike"}},
       BattleInputsMismatch,
       "Battle inputs mismatch. Remaining inputs: [0]. Inputs given: [1]. Finished iterations: [1]"},
      {{{0, "ogre", "strike"}},
       SelectedTargetNotFound,
       "Selected target not found. CharacterId: ogre | TurnOwner: ember (ember) | input.SkillId: strike"},
      {{{77, "ogre", "strike"}},
       SelectedTargetNotFound,
       "Selected target not found. CharacterId: ogre | TurnOwner: ember (ember) | input.SkillId: strike"},
      {{{1, "imp", "strike"}},
       InvalidTarget,
       "Invalid target! selectedTarget: imp (imp) | TurnOwner: ember (ember) | input.SkillId: strike"},
      {{{0, "wall", "strike"}},
       InvalidTarget,
       "Invalid target! selectedTarget: wall (wall) | TurnOwner: ember (ember) | input.SkillId: strike"},
      {{{1, "ogre", "bash"}},
       InvalidSkill,
       "Invalid skill! input.SkillId: bash | TurnOwner: ember (ember) | selectedTarget: ogre (ogre)"},
      {{{1, "ogre", ""}},
       InvalidSkill,
       "Invalid skill! input.SkillId:  | TurnOwner: ember (ember) | selectedTarget: ogre (ogre)"}};
  for (const Case& one : cases) {
    const auto result = BattleUtils::BattleIsValidWithScoringRule({request, one.Inputs});
    EXPECT_EQ(result.BattleCheatType, one.CheatType);
    EXPECT_EQ(result.ErrorMessage, one.Message);
    EXPECT_TRUE(result.Success);
    EXPECT_EQ(result.Winner, EVadovTeam::Undefined);
    EXPECT_EQ(result.Stars, -1);
    EXPECT_FALSE(result.ScoringRulesResult);
  }
}

TEST(BattleReplayTest, AFighterWithoutAUsableSkillSkipsTheTurn) {
  std::vector<Fighter> villains = Villains();
  villains[0].Skills.push_back(Status("hush", EStatusEffectType::Silence, ETargetType::AllEnemies));
  std::vector<Fighter> heroes = Heroes();
  heroes[0].Skills = {std::make_shared<ISkill>("rare", "rare", "", "", "", "", 50, 50, "1", ESkillType::Active,
                                               std::vector<Trigger>())};
  const BattleData request = MakeRequest(heroes, villains);
  const auto generated = BattleUtils::GenerateBattle({request}, false);
  ASSERT_TRUE(generated.Success) << generated.ErrorMessage;
  auto isEmpty = [](const BattleInput& input) { return input.SkillId.empty(); };
  EXPECT_TRUE(std::ranges::any_of(generated.AttackerInputsGenerated, isEmpty));
  const auto replayed = BattleUtils::BattleIsValidWithScoringRule({request, ToInputs(generated)});
  EXPECT_FALSE(replayed.IsCheating()) << replayed.ErrorMessage;
  EXPECT_EQ(replayed.Winner, generated.Winner);
}

// No fighter can hurt another one, and no input is ever requested.
TEST(BattleReplayTest, AnEndlessBattleIsStopped) {
  const auto pat = StrikeOfPower("pat", CustomFloat::Zero);
  const auto spell = Status("spell", EStatusEffectType::Stun, ETargetType::AllEnemies);
  const auto haste = MakeSkill("haste", ESkillType::Active,
                               One<GrantExtraActionEffect>([](auto& grant) { grant.ActionsToGrant = INT32_MAX; }));
  for (const Fighter& ogre :
       {Fighter{.Id = "ogre", .Skills = {pat, spell}}, Fighter{.Id = "ogre", .Skills = {haste}}}) {
    const BattleData request = MakeRequest({{.Id = "ember", .Speed = 50, .Skills = {Strike("strike")}}}, {ogre});
    const auto validated = BattleUtils::BattleIsValidWithScoringRule(BattleValidationData{request, {}});
    EXPECT_TRUE(validated.ValidationTimeout);
    EXPECT_TRUE(validated.Success);
    EXPECT_FALSE(validated.IsCheating());
    EXPECT_EQ(validated.Winner, EVadovTeam::Undefined);
    EXPECT_EQ(validated.ErrorMessage, "Battle task timeout reached. Marking battle as valid!");
    const auto generated = BattleUtils::GenerateBattle({request}, false);
    EXPECT_TRUE(generated.ValidationTimeout);
    EXPECT_FALSE(generated.Success);
  }
}

// Each of these skills makes itself run again without end, so the first turn would never begin.
TEST(BattleReplayTest, EndlessSkillsAreStopped) {
  auto callEcho = [](auto& use) { use.SkillId = "echo"; };
  Effects calls = One<UseSkillEffect>(callEcho);
  Add<UseSkillEffect>(calls, callEcho);
  Effects shapes = One<StackSkillsEffect>([](auto& stack) { stack.SkillsToStack = {"shape"}; });
  Add<UnstackSkillsEffect>(shapes);
  for (const auto& skill : {MakeSkill("echo", ESkillType::Passive, std::move(calls)),
                            MakeSkill("shape", ESkillType::Passive, std::move(shapes))}) {
    const BattleData request =
        MakeRequest({{.Id = "ember", .Speed = 50, .Skills = {Strike("strike")}}}, {{.Id = "ogre", .Skills = {skill}}});
    const auto validated = BattleUtils::BattleIsValidWithScoringRule(BattleValidationData{request, {}});
    EXPECT_TRUE(validated.ValidationTimeout) << skill->Id << validated.ErrorMessage;
    EXPECT_EQ(validated.finalBattleInstance->VadovModel->TurnCount, 0);
  }
}

TEST(BattleReplayTest, AReplayReportsFailuresAndRefusesEmptyTeams) {
  BattleData request = MakeRequest({{.Id = "ember"}}, {{.Id = "ogre"}});  // without a skill, no fighter ever has a turn
  const auto result = BattleUtils::BattleIsValidWithScoringRule(BattleValidationData{request, {}});
  EXPECT_FALSE(result.Success);
  EXPECT_TRUE(result.ErrorMessage.starts_with("Exception thrown while running battle: ")) << result.ErrorMessage;
  EXPECT_FALSE(result.ScoringRulesResult);
  request.DefenderTeam.clear();
  EXPECT_THROW(BattleUtils::GenerateBattle({request}, false), Engine::ArgumentError);
}

TEST(BattleReplayTest, ACallerCanTraceAReplay) {
  struct Notifier : BattleUtils::ITraceableNotifier {
    std::map<std::string, std::string> Open;
    std::string Story;
    int Errors = 0;
    void StartTrace(const std::string& traceId, const std::string& traceMessage) override {
      EXPECT_EQ(traceId.size(), 36u);
      Open[traceId] = traceMessage;
      if (traceMessage != "RunPassives") Story += traceMessage + "(";
    }
    void EndTrace(const std::string& traceId) override {
      if (Open.at(traceId) != "RunPassives") Story += ")";
      Open.erase(traceId);
    }
    void AddTag(const std::string& traceId, const std::string& tagId, const std::string& tagMessage) override {
      EXPECT_TRUE(Open.contains(traceId));
      Story += tagId + "=" + tagMessage + ";";
    }
    void SetException(const std::string&, const std::exception&) override { ++Errors; }
  };
  auto notifier = std::make_shared<Notifier>();
  BattleUtils::Trace::Notifier = notifier;
  BattleUtils::BattleIsValidWithScoringRule({MakeRequest(Heroes(), Villains()), {{1, "imp", "strike"}}});
  BattleUtils::Trace::Notifier = nullptr;
  EXPECT_TRUE(notifier->Open.empty());
  EXPECT_EQ(notifier->Errors, 1);
  EXPECT_EQ(notifier->Story,
            "CreateBattleInstance()Battle(LeftTeam=[ ember-1-1-0-0  wall-1-1-0-0 ];LeftTeam Power=0;RightTeam=["
            " ogre-1-1-0-0  imp-1-1-0-0 ];RightTeam Power=0;BattleType=Arena;BattleStart()ValidateInput()"
            "ExecuteInput-ember(TurnOwner=ember;SkillId=strike;Target=imp;))");
}

// The server identifies rules by their ids, but two rules may have the same id, or none.
TEST(BattleReplayTest, RulesWithTheSameIdAddTheirPoints) {
  const auto scoresOf = [](const std::string& survivorId) {
    BattleData request = MakeRequest(Heroes(), Villains());
    request.ScoringRules[1] = std::make_shared<SurvivorScoringRule>(survivorId, "", 100, std::nullopt);
    const auto result = BattleUtils::GenerateBattle({request}, false);
    std::map<std::string, int32_t> left, right;
    BattleUtils::ToScoringRuleMap(*result.finalBattleInstance->VadovModel->ScoringModule, left, right);
    EXPECT_EQ(right.at("damage"), 0);
    return left;
  };
  const auto apart = scoresOf("survivor");
  EXPECT_EQ(apart.at("survivor"), 100);
  Engine::Log::Clear();
  EXPECT_EQ(scoresOf("damage"), (std::map<std::string, int32_t>{{"damage", apart.at("damage") + 100}}));
  EXPECT_EQ(Engine::Log::Lines().back().Text, "Two scoring rules have the id 'damage'. Their points are added up.");
}
