// How effects show and last on the fighters, by the timelines of the data.
#include <gtest/gtest.h>

#include "engine/render/Renderer.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Battle/Flow/FlowEvents.h"
#include "source/Features/BattleView/Effects/VfxComponents.h"
#include "source/Features/BattleView/Feedback/BattleEffectFeedbackManager.h"
#include "source/Features/BattleView/Stage/AnimationManager.h"
#include "source/Features/BattleView/StageMessages.h"
#include "tests/support/BattleStage.h"
#include "tests/support/OneAgainstOne.h"

namespace Quib {

using Battle::EActiveEffectEvent;

// Requests status effects on Bob and watches what the timelines make of them: effects in the
// scene, the idle pose, the material, and how long the battle stays busy. Fight must stay declared
// before Ann and Bob, whose initializers use its ids.
struct TimelinesTest : testing::Test, BattleStage {
  HelperComponent& Hidden = Place(EHelper::Hidden);
  Battle::Support::OneAgainstOne Fight{{.Id = "ann"}, {.Id = "bob"}};
  SceneActor &Ann = Fighter(Fight.Attacker.UniqueId, Battle::EVadovTeam::Team1),
             &Bob = Fighter(Fight.Defender.UniqueId, Battle::EVadovTeam::Team2);

  TimelinesTest() {
    // The entries differ in what the tests need: Frozen and Taunt make the battle wait, Taunt has
    // a lasting part and a delayed one, AttackUp and SpeedUp share one effect, and Silence has a
    // priority. MaxVfxPerCharacter allows two.
    const auto feedback = Engine::Resources::Read<BattleEffectFeedbackAsset>(R"({ "type": "BattleEffectFeedbackAsset",
      "MaxVfxPerCharacter": 2, "StatusVfxList": [
        { "StatusEffectType": "Frozen", "FeedbackAssets": { "ForcePlay": true, "FeedbackWaitDuration": 0.5,
          "ColorChange": "#0000FFFF", "TimelineClip": { "Events": [
            { "Time": 0, "Function": "idle frozen" }, { "Time": 0, "Function": "mat 0 persist" }] } } },
        { "StatusEffectType": "Stun", "FeedbackAssets": { "ForcePlay": true,
          "TimelineClip": { "Events": [{ "Time": 0, "Function": "idle stunned" }] } } },
        { "StatusEffectType": "Taunt", "FeedbackAssets": { "FeedbackWaitDuration": 0.2, "TimelineClip": { "Events": [
            { "Time": 0, "Function": "vfx flag persist" }, { "Time": 0.2, "Function": "vfx shout once" }] } } },
        { "StatusEffectType": "AttackUp", "FeedbackAssets": { "TimelineClip": { "Events": [
            { "Time": 0, "Function": "vfx boost once" }] } } },
        { "StatusEffectType": "SpeedUp", "FeedbackAssets": { "TimelineClip": { "Events": [
            { "Time": 0, "Function": "vfx boost once" }] } } },
        { "StatusEffectType": "Silence", "FeedbackAssets": { "Priority": 5, "TimelineClip": { "Events": [
            { "Time": 0, "Function": "vfx mute once" }] } } }] })");
    View->EffectFeedback->ReadTimelines(*feedback);
    for (const char* id : {"flag", "shout", "boost", "mute"}) AddEffect(id);
  }
  // The flag lasts until its animator gets the End trigger and plays a clip of 0.1; the others
  // have a lifetime of 0.5. The id doubles as the object's name, which Playing reads.
  void AddEffect(const std::string& id) {
    auto& effect = Engine::Copy(Engine::Resources::Read<Engine::SceneObject>(
        id != "flag" ? R"({ "type": "Template", "OneShotVfxComponent": { "_particleLifetime": 0.5 },
                            "ParticleSystem": { "Duration": 0.5 } })"
                     : R"({ "type": "Template", "PersistentVfxComponent": {}, "Animator": { "Controller": {
          "type": "AnimatorController", "Parameters": { "End": "trigger" }, "Layers": [{ "Name": "Flag", "States": {
            "Shown": { "Next": [{ "To": "End", "If": ["End"] }] },
            "End": { "Clip": { "Length": 0.1 }, "Next": [{ "To": "Over", "At": 1 }],
                     "Behaviours": [{ "type": "StateMachineEventDispatcher" }] }, "Over": {} } }] } } })"));
    effect.Name = id;
    View->Effects->AddVfxTemplate(id, effect.Require<VfxSceneObject>());
  }
  // Requests effects at the same time, and returns what is playing some frames later: "boost boost flag".
  using Requested = std::vector<std::pair<const char*, int32_t>>;
  std::string Show(const Requested& effects, int32_t frames = 2) {
    for (const auto& [effect, count] : effects) View->EffectFeedback->PlayEffectFeedback(effect, Bob, count);
    // Requests count as simultaneous up to this call, so the limit and the priorities apply to all
    // of them together.
    View->EffectFeedback->DispatchFeedbackClips();
    App->Frames(frames);
    return Playing();
  }
  std::string Playing() const {
    // A multiset sorts the names and keeps equal ones, so two boosts read as "boost boost".
    std::multiset<std::string> names;
    for (const Engine::SceneObject* object : View->Root->DefaultParentTransform().Children()) {
      if (object->Find<VfxSceneObject>() && object->IsActive()) names.insert(object->Name);
    }
    std::string text;
    for (const std::string& name : names) text += (text.empty() ? "" : " ") + name;
    return text;
  }
};

TEST_F(TimelinesTest, ALastingEffectStaysUntilItsLastSourceEnds) {
  EXPECT_EQ(Show({{"Taunt", 2}}), "flag");
  // The shout starts 0.2 into the timeline, so it is missing after the first 2 frames.
  EXPECT_EQ(Show({}, 12), "flag shout");
  EXPECT_EQ(Show({}, 60), "flag");
  // There are two sources, so the first ending leaves one and the second takes the flag down; a
  // third has nothing to end.
  EXPECT_EQ(Show({{"Taunt", -1}}, 20), "flag");
  EXPECT_EQ(Show({{"Taunt", -1}}, 20), "");
  EXPECT_EQ(Show({{"Taunt", -1}}, 20), "");
  EXPECT_EQ(Show({{"Taunt", 2}}), "flag");
  View->EffectFeedback->RemovePersistentBuffFeedback(Bob);
  // The removal drops both sources at once, but the shout of the timeline that has already started
  // still comes.
  EXPECT_EQ(Show({}, 20), "shout");
}

TEST_F(TimelinesTest, OnlyTheMostImportantSimultaneousEffectsAreShown) {
  // Four requests compete for two places. Taunt is left out, but it still counts as a source of
  // the flag.
  EXPECT_EQ(Show({{"AttackUp", 1}, {"AttackUp", 1}, {"SpeedUp", 1}, {"Taunt", 1}}), "boost boost");
  App->Frames(60);
  // The priority of Silence keeps Taunt out although two effects would fit.
  EXPECT_EQ(Show({{"Taunt", 1}, {"Silence", 1}}), "mute");
  App->Frames(60);
  EXPECT_EQ(Show({{"Taunt", 1}}), "flag");
  // Three Taunts have been requested by now: 3 - 2 = 1 keeps the flag, and the next ending brings
  // it to 0. Endings count even beside the more important Silence.
  EXPECT_EQ(Show({{"Taunt", -2}, {"Silence", 0}}, 60), "flag");  // the two that didn't show hold the flag, too
  EXPECT_EQ(Show({{"Taunt", -1}, {"Silence", 0}}, 60), "");
}

TEST_F(TimelinesTest, TheBattleWaitsForTheLongestEffect) {
  Show({{"AttackUp", 1}});
  EXPECT_FALSE(View->Busy.IsBusy());
  // The waits of 0.5 and 0.2 run side by side: the battle is still busy after 20 frames and free
  // after 30.
  Show({{"Frozen", 1}, {"Taunt", 1}}, 20);
  EXPECT_TRUE(View->Busy.IsBusy());
  App->Frames(10);
  EXPECT_FALSE(View->Busy.IsBusy());
}

TEST_F(TimelinesTest, TheStrongestEffectDecidesThePose) {
  std::map<std::string, Engine::Ref<Engine::Clip>> clips;
  AnimationStates states;
  for (const char* name : {"idle", "idle_proud", "angry", "sad", "frozen", "stunned"}) {
    clips[name] = Engine::CreateAsset<Engine::Clip>();
    states[name] = {clips[name]};
  }
  View->Animations->RegisterAnimationStates(Bob.Identifier(), states);
  // Finds the name of the clip that a request for idle gives; "?" means that it is none of the
  // registered ones.
  const auto pose = [&] {
    const auto* shown = View->Animations->ChooseAnimation(Bob.Identifier(), "idle");
    for (const auto& [name, clip] : clips) {
      if (shown && *shown == IAnimationBuffer::Clips{clip}) return name;
    }
    return std::string("?");
  };
  const auto swap = [&](const char* animation, EActiveEffectEvent event) {
    View->EffectFeedback->SwapIdleAnimation(Battle::IdleSwapVadovFlowEvent(animation, Fight.Defender, event));
    return pose();
  };
  // The comma operator lets the frames of Show pass before the pose is read.
  const auto change = [&](const char* effect, int32_t count) { return Show({{effect, count}}), pose(); };

  EXPECT_EQ(swap("angry", EActiveEffectEvent::Apply), "angry");
  EXPECT_EQ(change("Stun", 2), "stunned");
  EXPECT_EQ(change("Frozen", 1), "frozen");
  // The swap to sad is remembered behind the frozen pose and shows when the last status ends.
  EXPECT_EQ(swap("sad", EActiveEffectEvent::Apply), "frozen");
  EXPECT_EQ(change("Stun", -1), "frozen");
  EXPECT_EQ(change("Frozen", -1), "stunned");
  EXPECT_EQ(change("Stun", -1), "sad");
  EXPECT_EQ(swap("sad", EActiveEffectEvent::Remove), "angry");
  // An update doesn't add a second angry, otherwise one removal couldn't bring idle back.
  EXPECT_EQ(swap("angry", EActiveEffectEvent::Update), "angry");
  EXPECT_EQ(swap("angry", EActiveEffectEvent::Remove), "idle");
  EXPECT_EQ(*View->Animations->ChooseAnimation(Bob.Identifier(), "idle_proud"),
            IAnimationBuffer::Clips{clips["idle_proud"]});
}

TEST_F(TimelinesTest, ACloseUpHidesTheFrozenLook) {
  const auto look = [&] {
    const auto& material = *Bob.Owner().Child("Body")->Find<Engine::Renderer>()->SharedMaterials[0];
    return material.Shader ? material.Shader->Name : "";
  };
  Show({{"Frozen", 1}}, 5);
  const std::string ice = look();
  EXPECT_EQ(ice, VadovViewConstants::Shaders::ICE_BODY_SHADER_NAME);
  // The Frozen status goes on during the close-up, but its shader is taken off; leaving puts it
  // back without a new request.
  Morvent::MessageRouter::RaiseMessage(EnterVadovCameraMessage{{Ann, Bob, nullptr}});
  EXPECT_NE(look(), ice);
  Morvent::MessageRouter::RaiseMessage(ExitVadovCameraMessage());
  EXPECT_EQ(look(), ice);
}

}  // namespace Quib
