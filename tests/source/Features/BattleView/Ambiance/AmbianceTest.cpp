// The moods of a scene, as the shaders see them.
#include <gtest/gtest.h>

#include "engine/render/Material.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Features/BattleView/Ambiance/AmbianceManager.h"
#include "source/Features/BattleView/StageMessages.h"
#include "source/Game/Scenes/LutManager.h"
#include "source/Game/Scenes/VadovAmbianceStorage.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/TestScene.h"

namespace Quib {
namespace {

using Morvent::MessageRouter;
using Origin = AmbianceContext::EOrigin;

// Moods go in through Register or the storage, requests go out as messages, and After reads back
// the global shader properties. The manager is thus tested from end to end, without a look at its
// inner state. Time advances only when After runs frames.
struct AmbianceTest : testing::Test, TestScene {
  AmbianceTest() {
    Load(R"({ "name": "Luts", "LutManager": { "_lutDefault": { "type": "Texture", "Name": "day" } } },
            { "name": "Stage", "AmbianceManager": {} })");
    App->Frame();
  }
  // A mood with a step for each picture, which fades in within a second and stays for one.
  AmbianceConfigDataAsset& Mood(const std::string& id, const std::vector<std::string>& luts) {
    // The fixture owns the mood and the textures, because the manager and the picture list get
    // plain pointers. The reference returned is to the asset and not to the vector's slot, so it
    // survives later calls that grow the vector.
    auto& mood = *_moods.emplace_back(Engine::MakeOwned<AmbianceConfigDataAsset>());
    mood.Id = id;
    for (const std::string& lut : luts) {
      AmbianceStep step;
      // The step's id is padded with spaces and the one in the picture list is not, so the tests
      // pass only if ids are trimmed before they are matched.
      step.LutId = " " + lut + " ";
      // Equal minimum and maximum leave no spread in the duration, which keeps the timings below
      // exact.
      step.TransitionTime = step.DurationTimeMin = step.DurationTimeMax = 1;
      mood.AmbienceSteps.push_back(step);
      // This id gets no picture. A step with it leads back to the mood that was there before, as
      // the storm shows when it ends in noon.
      if (lut == "BeforeConfig") continue;
      _textures.push_back(Engine::MakeOwned<Engine::Texture>());
      _textures.back()->Name = lut;
      mood.LutInfoList.push_back({lut, _textures.back().get()});
    }
    return mood;
  }
  void Register(AmbianceConfigDataAsset& mood) { Find<AmbianceManager>("Stage").RegisterAmbiance(&mood); }
  static void Request(const std::string& mood, Origin origin, float seconds = 0) {
    MessageRouter::RaiseMessage(AmbianceContext{mood, seconds, origin});
  }
  std::string After(float seconds) {  // what is seen: "day 75% night"
    // A frame lasts 0.02 seconds, so 0.5 seconds are 25 frames. Rounding is needed because the
    // float quotient may fall just below the whole number.
    App->Frames(int32_t(std::lround(seconds / 0.02f)));
    auto& seen = Engine::Properties::Global();
    const auto name = [&](const char* lut) {
      const auto texture = seen.Get<Engine::Ref<Engine::Texture>>(lut);
      return texture ? texture->Name : std::string("-");
    };
    // The share is rounded to steps of 5% to absorb a frame more or less: 0.49 * 20 is 9.8, which
    // rounds to 10 and reads as 50%. At either end only the one visible picture is named.
    const auto share = int32_t(std::lround(seen.Get<float>("_LUTAtoB") * 20)) * 5;
    if (share == 0 || share == 100) return name(share == 0 ? "_LUTA" : "_LUTB");
    return name("_LUTA") + " " + std::to_string(share) + "% " + name("_LUTB");
  }

 private:
  std::vector<Engine::Owned<AmbianceConfigDataAsset>> _moods;
  std::vector<Engine::Owned<Engine::Texture>> _textures;
};

TEST_F(AmbianceTest, AnAmbiancePlaysItsStepsAndReturnsToTheLastingOne) {
  Register(Mood("Normal", {"noon"}));
  Register(Mood(" STORM ", {"clouds", "rain", "BeforeConfig"}));
  EXPECT_EQ(After(0), "day");
  Request("normal", Origin::BattleEffect);
  EXPECT_EQ(After(0.5f), "day 50% noon");
  EXPECT_EQ(After(2), "noon");

  Request("Storm", Origin::AnimationTrigger, 0.2f);
  // The storm's times from here on: clouds are complete after 0.2 seconds and stay until 1.2, rain
  // is complete at 2.2 and stays until 3.2, and noon is back at 4.2. The checks at 0.3, 2.3 and
  // 4.3 come just after these changes.
  EXPECT_EQ(After(0.3f), "clouds");  // as fast as the skill requests
  EXPECT_EQ(After(2), "rain");
  EXPECT_EQ(After(2), "noon");
  // A request for an unknown mood leaves the current one as it is.
  Request("nobody", Origin::AnimationTrigger);
  EXPECT_EQ(After(1), "noon");

  MessageRouter::RaiseMessage(SetRetraceAmbianceMessage());
  EXPECT_EQ(After(3), "noon");
  // Zero seconds from an animation mean a change at once, so the clouds are complete after 0.1
  // seconds. The same zero from a battle effect left the fade at the step's own second, as the 50%
  // above shows.
  Request("storm", Origin::AnimationTrigger, 0);
  EXPECT_EQ(After(0.1f), "clouds");
  MessageRouter::RaiseMessage(SetRetraceAmbianceMessage());
  EXPECT_EQ(After(6.5f), "noon");
}

TEST_F(AmbianceTest, SkillsInterruptAnAmbianceAndBattleEffectsWait) {
  for (const char* name : {"red", "green", "blue"}) Register(Mood(name, {name}));
  Request("red", Origin::BattleEffect);
  Request("green", Origin::BattleEffect);
  EXPECT_EQ(After(1.5f), "red");
  // Red fades in for a second and stays for one, so green starts at about 2 seconds and is
  // complete at 3. The checks are made at 1.5 and 3.5.
  EXPECT_EQ(After(2), "green");
  Request("red", Origin::BattleEffect);
  Request("blue", Origin::AnimationTrigger, 0.1f);
  EXPECT_EQ(After(1), "blue");
  EXPECT_EQ(After(5), "blue");  // the interrupted red mood doesn't come back
}

TEST_F(AmbianceTest, RetracingUsesTheRetraceStep) {
  auto& mood = Mood("cave", {"dark", "torch"});
  mood.retraceStep.LutId = "torch";
  // This mood isn't registered with the manager, which has to find it in the storage. Both ids are
  // the same key once case and spaces are dropped.
  The<VadovAmbianceStorage>()->AddAmbianceConfig("Cave ", &mood);
  The<VadovAmbianceStorage>()->AddAmbianceConfig("cave", &Mood("cave", {"late"}));  // the first stays
  Register(Mood("flash", {"white"}));
  Request("cave", Origin::BattleEffect);
  EXPECT_EQ(After(1.5f), "dark");
  EXPECT_EQ(After(2), "torch");
  Request("flash", Origin::AnimationTrigger);
  EXPECT_EQ(After(1), "white");
  // No mood has this id: the word itself asks for the retrace step. The torch is there within 0.1
  // seconds, so the change doesn't take the usual second.
  Request("retrace", Origin::BattleEffect);
  EXPECT_EQ(After(0.1f), "torch");
}

TEST_F(AmbianceTest, EffectsAreShownWhileTheAmbianceLasts) {
  auto light = Engine::MakeOwned<Engine::SceneObject>();
  light->Name = "Lightning";
  auto& storm = Mood("storm", {"clouds"});
  storm.AmbienceSteps[0].FXTemplate = light.get();
  storm.AmbienceSteps[0].WaitingTime = 0.5f;
  Register(storm);
  Register(Mood("calm", {"blue"}));
  Request("storm", Origin::BattleEffect);
  After(0.3f);
  EXPECT_FALSE(Object("Lightning").IsActive());
  After(0.3f);
  EXPECT_TRUE(Object("Lightning").IsActive());
  Request("calm", Origin::BattleEffect);
  // The storm ends 2 seconds after its request. Now, at about 2.6, calm is fading in and the
  // lightning has to be gone.
  After(2);
  EXPECT_FALSE(Object("Lightning").IsActive());
  Request("storm", Origin::BattleEffect);
  After(2);
  Request("calm", Origin::AnimationTrigger);  // in the frames before the lightning would show
  After(1);
  // An interruption must also cancel an effect that is still waiting for its time, or the
  // lightning would appear in the calm mood.
  EXPECT_FALSE(Object("Lightning").IsActive());
  EXPECT_EQ(Problems(), "");
}

TEST_F(AmbianceTest, ASecondLutManagerDoesNotReplaceTheFirst) {
  Register(Mood("red", {"red"}));
  Request("red", Origin::BattleEffect);
  EXPECT_EQ(After(1.5f), "red");
  Engine::SceneObject::Create("Luts again").Add<LutManager>();
  EXPECT_EQ(After(0.1f), "red");
  EXPECT_EQ(&LutManager::Instance()->Owner(), &Object("Luts"));
  // Without its ambiance manager the scene goes back to the default picture of the first
  // LutManager, so a mood doesn't leak into what is shown next.
  Engine::Destroy(Object("Stage"));
  EXPECT_EQ(After(0.1f), "day");
}

}  // namespace
}  // namespace Quib
