#include "source/Battle/Flow/VadovFlow.h"

#include <gtest/gtest.h>

#include "source/Battle/Common/VadovGameplayException.h"
#include "tests/support/TestBattle.h"

using namespace Quib::Battle;
using namespace Quib::Battle::Support;

static std::shared_ptr<const ISkill> Wait() { return MakeSkill("wait", ESkillType::Active, {}); }

static std::vector<Fighter> WithSpeeds(std::vector<int32_t> speeds) {
  std::vector<Fighter> fighters;
  for (int32_t speed : speeds) {
    fighters.push_back({.Id = "speed" + std::to_string(speed), .Speed = speed, .Skills = {Wait()}});
  }
  return fighters;
}

TEST(VadovFlowTest, TurnMetersFillInOneStepAsTickByTick) {
  auto model = MakeModel(WithSpeeds({110, 95, 104}), WithSpeeds({110}));
  std::vector<int32_t> order, ticks;
  while (order.size() < 7) {
    ticks.push_back(model->GetTicksUntilReady().value());
    for (int32_t i = 1; i < ticks.back(); ++i) {
      model->TickActionTimers();
      ASSERT_EQ(model->GetFirstReadyCharacter(), nullptr);
    }
    if (ticks.back() > 0) model->TickActionTimers();
    VadovCharacter* ready = model->GetFirstReadyCharacter();
    ASSERT_TRUE(ready);
    order.push_back(ready->Index);
    VadovStateContext context(*model);
    ready->OnTurnStart(context);
  }
  EXPECT_EQ(order, (std::vector<int32_t>{0, 3, 2, 1, 0, 3, 2}));
  EXPECT_EQ(ticks, (std::vector<int32_t>{91, 0, 6, 9, 76, 0, 12}));
}

TEST(VadovFlowTest, TimersThatNeverFillAreAnError) {
  auto tick = [](const std::shared_ptr<VadovModel>& model) {
    FlowEventList events;
    VadovFlow(*model).ChangeState(EVadovFlowState::Tick, events);
    return events[events.size() - 1]->As<StateChangeVadovFlowEvent>()->ToState;
  };
  EXPECT_THROW(tick(MakeModel(WithSpeeds({0}), WithSpeeds({0}))), VadovGameplayException);
  EXPECT_THROW(tick(MakeModel({{.Id = "idle"}}, {{.Id = "lazy"}})), VadovGameplayException);

  auto bothDown = MakeModel(WithSpeeds({100}), WithSpeeds({100}));
  for (VadovCharacter* character : bothDown->AllCharacters) character->Damage(1000);
  EXPECT_EQ(tick(bothDown), EVadovFlowState::BeforeBattleEnd);
  EXPECT_EQ(bothDown->GetNumberOfStars(), 1);
}

TEST(VadovFlowTest, ExtraActionsBelongToTheSameTurn) {
  auto haste = MakeSkill("haste", ESkillType::Active,
                         One<GrantExtraActionEffect>([](auto& grant) { grant.ActionsToGrant = 2; }));
  TestBattle battle({{.Id = "gale", .Speed = 150, .Skills = {haste}}}, {{.Id = "ogre", .Skills = {Wait()}}});
  battle.IsResponding = false;
  battle.Play();
  VadovCharacter& gale = *battle.Instance.VadovModel->Team1[0];
  VadovCharacter& ogre = *battle.Instance.VadovModel->Team2[0];
  auto decide = [&](const std::string& skill) { battle.All<WaitForInputVadovFlowEvent>().back()->Input(ogre, skill); };
  decide("haste");
  EXPECT_EQ(gale.ExtraActions(), 1);
  decide("none of its skills");
  EXPECT_EQ(gale.ExtraActions(), 0);
  EXPECT_EQ(gale.TurnCount, 1);
  decide("");
  EXPECT_EQ(battle.Instance.VadovModel->TurnCount, 3);  // the ogre's turn is between the two of gale
  EXPECT_EQ(gale.TurnCount, 2);
}

TEST(VadovFlowTest, ALongBattleIsNotTakenForAnEndlessOne) {
  TestBattle battle({{.Id = "gale", .Skills = {Wait()}}}, {{.Id = "ogre", .Skills = {Wait()}}});
  BattleArena& arena = battle.Instance.VadovModel->Arena;
  int32_t turns = 0;
  auto playABusyTurn = [&](BattleInstance&, const VadovFlowEventArgs&) {
    for (int32_t i = 0; i < 900000; ++i) arena.CountStep();
    battle.IsResponding = ++turns < 5;
  };
  battle.Instance.BattleEvent.Add(playABusyTurn, EventKindsOf(EFlowEventKind::TurnStartFlowEvent));
  battle.Play();
  EXPECT_GE(turns, 5);
}

// Team skills run at the three moments of the start and before the end, even toggle skills whose condition isn't met.
TEST(VadovFlowTest, TeamSkillsRunAtEachOfTheirMoments) {
  std::vector<Trigger> triggers;
  triggers.emplace_back(MomentValidator(), Condition(), One<AmbianceEffect>());
  auto data = std::make_shared<TestBattleData>();
  data->AddSkill(std::make_shared<ToggleSkill>("banner", "banner", "", "", "", "", 0, 0, "1", ESkillType::Passive,
                                               ConstantCondition(false), std::move(triggers)));
  BattleInstanceData battleData = MakeBattleData(WithSpeeds({100}), {{.Id = "ogre", .Health = 0}}, 1, data);
  battleData.AttackerInjectedSkills = {"banner"};
  TestBattle battle(std::move(battleData));
  std::vector<std::string> skills;
  for (const auto* skill : battle.Play().All<CharacterSkillVadovFlowEvent>()) skills.push_back(skill->UsedSkill->Id);
  EXPECT_EQ(skills, std::vector<std::string>(4, "banner"));
}

TEST(VadovFlowTest, TheEventsOfATurnAreInOrder) {
  TestBattle battle({{.Id = "gale", .Skills = {Wait()}}}, {{.Id = "ogre", .Skills = {Wait()}}});
  battle.IsResponding = false;
  battle.Play();
  auto inputRequest = std::exchange(battle.Events, {}).back();
  inputRequest->As<WaitForInputVadovFlowEvent>()->Input(*battle.Instance.VadovModel->Team2[0], "wait");
  std::string story = battle.Story();
  EXPECT_EQ(story.substr(0, story.find("AIInput")),
            "StateChangeVadovFlowEvent\n"
            "CharacterSkillVadovFlowEvent gale_l wait\nStateChangeVadovFlowEvent\n"
            "ActionTimerUpdateFlowEvent\nActiveEffectTickFlowEvent\nActiveEffectTickFlowEvent\n"
            "StateChangeVadovFlowEvent\n"
            "TurnStartFlowEvent\nActiveEffectTickFlowEvent\nActiveEffectTickFlowEvent\nStateChangeVadovFlowEvent\n");
}

// All defenders of a stage are missing in the catalogue, but the stage gives them a skill.
TEST(VadovFlowTest, ABattleWithoutEnemiesIsWonAtOnce) {
  auto data = std::make_shared<TestBattleData>();
  data->AddSkill(MakeSkill("shout", ESkillType::Passive, One<AmbianceEffect>()));
  BattleInstanceData battleData = MakeBattleData({{.Id = "ember", .Skills = {Wait()}}}, {}, 1, data);
  battleData.DefenderInjectedSkills = {"shout"};
  TestBattle battle(std::move(battleData));
  battle.Play();
  EXPECT_EQ(battle.Instance.GetWinnerTeam(), EVadovTeam::Team1);
  EXPECT_EQ(battle.Instance.VadovModel->TurnCount, 0);
}
