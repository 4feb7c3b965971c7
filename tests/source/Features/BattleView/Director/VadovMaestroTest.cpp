/*
 * Checks how the director passes the events of a battle to a view that needs time to show them.
 * The rules run ahead, while a guard taken from the view's Busy holds back the next event until it
 * is released and a frame has passed. The fixture's view records what it receives and can be made
 * slow, broken or undecided. Most tests therefore start the battle, release the guard and run
 * frames in turn, then look at the record.
 */
#include "source/Features/BattleView/Director/VadovMaestro.h"

#include <gtest/gtest.h>

#include "framework/Messaging/MessageRouter.h"
#include "source/Battle/Skills/Effects.h"
#include "source/Features/BattleView/Hud/TurnOrderTazoContext.h"
#include "source/Features/BattleView/IVadovView.h"
#include "source/Features/BattleView/StatusBarMessages.h"
#include "tests/support/TestBattle.h"
#include "tests/support/TestScene.h"

namespace Quib {

using namespace Battle;
using Morvent::MessageRouter;

// Records the events that it receives. The player chooses the first target and the first skill.
struct NotingView : IVadovView {
  std::vector<EFlowEventKind> Reported;
  std::string Skills;  // the shown ones, in order
  std::shared_ptr<BattleInstance> Ended;
  int32_t Stars = -1, Resets = 0;
  size_t Reactions = 0;  // outcomes of passive skills, shown without a clip
  bool IsSurrender = false, IsSlow = false, IsBroken = false, IsPlayerChoosing = true;
  SharedGuard Showing;

  void HandleEvent(const BaseVadovFlowEvent& flowEvent) override {
    Reported.push_back(flowEvent.Kind);
    // The view stays busy until the test clears Showing, which stands for the end of a clip.
    if (IsSlow) Showing = Busy.Begin();
    if (const auto* skill = flowEvent.As<CharacterSkillVadovFlowEvent>()) Skills += skill->UsedSkill->Id + " ";
    if (const auto* reactions = flowEvent.As<OutOfTurnOutcomesVadovFlowEvent>())
      Reactions += reactions->Outcomes.size();
    if (const auto* end = flowEvent.As<BattleEndFlowEvent>()) {
      Ended = end->EndedBattleInstance;
      Stars = end->Stars;
      IsSurrender = end->IsSurrender;
    }
    // Thrown last, so the record is complete even for an event that fails.
    if (IsBroken) throw Engine::Error("A clip is missing.");
  }
  void WaitForInput(const WaitForInputVadovFlowEvent& inputRequest) override {
    // The choice is raised from within the call, so the battle goes on without waiting for a
    // frame.
    if (IsPlayerChoosing) OnInput.Raise(*inputRequest.ValidTargets[0], inputRequest.TurnOwner->ActiveSkills()[0]->Id);
  }
  void ResetScene() override { ++Resets; }
};

// The director refers to the instance and the view, so they are declared before it. Ann strikes
// hard and bob is slow, which lets the player win with stars when nobody surrenders.
struct VadovMaestroTest : testing::Test, TestScene {
  std::shared_ptr<BattleInstance> Instance = std::make_shared<BattleInstance>(
      Support::MakeBattleData({{.Id = "ann", .Attack = 400, .Skills = {Support::Strike()}}},
                              {{.Id = "bob", .Speed = 60, .Skills = {Support::Strike()}}}, 1));
  NotingView View;
  VadovMaestro Director{Instance, View};

  VadovMaestroTest() {
    Load("");
    App->Frames(2);
  }
  std::vector<EFlowEventKind> ReportedAtOnce() {  // the events of the same battle, for a view that is never busy
    // A new instance from the same initial data repeats the battle exactly and leaves the
    // fixture's own one unplayed. As this view is never busy, StartBattle runs to the end of the
    // battle without a single frame.
    auto instance = std::make_shared<BattleInstance>(BattleInstanceData(Instance->InitializationData()));
    NotingView view;
    VadovMaestro director{instance, view};
    director.StartBattle();
    return view.Reported;
  }
};

TEST_F(VadovMaestroTest, EachEventWaitsUntilThePreviousOneWasShown) {
  const auto expected = ReportedAtOnce();
  ASSERT_EQ(expected.back(), EFlowEventKind::BattleEndFlowEvent);
  View.IsSlow = true;
  Director.StartBattle();
  for (size_t seen = 1; seen < expected.size(); ++seen) {
    App->Frames(2);
    // Two frames pass while the view is busy, and still no further event may arrive. The exact
    // count also shows that a frame after a release brings one event, not several.
    ASSERT_EQ(View.Reported.size(), seen);
    View.Showing = nullptr;
    EXPECT_EQ(View.Reported.size(), seen);  // the next event waits for the end of the frame
    App->Frame();
  }
  EXPECT_EQ(View.Reported, expected);
  EXPECT_EQ(View.Ended, Instance);
  EXPECT_GT(View.Stars, 0);
  EXPECT_GT(View.Resets, 0);
}

// For example, two fighters who are healed whenever the other one is. Attacks and reactions may use further skills.
TEST_F(VadovMaestroTest, EndlessSkillReactionsDoNotDelayTheBattle) {
  const auto data = std::make_shared<Support::TestBattleData>();
  // With the type None this skill is reached through swing and is not offered as a choice of its
  // own.
  data->AddSkill(Support::MakeSkill("blast", ESkillType::None, Support::One<DamageEffect>([](auto& hit) {
                                      hit.Target = ETargetType::SelectedTarget;
                                    })));
  data->AddSkill(Support::MakeSkill("shout", ESkillType::Active, Support::One<AmbianceEffect>()));
  const auto use = [](const char* id, ESkillType type, const char* used) {
    return Support::MakeSkill(id, type, Support::One<UseSkillEffect>([&](auto& effect) { effect.SkillId = used; }));
  };
  const auto swing = use("swing", ESkillType::Active, "blast");
  const auto seenWith = [&](std::vector<std::shared_ptr<const ISkill>> skills) {
    NotingView view;
    view.IsSlow = true;
    VadovMaestro director{std::make_shared<BattleInstance>(Support::MakeBattleData(
                              {{.Id = "ann", .Attack = 400, .Skills = std::move(skills)}},
                              {{.Id = "bob", .Speed = 60, .Skills = {Support::Strike()}}}, 1, data)),
                          view};
    director.StartBattle();
    // The view is slow, so events are shown one per frame. The limit of 500 turns a battle held up
    // by its reactions into a failed expectation instead of an endless loop.
    while (!view.Ended && view.Reported.size() < 500) {
      view.Showing = nullptr;
      App->Frame();
    }
    EXPECT_TRUE(view.Ended);
    return std::pair(view.Skills, view.Reactions);
  };
  const auto [blows, none] = seenWith({swing});
  // Ann's swing and the blast it uses are shown one after the other, then bob strikes back.
  EXPECT_TRUE(blows.starts_with("swing blast strike "));
  const auto echo = Support::MakeSkill("echo", ESkillType::Passive, Support::One<AmbianceEffect>());
  const auto [skills, reactions] = seenWith({swing, echo});
  // The passive skill changes nothing in the skills shown, although it adds more than 1000
  // outcomes. They fit within 500 events because one event carries many outcomes.
  EXPECT_EQ(skills, blows);
  EXPECT_GT(reactions, none + 1000);
  // Here the reaction uses an active skill, which could in turn be answered. The expectation
  // inside seenWith is the whole check, so the result is dropped.
  seenWith({swing, use("call", ESkillType::Passive, "shout")});
}

// The rules are turns ahead of the view, so each forecast must belong to the turn that the player sees begin.
TEST_F(VadovMaestroTest, TheForecastIsUpdatedWithEachShownTurn) {
  std::string reported;
  // Each message becomes a word such as "1t+-++-": the turn, then t if the view has just been told
  // of a turn's start or b if not, then a plus for each turn of the player and a minus for each
  // one of the opponent. The last record of the view is read here, so an event must have been
  // reported before the first message.
  MessageRouter::AddListener<TurnOrderUpdateMessage>([&](const TurnOrderUpdateMessage& order) {
    reported +=
        std::to_string(order.TurnCount) + (View.Reported.back() == EFlowEventKind::TurnStartFlowEvent ? "t" : "b");
    for (const TurnOrderTazoContext& turn : order.TazoContexts) reported += turn.IsPlayer ? "+" : "-";
    // Five turns are listed and the current one is the first, so in turn 1 the last entry is turn
    // 5.
    EXPECT_EQ(order.TazoContexts.back().TargetTurn, order.TurnCount + 4);
    reported += " ";
  });
  View.IsSlow = true;
  Director.StartBattle();
  while (!View.Ended && View.Reported.size() < 1000) {
    View.Showing = nullptr;
    App->Frame();
  }
  // The first forecast comes before the first turn begins and is repeated when it does; after that
  // the number moves on with the shown turn.
  EXPECT_TRUE(reported.starts_with("1b+-++- 1t+-++- 2t")) << reported;
}

TEST_F(VadovMaestroTest, AnEventThatCannotBeShownIsLogged) {
  View.IsBroken = true;
  Director.StartBattle();
  // The error ends neither the battle nor the reporting: the list is the same as for a view that
  // works.
  EXPECT_EQ(View.Reported, ReportedAtOnce());
  EXPECT_NE(Problems().find("A clip is missing."), std::string::npos);
}

TEST_F(VadovMaestroTest, ASurrenderDuringAnAttackWaitsForItsEnd) {
  // Without a choice the battle stops at the request for input, which gives the surrender a fixed
  // point to arrive at.
  View.IsPlayerChoosing = false;
  Director.StartBattle();
  ASSERT_EQ(View.Reported.back(), EFlowEventKind::WaitForInputVadovFlowEvent);
  View.Showing = View.Busy.Begin();
  const size_t seen = View.Reported.size();
  Director.SurrenderBattle();
  // The second call must add nothing, or the count of two further events below would be exceeded.
  Director.SurrenderBattle();
  App->Frames(2);
  EXPECT_EQ(View.Reported.size(), seen);
  View.Showing = nullptr;
  App->Frames(2);
  EXPECT_EQ(View.Reported.size(), seen + 2);  // the change of state and the end of the battle
  EXPECT_TRUE(View.IsSurrender);
  EXPECT_EQ(View.Stars, 0);
  // The battle is over by now, so this choice must not start another attack.
  View.OnInput.Raise(*Instance->VadovModel->Team2[0], "strike");  // a late tap
  App->Frames(2);
  EXPECT_EQ(View.Reported.size(), seen + 2);
}

TEST_F(VadovMaestroTest, ASurrenderAfterTheDecisionKeepsTheResult) {
  View.IsSlow = true;
  Director.StartBattle();
  // Frames run until the rules know the winner. The view has not been told yet, and a surrender in
  // this gap must not replace the result.
  while (Instance->GetWinnerTeam() == EVadovTeam::Undefined) {
    View.Showing = nullptr;
    App->Frame();
  }
  ASSERT_FALSE(View.Ended) << "the rules are ahead of the view";
  // Each round surrenders again and releases the guard, so the surrender is tried at several
  // points while the remaining events are shown.
  for (int32_t i = 0; i < 4; ++i) {
    Director.SurrenderBattle();
    View.Showing = nullptr;
    App->Frames(2);
  }
  EXPECT_EQ(View.Ended, Instance);
  EXPECT_FALSE(View.IsSurrender);
  EXPECT_GT(View.Stars, 0);
  EXPECT_EQ(std::ranges::count(View.Reported, EFlowEventKind::BattleEndFlowEvent), 1);
}

TEST_F(VadovMaestroTest, TheBattleWaitsUntilTheViewIsReady) {
  // The view is busy before the battle starts, as it would be while something is still loading.
  // StartBattle may then be called early, and not even the first event is reported.
  View.Showing = View.Busy.Begin();
  Director.StartBattle();
  App->Frames(5);
  EXPECT_FALSE(Director.IsVadovReady());
  EXPECT_TRUE(View.Reported.empty());
  View.Showing = nullptr;
  App->Frames(2);
  EXPECT_TRUE(Director.IsVadovReady());
  EXPECT_EQ(View.Reported.front(), EFlowEventKind::BattleBeforeStartFlowEvent);
}

}  // namespace Quib
