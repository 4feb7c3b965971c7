#include <gtest/gtest.h>

#include "framework/Messaging/MessageRouter.h"
#include "source/Features/BattleView/Cameras/StageComponent.h"
#include "source/Features/BattleView/StageMessages.h"
#include "tests/support/BattleStage.h"

namespace Quib {

struct PlacesTest : testing::Test, BattleStage {
  HelperComponent& Left = Place(EHelper::AtkRef, {1, 0, 0});
  HelperComponent& Right = Place(EHelper::DefRef, {5, 0, 0});
  BaseSceneObject& Ann = Engine::SceneObject::Create("ann").Add<BaseSceneObject>();  // anything that can follow
  FollowerComponent& Follower = Ann.Owner().Add<FollowerComponent>();

  PlacesTest() { Ann.SetIdentifier("ann"); }
  float X() const { return Ann.Owner().Position().X; }
  void Glide(float seconds, bool isReturning, char interpolation, float pathScale = 1) {
    Follower.GlidePosition(Left.SceneObject(), Right.SceneObject(), seconds, isReturning, pathScale, interpolation);
  }
  std::string Named(const std::string& name, bool excludeHelpers = false) const {
    std::string names;
    for (const auto& object : View->Objects->GetSceneObjects(name, excludeHelpers)) {
      names += (names.empty() ? "" : " ") + object->EngineObject().Name;
    }
    return names;
  }
};

// ---- Following

TEST_F(PlacesTest, AFollowerMovesToLaterHelpersAFrameLater) {
  Follower.SetTargetHelper(Left);
  EXPECT_EQ(X(), 1);
  Follower.SetTargetHelper(Right);
  App->Frame();
  EXPECT_EQ(X(), 1);
  App->Frame();
  EXPECT_EQ(X(), 5);
  Right.Owner().SetPosition({6, 0, 0});
  App->Frame();
  EXPECT_EQ(X(), 6);
  Follower.SetDefaultHelper(Left);
  Follower.ResetToDefault();
  EXPECT_EQ(X(), 1);
  Engine::DestroyNow(Left.Owner());
  App->Frames(2);
  EXPECT_EQ(X(), 1);
  EXPECT_FALSE(Follower.TargetHelper() || Follower.GetDefaultHelper());
}

TEST_F(PlacesTest, AFollowerTakesTheLayerOfItsHelper) {
  const int32_t defenders = VadovViewConstants::DefenderSceneLayer();
  Right.SceneObject().SetLayer(defenders);
  Follower.SetTargetHelper(Right);
  EXPECT_EQ(Ann.Layer(), defenders);
  App->Frame();
  Right.SceneObject().SetLayer(VadovViewConstants::AttackerSceneLayer());
  EXPECT_EQ(Ann.Layer(), VadovViewConstants::AttackerSceneLayer());
}

TEST_F(PlacesTest, APropIsDrawnOnTheAttackersSideInMirroredCloseUps) {
  const int32_t attackers = VadovViewConstants::AttackerSceneLayer(),
                defenders = VadovViewConstants::DefenderSceneLayer();
  Follower.FollowParentLayer = false;  // as that of each prop
  const auto enter = [](bool isMirrored) {
    Morvent::MessageRouter::RaiseMessage(StageChangeMessage{EStage::Stage2, isMirrored});
  };
  Right.SceneObject().SetLayer(defenders);
  Follower.SetTargetHelper(Right);
  enter(true);
  EXPECT_EQ(Ann.Layer(), attackers);
  enter(false);
  EXPECT_EQ(Ann.Layer(), defenders);
  Left.SceneObject().SetLayer(attackers);
  Follower.SetTargetHelper(Left);
  enter(false);
  EXPECT_EQ(Ann.Layer(), attackers);
}

TEST_F(PlacesTest, GlidesReachTheirEndAndReturnOrStay) {
  Follower.SetTargetHelper(Left);
  const struct {
    float Seconds;
    bool IsReturning;
    char Interpolation;
    float PathScale, HalfWay, End, After;
  } cases[] = {{1, true, 'l', 1, 3, 5, 1},      {1, false, 'l', 1, 3, 5, 5}, {1, true, 'i', 1, 1.125f, 5, 1},
               {1, true, 'o', 1, 4.875f, 5, 5},  // never quite reaches its end, so it doesn't return
               {1, false, 'l', 2, 5, 9, 9},     {0, false, 'o', 1, 5, 5, 5}};
  for (const auto& c : cases) {
    SCOPED_TRACE(testing::Message() << c.Interpolation << c.Seconds << c.PathScale);
    Follower.SetTargetHelper(Left);
    App->Frames(2);
    Glide(c.Seconds, c.IsReturning, c.Interpolation, c.PathScale);
    App->Frames(25);
    EXPECT_NEAR(X(), c.HalfWay, 0.2f);
    App->Frames(26);  // the first frame shows its beginning
    EXPECT_NEAR(X(), c.End, 0.2f);
    App->Frames(10);
    EXPECT_NEAR(X(), c.After, 0.02f);
  }
}

// ---- Names

TEST_F(PlacesTest, ANameCanReferToSeveralObjectsOrToAnotherName) {
  auto& objects = *View->Objects;
  Place(EHelper::AtkRef).Owner().Name = "Second";
  EXPECT_EQ(Named("atkref"), "AtkRef Second");
  objects.OverrideSceneObjectId("hammer", "DefRef");
  objects.OverrideSceneObjectId("DefRef", "AtkRef");
  EXPECT_EQ(Named("HAMMER"), "DefRef");  // one step only
  EXPECT_EQ(Named("DefRef"), "AtkRef Second");
  objects.ReplaceSceneObject("camera", Ann);
  objects.ReplaceSceneObject("camera", Left.SceneObject());
  EXPECT_EQ(Named("camera"), "AtkRef");
  EXPECT_EQ(Ann.Identifier(), "ann");
  objects.RemoveSceneObject("camera");
  EXPECT_EQ(Named("camera"), "");
}

TEST_F(PlacesTest, TheLastFollowerIsReturnedInsteadOfItsHelper) {
  EXPECT_EQ(Named("AtkRef", true), "AtkRef");
  for (const char* name : {"bob", "cid"}) {
    Fighter(name, Battle::EVadovTeam::Team1).GetSceneComponentOfType<FollowerComponent>()->SetTargetHelper(Left);
  }
  Follower.SetTargetHelper(Left);  // isn't a fighter, so it doesn't count
  EXPECT_EQ(Named("AtkRef", true), "cid");
  EXPECT_EQ(Named("AtkRef", false), "AtkRef");
}

TEST_F(PlacesTest, ASkillHasAPlaceForEachOfItsDefenders) {
  auto& first = Place(EHelper::Defender);
  for (const char* name : {"A", "B", "C", "D"}) Place(EHelper::DefenderSetup).Owner().Name = name;
  auto& objects = *View->Objects;
  objects.SetDefenderHelperCount(3);
  EXPECT_EQ(Named("Defender"), "Defender D C");
  EXPECT_EQ(objects.GetSceneObjects("Defender", false)[1]->GetSceneComponentOfType<HelperComponent>()->Type(),
            EHelper::Defender);
  objects.ResetDefenderHelpers();
  EXPECT_EQ(Named("Defender"), "Defender");
  EXPECT_EQ(Named("DefenderSetup"), "A B C D");
  objects.SetDefenderHelperCount(1);
  objects.SetDefenderHelperCount(5);
  EXPECT_EQ(Named("Defender"), "Defender");
  EXPECT_EQ(first.Type(), EHelper::Defender);
}

TEST_F(PlacesTest, PlacesOnABodyAreFoundOnlyByUnusedNames) {
  for (const char* node : {"FX_loc", "Prop"}) Engine::SceneObject::Create(node, Ann.Owner());
  Ann.Owner().Add<SubHelperContainerComponent>();
  App->Frames(2);
  View->Objects->AddSubHelpers(Ann, "Attacker");
  EXPECT_EQ(Named("AttackerVfx1"), "FX_loc");  // the body has no second place for effects
  EXPECT_EQ(Named("AttackerProp"), "Prop");
  Place(EHelper::AttackerProp);
  EXPECT_EQ(Named("AttackerProp"), "AttackerProp");
  View->Objects->ClearSubHelpers();
  EXPECT_EQ(Named("AttackerVfx"), "");
}

}  // namespace Quib
