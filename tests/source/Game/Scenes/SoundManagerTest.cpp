#include "source/Game/Scenes/SoundManager.h"
#include "source/Game/Scenes/Unused/SceneSoundPlayer.h"

#include <gtest/gtest.h>

#include "framework/Messaging/MessageRouter.h"
#include "source/Game/Scenes/LoadingScreenFadeOutMessage.h"
#include "source/Game/Scenes/SceneFinishedLoadMessage.h"
#include "tests/support/TestScene.h"

namespace Quib {

struct SoundManagerTest : testing::Test, TestScene {
  SoundManagerTest() {
    AddScene("war", R"({ "name": "Drums", "SoundManager": { "_bgmSource": "#March" }, "children": [
        { "name": "March", "AudioSource": { "Clip": { "type": "AudioClip", "Length": 100 } } }] })");
    Load(R"({ "name": "Sounds", "SoundManager": { "_bgmSource": "#Music", "_ambienceSoundsTransform": "#Ambience" },
        "children": [
          { "name": "Music", "AudioSource": { "Clip": { "type": "AudioClip", "Name": "home", "Length": 100 } } },
          { "name": "Ambience", "children": [
            { "name": "Wind", "AudioSource": { "Clip": { "type": "AudioClip", "Length": 100 } } } ] },
          { "name": "Bell", "AudioSource": { "Clip": { "type": "AudioClip", "Length": 100 } } } ] },
      { "name": "Second", "SoundManager": {} }, { "name": "Ringer", "SceneSoundPlayer": { "SoundName": "Bell" } })");
    App->Frames(2);
  }
  static bool Plays(const char* name) { return Find<Engine::AudioSource>(name).IsPlaying(); }
  static void Enter(GameState old) {
    Morvent::MessageRouter::RaiseMessage(SceneFinishedLoadMessage{.OldState = old, .NewState = GameState::Home});
  }
};

TEST_F(SoundManagerTest, MusicStartsWhenTheSceneBecomesVisible) {
  EXPECT_EQ(&SoundManager::Instance()->Owner(), &Object("Sounds"));  // the first manager stays the only one
  Enter(GameState::GameLoading);
  EXPECT_FALSE(Plays("Music"));
  Morvent::MessageRouter::RaiseMessage(LoadingScreenFadeOutMessage());
  EXPECT_TRUE(Plays("Music") && Plays("Wind"));
  EXPECT_FALSE(Plays("Bell"));
  Find<SceneSoundPlayer>("Ringer").Play();
  EXPECT_TRUE(Plays("Bell")) << Problems();
}

TEST_F(SoundManagerTest, MusicCanBeSkippedOnceAndRestored) {
  SoundManager::SkipPlayBgm();
  Enter(GameState::Pranking);
  EXPECT_FALSE(Plays("Music"));
  EXPECT_TRUE(Plays("Wind"));
  Enter(GameState::Pranking);
  EXPECT_TRUE(Plays("Music"));
  auto other = Engine::CreateAsset<Engine::AudioClip>();
  SoundManager::Instance()->PlayBgm(other);
  SoundManager::Instance()->PlayBgm({});
  EXPECT_EQ(Find<Engine::AudioSource>("Music").Clip, other);
  SoundManager::Instance()->PlayDefaultBgm();
  EXPECT_EQ(Find<Engine::AudioSource>("Music").Clip->Name, "home");
}

TEST_F(SoundManagerTest, TheNextScenesMusicStartsAfterASceneChange) {
  Engine::Scenes::Load("war", Engine::SceneMode::Additive);
  App->Frames(3);
  Engine::Scenes::Unload("first");
  App->Frames(2);
  Enter(GameState::Home);
  EXPECT_TRUE(Plays("March")) << Problems();
}

struct LoadAudioDataTest : testing::Test, TestScene {};

TEST_F(LoadAudioDataTest, SoundsOfAFighterArePreloaded) {
  static int32_t decoded;
  decoded = 0;
  Engine::AudioClip::Device = [](const Engine::AudioClip&) {
    ++decoded;
    return std::make_shared<const Engine::AudioClip::Samples>(1);
  };
  Load(R"({ "name": "Fighter", "LoadAudioDataForCharacters": {}, "children": [
      { "name": "Shout", "AudioSource": { "Clip": { "type": "AudioClip", "Length": 1 } } },
      { "name": "Mute", "AudioSource": {} } ] })");
  App->Frames(2);
  EXPECT_EQ(decoded, 1);
  const auto clip = Find<Engine::AudioSource>("Shout").Clip;
  clip->LoadAudioData();
  EXPECT_EQ(decoded, 1);
  Engine::Destroy(Object("Fighter"));
  App->Frame();
  ASSERT_TRUE(clip);
  clip->LoadAudioData();
  EXPECT_EQ(decoded, 2);  // it had been unloaded
  Engine::AudioClip::Device = nullptr;
}

}  // namespace Quib
