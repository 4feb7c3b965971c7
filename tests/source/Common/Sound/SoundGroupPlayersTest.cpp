// Buttons, bars and animations that sound.
#include "source/Common/Sound/SoundGroupPlayers.h"

#include <gtest/gtest.h>

#include "engine/ui/UiRect.h"
#include "framework/Locator/ServiceFactory.h"
#include "source/Common/Sound/QuibSoundDispatcher.h"
#include "tests/support/TestScene.h"

namespace Quib {
namespace {

struct Sounds : Engine::Object, IAudioPlayerFacade {
  static inline std::string Heard;
  struct Playing : IPlayingAudio {
    bool IsPlaying() const override { return true; }
    bool IsLooping() const override { return true; }
    void SetPitch(float pitch) override { Heard += "~" + std::to_string(int(pitch * 100 + 0.5f)) + " "; }
    void Stop() override {}
  };
  std::shared_ptr<IPlayingAudio> Play(const std::string& id, const char* how) {
    Heard += id + how;
    return std::make_shared<Playing>();
  }
  using Place = Engine::Ref<Engine::SceneObject>;
  void InitializeVoiceOverConfiguration() override {}
  void Play2DAndForget(const std::string& id) override { Play(id, " "); }
  std::shared_ptr<IPlayingAudio> Play2D(const std::string& id, bool repeat) override {
    return Play(id, repeat ? " again and again " : " ");
  }
  void Play3DAndForget(const std::string& id, Engine::Vector3) override { Play(id, " there "); }
  std::shared_ptr<IPlayingAudio> Play3D(const std::string& id, Engine::Vector3, bool) override {
    return Play(id, " there ");
  }
  void Play3DAndForget(const std::string& id, const Place&) override { Play(id, " with it "); }
  std::shared_ptr<IPlayingAudio> Play3D(const std::string& id, const Place&, bool) override {
    return Play(id, " with it ");
  }
  void PlayVoiceOver(const std::string&, const std::string&) override {}
  void Stop(const std::string& id) override { Heard += "no " + id + " "; }
  void StopAll() override { Heard += "silence "; }
};

struct SoundGroupPlayersTest : testing::Test, TestScene {
  void Play(const std::string& objects) {
    Load(objects);
    Glidan::ServiceFactory::Instance().RegisterSingleton<IAudioPlayerFacade>(Engine::MakeOwned<Sounds>());
    App->Frame();
    Sounds::Heard.clear();
  }
  static std::string Heard() { return std::exchange(Sounds::Heard, ""); }
};

TEST_F(SoundGroupPlayersTest, AButtonSoundsAsLongAsItCanBePressed) {
  Play(R"({ "name": "events", "EventSystem": {} }, { "name": "screen", "Canvas": {}, "children": [
      { "name": "state" },
      { "name": "buy", "Image": {}, "Button": {}, "ButtonClickSoundPlayer": { "_soundName": "coin" } },
      { "name": "open", "UiRect": { "AnchoredPosition": [0, 200] }, "Image": {}, "Button": {}, "ButtonClickSoundPlayer": { "_soundName": "door",
        "_playerType": "Advanced", "_deactivatedSoundName": "locked", "_stateObject": "#state" } } ] })");
  Tap("buy"), Tap("open");
  EXPECT_EQ(Problems(), "");
  EXPECT_EQ(Heard(), "coin door ");
  Object("state").SetActive(false);
  for (const char* suffix : {"_gold", "_silver"}) Find<BaseSoundPlayer>("buy").AppendSoundGroupName(suffix);
  Tap("buy"), Tap("open");
  EXPECT_EQ(Heard(), "coin_silver locked ");
  Find<Engine::Button>("buy").Interactable = false;
  Tap("buy");
  EXPECT_EQ(Heard(), "");
}

TEST_F(SoundGroupPlayersTest, ABarSoundsWhileItGrows) {
  Play(R"({ "name": "bar", "UiRect": { "AnchorMax": [0, 1] },
            "ProgressBarSoundPlayer": { "_soundName": "fill", "_maxPitch": 2, "_pitchIncrement": 0.5 } })");
  auto& rect = Find<Engine::UiRect>("bar");
  for (float anchor : {0.2f, 0.5f, 0.1f, 0.2f, 0.2f}) {
    rect.AnchorMax.X = anchor;
    App->Frame();
  }
  EXPECT_EQ(Heard(), "fill again and again ~120 ~150 ~170 no fill ");
}

TEST_F(SoundGroupPlayersTest, ClipsCallForSoundsThatMayBeReplaced) {
  Play(R"({ "name": "owl", "QuibSoundDispatcher": { "SoundGroupOverrides": { "hoot": "owl_hoot" } } })");
  auto& owl = Find<QuibSoundDispatcher>("owl");
  owl.PlaySound2D({.Text = "hoot"});
  owl.PlaySound3DCondition({.Text = "hoot", .Integer = 7});
  EXPECT_EQ(Heard(), "owl_hoot ");
  owl.AddConditionListener([](int32_t condition, bool& holds) {
    holds = true;
    return condition == 7;
  });
  owl.SetPitch(1.5f);
  owl.PlaySound3DCondition({.Text = "hoot", .Integer = 7});
  owl.PlaySound3DConditionAttached({.Text = "step", .Integer = 8});
  EXPECT_EQ(Heard(), "owl_hoot there ~150 ");
  owl.SetSoundGroupName("snore");
  owl.PlaySound3DAttached("step");
  EXPECT_EQ(Heard(), "snore with it ~150 ");
}

}  // namespace
}  // namespace Quib
