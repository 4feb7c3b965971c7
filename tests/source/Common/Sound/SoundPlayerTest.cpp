#include "source/Common/Sound/SoundPlayer.h"
#include "source/Common/Sound/Unused/MuteSoundEventDispatcher.h"

#include <gtest/gtest.h>

#include "engine/Application.h"
#include "engine/core/Log.h"
#include "engine/scene/Scene.h"
#include "framework/Framework.h"
#include "framework/Locator/ServiceFactory.h"
#include "source/Common/Sound/DoctorAudioPlayerFacade.h"
#include "source/Common/Sound/Unused/AudioInstantiator.h"
#include "tests/support/Sounds.h"

namespace {

using Engine::SceneObject;

struct SoundPlayerTest : testing::Test {
  SoundPlayerTest() {
    Morvent::AddFramework();
    App.emplace();
    App->Start();
    Group = &AddSoundGroup("bell");
  }
  static SceneObject& Read(const std::string& json) {
    return Engine::Copy(Engine::Resources::Read<SceneObject>(R"({ "type": "Template", )" + json + "}"));
  }
  int PlayingSounds() const {
    int playing = 0;
    for (auto* sound : Group->Children()) playing += sound->Find<Engine::AudioSource>()->IsPlaying();
    return playing;
  }
  std::optional<Engine::Application> App;
  SceneObject* Group = nullptr;
};

TEST_F(SoundPlayerTest, ASoundPlayerPlaysWhenEnabled) {
  struct Case {
    std::string Settings;
    int First, Second;  // heard after it was enabled for the first and for the second time
  };
  for (const Case& c :
       std::vector<Case>{{R"("DefaultSound": "bell")", 0, 0},
                         {R"("PlayOnEnable": true, "PlayOnFirstEnable": true)", 0, 0},
                         {R"("DefaultSound": "bell", "PlayOnFirstEnable": true)", 0, 0},
                         {R"("DefaultSound": "bell", "PlayOnEnable": true)", 0, 1},
                         {R"("DefaultSound": "bell", "PlayOnEnable": true, "PlayOnFirstEnable": true)", 1, 1}}) {
    auto& object = Read(R"("SoundPlayer": { "FadeOnDisable": true, )" + c.Settings + "}");
    App->Frame(0);  // no time has passed
    EXPECT_EQ(PlayingSounds(), 0) << c.Settings;
    App->Frame();
    EXPECT_EQ(PlayingSounds(), c.First) << c.Settings;
    object.SetActive(false);
    EXPECT_EQ(PlayingSounds(), 0) << c.Settings;
    object.SetActive(true);
    App->Frame();
    EXPECT_EQ(PlayingSounds(), c.Second) << c.Settings;
    Engine::Destroy(object);
    App->Frame();
  }
  EXPECT_TRUE(Engine::Log::Lines().empty());

  auto& late = Read(R"("SoundPlayer": { "DefaultSound": "bell", "PlayOnEnable": true, "PlayOnFirstEnable": true,
                                        "Delay": 0.5 })");
  App->Frames(4, 0.1f);
  late.SetActive(false);
  App->Frames(9, 0.1f);
  late.SetActive(true);  // the delay goes on from where it was
  App->Frame(0.05f);
  EXPECT_EQ(PlayingSounds(), 0);
  App->Frame(0.1f);
  EXPECT_EQ(PlayingSounds(), 1);
  late.SetActive(false);
  EXPECT_EQ(PlayingSounds(), 1);
}

TEST_F(SoundPlayerTest, ASoundPlayerPlaysOnRequest) {
  auto& object = Read(R"("SoundPlayer": {}, "at": [5, 0, 0])");
  object.Call("StopSound");
  object.Call("PlaySoundLoop", "bell");
  EXPECT_EQ(Group->Children().back()->Position().X, 5);
  object.Call("StopAndPlayLoop", "bell");
  EXPECT_EQ(PlayingSounds(), 1);
  App->Frames(100);
  EXPECT_EQ(PlayingSounds(), 1);
  object.Call("StopAndPlay", "bell");
  object.Call("Play2DSound", "bell");  // doesn't stop the first sound
  EXPECT_EQ(PlayingSounds(), 2);
  object.Call("StopSound");
  EXPECT_EQ(PlayingSounds(), 1);
  App->Frames(60);
  EXPECT_EQ(PlayingSounds(), 0);
  Read(R"("MuteSoundEventDispatcher": {})").Call("PlaySound2D", "bell");
  EXPECT_EQ(PlayingSounds(), 0);
  EXPECT_TRUE(Engine::Log::Lines().empty());
}

TEST_F(SoundPlayerTest, ViewModelsNeedARegisteredPlayer) {
  const std::string json = R"("ViewModelSoundPlayer": { "_onShowSound": "bell", "_onHideSound": "bell" })";
  Read(json).Find<Quib::ViewModelSoundPlayer>()->OnShowViewModel();
  EXPECT_EQ(PlayingSounds(), 0);
  Glidan::ServiceFactory::Instance().RegisterSingleton<Quib::IAudioPlayerFacade>(
      Engine::MakeOwned<Quib::DoctorAudioPlayerFacade>());
  auto player = Read(json).Find<Quib::ViewModelSoundPlayer>();
  player->OnShowViewModel();
  player->OnHideViewModel();
  EXPECT_EQ(PlayingSounds(), 2);
}

TEST_F(SoundPlayerTest, OneShotSourcesDestroyThemselves) {
  struct Case {
    std::string Settings;
    float Frame;
    int Frames;  // it disappears after that many frames; 0: it stays
  };
  for (const Case& c : std::vector<Case>{
           {R"("PlayOnAwake": true)", 1, 0},
           {R"("PlayOnAwake": true, "SelfDestroyOption": "SelfDestroyOnStop")", 0.5f, 3},
           {R"("PlayOnAwake": true, "SelfDestroyOption": "SelfDestroyOnStop")", 5, 2},  // heard for less than a frame
           {R"("SelfDestroyOption": "SelfDestroyOnStop")", 1, 0},
           {R"("PlayOnAwake": true, "SelfDestroyOption": "SelfDestroyOnTimer", "TimeToDestroy": 0.5)", 0.25f, 2}}) {
    auto& maker = Read(R"("name": "maker", "AudioInstantiator": { "mixer": "Sfx", "AudioClip": { "Length": 1 },)" +
                       c.Settings + "}");
    maker.Call("InstantiateAudio");
    Engine::Ref<SceneObject> made = maker.Child("AudioSource Instance");
    EXPECT_EQ(made->Find<Engine::AudioSource>()->OutputGroup, "Sfx");
    int frames = 0;
    while (made && frames < 10) App->Frame(c.Frame), ++frames;
    EXPECT_EQ(made ? 0 : frames, c.Frames) << c.Settings;
    if (!made || c.Settings.find("OnStop") == std::string::npos) continue;
    made->Find<Engine::AudioSource>()->Play();
    App->Frames(3, 0.6f);
    EXPECT_FALSE(made);
  }
  auto& alone = Read(R"("AudioInstantiator": { "RemoveObjectParent": true })");
  alone.Call("InstantiateAudio");
  size_t before = Engine::World::Active()->Roots().size();
  alone.Find<Quib::AudioInstantiator>()->AudioClip = Engine::CreateAsset<Engine::AudioClip>();
  alone.Call("InstantiateAudio");
  EXPECT_EQ(Engine::World::Active()->Roots().size(), before + 1);
}

}  // namespace
