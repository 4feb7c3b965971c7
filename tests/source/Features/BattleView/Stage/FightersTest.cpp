// Both teams in their rows, and the fighters who take part in an attack.
#include <gtest/gtest.h>

#include "source/Features/BattleView/Cameras/StageComponent.h"
#include "source/Features/BattleView/Stage/AnimationManager.h"
#include "source/Features/BattleView/Stage/SceneManager.h"
#include "tests/support/BattleStage.h"

namespace Quib {

using enum Battle::EVadovTeam;

struct FightersTest : testing::Test, BattleStage {
  HelperComponent &Middle = Place(EHelper::Attacker), &Opposite = Place(EHelper::Defender),
                  &AttackersArea = Place(EHelper::Atk_Area_Stage), &DefendersArea = Place(EHelper::Def_Area_Stage);
  SceneActor &Ann = Fighter("ann", Team1), &Bob = Fighter("bob", Team2), &Cid = Fighter("cid", Team2);

  FightersTest()
      : BattleStage(R"({ "name": "Row", "StageComponent": { "_stageIdentifier": "Stage1" } },
      { "name": "CloseUp", "StageComponent": { "_stageIdentifier": "Stage2" }, "children": [
        { "name": "Attacker", "at": [-1, 0, -5] }, { "name": "Defender", "at": [1, 0, -5] }] })") {
    View->Objects->AddSceneObject("Stage1", Find<StageComponent>("Row").SceneObject());
    View->Objects->AddSceneObject("Stage2", Find<StageComponent>("CloseUp").SceneObject());
    App->Frames(2);
  }
  static std::string PlaceOf(const ISceneObject& object) {
    const Engine::Vector3 at = object.EngineObject().Position();
    const bool isMirrored = object.Layer() == VadovViewConstants::DefenderSceneLayer();
    return Engine::Format("{0:0} {1:0}{2}", at.X, at.Z, isMirrored ? " mirrored" : "");
  }
  std::string Places() const {
    App->Frames(3);
    return PlaceOf(Ann) + ", " + PlaceOf(Bob) + ", " + PlaceOf(Cid);
  }
};

TEST_F(FightersTest, ARowMakesRoomForNewFighters) {
  EXPECT_EQ(Places(), "6 0, 4 0 mirrored, 8 0 mirrored");
  SceneActor& dan = Fighter("dan", Team1);
  EXPECT_EQ(Places(), "4 0, 4 0 mirrored, 8 0 mirrored");
  // The attackers first.
  EXPECT_EQ(View->Characters->AllCharacters(), (std::vector<Engine::Ref<ISceneObject>>{Ann, dan, Bob, Cid}));
  EXPECT_EQ(View->Characters->GetCharacterTeam("DAN"), Team1);
  EXPECT_EQ(View->Characters->GetCharacterTeam(""), Undefined);
  EXPECT_EQ(PlaceOf(*View->Objects->GetSceneObject("Attacker2", false)), "8 0");
}

TEST_F(FightersTest, AttackerAndDefenderMeetInTheCloseUpAndReturn) {
  View->SetAttacker("cid");
  View->SetDefenders({"ann"});
  View->Places->SetStage(EStage::Stage1, false);
  EXPECT_EQ(Places(), "6 0, 4 0 mirrored, 8 0 mirrored");
  EXPECT_EQ(PlaceOf(Middle.SceneObject()), "8 0 mirrored");  // the place "Attacker" is where cid stands
  EXPECT_EQ(PlaceOf(AttackersArea.SceneObject()), "6 0 mirrored");
  EXPECT_EQ(View->Objects->GetSceneObject("Attacker", true)->Identifier(), "cid");
  EXPECT_EQ(View->Objects->GetSceneObject("currentdefender", true)->Identifier(), "ann");

  View->Places->SetStage(EStage::Stage2, true);
  EXPECT_EQ(Places(), "1 -5 mirrored, 4 0 mirrored, -1 -5");
  View->Places->SetStage(EStage::CurrentStage, true);  // the stage that is shown already: nothing moves
  EXPECT_EQ(Places(), "1 -5 mirrored, 4 0 mirrored, -1 -5");

  View->Places->SetStage(EStage::Stage1, false);
  View->SetAttacker("");
  View->SetDefenders({});
  EXPECT_EQ(Places(), "6 0, 4 0 mirrored, 8 0 mirrored");
  EXPECT_FALSE(View->Objects->GetSceneObject("currentattacker", true));
  EXPECT_FALSE(View->Objects->GetSceneObject("currentdefender", true));
}

TEST_F(FightersTest, AFighterTurnsToItsTarget) {
  const struct {
    bool IsDefender;
    Engine::Vector3 Target;
    float Yaw;
  } cases[] = {{false, {5, 0, 0}, 90}, {false, {0, 0, 5}, 0}, {true, {5, 0, 0}, 270}, {true, {0, 0, 5}, 0}};
  for (const auto& c : cases) {
    const int32_t layer =
        c.IsDefender ? VadovViewConstants::DefenderSceneLayer() : VadovViewConstants::AttackerSceneLayer();
    Middle.SceneObject().SetLayer(layer);
    Opposite.SceneObject().SetLayer(layer);
    Opposite.Owner().SetPosition(c.Target);
    View->Places->AimObject("attacker", "defender");
    EXPECT_NEAR(Middle.Owner().Angles().Y, c.Yaw, 0.1f) << c.IsDefender << c.Target.X;
  }
  View->Places->AimObject("attacker", "nobody");
}

TEST_F(FightersTest, TheIdleCommandPlaysTheCurrentIdleAnimation) {
  AnimationManager& animations = *View->Animations;
  AnimationStates states;
  for (const char* state : {"idle", "idle_angry", "frozen", "dodge"}) {
    states[state] = {Engine::CreateAsset<Engine::Clip>()};
    states[state][0]->Name = state;
  }
  animations.RegisterAnimationStates("ann", states);
  const auto does = [&](const char* state) {
    const auto* clips = animations.ChooseAnimation("Ann", state);
    return clips ? clips->front()->Name : "nothing";
  };
  animations.SetDefaultAnim("ann", "idle_angry");
  EXPECT_EQ(does("idle"), "idle_angry");
  EXPECT_EQ(does("dodge"), "dodge");
  animations.SetLastIdleSwappedAnimation("ann", "frozen");
  EXPECT_EQ(does("idle"), "frozen");
  EXPECT_EQ(does("fly"), "nothing");
}

}  // namespace Quib
