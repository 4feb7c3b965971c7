/*
 * Checks the components that put sound to use in a scene: music tracks, listeners, button and hold
 * sounds, dispatchers and automatic deactivation. Objects are read from short JSON templates and
 * copied into the scene, then followed frame by frame through volume, playing state and activity.
 * Tracks compete with each other, as do listeners, so the order in which objects are created,
 * disabled and enabled decides the results. Sounds played through groups are counted by the active
 * children of the group.
 */
#include "framework/Sound/Unused/SoundComponents.h"

#include <gtest/gtest.h>

#include "engine/core/Log.h"
#include "engine/scene/Scene.h"
#include "framework/Sound/DoctorAudio.h"
#include "framework/Sound/Unused/AudioListenerInstance.h"
#include "framework/Sound/Unused/MusicTrack.h"
#include "tests/support/Sounds.h"
#include "tests/support/UiScreen.h"

namespace {

using Engine::SceneObject;

struct SoundComponentsTest : testing::Test, UiScreen {
  // Takes just the members of the object, without the enclosing braces. The template is copied
  // because the tests need an object that lives in the scene.
  static SceneObject& Read(const std::string& json) {
    return Engine::Copy(Engine::Resources::Read<SceneObject>(R"({ "type": "Template", )" + json + "}"));
  }
  static SceneObject& Music(const std::string& clip, const std::string& settings = "{}", bool isLooping = true) {
    return Read(R"("name": ")" + clip + R"(", "MusicTrack": )" + settings + R"(, "AudioSource": { "PlaysAtStart": true,
        "Volume": 0.5, "IsLooping": )" +
                (isLooping ? "true" : "false") + R"(, "Clip": { "Name": ")" + clip + R"(", "Length": 1 } })");
  }
  static float Volume(SceneObject& object) { return object.Find<Engine::AudioSource>()->Volume; }
  static bool IsHeard(SceneObject& object) { return object.Find<Engine::AudioSource>()->IsPlaying(); }
  // Counts copies still in use, so it gives the number of sounds played only as long as none has
  // ended.
  static int Played(const SceneObject& group) {
    auto children = group.Children();
    return int(std::ranges::count_if(children, [](auto* child) { return child->IsActive(); }));
  }
};

TEST_F(SoundComponentsTest, MusicCrossfadesInRealTime) {
  Engine::Time::SetScale(0);
  auto& home = Music("home");
  EXPECT_EQ(Volume(home), 0.5f);
  // At equal priority the newer track takes over, starting from silence.
  auto& battle = Music("battle");
  EXPECT_EQ(Volume(battle), 0);
  // Seven frames of 0.05 s are half of a fade of 0.7 s, so both tracks are at half of their full
  // 0.5.
  App.Frames(7, 0.05f);
  EXPECT_NEAR(Volume(home), 0.25f, 1e-4f);
  EXPECT_NEAR(Volume(battle), 0.25f, 1e-4f);
  auto& quiet = Music("quiet", R"({ "Priority": -1 })");
  App.Frames(8, 0.05f);
  EXPECT_EQ(Volume(battle), 0.5f);
  EXPECT_FALSE(IsHeard(home));
  EXPECT_FALSE(IsHeard(quiet));

  battle.SetActive(false);
  App.Frames(7, 0.05f);
  // A step is 0.5 / 14, and seven of them make 0.25. The extra step is the volume the track still
  // had when it was stopped, from which it now rises.
  EXPECT_NEAR(Volume(home), 0.25f + 0.5f / 14, 1e-4f);  // continues from the last volume
  EXPECT_TRUE(IsHeard(home));
  battle.SetActive(true);
  App.Frame(0.05f);
  EXPECT_EQ(Morvent::MusicTrack::CurrentTrack()->Owner().Name, "battle");
}

TEST_F(SoundComponentsTest, MusicThatIsAlreadyPlayingContinues) {
  auto& shelf = SceneObject::Create("shelf");
  auto& kept = Music("home", R"({ "Persistent": true })");
  App.Frames(5);
  // Although its priority is higher, the newcomer is destroyed at once, because a track with the
  // same clip name is already playing. The kept track goes on at its volume without a new fade.
  Engine::Ref<SceneObject> again = Music("home", R"({ "Priority": 9 })");
  EXPECT_FALSE(again);
  App.Frames(5);
  EXPECT_TRUE(IsHeard(kept));
  EXPECT_EQ(Volume(kept), 0.5f);
  EXPECT_EQ(kept.GetScene()->Name, "Kept");
  EXPECT_NE(shelf.GetScene()->Name, "Kept");
}

TEST_F(SoundComponentsTest, FinishedMusicIsDeactivatedOrDestroyed) {
  // The jingle has the higher priority, so the other track stays silent even though it is created
  // later.
  auto& jingle = Music("jingle", R"({ "DisableAfterFinished": true, "Priority": 1 })", false);
  Engine::Ref<SceneObject> home = Music("home", R"({ "DestroyAfterFading": true })");
  App.Frame(0.5f);
  EXPECT_EQ(Morvent::MusicTrack::CurrentTrack()->Owner().Name, "jingle");
  EXPECT_TRUE(home);
  App.Frame(0.5f);
  App.Frame(0.5f);
  EXPECT_FALSE(home);  // the track has been silent for three frames
  EXPECT_TRUE(jingle.IsActive());
  App.Frames(2);
  EXPECT_FALSE(jingle.IsActive());
  EXPECT_FALSE(Morvent::MusicTrack::CurrentTrack());

  auto& mute = Music("mute");
  mute.SetActive(false);
  // The volume is set while the object is inactive and before it is copied, so that the copy finds
  // 0 as its full volume. Such a track must keep playing and not be taken for one that has faded
  // out.
  mute.Find<Engine::AudioSource>()->Volume = 0;
  auto& copy = Engine::Copy(mute);  // the track's full volume is 0
  copy.SetActive(true);
  App.Frames(3);
  EXPECT_TRUE(IsHeard(copy));
  EXPECT_EQ(Volume(copy), 0);
}

TEST_F(SoundComponentsTest, OnlyTheListenerWithTheHighestPriorityIsEnabled) {
  std::vector<SceneObject*> ears;
  for (int priority : {0, 5, 2, 5}) {
    ears.push_back(
        &Read(R"("AudioListener": {}, "AudioListenerInstance": { "Priority": )" + std::to_string(priority) + "}"));
  }
  auto hearing = [&] {
    std::string hear;
    for (auto* ear : ears) hear += ear->Find<Engine::AudioListener>()->IsEnabled() ? '1' : '0';
    return hear;
  };
  // Two listeners share the highest priority, and the earlier one wins.
  EXPECT_EQ(hearing(), "0100");
  // This one goes first: otherwise it would take over when its equal is disabled, and its own
  // listener would stay on.
  ears[3]->Find<Morvent::AudioListenerInstance>()->SetEnabled(false);
  ears[1]->Find<Morvent::AudioListenerInstance>()->SetEnabled(false);
  EXPECT_EQ(hearing(), "0110");  // a disabled component doesn't change its listener
}

TEST_F(SoundComponentsTest, OnlyEnabledButtonsMakeSounds) {
  auto& hover = AddSoundGroup("hover");
  auto& click = AddSoundGroup("click");
  auto& button = Picture("button", Canvas, {0, 0, 100, 50});
  auto& sounds = button.Add<Morvent::ButtonSounds>();
  sounds.HoverSound = "hover";
  sounds.ClickSound = "click";
  auto control = button.Find<Engine::Button>();
  control->Interactable = false;
  Tap(button);
  EXPECT_EQ(Played(hover) + Played(click), 0);
  // The pointer has to leave the button, so that the next tap enters it again and can cause the
  // hover sound.
  Engine::Input::Move({500, 500});
  App.Frame();
  control->Interactable = true;
  Tap(button);
  EXPECT_EQ(Played(hover), 1);
  EXPECT_EQ(Played(click), 1);
  // Without a button component there is nothing that could be disabled, so the click is heard
  // again.
  Engine::Destroy(control);
  Tap(button);
  EXPECT_EQ(Played(click), 2);
}

TEST_F(SoundComponentsTest, AHeldElementRepeatsItsEvent) {
  auto& beep = AddSoundGroup("beep", R"({ "CooldownTime": 0.05 })");
  // A cooldown also counts from the start of the application; these 0.2 s let it pass before the
  // first press.
  App.Frames(10);
  auto& element = Engine::Copy(Engine::Resources::Read<SceneObject>(
                                   R"({ "type": "Template", "name": "element", "Image": {},
      "UiRect": { "AnchorMin": [0, 0], "AnchorMax": [1, 1], "SizeDelta": [0, 0] },
      "DispatchEventOnHold": { "Event": [["#element", "PlaySound"]] }, "SoundCooldownTest": { "GroupName": "beep" } })"),
                               Canvas);
  int events = 0;
  element.Find<Morvent::DispatchEventOnHold>()->Event.Add([&] { ++events; });
  Engine::Input::Press({100, 100});
  App.Frames(6);
  // The event is raised in every frame, but the cooldown of 0.05 s covers two and a half frames of
  // 0.02 s. The sound is therefore played in the first and the fourth of the six.
  EXPECT_EQ(events, 6);
  EXPECT_EQ(Played(beep), 2);
  Engine::Input::Release();
  App.Frames(3);
  EXPECT_EQ(events, 6);

  Engine::Input::Press({100, 100});
  App.Frames(2);
  // The release happens while the element is inactive. Deactivation must end the hold by itself,
  // or the events would continue once the element is active again.
  element.SetActive(false);
  Engine::Input::Release();
  App.Frames(2);
  element.SetActive(true);
  App.Frames(2);
  EXPECT_EQ(events, 8);
}

TEST_F(SoundComponentsTest, SoundsAreDispatchedByName) {
  auto& group = AddSoundGroup("steps");
  auto& walker = SceneObject::Create("walker");
  walker.Add<Morvent::SoundEventDispatcher>();
  walker.SetPosition({1, 0, 0});
  // The three calls differ in place: the first sound is at the origin, the second stays where the
  // walker was at x = 1, and the third follows it to x = 2.
  for (const char* call : {"PlaySound2D", "PlaySound3D", "PlaySound3DAttached"}) walker.Call(call, "steps");
  walker.SetPosition({2, 0, 0});
  App.Frame();
  std::vector<float> places;
  for (auto* child : group.Children()) {
    if (child->IsActive()) places.push_back(child->Position().X);
  }
  std::ranges::sort(places);
  EXPECT_EQ(places, (std::vector<float>{0, 1, 2}));
}

TEST_F(SoundComponentsTest, AnObjectIsDeactivatedAfterItsSound) {
  // The source isn't playing, and three silent frames in a row are enough to deactivate the
  // object. Activating it again restarts the count, as the second round shows.
  auto& object = Read(R"("DisableGameObjectAfterPlaying": {}, "AudioSource": { "Clip": { "Length": 0.1 } })");
  for (int round = 0; round < 2; ++round) {
    App.Frames(2);
    EXPECT_TRUE(object.IsActive());
    App.Frame();
    EXPECT_FALSE(object.IsActive());
    object.SetActive(true);
  }
  // The clip of 0.1 s takes five frames and the silence after it three more, so the object is
  // still active after six frames and inactive after eight.
  object.Find<Engine::AudioSource>()->Play();
  App.Frames(6);
  EXPECT_TRUE(object.IsActive());
  App.Frames(2);
  EXPECT_FALSE(object.IsActive());
}

}  // namespace
