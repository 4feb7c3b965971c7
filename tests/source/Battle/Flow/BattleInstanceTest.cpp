#include <gtest/gtest.h>

#include "tests/support/TestBattle.h"

using namespace Quib::Battle;
using namespace Quib::Battle::Support;

static std::vector<Fighter> Heroes() {
  return {{.Id = "ember", .Attack = 300, .Speed = 110, .Critical = 20, .Skills = {Strike()}},
          {.Id = "wall", .Health = 2000, .Defense = 150, .Speed = 95, .Skills = {Strike("bash")}}};
}
static std::vector<Fighter> Villains() {
  return {{.Id = "ogre", .Health = 1500, .Attack = 250, .Speed = 100, .Skills = {Strike("club")}},
          {.Id = "imp", .Health = 700, .Attack = 200, .Speed = 120, .Critical = 50, .Skills = {Strike("claw")}}};
}

TEST(BattleInstanceTest, TheSameSeedGivesTheSameBattle) {
  for (int32_t seed : {1, 12345, -7}) {
    TestBattle battle(Heroes(), Villains(), seed), again(Heroes(), Villains(), seed);
    battle.Play();
    EXPECT_EQ(battle.Instance.BattleState(), EBattleState::Ended);
    EXPECT_NE(battle.Instance.GetWinnerTeam(), EVadovTeam::Undefined);
    EXPECT_EQ(battle.Story(), again.Play().Story());
    EXPECT_EQ(battle.Instance.BattleInputs(), again.Instance.BattleInputs());
  }
  EXPECT_NE(TestBattle(Heroes(), Villains(), 1).Play().Story(), TestBattle(Heroes(), Villains(), 2).Play().Story());
}

TEST(BattleInstanceTest, ABattleRunsTheSameWithoutListeners) {
  TestBattle usual(Heroes(), Villains(), 12345);
  usual.Play();
  struct Player : Engine::Object {
    void Respond(BattleInstance&, const VadovFlowEventArgs& e) {
      const auto* inputRequest = e.VadovFlowEvent->As<WaitForInputVadovFlowEvent>();
      inputRequest->Input(*inputRequest->ValidTargets[0], inputRequest->TurnOwner->ActiveSkills()[0]->Id);
    }
  } player;
  BattleInstance quiet(MakeBattleData(Heroes(), Villains(), 12345));
  quiet.BattleEvent.Add(Engine::Bind<&Player::Respond>(&player),
                        EventKindsOf(EFlowEventKind::WaitForInputVadovFlowEvent));
  quiet.StartBattle();
  EXPECT_EQ(quiet.BattleInputs(), usual.Instance.BattleInputs());
  EXPECT_EQ(quiet.VadovModel->TurnCount, usual.Instance.VadovModel->TurnCount);
  for (size_t i = 0; i < 4; ++i) {
    EXPECT_EQ(quiet.VadovModel->AllCharacters[i]->Stats.Health.CurrentValue(),
              usual.Instance.VadovModel->AllCharacters[i]->Stats.Health.CurrentValue());
  }
}

TEST(BattleInstanceTest, ABattleWaitsForExactlyOneDecision) {
  TestBattle battle({{.Id = "ember", .Speed = 200, .Skills = {Strike()}}}, {{.Id = "ogre", .Skills = {Strike("club")}}},
                    12345);
  battle.IsResponding = false;
  battle.Play();
  ASSERT_EQ(battle.Instance.BattleState(), EBattleState::WaitingForInput);
  const auto* inputRequest = battle.Events.back()->As<WaitForInputVadovFlowEvent>();
  ASSERT_TRUE(inputRequest);
  VadovCharacter& ogre = *battle.Instance.VadovModel->Team2[0];
  EXPECT_EQ(Fighters(inputRequest->ValidTargets), Fighters{&ogre});

  size_t eventCount = battle.Events.size();
  inputRequest->Input(ogre, "STRIKE");
  EXPECT_EQ(battle.Events.at(eventCount)->As<StateChangeVadovFlowEvent>()->ToState, EVadovFlowState::Vadov);
  // The player's fighter is twice as fast, and already has its next turn.
  EXPECT_EQ(battle.Instance.BattleState(), EBattleState::WaitingForInput);
  EXPECT_LT(ogre.Stats.Health.CurrentValue(), 1000);
  EXPECT_EQ(battle.Instance.BattleInputs(), (std::vector<BattleInput>{{"ogre", "STRIKE", EVadovTeam::Team2}}));

  battle.Instance.SurrenderBattle();
  eventCount = battle.Events.size();
  inputRequest->Input(ogre, "strike");
  EXPECT_EQ(battle.Events.size(), eventCount);
  EXPECT_EQ(battle.Instance.BattleInputs().size(), 1u);
  EXPECT_EQ(battle.Instance.GetWinnerTeam(), EVadovTeam::Team2);
}

TEST(BattleInstanceTest, ASeedSetLaterHasTheSameEffect) {
  TestBattle late(Heroes(), Villains(), 1);
  late.Instance.UpdateSeed(777);
  EXPECT_EQ(late.Instance.InitializationData().Seed, 777);
  EXPECT_EQ(late.Play().Story(), TestBattle(Heroes(), Villains(), 777).Play().Story());
}

TEST(BattleInstanceTest, TheComputerChoosesTheWeakestOrARandomTarget) {
  struct Case {
    int32_t Seed, Target;
  };
  for (Case c : {Case{12345, 2}, Case{-7, 1}}) {
    auto model = MakeModel({{.Id = "a"}, {.Id = "b", .Health = 500}, {.Id = "c"}}, {{.Id = "d"}}, c.Seed);
    CharacterList targets;
    targets.assign(model->Team1.begin(), model->Team1.end());
    EXPECT_EQ(BattleInstance::GetVadovTarget(targets, model->Validator(), CustomFloat(3, -1)), c.Target);
    EXPECT_EQ(model->Validator().GetRandomInt(0, 3), 2);  // the skill
  }
  EXPECT_EQ(BattleInstance::GetAutoPlayTarget(CharacterList()), 0);
}
