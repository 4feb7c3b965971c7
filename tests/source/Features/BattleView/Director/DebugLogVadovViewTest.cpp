#include "source/Features/BattleView/Director/DebugLogVadovView.h"

#include <gtest/gtest.h>

#include "framework/Messaging/MessageRouter.h"
#include "source/Features/BattleView/Director/DebugInputHandler.h"
#include "source/Features/BattleView/Director/VadovMaestro.h"
#include "source/Features/BattleView/StageMessages.h"
#include "tests/support/TestBattle.h"
#include "tests/support/TestScene.h"

namespace Quib {

using namespace Battle;

TEST(DebugLogVadovViewTest, ABattleWithoutAStageIsPlayedByMenuAndLogged) {
  TestScene scene;
  scene.Load(R"({ "name": "Battle", "EventSystem": {}, "DebugInputHandler": {} })");
  scene.App->Frames(2);
  const auto strike = Support::Strike();
  const auto battle = std::make_shared<BattleInstance>(
      Support::MakeBattleData({{.Id = "ann", .Attack = 600, .Skills = {strike}}},
                              {{.Id = "bob", .Speed = 50, .Skills = {strike}}, {.Id = "cid", .Speed = 50}}, 1));
  DebugLogVadovView view(scene.Find<DebugInputHandler>("Battle"));
  VadovMaestro director(battle, view);
  std::optional<EndMatchMessage> end;
  Morvent::MessageRouter::AddListener<EndMatchMessage>([&](const EndMatchMessage& message) { end = message; });
  director.StartBattle();
  for (int32_t turn = 0; !end && turn < 50; ++turn) {
    scene.App->Frames(2);
    scene.Tap(battle->VadovModel->Team2[0]->IsAlive() ? "bob" : "cid");
    scene.Tap("strike");
  }
  ASSERT_TRUE(end);
  EXPECT_EQ(end->EndedBattleInstance, battle);
  EXPECT_TRUE(end->WonBattle);
  const std::string log = scene.Problems();
  for (const char* line : {"[KOVadovFlowEvent] <b><color=orange>KO = bob</color></b>",
                           "Next State = TurnStart</color>\n<b>ann <color=lime>1000/1000</color> | bob <color=lime>",
                           "bob <color=red>(KOed)</color>, cid", "[CharacterSkillVadovFlowEvent] (active) strike\n"}) {
    EXPECT_NE(log.find(line), std::string::npos) << line << "\n" << log.substr(0, 3000);
  }
}

}  // namespace Quib
