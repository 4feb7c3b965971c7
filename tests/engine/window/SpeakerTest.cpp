// Tests the sound output with a silent device. All sounds are constant at half the maximum, so a single sample shows
// their volume.
#include <SDL.h>
#include <gtest/gtest.h>

#include <array>
#include <chrono>
#include <thread>

#include "engine/Application.h"
#include "engine/audio/Audio.h"
#include "engine/core/Log.h"
#include "tests/support/TestFolder.h"

namespace {

using Engine::AudioSource;
using Engine::SceneObject;

struct SpeakerTest : testing::Test {
  SpeakerTest() {
    setenv("DISPLAY", ":0", 1);
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    setenv("SDL_AUDIODRIVER", "dummy", 0);
    App.emplace(Engine::ApplicationSettings{.IsHeadless = false});
    App->Start();
  }
  ~SpeakerTest() override { unsetenv("DISPLAY"); }

  static AudioSource& Add(float seconds) {
    const auto samples = uint32_t(22050 * seconds), bytes = 2 * samples;
    std::string wav("RIFF\0\0\0\0WAVEfmt \x10\0\0\0\x01\0\x01\0\x22\x56\0\0\x44\xAC\0\0\x02\0\x10\0data", 40);
    wav.append(reinterpret_cast<const char*>(&bytes), 4);
    for (uint32_t i = 0; i < samples; ++i) wav.append("\0\x40", 2);
    auto& source = SceneObject::Create("sound").Add<AudioSource>();
    source.Clip = Engine::CreateAsset<Engine::AudioClip>();
    source.Clip->Decode(Engine::Bytes(wav.begin(), wav.end()));
    return source;
  }
  static AudioSource& Hum() {
    AudioSource& source = Add(1);
    source.IsLooping = true;
    source.Play();
    return source;
  }

  // Returns true if the device plays this sample value within some of its buffers.
  bool Hears(float height) {
    std::array<float, 8> received{};
    for (int i = 0; i < 3000; ++i) {
      App->Frame(0);
      Engine::AudioListener::ReadOutput(received);
      if (std::ranges::all_of(received, [height](float one) { return std::abs(one - height) < 0.01f; })) return true;
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    ADD_FAILURE() << "It hears " << received[0];
    return false;
  }

  // From now on, the device writes its output to a file, so that nothing is missed on a slow machine.
  void Record() {
    App.reset();
    setenv("SDL_AUDIODRIVER", "disk", 1);
    setenv("SDL_DISKAUDIOFILE", Recording.c_str(), 1);
    App.emplace(Engine::ApplicationSettings{.IsHeadless = false});
    App->Start();
  }
  // Returns all samples until half a second from now, without silence: 44,100 per second for each side.
  std::vector<float> Recorded() {
    App->Frame(0);  // starts delayed sounds
    const size_t end = std::filesystem::file_size(Recording) + 44100 * sizeof(float);
    for (int i = 0; i < 10000 && std::filesystem::file_size(Recording) < end; ++i) {
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    std::ifstream file(Recording, std::ios::binary);
    std::vector<float> received;
    for (float one = 0; file.read(reinterpret_cast<char*>(&one), sizeof one);) {
      if (one != 0) received.push_back(one);
    }
    return received;
  }

  const TestFolder Folder;
  const std::string Recording = Folder.Path + "/heard";
  std::optional<Engine::Application> App;
};

TEST_F(SpeakerTest, LoudnessDependsOnTheSourceItsGroupAndTheSnapshot) {
  EXPECT_TRUE(Hears(0));
  AudioSource& first = Hum();
  EXPECT_TRUE(Hears(0.5f));
  first.Volume = 0.5f;
  EXPECT_TRUE(Hears(0.25f));

  auto mixer = Engine::CreateAsset<Engine::AudioMixer>();
  Engine::AudioMixer::Main = mixer;
  mixer->Groups = {{"Music", "Master"}, {"Sfx", "Master"}, {"Master", ""}};
  mixer->DefaultGroup = "Sfx";
  mixer->Decibels = {{"MusicVolume", -80}, {"MasterVolume", -6.02f}};
  EXPECT_TRUE(Hears(0.125f));
  mixer->Snapshots = {{"Fast", {{"Sfx", 6.02f}}}};
  mixer->Snapshot = "Fast";
  EXPECT_TRUE(Hears(0.25f));
  first.OutputGroup = "Music";
  EXPECT_TRUE(Hears(0));
  AudioSource& second = Hum();
  EXPECT_TRUE(Hears(0.5f));
  second.Stop();
  EXPECT_TRUE(Hears(0));
}

TEST_F(SpeakerTest, TooManySoundsAtOnceAreTurnedDown) {
  Hum();
  Hum();
  Engine::Ref<SceneObject> third = Hum().Owner();
  EXPECT_TRUE(Hears(1));
  Engine::Destroy(third);
  App->Frame();
  EXPECT_TRUE(Hears(1));  // the other two return to full volume
}

TEST_F(SpeakerTest, ASlowFrameDoesNotCutOffSounds) {
  Record();
  AudioSource& short_ = Add(0.3f);
  short_.Play();
  App->Frame(5);  // a frame as long as the loading of a scene
  EXPECT_FALSE(short_.IsPlaying());
  short_.Owner().SetActive(false);
  EXPECT_EQ(Recorded().size(), 26460u);
  short_.Owner().SetActive(true);
  short_.Play(0.1f);
  App->Frame(5);
  EXPECT_EQ(Recorded().size(), 52920u);
}

TEST_F(SpeakerTest, ALoadedSoundIsComplete) {
  const auto sound = Add(1).Clip->LoadAudioData();
  EXPECT_EQ(sound->size(), 44100u);
  EXPECT_TRUE(std::ranges::all_of(*sound, [](float height) { return std::abs(height - 0.5f) < 0.01f; }));
}

TEST_F(SpeakerTest, ASoundEndsWithoutAClick) {
  Record();
  Add(0.3f).Play();
  const std::vector<float> received = Recorded();
  ASSERT_EQ(received.size(), 26460u);
  EXPECT_NEAR(received.back(), 0, 0.02f);
}

TEST_F(SpeakerTest, ADirectionIsHeardFromTheListener) {
  auto& ears = SceneObject::Create("ears");
  ears.Add<Engine::AudioListener>();
  AudioSource& source = Hum();
  source.Owner().SetPosition({3, 0, 4});
  EXPECT_TRUE(Hears(0.5f));
  source.Direction = 1;
  EXPECT_TRUE(Hears(0.2f));  // the left channel
  ears.SetPosition({6, 0, 0});
  EXPECT_TRUE(Hears(0.5f));
}

TEST_F(SpeakerTest, AMinimisedWindowIsSilent) {
  Hum();
  EXPECT_TRUE(Hears(0.5f));
  SDL_Event event{.window = {.type = SDL_WINDOWEVENT, .event = SDL_WINDOWEVENT_MINIMIZED}};
  SDL_PushEvent(&event);
  EXPECT_TRUE(Hears(0));
  event.window.event = SDL_WINDOWEVENT_RESTORED;
  SDL_PushEvent(&event);
  EXPECT_TRUE(Hears(0.5f));
}

TEST_F(SpeakerTest, WithoutAnAudioDeviceTheGameContinuesInSilence) {
  App.reset();
  setenv("SDL_AUDIODRIVER", "none of them", 1);
  App.emplace(Engine::ApplicationSettings{.IsHeadless = false});
  App->Start();
  EXPECT_EQ(Engine::Log::Lines().size(), 1u);
  Hum();
  EXPECT_TRUE(Hears(0));
}

TEST_F(SpeakerTest, ALostAudioDeviceEndsOnlyTheSound) {
  App.reset();
  setenv("SDL_AUDIODRIVER", "disk", 1);
  setenv("SDL_DISKAUDIOFILE", "/dev/full", 1);
  App.emplace(Engine::ApplicationSettings{.IsHeadless = false});
  App->Start();
  Hum();
  for (int i = 0; i < 3000 && Engine::Log::Lines().empty(); ++i) {
    App->Frame();
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  App->Frames(3);
  EXPECT_EQ(Engine::Log::Lines().size(), 1u);
  EXPECT_TRUE(Hears(0));
}

}  // namespace
