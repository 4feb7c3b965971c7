// The sounds at home, and the two switches in the settings that silence them.
#include "engine/audio/Audio.h"
#include "engine/files/Files.h"
#include "source/Common/Sound/AudioMixerController.h"
#include "source/Features/Crates/CrateDataInfo.h"
#include "source/Features/Crates/DeliverySystemFacade.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/StartedGame.h"
#include "tests/support/Town.h"

namespace Quib {
namespace {

struct SoundsTest : StartedGame {
  // Returns the names of the audible sources.
  static std::set<std::string> AudibleSounds() {
    std::set<std::string> names;
    for (const Engine::AudioSource* source : Engine::AudioSource::All()) {
      const float loud = source->Volume * Engine::AudioMixer::Main->LoudnessOf(source->OutputGroup);
      if (source->CurrentPlayback() && loud > 0.1f) names.insert(source->Owner().Name);
    }
    return names;
  }
};

TEST_F(SoundsTest, MusicAndSoundsPlayUntilTheyAreSwitchedOff) {
  using Names = std::set<std::string>;
  Start();
  ASSERT_TRUE(GoHome());
  Wait(8);  // until the music has faded in
  EXPECT_EQ(AudibleSounds(), Names{"Music"});
  const auto tapHouse = [] {
    Town::GoTo("Wheel");
    Tap("WHEEL");
    const auto sounds = AudibleSounds();
    Wait(2);
    Tap("Home");
    Wait(2);
    return sounds;
  };
  EXPECT_EQ(tapHouse(), (Names{"Music", "door"}));
  const auto mixer = AudioMixerController::Instance();
  mixer->SetSfxEnabled(false);
  EXPECT_EQ(tapHouse(), Names{"Music"});
  mixer->SetMusicEnabled(false);
  EXPECT_EQ(tapHouse(), Names());
  mixer->SetSfxEnabled(true);
  EXPECT_EQ(tapHouse(), Names{"door"});
}

TEST_F(SoundsTest, ACratesOpeningAndItsContentsHaveSounds) {
  Start();
  ASSERT_TRUE(GoHome());
  ASSERT_TRUE(The<DeliverySystemFacade>()->FirstCrate()->OpenCrate(true));
  Morvent::UIManager::Instance().ChangeState("CRATES_POPUP");
  for (const char* sound : {"knock", "Prize"}) {
    EXPECT_TRUE(App->FramesUntil([sound] { return AudibleSounds().contains(sound); }, 200)) << sound;
  }
}

// It plays for hours.
TEST(MusicTest, TheMusicDoesNotRepeatAfterAFewSeconds) {
  const auto length = [](const std::string& path) {
    auto clip = Engine::CreateAsset<Engine::AudioClip>();
    EXPECT_TRUE(clip->Decode(Engine::Files::ReadBytes("Assets/" + path))) << path;
    return clip->Length;
  };
  EXPECT_GE(length("Features/Home/music_town_bg_loop.wav"), 60);
  for (const char* path :
       {"Features/BattleView/music_battle_bg_loop.wav", "Features/BattleView/music_end_bg_loop.wav",
        "Features/Missions/music_missions_bg_loop.wav", "audio/music/battle/music_battle_zaph_bg_loop.wav",
        "audio/music/city/music_endurance_tower_bg_loop.wav"}) {
    EXPECT_GE(length(path), 30) << path;
  }
}

TEST(BattleSoundsTest, NoSoundEndsWithAClick) {
  for (const auto& file : std::filesystem::directory_iterator("Assets/audio/battle")) {
    const auto sound = Engine::Files::ReadBytes(file.path());
    int16_t last = 0;
    std::memcpy(&last, sound.data() + sound.size() - sizeof last, sizeof last);
    EXPECT_LT(std::abs(last), 100) << file.path();
  }
}

TEST_F(SoundsTest, EachTapPlaysOnlyItsOwnSound) {
  Start();
  ASSERT_TRUE(GoHome());
  const auto soundsOfTap = [](const char* target) {
    Wait(1);
    Tap(target);
    auto sounds = AudibleSounds();
    sounds.erase("Music");
    return sounds;
  };
  using Names = std::set<std::string>;
  Morvent::UIManager::Instance().ChangeState("GAME_SETTINGS");
  EXPECT_EQ(soundsOfTap("Accounts"), Names{"tab"});
  EXPECT_EQ(soundsOfTap("Game"), Names{"tab"});
  EXPECT_EQ(soundsOfTap("Close"), Names{"click"});
  Morvent::UIManager::Instance().ChangeState("COLLECTION");
  EXPECT_EQ(soundsOfTap("Ember"), Names{"click"});  // a hero's card
  EXPECT_EQ(soundsOfTap("Home"), Names{"click"});
}

TEST(MusicTest, SoundsHaveASufficientSampleRate) {
  for (const auto& file : std::filesystem::recursive_directory_iterator("Assets")) {
    if (file.path().extension() != ".wav") continue;
    auto clip = Engine::CreateAsset<Engine::AudioClip>();
    ASSERT_TRUE(clip->Decode(Engine::Files::ReadBytes(file.path()))) << file.path();
    EXPECT_GE(float(clip->Sound.size()), clip->Length * 22050 * sizeof(int16_t)) << file.path();
  }
}

}  // namespace
}  // namespace Quib
