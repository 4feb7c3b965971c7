// What the stage shows of each kind of event.
#include <gtest/gtest.h>

#include "framework/Messaging/MessageRouter.h"
#include "source/Battle/BattleInstance.h"
#include "source/Features/BattleView/Animation/SkillManager.h"
#include "source/Features/BattleView/BattleInputMessages.h"
#include "source/Features/BattleView/Loading/CharacterObjectFactory.h"
#include "source/Features/BattleView/Stage/AnimationManager.h"
#include "source/Features/BattleView/StageMessages.h"
#include "source/Features/BattleView/StatusBarMessages.h"
#include "tests/source/Features/BattleView/Animation/ClipStage.h"
#include "tests/support/TestBattle.h"

namespace Quib {

using namespace Battle;
using Morvent::MessageRouter;

struct StageEventsTest : testing::Test, ClipStage {
  BattleInstance Instance{MakeData()};
  VadovModel& Model = *Instance.VadovModel;
  VadovCharacter &Ann = *Model.Team1[0], &Eve = *Model.Team1[1], &Bob = *Model.Team2[0];
  std::string Reported;  // about the status bars

  static BattleInstanceData MakeData() {  // Eve has been in a battle before, and Bob has lost one
    BattleInstanceData data = Support::MakeBattleData({{.Id = "ann"}, {.Id = "eve"}}, {{.Id = "bob"}}, 1);
    data.LeftTeam.LostHps = {0, 400};
    data.RightTeam.LostHps = {1000};
    data.RightTeam.AlivesList = {false};
    return data;
  }
  StageEventsTest() {
    for (VadovCharacter* one : Model.AllCharacters) {
      CharacterObjectFactory::MakeFighter(Fighter(one->UniqueId, one->Team).Owner());
    }
    App->Frames(2);
    MessageRouter::AddListener<AddStatusBarMessage>(
        [this](const auto& bar) { Report("{0} gets {1}", bar.SceneObject, bar.TutorialMarkerPrefix); });
    MessageRouter::AddListener<ShowStatusBarMessage>(
        [this](const auto& bar) { Report(bar.Visibility ? "{0} shown" : "{0} hidden", bar.SceneObject); });
    MessageRouter::AddListener<HealthStatusBarMessage>(
        [this](const auto& bar) { Report("{0} {1}/{2}", bar.SceneObject, bar.Current, bar.Max); });
    MessageRouter::AddListener<RemoveStatusBarMessage>(
        [this](const auto& bar) { Report("{0} gone", bar.SceneObject); });
    MessageRouter::AddListener<ActionTimerStatusBarMessage>(
        [this](const auto& bar) { Report("{0} from {1} to {2}", bar.SceneObject, bar.FromValue, bar.ToValue); });
    MessageRouter::AddListener<ActionTimerRefreshStatusBarMessage>(
        [this](const auto& bar) { Report("{0} to {1}", bar.SceneObject, bar.ToValue); });
    MessageRouter::AddListener<ActionTimerPingMessage>(
        [this](const auto& bar) { Report("{0} begins", bar.SceneObject); });
  }
  template <class... A>
  void Report(const char* format, const Engine::Ref<ISceneObject>& object, const A&... values) {
    std::string name = "nobody";
    for (const VadovCharacter* one : Model.AllCharacters) {
      if (object && object->Identifier() == one->UniqueId) name = one->Name;
    }
    Reported += (Reported.empty() ? "" : ", ") + Engine::Format(format, name, values...);
  }
  void GivePoses(const VadovCharacter& one) {
    AnimationStates states;
    for (const char* state : {"idle", "defeated", "victory"}) {
      states[state] = {Clip(1)};
      states[state][0]->Name = state;
    }
    View->Animations->RegisterAnimationStates(one.UniqueId, states);
  }
  std::string PoseOf(const VadovCharacter& one) const {
    return View->Animations->ChooseAnimation(one.UniqueId, "")->front()->Name;
  }
  std::string Show(const BaseVadovFlowEvent& flowEvent) {
    View->HandleEvent(flowEvent);
    return std::exchange(Reported, "");
  }
};

TEST_F(StageEventsTest, StatusBarsAppearOnePerFrameAndOnlyOnce) {
  const BattleBeforeStartFlowEvent start(Model.AllCharacters);
  EXPECT_EQ(Show(start), "bob gets defender_bob, bob hidden, bob 1000/1000");
  EXPECT_TRUE(View->Busy.IsBusy());
  App->Frame();
  EXPECT_EQ(std::exchange(Reported, ""), "eve gets attacker_eve, eve shown, eve 1000/1000");
  App->Frames(2);
  EXPECT_FALSE(View->Busy.IsBusy());
  EXPECT_EQ(std::exchange(Reported, ""), "ann gets attacker_ann, ann shown, ann 1000/1000");
  Show(start);
  App->Frames(5);
  EXPECT_EQ(Reported, "");
}

TEST_F(StageEventsTest, TheActionBarsFillBeforeTheTurnBegins) {
  const std::vector<CustomFloat> before(3, CustomFloat(20));
  Model.TickActionTimers(1);
  const std::string now = Engine::Format("{0}", Ann.ActionTimer().ToFloat());
  EXPECT_EQ(Show(ActionTimerUpdateFlowEvent(Model.AllCharacters, before, 0.3f)),
            "ann from 20 to " + now + ", eve from 20 to " + now + ", bob from 20 to 0");
  App->Frames(10);
  EXPECT_TRUE(View->Busy.IsBusy());
  App->Frames(7);
  EXPECT_FALSE(View->Busy.IsBusy());
  EXPECT_EQ(Show(ActionTimerUpdateFlowEvent(Ann, CustomFloat(0), 0)), "ann to 0");
  EXPECT_FALSE(View->Busy.IsBusy());
  EXPECT_EQ(Show(TurnStartFlowEvent(Eve, true, 1)), "eve begins");
  EXPECT_EQ(Show(TurnStartFlowEvent(Eve, false, 1)), "");
}

TEST_F(StageEventsTest, FightersDefeatedBeforehandHaveNoStatusBar) {
  for (VadovCharacter* one : Model.AllCharacters) one->ApplyLostHpDamage();
  EXPECT_EQ(Show(ApplyLostHpFlowEvent(Model.AllCharacters)),
            "ann shown, ann 1000/1000, eve shown, eve 600/1000, bob hidden, bob 1000/1000, bob gone");
}

// ---- Skills

TEST_F(StageEventsTest, ASkillMarksItsTargetsAndItsClipTimesTheDamage) {
  auto shown = std::make_shared<SkillInfo>();
  shown->VadovId = "blow";
  shown->ControlClips = {Clip(0.5f, "damage 1", 0.3f)};
  View->Skills->RegisterCharacterSkill(Ann.UniqueId, shown);
  MessageRouter::AddListener<Quib::PingVadovTargets>([this](const auto& ping) {
    for (const auto& ally : ping.AlliedTargets) Report("{0} helped", ally);
    for (const auto& enemy : ping.EnemyTargets) Report("{0} meant", enemy);
  });
  const SkillImpl skill("strike", "strike", "", "blow", "", "", 0, 0, "", ESkillType::Active, std::vector<Trigger>());
  DamageEffect hit;
  HealEffect heal;
  Bob.Revive(1000);
  const HealthBefore bob(Bob), eve(Eve);
  Bob.Damage(100);
  Eve.Damage(50);
  DamageOutcome first(bob, hit, Ann, Bob), second(HealthBefore(Bob), hit, Ann, Bob);
  DamageOutcome own(eve, hit, Ann, Eve);
  first.Delta = 100;
  own.Delta = 50;
  own.FeedbackStep = 2;
  EXPECT_EQ(Show(CharacterSkillVadovFlowEvent(skill, Ann, std::vector<BaseEffectOutcome*>{&first, &own, &second})), "");
  App->Frames(18);
  EXPECT_EQ(std::exchange(Reported, ""), "eve helped, bob meant");
  EXPECT_NEAR(SecondsUntilIdle(), 0.5f, 0.1f);
  EXPECT_EQ(std::exchange(Reported, ""), "bob 900/1000, bob 900/1000");  // two blows
  EXPECT_EQ(Show(StateChangeVadovFlowEvent(EVadovFlowState::Vadov, EVadovFlowState::TurnEnd)), "eve 950/1000");
}

TEST_F(StageEventsTest, ADefeatedFighterHasNoBarAndLiesUntilRevived) {
  GivePoses(Eve);
  EXPECT_EQ(Show(KOVadovFlowEvent({&Eve}, 1)), "eve gone");
  EXPECT_EQ(PoseOf(Eve), "defeated");
  EXPECT_FALSE(View->Busy.IsBusy());
  Show(ReviveVadovFlowEvent(Eve));
  EXPECT_EQ(PoseOf(Eve), "idle");
  EXPECT_TRUE(View->Objects->GetSceneObject(Eve.UniqueId, true)->EngineObject().IsActiveInScene());
}

TEST_F(StageEventsTest, TheDefeatAnimationPlaysOnlyOnce) {
  GivePoses(Eve);
  Show(KOVadovFlowEvent({&Eve}, 1));
  App->Frames(25);
  bool lies = false;
  const auto body = View->Objects->GetSceneObject(Eve.UniqueId, true)->GetSceneComponentOfType<AnimationComponent>();
  body->GetAnimationBuffer()->OnSequenceEnded().Add([&lies](IAnimationBuffer&) { lies = true; });
  View->ResetScene();  // as at the end of each turn
  App->Frames(30);
  EXPECT_TRUE(lies);
}

TEST_F(StageEventsTest, TheEndRemovesAllBarsAndReportsTheResult) {
  EndMatchMessage end;
  MessageRouter::AddListener<EndMatchMessage>([&](const auto& message) { end = message; });
  BattleEndFlowEvent event;
  event.Stars = 3;
  EXPECT_EQ(Show(event), "ann gone, eve gone, bob gone");
  EXPECT_TRUE(end.WonBattle);
  EXPECT_EQ(end.Stars, 3);
  EXPECT_FALSE(end.IsSurrender);
}

TEST_F(StageEventsTest, OnlySurvivingWinnersCheer) {
  for (const VadovCharacter* one : {&Ann, &Eve, &Bob}) GivePoses(*one);
  Show(KOVadovFlowEvent({&Eve}, 1));
  BattleEndFlowEvent event;
  event.Stars = 1;
  Show(event);
  EXPECT_EQ(PoseOf(Ann), "victory");
  EXPECT_EQ(PoseOf(Eve), "defeated");
  EXPECT_FALSE(View->Animations->IsDefaultAnim(Bob.UniqueId, "victory"));
}

}  // namespace Quib
