/*
 * Checks the decibel levels that the mixer controller writes and the place of the one audio
 * listener. A channel's stored volume, its on/off switch and the general mute are kept apart, and
 * the tests read the level that results from them. Fades and listener moves advance only when a
 * test runs frames. The mixer and the listener both exist once, so a second copy of either has to
 * vanish.
 */
#include <gtest/gtest.h>

#include "engine/Application.h"
#include "engine/assets/Resources.h"
#include "engine/core/Log.h"
#include "engine/scene/Scene.h"
#include "framework/Framework.h"
#include "framework/Locator/ServiceFactory.h"
#include "source/Common/Sound/AudioListenerController.h"
#include "source/Common/Sound/AudioMixerController.h"
#include "source/Game/Scenes/QuibStateManager.h"

namespace {

using Engine::SceneObject;
using Engine::Vector3;
using Quib::AudioMixerController;
using enum Quib::EAudioMixerParameter;

struct AudioMixerTest : testing::Test {
  AudioMixerTest() {
    Morvent::AddFramework();
    App.emplace();
    App->Start();
  }
  // Places a copy of the resource in the scene, so a test never changes the loaded original.
  static SceneObject& Add(const std::string& resource) {
    return Engine::Copy(Engine::Resources::Load<SceneObject>(resource));
  }
  // Takes the members of a JSON object without the outer braces, which are added here together
  // with the type.
  static SceneObject& Read(const std::string& json) {
    return Engine::Copy(Engine::Resources::Read<SceneObject>(R"({ "type": "Template", )" + json + "}"));
  }
  static float Level(Quib::EAudioMixerParameter parameter) {
    // Throws if the mixer has no such parameter, so a wrong name can't pass as a level of 0.
    return AudioMixerController::Instance()->MainAudioMixer->Decibels.at(Engine::EnumName(parameter));
  }
  std::optional<Engine::Application> App;
};

TEST_F(AudioMixerTest, SwitchesMutesAndVolumesAreIndependent) {
  Add("audio/mixer");
  auto mixer = AudioMixerController::Instance();
  for (const auto& channel : mixer->GetChannels()) {
    EXPECT_TRUE(mixer->MainAudioMixer->Decibels.contains(channel->ParameterId)) << channel->ParameterId;
  }
  mixer->SetParameterValue(SfxVolume, -5, false);
  mixer->Mute();
  for (const auto& [name, level] : mixer->MainAudioMixer->Decibels) EXPECT_EQ(level, -80) << name;
  mixer->SetSfxEnabled(false);
  mixer->SetSfxEnabled(true);
  // Switching effects off and on must not lift the mute, which is still in force.
  EXPECT_EQ(Level(SfxVolume), -80);
  mixer->SetParameterValue(StingersVolume, -3, true);
  // A value set while muted is heard at once, until UpdateChannels applies the mute again. It is
  // stored as well, and so it returns after UnMute.
  EXPECT_EQ(Level(StingersVolume), -3);
  mixer->UpdateChannels();
  EXPECT_EQ(Level(StingersVolume), -80);
  mixer->UnMute();
  EXPECT_EQ(Level(SfxVolume), -5);
  EXPECT_EQ(Level(StingersVolume), -3);
  mixer->SetSfxEnabled(false);
  mixer->SetParameterValue(SfxVolume, -6, true);  // stored, but not heard, as the player has switched effects off
  EXPECT_EQ(Level(SfxVolume), -80);
  EXPECT_EQ(Level(MusicVolume), 0);

  mixer->ChangeToSnapshot("Fast");
  // There is no such snapshot: the current one stays and one line is logged.
  mixer->ChangeToSnapshot("Faster");
  EXPECT_EQ(mixer->MainAudioMixer->Snapshot, "Fast");
  EXPECT_EQ(Engine::Log::Lines().size(), 1u);
  mixer->ChangeToDefaultSnapshot();
  EXPECT_EQ(mixer->MainAudioMixer->Snapshot, "Default");

  Engine::Ref<SceneObject> second = Add("audio/mixer");
  // The second mixer was destroyed as it was added, so the reference to it reads as empty and the
  // first remains the instance.
  EXPECT_FALSE(second);
  EXPECT_EQ(AudioMixerController::Instance(), mixer);
}

TEST_F(AudioMixerTest, VolumesFadeInGameTime) {
  Add("audio/mixer");
  auto mixer = AudioMixerController::Instance();
  mixer->FadeParameterToValue(MusicVolume, -20, 2);  // its first step belongs to this frame
  // From 0 to -20 in 2 seconds is -10 per second, so 1.5 seconds give -15. The next full second
  // goes past the end, and the level must stop at -20.
  App->Frames(3, 0.5f);
  EXPECT_EQ(Level(MusicVolume), -15);
  App->Frames(2, 0.5f);
  EXPECT_EQ(Level(MusicVolume), -20);
  mixer->FadeParameterToValue(MusicVolume, -40, 1);
  mixer->FadeParameterToValue(MusicVolume, 0, 1);  // replaces the current fade
  App->Frame(0.25f);
  // Both fades began at -20. A level above that shows that the one upwards won.
  EXPECT_GT(Level(MusicVolume), -20);

  mixer->SetMusicEnabled(false);
  // The fade to 0 runs on unheard while music is off, so switching it on again gives 0 and not the
  // level at which it was cut off.
  App->Frames(4, 0.5f);
  EXPECT_EQ(Level(MusicVolume), -80);
  mixer->SetMusicEnabled(true);
  EXPECT_EQ(Level(MusicVolume), 0);
  mixer->FadeParameterToValue(MusicVolume, -7, 0);
  EXPECT_EQ(Level(MusicVolume), -7);
  // A duration of 0 sets the value at once, while a negative one changes nothing.
  mixer->FadeParameterToValue(MusicVolume, -9, -1);
  App->Frame();
  EXPECT_EQ(Level(MusicVolume), -7);
}

TEST_F(AudioMixerTest, TheHomeScreenIsQuieterWhileAPopupIsOpen) {
  Add("audio/mixer");
  auto states = Glidan::ServiceFactory::Instance().Resolve<Quib::QuibStateManager>();
  const std::string json = R"("ChangeAudioMixerParameterOnActive": {
      "_parameter": "AmbiencesVolume", "_enabledLevel": -30, "_disabledLevel": -2 })";
  auto& first = Read(json);
  auto& second = Read(json);
  EXPECT_EQ(Level(AmbiencesVolume), 0);  // not at home
  states->RequestStateChange(Quib::GameState::Home);
  first.SetActive(false);
  // The second object is still active, so closing the first isn't the end of the popups and the
  // level stays.
  EXPECT_EQ(Level(AmbiencesVolume), 0);
  first.SetActive(true);
  EXPECT_EQ(Level(AmbiencesVolume), -30);
  first.SetActive(false);
  EXPECT_EQ(Level(AmbiencesVolume), -30);
  second.SetActive(false);
  // With the last active object gone, the level for the closed state applies.
  EXPECT_EQ(Level(AmbiencesVolume), -2);
}

TEST_F(AudioMixerTest, TheFirstHostGetsTheAudioListener) {
  Read(R"("name": "early", "AudioListenerHost": {})");  // there is no listener yet that it could request
  auto& listener = Add("audio/listener");
  auto& hall = Read(R"("name": "hall", "at": [1, 0, 0], "AudioListenerHost": {})");
  auto& cave = Read(R"("name": "cave", "AudioListenerHost": { "Container": "#depth" },
                       "children": [{ "name": "depth", "at": [0, 0, 9] }])");
  // The hall asked before the cave, so it gets the listener; the cave waits for its turn.
  App->Frame();
  EXPECT_EQ(listener.Position(), Vector3(1, 0, 0));
  hall.SetPosition({2, 0, 0});
  App->Frame();
  EXPECT_EQ(listener.Position(), Vector3(2, 0, 0));
  hall.SetActive(false);
  App->Frame();
  // The cave's container is a child at depth 9, and the listener goes there rather than to the
  // cave itself.
  EXPECT_EQ(listener.Position(), Vector3(0, 0, 9));
  EXPECT_FALSE(Engine::World::IsKept(*listener.GetScene()));
  Engine::Destroy(cave);
  App->Frames(2);
  EXPECT_EQ(listener.Position(), Vector3(0, 0, 9));
  // With no host left, the listener must not be destroyed along with the cave: it returns to a
  // kept scene and stays where it was.
  EXPECT_TRUE(Engine::World::IsKept(*listener.GetScene()));
  Engine::Ref<SceneObject> second = Add("audio/listener");
  EXPECT_FALSE(second);
  EXPECT_TRUE(Engine::Log::Lines().empty());
}

}  // namespace
