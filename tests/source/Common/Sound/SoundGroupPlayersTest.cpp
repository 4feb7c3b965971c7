// Buttons, bars and animations with sounds.
#include "source/Common/Sound/SoundGroupPlayers.h"

#include <gtest/gtest.h>

#include "engine/ui/UiRect.h"
#include "framework/Locator/ServiceFactory.h"
#include "source/Common/Sound/QuibSoundDispatcher.h"
#include "tests/support/RecordingSounds.h"
#include "tests/support/TestScene.h"

namespace Quib {
namespace {

struct SoundGroupPlayersTest : testing::Test, TestScene {
  void Play(const std::string& objects) {
    Load(objects);
    Glidan::ServiceFactory::Instance().RegisterSingleton<IAudioPlayerFacade>(Engine::MakeOwned<RecordingSounds>());
    App->Frame();
    RecordingSounds::Played.clear();
  }
  static std::string PlayedSounds() { return std::exchange(RecordingSounds::Played, ""); }
};

TEST_F(SoundGroupPlayersTest, OnlyEnabledButtonsPlayTheirSound) {
  Play(R"({ "name": "events", "EventSystem": {} }, { "name": "screen", "Canvas": {}, "children": [
      { "name": "state" },
      { "name": "buy", "Image": {}, "Button": {}, "ButtonClickSoundPlayer": { "_soundName": "coin" } },
      { "name": "open", "UiRect": { "AnchoredPosition": [0, 200] }, "Image": {}, "Button": {}, "ButtonClickSoundPlayer": { "_soundName": "door",
        "_playerType": "Advanced", "_deactivatedSoundName": "locked", "_stateObject": "#state" } } ] })");
  Tap("buy"), Tap("open");
  EXPECT_EQ(Problems(), "");
  EXPECT_EQ(PlayedSounds(), "coin door ");
  Object("state").SetActive(false);
  for (const char* suffix : {"_gold", "_silver"}) Find<BaseSoundPlayer>("buy").AppendSoundGroupName(suffix);
  Tap("buy"), Tap("open");
  EXPECT_EQ(PlayedSounds(), "coin_silver locked ");
  Find<Engine::Button>("buy").Interactable = false;
  Tap("buy");
  EXPECT_EQ(PlayedSounds(), "");
}

TEST_F(SoundGroupPlayersTest, TapsClickUnlessTheirTargetHasItsOwnSound) {
  Play(R"({ "name": "events", "EventSystem": {}, "TapSoundPlayer": { "_soundName": "click" } },
    { "name": "screen", "Canvas": {}, "children": [
      { "name": "row", "Image": {}, "ClickBinding": {} },
      { "name": "tab", "UiRect": { "AnchoredPosition": [0, 200] }, "Image": {}, "ClickBinding": {},
        "ButtonClickSoundPlayer": { "_soundName": "turn" } },
      { "name": "paper", "UiRect": { "AnchoredPosition": [200, 0] }, "Image": {}, "Button": {},
        "ButtonClickSoundPlayer": { "enabled": false } },
      { "name": "picture", "UiRect": { "AnchoredPosition": [200, 200] }, "Image": {} },
      { "name": "sold", "UiRect": { "AnchoredPosition": [0, -200] }, "Image": {},
        "Button": { "Interactable": false } } ] })");
  const std::pair<const char*, std::string> cases[] = {
      {"row", "click "}, {"tab", "turn "}, {"paper", ""}, {"picture", ""}, {"sold", ""}};
  for (const auto& [name, sound] : cases) {
    Tap(name);
    EXPECT_EQ(PlayedSounds(), sound) << name;
  }
  EXPECT_EQ(Problems(), "");
}

TEST_F(SoundGroupPlayersTest, ABarPlaysASoundWhileItGrows) {
  Play(R"({ "name": "bar", "UiRect": { "AnchorMax": [0, 1] },
            "ProgressBarSoundPlayer": { "_soundName": "fill", "_maxPitch": 2, "_pitchIncrement": 0.5 } })");
  auto& rect = Find<Engine::UiRect>("bar");
  for (float anchor : {0.2f, 0.5f, 0.1f, 0.2f, 0.2f}) {
    rect.AnchorMax.X = anchor;
    App->Frame();
  }
  EXPECT_EQ(PlayedSounds(), "fill again and again ~120 ~150 ~170 no fill ");
}

TEST_F(SoundGroupPlayersTest, ClipsPlaySoundsThatCanBeReplaced) {
  Play(R"({ "name": "owl", "QuibSoundDispatcher": { "SoundGroupOverrides": { "hoot": "owl_hoot" } } })");
  auto& owl = Find<QuibSoundDispatcher>("owl");
  owl.PlaySound2D({.Text = "hoot"});
  owl.PlaySound3DCondition({.Text = "hoot", .Integer = 7});
  EXPECT_EQ(PlayedSounds(), "owl_hoot ");
  owl.AddConditionListener([](int32_t condition, bool& holds) {
    holds = true;
    return condition == 7;
  });
  owl.SetPitch(1.5f);
  owl.PlaySound3DCondition({.Text = "hoot", .Integer = 7});
  owl.PlaySound3DConditionAttached({.Text = "step", .Integer = 8});
  EXPECT_EQ(PlayedSounds(), "owl_hoot there ~150 ");
  owl.SetSoundGroupName("snore");
  owl.PlaySound3DAttached("step");
  EXPECT_EQ(PlayedSounds(), "snore with it ~150 ");
}

}  // namespace
}  // namespace Quib
