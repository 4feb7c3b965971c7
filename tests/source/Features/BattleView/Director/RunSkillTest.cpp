// How a skill begins on the stage, and how the stage is left.
#include <gtest/gtest.h>

#include "framework/Messaging/MessageRouter.h"
#include "source/Features/BattleView/Animation/SkillManager.h"
#include "source/Features/BattleView/BattleInputMessages.h"
#include "source/Features/BattleView/Effects/PropManager.h"
#include "source/Features/BattleView/StageMessages.h"
#include "tests/source/Features/BattleView/Animation/ClipStage.h"

namespace Quib {

using enum Battle::EVadovTeam;

struct RunSkillTest : testing::Test, ClipStage {
  HelperComponent &Middle = Place(EHelper::Attacker), &Opposite = Place(EHelper::Defender);
  SceneActor &Ann = Fighter("ann", Team1), &Eve = Fighter("eve", Team1), &Bob = Fighter("bob", Team2),
             &Cid = Fighter("cid", Team2);
  std::shared_ptr<SkillInfo> Skill = std::make_shared<SkillInfo>();
  std::string Reported;

  RunSkillTest() {
    for (int32_t i = 0; i < 2; ++i) Place(EHelper::DefenderSetup);  // one of them always stays there
    Place(EHelper::Hidden);
    Skill->VadovId = "strike";
    Skill->ControlClips = {Clip(0.5f, "ambiance blow 0")};
    View->Skills->RegisterCharacterSkill("ann", Skill);
    App->Frames(2);
    Morvent::MessageRouter::AddListener<Quib::PingVadovTargets>([this](const auto& ping) {
      Reported += "allies" + NamesOf(ping.AlliedTargets) + " enemies" + NamesOf(ping.EnemyTargets) + " nemeses" +
                  NamesOf(ping.NemesisTargets) + ", ";
    });
    Morvent::MessageRouter::AddListener<AmbianceContext>([this](const auto& seen) { Reported += seen.Ambiance; });
  }
  static std::string NamesOf(const std::vector<Engine::Ref<ISceneObject>>& objects) {
    std::string names;
    for (const auto& object : objects) names += " " + object->Identifier();
    return names;
  }
  std::string Followers(const HelperComponent& place) const {
    std::string names;
    for (const auto& follower : place.Followers()) names += follower->SceneObject().Identifier() + " ";
    return names;
  }
};

TEST_F(RunSkillTest, TargetsAreMarkedBeforeTheSkillPlaysInTheMiddle) {
  View->RunSkill({.SkillId = "STRIKE?", .AttackerId = "ann", .DefenderIds = {"bob"}});
  EXPECT_FALSE(View->Busy.IsBusy());
  View->RunSkill({.SkillId = "strike",
                  .AttackerId = "ann",
                  .DefenderIds = {"bob", "cid"},
                  .AllyIds = {"eve"},
                  .EnemyIds = {"cid"},
                  .NemesisIds = {"bob"}});
  EXPECT_EQ(Reported, "");
  App->Frames(12);  // 0.2 s for the last choice to fade
  EXPECT_EQ(Reported, "allies eve enemies cid nemeses bob, ");
  EXPECT_EQ(Followers(Middle), "");
  App->Frames(8);
  EXPECT_EQ(Reported, "allies eve enemies cid nemeses bob, blow");
  EXPECT_EQ(Followers(Middle), "ann ");
  EXPECT_EQ(Followers(Opposite), "bob ");
  EXPECT_EQ(View->Objects->GetSceneObjects("Defender", true).size(), 2u);
  EXPECT_NEAR(SecondsUntilIdle(), 0.45f, 0.1f);

  View->ResetScene();
  EXPECT_EQ(Followers(Middle) + Followers(Opposite), "");
  EXPECT_EQ(View->Objects->GetSceneObjects("Defender", false).size(), 1u);
}

TEST_F(RunSkillTest, PropsHaveTheSkillsNamesAndAreRemovedAfterwards) {
  const auto hammer = Engine::Resources::Read<Engine::SceneObject>(R"({ "type": "Template", "name": "Hammer" })");
  View->Props->AddPropTemplate("hammer", hammer);
  Skill->UsedProps["shot"] = {.Id = "hammer"};
  View->RunSkill({.SkillId = "strike", .AttackerId = "ann", .DefenderIds = {"bob", "cid"}});
  App->Frames(20);
  EXPECT_EQ(View->Objects->GetSceneObjects("shot", false).size(), 1u);
  View->PrepareMultitargetHelper("shot", "Defender");
  EXPECT_EQ(View->Objects->GetSceneObjects("shot", false).size(), 2u);
  View->ResetScene();
  EXPECT_EQ(View->Objects->GetSceneObjects("shot", false).size(), 0u);
}

TEST_F(RunSkillTest, TheLongestOfSeveralPausesCounts) {
  View->SetTimedBusyState(0);
  EXPECT_FALSE(View->Busy.IsBusy());
  View->SetTimedBusyState(0.5f);
  View->SetTimedBusyState(0.1f);
  EXPECT_NEAR(SecondsUntilIdle(), 0.5f, 0.05f);
}

}  // namespace Quib
