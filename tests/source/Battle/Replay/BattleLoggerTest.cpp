#include <gtest/gtest.h>

#include "engine/core/Json.h"
#include "source/Battle/BattleLogger.h"
#include "tests/support/TestBattle.h"

using namespace Quib::Battle;
using namespace Quib::Battle::Support;

namespace {

std::shared_ptr<const ISkill> Strike() {
  return MakeSkill("strike", ESkillType::Active, One<DamageEffect>([](auto& strike) {
                     strike.CanDealCriticalDamage = true;
                     strike.Target = ETargetType::SelectedTarget;
                   }));
}

// A duel that logs everything that `items` names.
struct LoggedBattle {
  TestBattle Battle;
  std::vector<std::string> Lines, Errors;

  explicit LoggedBattle(BattleLogItems items, const std::string& attackerId = "ember") : Battle(MakeData(attackerId)) {
    BattleLogger& logger = *Battle.Instance.BattleLogger;
    logger.LogItems = items;
    logger.LogMethod = [this](const std::string& line) { Lines.push_back(line); };
    logger.LogErrorMethod = [this](const std::string& line) { Errors.push_back(line); };
  }
  static BattleInstanceData MakeData(const std::string& attackerId) {
    BattleInstanceData data = MakeBattleData({{.Id = attackerId, .Attack = 400, .Speed = 110, .Skills = {Strike()}}},
                                             {{.Id = "ogre", .Skills = {Strike()}}}, 12345);
    data.AttackerInjectedSkills = {"a", "b"};
    return data;
  }
};

}  // namespace

TEST(BattleLoggerTest, NothingIsLoggedByDefault) {
  LoggedBattle battle(BattleLogItems::None);
  battle.Battle.Play();
  battle.Battle.Instance.VadovModel->MessageRouter.RaiseLogErrorMessage("lost");
  EXPECT_TRUE(battle.Lines.empty());
  EXPECT_TRUE(battle.Errors.empty());
}

TEST(BattleLoggerTest, EachEventIsLoggedInItsFormat) {
  LoggedBattle battle(BattleLogItems::All);
  battle.Battle.Play();
  const std::vector<std::string>& lines = battle.Lines;
  auto has = [&](const std::string& part) {
    return std::ranges::any_of(lines, [&](const std::string& line) { return line.find(part) != std::string::npos; });
  };
  const std::string ember = battle.Battle.Instance.VadovModel->Team1[0]->UniqueId;
  const std::string ogre = battle.Battle.Instance.VadovModel->Team2[0]->UniqueId;
  EXPECT_TRUE(
      lines[0].starts_with("BattleInstanceData log:\n - Seed: 12345\n - Injected Skill: "
                           "\"AttackerInjectedSkills\":\" a, b\"\n - Region ID: region\n"));
  EXPECT_TRUE(
      has("--- Scoring Rules ---\n * (none)\n--- Left Team ---\n * ember|L:1|Q:1|E:0|Behavior:(none)|Region:region"
          "|Id:ember|\n     - Gadgets Information NOT AVAILABLE."));
  EXPECT_TRUE(has("[BattleStartFlowEvent]\n"));
  EXPECT_TRUE(has("[TurnStartFlowEvent] Turn owner: " + ember + " | Turn: 1"));
  EXPECT_TRUE(has("\nLeft Team: *" + ember + " ((110) 0 -> 100.10)*\nRight Team: " + ogre + " ((100) 0 -> 91.00)\n"));
  EXPECT_TRUE(
      has("legend: unique_id ((speed) fromTurnTimer -> toTurnTimer)\nRight Team: " + ogre + " ((100) ?? -> 0)\n"));
  EXPECT_TRUE(has("[CharacterSkillVadovFlowEvent] " + ember + " (active) strike\nDamage: "));
  EXPECT_TRUE(has("[KOVadovFlowEvent] KO => " + ogre + " | Turn: "));
  EXPECT_TRUE(has("[StateChangeVadovFlowEvent] (BeforeBattleEnd) -> (BattleEnd)\nLeft Team: " + ember + " ("));
  ASSERT_GE(lines.size(), 3u);
  EXPECT_EQ(lines[lines.size() - 3], "[StateChangeVadovFlowEvent] (BattleEnd) -> (None)");
  EXPECT_TRUE(lines.back().starts_with("\nTotal Battle Turns: "));
}

TEST(BattleLoggerTest, TheSummaryIsValidJsonWhateverTheNames) {
  const std::string name = "em\"b\\er\n{0}";
  LoggedBattle battle(BattleLogItems::BattleEnd, name);
  battle.Battle.Play();
  ASSERT_EQ(battle.Lines.size(), 2u);
  EXPECT_TRUE(battle.Lines[0].ends_with(
      R"(,"BattleRegion":"region","BattleWon":"True","Seed":"12345","IsCheating":"False", "AttackerInjectedSkills":" a, b"})"));
  const Engine::Any summary = Engine::Json::Parse(battle.Lines[0]);
  EXPECT_EQ(summary["AttackerTeam"][0]["Identifier"].ToText(), name);
  EXPECT_EQ(summary["BattleInputs"].Count(), battle.Battle.Instance.BattleInputs().size());
  EXPECT_EQ(summary["BattleInputs"][0]["SkillId"].ToText(), "strike");
  EXPECT_EQ(summary["DefenderBehaviors"][0].ToText(), "");

  LoggedBattle surrendered(BattleLogItems::BattleEnd);
  surrendered.Battle.IsResponding = false;
  surrendered.Battle.Play().Instance.SurrenderBattle();
  ASSERT_EQ(surrendered.Lines.size(), 2u);
  EXPECT_NE(surrendered.Lines[0].find(R"("BattleWon":"False")"), std::string::npos);
}

TEST(BattleLoggerTest, MessagesOfTheRulesAreLogged) {
  LoggedBattle battle(BattleLogItems::InfoMessage);
  const BattleLoggerMessageRouter& router = battle.Battle.Instance.VadovModel->MessageRouter;
  router.RaiseLogMessage("a {brace} and {0}");
  router.RaiseLogErrorMessage("not asked for");
  EXPECT_EQ(battle.Errors, std::vector<std::string>{"\n[Battle Log Info] a {brace} and {0}\n"});
}

TEST(BattleLoggerTest, CallersCanAddDetailsAboutCharacters) {
  BattleTeam team = MakeBattleData({{.Id = "ember"}}, {{.Id = "ogre"}}, 1).LeftTeam;
  BattleTeam::UILogInfo gadgets = [](const std::string& id) { return "gadgets of " + id; };
  BattleTeam::GadgetsUILogInfoEvent.Add(gadgets);
  EXPECT_NE(team.ToString().find("|Id:ember|gadgets of ember\n     - Synergy Information NOT"), std::string::npos);
  BattleTeam::GadgetsUILogInfoEvent.Remove(gadgets);
  EXPECT_NE(team.ToString().find("|\n     - Gadgets Information NOT"), std::string::npos);
}
