#include <gtest/gtest.h>

#include "engine/Application.h"
#include "engine/audio/Audio.h"

namespace {

Engine::AudioSource& Source(float length) {
  auto& source = Engine::SceneObject::Create("sound").Add<Engine::AudioSource>();
  source.Clip = Engine::CreateAsset<Engine::AudioClip>();
  source.Clip->Length = length;
  return source;
}

TEST(AudioSource, SoundsPlayInRealTimeAtAnyTimeScale) {
  Engine::Application app;
  app.Start();
  Engine::AudioSource& source = Source(1);
  Engine::Time::SetScale(0);
  source.Play();
  app.Frames(49);
  EXPECT_TRUE(source.IsPlaying());
  app.Frame();
  EXPECT_FALSE(source.IsPlaying());

  source.Pitch = 2;
  source.Play(0.5f);
  app.Frames(49);
  EXPECT_TRUE(source.IsPlaying());
  app.Frames(2);
  EXPECT_FALSE(source.IsPlaying());
}

TEST(AudioSource, ALoopingSoundStopsWhenItsObjectIsDeactivated) {
  Engine::Application app;
  app.Start();
  Engine::AudioSource& source = Source(0.1f);
  source.IsLooping = true;
  source.Play();
  app.Frames(50);
  EXPECT_TRUE(source.IsPlaying());
  source.Owner().SetActive(false);
  EXPECT_FALSE(source.IsPlaying());
  source.Owner().SetActive(true);
  EXPECT_FALSE(source.IsPlaying());
}

TEST(AudioClip, AClipReadsItsLengthFromTheFile) {
  std::string wav("RIFF\0\0\0\0WAVEfmt \x10\0\0\0\x01\0\x01\0\x40\x1F\0\0\x40\x1F\0\0\x01\0\x08\0data\xA0\x0F\0\0", 44);
  Engine::AudioClip clip;
  EXPECT_TRUE(clip.Decode(Engine::Bytes(wav.begin(), wav.end())));
  EXPECT_FLOAT_EQ(clip.Length, 0.5f);  // 4000 bytes at 8000 a second
  EXPECT_FALSE(clip.Decode({1, 2, 3}));
}

}  // namespace
