// Reusable effects, the props of skills, and fighters who are knocked out and revived.
#include <gtest/gtest.h>

#include "engine/animation/Animator.h"
#include "engine/render/Renderer.h"
#include "source/Features/BattleView/Director/VadovViewExceptions.h"
#include "source/Features/BattleView/Effects/BaseFadeAnimationComponent.h"
#include "source/Features/BattleView/Effects/CharacterComponent.h"
#include "source/Features/BattleView/Effects/PropManager.h"
#include "source/Features/BattleView/Effects/PropSceneObject.h"
#include "source/Features/BattleView/Effects/VfxComponents.h"
#include "source/Features/BattleView/Effects/VfxManager.h"
#include "tests/support/BattleStage.h"

namespace Quib {

using enum Battle::EVadovTeam;

// The members are inserted as JSON text after the type, so they must be written without the outer
// braces.
static Engine::Ref<Engine::SceneObject> Template(const std::string& members) {
  return Engine::Resources::Read<Engine::SceneObject>(R"({ "type": "Template", )" + members + "}");
}

// A stage with two helpers, the fighter ann, whose own place is at X 6, and two effects. Stars end
// by themselves, while the aura lasts until it is stopped.
struct EffectsTest : testing::Test, BattleStage {
  HelperComponent &Hidden = Place(EHelper::Hidden, {0, -60, 0}), &Middle = Place(EHelper::Attacker, {2, 0, 0});
  SceneActor& Ann = Fighter("ann", Team1);

  EffectsTest() {
    AddEffect("stars", R"("OneShotVfxComponent": { "_particleLifetime": 0.5 }, "ParticleSystem": { "Duration": 0.5 })");
    // The animator waits in Shown until the End trigger is set, plays the end clip for half a
    // second and moves on to Over. The behaviour on End reports these state changes, which is how
    // the effect can learn that its end was played.
    AddEffect("aura", R"("PersistentVfxComponent": {}, "Animator": { "Controller": { "type": "AnimatorController",
        "Parameters": { "End": "trigger" }, "Layers": [{ "Name": "Aura", "States": {
          "Shown": { "Next": [{ "To": "End", "If": ["End"] }] },
          "End": { "Clip": { "Length": 0.5 }, "Next": [{ "To": "Over", "At": 1 }],
                   "Behaviours": [{ "type": "StateMachineEventDispatcher" }] },
          "Over": {} } }] } })");
  }
  void AddEffect(const std::string& id, const std::string& members) {
    auto& effect = Engine::Copy(Template(members)).Require<VfxSceneObject>();
    // Playing looks for copies by their name, so the template must bear the id.
    effect.Owner().Name = id;
    effect.RenderAtParticleLayer = true;
    View->Effects->AddVfxTemplate(id, effect);
  }
  // The positions of all copies of an effect that are playing: "2 0".
  std::string Playing(const std::string& id) const {
    std::string places;
    for (const Engine::SceneObject* object : View->Root->DefaultParentTransform().Children()) {
      // Copies that have finished stay under the same parent but are inactive, so they are not
      // counted as playing.
      if (object->Name != id || !object->IsActive()) continue;
      const Engine::Vector3 at = object->Position();
      places += Engine::Format("{0}{1:0.#} {2:0.#}", places.empty() ? "" : ", ", at.X, at.Y);
    }
    return places;
  }
  std::string PlayingAfter(float seconds, const std::string& id) const {
    // A frame lasts 0.02 s, so 0.9 s are 45 frames. Rounding avoids losing a frame when the
    // division gives slightly less than a whole number.
    App->Frames(int32_t(std::lround(seconds / 0.02f)));
    return Playing(id);
  }
};

// ---- Effects

TEST_F(EffectsTest, AnEffectPlaysAtEachPlaceAndIsThenReused) {
  // A second helper of the same kind: an effect for the attacker's place is now played at both, X
  // 2 and X 5.
  Place(EHelper::Attacker, {5, 0, 0});
  EXPECT_EQ(Playing("stars"), "");
  View->Effects->PlayVfxOneShotAndFollow("stars", "attacker");
  // Ids are found regardless of upper and lower case.
  View->Effects->PlayVfxOneShotAtPosition("STARS", "attacker");
  Middle.Owner().SetPosition({3, 1, 0});
  // The moved helper takes along the copy that follows it, to 3 1, while the copy played at a
  // position stays at 2 0. At 0.9 s the effects still run, and by 1.1 s they are over, which fits
  // 0.5 s of emission plus 0.5 s of particle lifetime.
  EXPECT_EQ(PlayingAfter(0.9f, "stars"), "3 1, 5 0, 2 0, 5 0");  // two of the effects follow their places
  EXPECT_EQ(PlayingAfter(0.2f, "stars"), "");
  const size_t copies = View->Root->DefaultParentTransform().Children().size();
  View->Effects->PlayVfxOneShotOnGround("stars", Ann);
  EXPECT_EQ(Playing("stars"), "6 0");
  // The number of objects is unchanged, so a finished copy was used again.
  EXPECT_EQ(View->Root->DefaultParentTransform().Children().size(), copies);
  // An unknown effect or an unknown place plays nothing and does not throw.
  View->Effects->PlayVfxOneShotAndFollow("rain", "attacker");
  View->Effects->PlayVfxOneShotAndFollow("stars", "nowhere");
  EXPECT_EQ(Playing("stars"), "6 0");
}

TEST_F(EffectsTest, ALastingEffectRunsUntilStoppedAndPlaysItsEnd) {
  // Moves ann away from her own place, so that her current position, 2 0, differs from her default
  // one, 6 0.
  Ann.GetSceneComponentOfType<FollowerComponent>()->SetTargetHelper(Middle);
  App->Frames(3);
  VfxInstance aura = View->Effects->PlayVfxPersistentAtPosition("aura", Ann, /*useDefaultPosition=*/false);
  VfxInstance home = View->Effects->PlayVfxPersistentAtPosition("aura", Ann, /*useDefaultPosition=*/true);
  EXPECT_EQ(PlayingAfter(3, "aura"), "2 0, 6 0");
  aura.Stop();
  // Stop sets off the end clip of 0.5 s: the aura can still be seen after 0.3 s and is gone after
  // 0.7 s. The other copy is not affected.
  EXPECT_EQ(PlayingAfter(0.3f, "aura"), "2 0, 6 0");
  EXPECT_EQ(PlayingAfter(0.4f, "aura"), "6 0");
  // An unknown effect gives an empty instance, which tests as false.
  EXPECT_FALSE(View->Effects->PlayVfxPersistentAtPosition("rain", Ann, false));
}

TEST_F(EffectsTest, AnEffectOnAFighterFollowsTheFighter) {
  App->Frames(2);  // until the body has its places for effects
  View->Effects->PlayVfxOneShotAndFollow("stars", Ann);
  VfxInstance aura = View->Effects->PlayVfxPersistentAndFollow("aura", Ann);
  // The effects sit one unit above the fighter's position, at a place on the body and not at the
  // feet.
  EXPECT_EQ(PlayingAfter(0.1f, "stars") + ", " + Playing("aura"), "6 1, 6 1");
  Ann.GetSceneComponentOfType<FollowerComponent>()->SetTargetHelper(Middle);
  EXPECT_EQ(PlayingAfter(0.1f, "stars") + ", " + Playing("aura"), "2 1, 2 1");
  // A helper is not a fighter and has no body to follow. Unlike an unknown effect, this is
  // reported as an exception.
  EXPECT_THROW(View->Effects->PlayVfxPersistentAndFollow("aura", Middle.SceneObject()), VadovViewException);
}

TEST_F(EffectsTest, StoppingAnEndedEffectDoesNotStopTheNext) {
  VfxInstance over = View->Effects->PlayVfxPersistentAtPosition("stars", Ann, false);  // this effect ends by itself
  EXPECT_EQ(PlayingAfter(1.1f, "stars"), "");
  VfxInstance next = View->Effects->PlayVfxPersistentAtPosition("stars", Ann, false);
  // The first effect has ended and its copy may already serve the second one. Stopping through the
  // old instance must therefore leave the running effect alone.
  over.Stop();
  EXPECT_EQ(Playing("stars"), "6 0");
  // Stars have no end clip, so they vanish at once.
  next.Stop();
  EXPECT_EQ(Playing("stars"), "");
}

TEST_F(EffectsTest, AnEffectIsDrawnOnTheSideOfTheAttacker) {
  Fighter("bob", Team2);
  const auto layerAt = [&](const std::string& attacker, const std::string& place) {
    // The attacker must be set first, because the layer is chosen when the effect is played.
    View->Characters->SetVadovAttacker(attacker);
    View->Effects->PlayVfxOneShotAtPosition("stars", place);
    const int32_t layer = Object("stars").Layer;
    // 60 frames are 1.2 s, long enough for the stars to end, so the next call does not find an
    // effect of the previous one.
    App->Frames(60);
    return Engine::Format("{0}", layer == VadovViewConstants::ParticleAttackerSceneLayer()   ? "left"
                                 : layer == VadovViewConstants::ParticleDefenderSceneLayer() ? "mirrored"
                                                                                             : "neither");
  };
  Place(EHelper::Defender);
  Place(EHelper::StageProp1);
  // The side depends on both arguments. Ann's team is on the left, so her own place is left and
  // the defender's is mirrored; with bob attacking, the attacker's place is mirrored. A place of
  // the stage, or no attacker at all, belongs to neither side.
  EXPECT_EQ(layerAt("ann", "attacker"), "left");
  EXPECT_EQ(layerAt("ann", "Defender"), "mirrored");
  EXPECT_EQ(layerAt("bob", "Attacker"), "mirrored");
  EXPECT_EQ(layerAt("bob", "StageProp1"), "neither");
  EXPECT_EQ(layerAt("", "Attacker"), "neither");
}

// ---- Props

TEST_F(EffectsTest, PropsAreCopiedAsNeededAndRemovedAfterwards) {
  // Counts the hammers that are in use, whereas the children of the parent also include copies
  // kept in reserve.
  const auto hammers = [&] { return View->Objects->GetSceneObjects("hammer", false).size(); };
  View->Props->AddPropTemplate("hammer", Template(R"("name": "Hammer", "BaseSceneObject": {}, "Animator": {})"));
  const size_t objects = View->Root->DefaultParentTransform().Children().size();
  EXPECT_TRUE(View->Props->IsProp("Hammer"));
  EXPECT_EQ(hammers(), 0u);
  View->Props->RequestProps("hammer", 1);
  EXPECT_EQ(View->Root->DefaultParentTransform().Children().size(), objects);  // one copy was made with the template
  View->Props->RequestProps("hammer", 3);
  // A request names the number that is needed, not a number to add: after 1, 3 and 2 there are
  // three hammers.
  View->Props->RequestProps("hammer", 2);
  EXPECT_EQ(hammers(), 3u);
  App->Frame();
  // Props wait at the hidden helper, 60 units below the stage, until something places them.
  EXPECT_EQ(Object("Hammer").Position().Y, -60);
  // The template has just an animator, so this component was added while the prop was prepared.
  EXPECT_TRUE(Object("Hammer").Find<AnimationComponent>());
  View->Props->ResetProps();
  EXPECT_EQ(hammers(), 0u);
  View->Props->RequestProps("hammer", 3);
  // Two objects more than at the start: one copy came with the template and two were added for the
  // first request of three. After the reset all three are used again.
  EXPECT_EQ(View->Root->DefaultParentTransform().Children().size(), objects + 2);
  EXPECT_EQ(Problems(), "");
  // An unknown prop is logged, and the battle goes on without it.
  View->Props->RequestProps("saw", 1);
  EXPECT_EQ(Problems(), "The battle continues without the prop 'saw'.\n");
}

TEST_F(EffectsTest, APropsCameraIsOffUntilAClipEnablesIt) {
  View->Props->AddPropTemplate("drone",
                               Template(R"("children": [{ "name": "Lens", "CameraProp": {}, "Camera": {} }])"));
  View->Props->RequestProps("drone", 2);
  App->Frames(2);
  for (const auto& drone : View->Objects->GetSceneObjects("drone", false)) {
    // The template leaves the camera's object active, so switching it off is the work of the prop
    // code, and it must happen for each copy.
    EXPECT_FALSE(drone->EngineObject().Child("Lens")->IsActive());
  }
}

// ---- Models

TEST_F(EffectsTest, AFighterShowsTheLogoOfItsTeam) {
  const auto logos = [&](int32_t layer, const std::string& names) {
    auto& fighter = Engine::Copy(
        Template(R"("CharacterComponent": {}, "children": [{ "name": "Body", "children": [)" + names + "] }]"));
    // The layer tells the team and must be set before the frames in which the component picks the
    // logo.
    fighter.Layer = layer;
    App->Frames(2);
    std::string shown;
    for (const Engine::SceneObject* logo : fighter.Child("Body")->Children())
      shown += logo->IsActive() ? logo->Name + " " : "";
    return shown;
  };
  const std::string both = R"({ "name": "logo_attack" }, { "name": "logo_defense" })";
  EXPECT_EQ(logos(VadovViewConstants::AttackerSceneLayer(), both), "logo_attack ");
  EXPECT_EQ(logos(VadovViewConstants::DefenderSceneLayer(), both), "logo_defense ");
  // With a single logo there is nothing to choose from, so it stays visible even on the other
  // side.
  EXPECT_EQ(logos(VadovViewConstants::DefenderSceneLayer(), R"({ "name": "logo_attack" })"), "logo_attack ");
}

TEST(LoadCharacterAnimatorOverrideTest, AModelInASceneIsNamedAfterItsCharacter) {
  const BattleStage stage(R"({ "name": "Gate", "LoadCharacterAnimatorOverride": { "_character": "#ember_1_1" } },
    { "name": "Empty", "LoadCharacterAnimatorOverride": {} },
    { "name": "ember_1_1", "Animator": {}, "children": [{ "name": "Body" }] })");
  // The model was called ember_1_1 and is now found through its child, because its own name has
  // lost the numbers.
  EXPECT_EQ(stage.Object("Body").Parent()->Name, "ember");
  EXPECT_EQ(stage.Object("Body").Layer, VadovViewConstants::UISceneLayer());
  // The object without a character is skipped without a logged problem.
  EXPECT_EQ(stage.Problems(), "");
}

// ---- Falling and coming back

struct FadesTest : EffectsTest {
  // Half a second after its trigger the clip has written the end.
  template <class T>
  T& Fade(const std::string& trigger, int begin, int end) {
    // Builds the start of an animator state whose clip moves CutoutValue from one value to the
    // other within 0.5 s. Doubled braces are literal ones for Format. The text stays open after
    // the clip, so that the caller can add the transitions.
    const auto state = [](int from, int to) {
      return Engine::Format(R"({{ "Clip": {{ "Length": 0.5, "Curves": [
          {{ "Field": "{0}.CutoutValue", "Curve": [[0, {1}], [0.5, {2}]] }}] }}, )",
                            Engine::TypeName<T>(), from, to);
    };
    // Idle holds the first value until the parameter is true; Fade then runs to the last value.
    // When the parameter is false again the animator returns to Idle, which makes the fade
    // repeatable.
    auto& fade = Engine::Copy(
        Template(R"("Animator": { "Controller": { "type": "AnimatorController", "Parameters": { ")" + trigger +
                 R"(": false }, "Layers": [{ "Name": "Fade", "States": { "Idle": )" + state(begin, begin) +
                 R"("Next": [{ "To": "Fade", "If": [")" + trigger + R"("] }] }, "Fade": )" + state(begin, end) +
                 R"("Next": [{ "To": "Idle", "If": ["!)" + trigger + R"("] }] } } }] } })"));
    return fade.template Add<T>();
  }
  // Hides the stage's function of the same name, so further fighters can't be created by the plain
  // name in this fixture.
  CharacterComponent& Fighter = *Ann.GetSceneComponentOfType<CharacterComponent>();
  // The value is the visible part: falling runs from 1 to 0 and coming back from 0 to 1.
  DeathAnimationComponent& Death = Fade<DeathAnimationComponent>("fadeOut", 1, 0);
  ReviveAnimationComponent& Revival = Fade<ReviveAnimationComponent>("fadeIn", 0, 1);

  FadesTest() {
    // The fighter and its two fades refer to each other, so they are all created first and then
    // connected in both directions.
    Fighter.SetUpComponent(Death, Revival, *Ann.GetSceneComponentOfType<FollowerComponent>());
    Ann.SetUpComponent(Fighter);
    Death.SetUpComponent(Fighter);
    Revival.SetUpComponent(Fighter);
    App->Frames(3);
  }
  // How much of the fighter can be seen.
  float After(float seconds) const {
    App->Frames(int32_t(std::lround(seconds / 0.02f)));
    const auto& materials = Ann.Owner().Child("Body")->Find<Engine::Renderer>()->SharedMaterials;
    // An inactive fighter can't be seen whatever its material says. One without a material has no
    // cut and counts as fully visible.
    if (!Ann.Owner().IsActive()) return 0;
    return materials.empty() ? 1 : materials[0]->Get<float>("_CutAmount");
  }
};

TEST_F(FadesTest, ADefeatedFighterFadesOutAndCanFadeIn) {
  // The second round shows that both fades return to their starting state and can be used again.
  for (int round = 0; round < 2; ++round) {
    Ann.PlayFadeOutAnimation();
    // The fade does not show at once: the fighter is still whole after 0.4 s, about half gone
    // after 0.8 s, and gone and inactive after 1.2 s.
    EXPECT_EQ(After(0.4f), 1);
    EXPECT_NEAR(After(0.4f), 0.5f, 0.2f);
    EXPECT_EQ(After(0.4f), 0);
    EXPECT_FALSE(Ann.Owner().IsActive());
    Ann.PlayFadeInAnimation();
    // The fighter must be active from the start of the fade, or nothing of it could be seen coming
    // back.
    EXPECT_TRUE(Ann.Owner().IsActive());
    EXPECT_NEAR(After(0.8f), 0.5f, 0.2f);
    EXPECT_EQ(After(0.4f), 1);
  }
}

TEST_F(FadesTest, AFighterDefeatedFromTheStartFadesInWhenRevived) {
  Ann.Owner().SetActive(false);
  Ann.PlayFadeInAnimation();
  // No fade out came before, so the revival itself has to start from an invisible fighter.
  EXPECT_EQ(After(0.4f), 0);
  EXPECT_NEAR(After(0.4f), 0.5f, 0.2f);
  EXPECT_EQ(After(0.4f), 1);
}

TEST_F(FadesTest, AFighterRevivedDuringTheFadeStaysVisible) {
  Ann.PlayFadeOutAnimation();
  // The fall has been started but can't be seen yet.
  After(0.2f);
  Ann.PlayFadeInAnimation();
  // Two seconds are longer than both fades together, so an end of the fall that was still pending
  // would have hidden the fighter by now.
  EXPECT_EQ(After(2), 1);
}

}  // namespace Quib
