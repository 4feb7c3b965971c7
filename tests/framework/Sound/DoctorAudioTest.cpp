/*
 * Exercises the sound system from the choice of a variation to the return of its copy to the pool.
 * A group holds its variations and a pool of copies as children; playing a sound activates a copy,
 * and a handle gives access to that one playback. The tests count active children to see how many
 * copies are in use, script random draws to fix variation, volume and pitch, and run frames to
 * pass the time. Groups register under their object's name in a static registry, which is why
 * several tests watch for duplicate, renamed and destroyed groups.
 */
#include "framework/Sound/DoctorAudio.h"

#include <gtest/gtest.h>

#include <limits>

#include "engine/Application.h"
#include "engine/assets/Scenes.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "framework/Sound/SoundGroup.h"
#include "framework/Sound/Unused/SoundLevelReader.h"
#include "tests/support/Sounds.h"
#include "tests/support/TestFolder.h"

namespace {

using Engine::Vector3;
using Morvent::DoctorAudio;
using Morvent::PlayingSound;

struct DoctorAudioTest : testing::Test {
  DoctorAudioTest() { App.Start(); }
  // Reading also clears the log, so each call returns what was logged since the previous one.
  static std::vector<std::string> Lines() {
    std::vector<std::string> texts;
    for (const auto& line : Engine::Log::Lines()) texts.push_back(line.Text);
    Engine::Log::Clear();
    return texts;
  }
  // A copy is active while it is in use. The variations themselves and the free copies are
  // inactive children and don't count.
  static int Active(const Engine::SceneObject& group) {
    return int(std::ranges::count_if(group.Children(), [](auto* child) { return child->IsActive(); }));
  }
  void RunFor(float seconds) { App.Frames(int32_t(std::lround(seconds / 0.02f))); }
  Engine::Application App;
};

TEST_F(DoctorAudioTest, VariationsAreChosenAtRandom) {
  struct Case {
    std::string Settings;
    std::vector<double> Weights;
    double Draw;
    std::string Played;
    size_t Pool;
  };
  int number = 0;
  // Without repeats, the last variation is left out of the next choice. With weights 1, 2, 1 and a
  // draw of 0.5, the first choice is 2 of 4, which is b; then a and c remain, and 1 of 2 is c. In
  // the case "b-b-", a failed choice lifts the exclusion again. A group with a single variation
  // may repeat it regardless.
  for (const Case& c : std::vector<Case>{{"{}", {1}, 0, "aaaa", 4},
                                         {"{}", {1, 1}, 0, "abab", 4},
                                         {R"({ "_allowRepeatVariations": true })", {1, 1}, 0, "aaaa", 4},
                                         {"{}", {1, 2, 1}, 0.5, "bcbc", 6},
                                         // The only variation that may play never plays twice in a row.
                                         {"{}", {0, 1}, 0, "b-b-", 4},
                                         {"{}", {0, 0}, 0.5, "----", 4},
                                         {"{}", {1, 1, 1, 1, 1}, 0.99, "eded", 5}}) {
    std::string variations;
    for (size_t i = 0; i < c.Weights.size(); ++i) {
      variations += std::string(i ? "," : "") + R"({ "name": ")" + char('a' + i) +
                    R"(", "AudioSource": { "Clip": {} }, "SoundVariation": { "SelectionWeight": )" +
                    std::to_string(c.Weights[i]) + "} }";
    }
    std::string id = "sound" + std::to_string(number++);
    auto& group = AddSoundGroup(id, c.Settings, variations);
    // The expected pools fit four copies divided among the variations and rounded up for each,
    // whatever the weights: three variations get two each, which makes 6, and five get one each.
    EXPECT_EQ(group.Children().size(), c.Weights.size() + c.Pool) << id;
    std::string played;
    for (int i = 0; i < 4; ++i) {
      // The first draw picks the variation; the other two are for its volume and pitch.
      Engine::Random::Script({c.Draw, 0, 0});
      auto source = DoctorAudio::Play2D(id).AudioSource();
      played += source ? source->Owner().Name : "-";
    }
    EXPECT_EQ(played, c.Played) << id;
  }
}

TEST_F(DoctorAudioTest, EachSoundHasItsOwnVolumePitchAndEnd) {
  AddSoundGroup("roar", "{}", R"({ "name": "a", "AudioSource": { "Clip": { "Length": 3 } },
      "SoundVariation": { "MinVolume": 0.8, "MaxVolume": 0.4, "MinPitch": 1, "MaxPitch": 3, "IgnoreTimescale": true } })");
  // The volume limits are given in reverse and still work: 0.4 + 0.25 * 0.4 = 0.5. The pitch is 1
  // + 0.25 * 2 = 1.5.
  Engine::Random::Script({0, 0.25, 0.25});
  PlayingSound sound = DoctorAudio::Play2D("roar", {.Delay = 0.5f});
  EXPECT_EQ(Engine::Random::Scripted(), 0u);
  EXPECT_FLOAT_EQ(sound.AudioSource()->Volume, 0.5f);
  EXPECT_FLOAT_EQ(sound.AudioSource()->Pitch, 1.5f);
  EXPECT_TRUE(sound.AudioSource()->IgnoresListenerPause);
  // At pitch 1.5 the clip of 3 s lasts 2 s, and the delay adds 0.5 s. The sound is therefore
  // checked just before and just after 2.5 s.
  RunFor(2.48f);
  EXPECT_TRUE(sound.IsPlaying());
  RunFor(0.04f);
  EXPECT_FALSE(sound.IsPlaying());

  int started = 0;
  // The function gets the source at once, in place of the usual start, while the copy is already
  // active.
  sound = DoctorAudio::Play2D("roar", {.Start = [&](Engine::AudioSource&) { ++started; }});
  EXPECT_EQ(started, 1);
  EXPECT_TRUE(sound.AudioSource()->Owner().IsActive());
  App.Frame();  // the caller was responsible for starting the sound and hasn't done so
  EXPECT_FALSE(sound.AudioSource()->Owner().IsActive());
}

TEST_F(DoctorAudioTest, TooManySoundsAtOnceAreRefused) {
  auto plays = [](const char* id) { return DoctorAudio::Play2D(id).AudioSource() ? 1 : 0; };
  AddSoundGroup("hit", R"({ "MaxCountPerFrame": 2 })");
  auto& own = AddSoundGroup("own", "{}", R"({ "name": "a", "SoundVariation": { "MaxCountPerFrame": 1 },
                                             "AudioSource": { "Clip": { "Length": 1 } } })");
  App.Frame();
  for (int frame = 0; frame < 2; ++frame) {
    // This limit belongs to the group, whereas the one of the next line belongs to the variation.
    // Both start afresh with the next frame.
    EXPECT_EQ(plays("hit") + plays("hit") + plays("hit"), 2);
    EXPECT_EQ(plays("own") + plays("own"), 1);
    App.Frame();
  }
  EXPECT_EQ(Active(own), 2);  // two copies are playing; the refused calls have taken none from the pool

  auto& slow = AddSoundGroup("slow", R"({ "CooldownTime": 0.5 })");
  // With the time scale at 0, the cooldown can only end if it runs in real time.
  Engine::Time::SetScale(0);
  EXPECT_EQ(plays("slow"), 0);  // the cooldown also counts from the start of the application
  RunFor(0.6f);
  EXPECT_EQ(plays("slow"), 1);
  // The last sound was 0.4 s ago, too recent for a cooldown of 0.5 s. The refused call doesn't
  // restart the cooldown, so another 0.2 s are enough.
  RunFor(0.4f);
  EXPECT_EQ(plays("slow"), 0);
  RunFor(0.2f);
  EXPECT_EQ(plays("slow"), 1);
  slow.Find<Morvent::SoundGroup>()->SetEnabled(false);
  slow.Find<Morvent::SoundGroup>()->SetEnabled(true);  // disabling and enabling the group ends its cooldown
  EXPECT_EQ(plays("slow"), 1);
  // Refusals by a limit or a cooldown are ordinary and leave no trace in the log.
  EXPECT_EQ(Lines(), std::vector<std::string>());
}

TEST_F(DoctorAudioTest, ThePoolGrowsAndGetsAllSoundsBack) {
  auto& group = AddSoundGroup("rain");
  std::vector<PlayingSound> sounds;
  // One variation has a pool of four copies, so the fifth sound needs a new one. It is still
  // played, with a warning.
  for (int i = 0; i < 5; ++i) sounds.push_back(DoctorAudio::Play2D("rain", {.Repeat = true}));
  EXPECT_EQ(Lines(), (std::vector<std::string>{"[SoundGroup] [SoundGroup::GetRandomVariationInstance] Not enough "
                                               "instances for sound variation 'a'"}));
  App.Frames(100);
  EXPECT_EQ(Active(group), 5);
  EXPECT_TRUE(sounds[4].IsLooping());
  DoctorAudio::TogglePlayback(false);
  // Stopping has to bring the copies back even while playback is switched off.
  DoctorAudio::Stop("rain");
  DoctorAudio::TogglePlayback(true);
  EXPECT_EQ(Active(group), 0);
  for (int i = 0; i < 5; ++i) DoctorAudio::Play2D("rain");
  // One variation and five copies: the grown pool is kept, and the second round of five needs
  // neither a new copy nor a warning.
  EXPECT_EQ(group.Children().size(), 6u);
  EXPECT_EQ(Lines(), (std::vector<std::string>{"Turning Audio Playback OFF", "Turning Audio Playback ON"}));

  group.SetActive(false);  // inaudible, so nothing is taken from the pool
  for (int i = 0; i < 9; ++i) EXPECT_FALSE(DoctorAudio::Play2D("rain").AudioSource());
  EXPECT_EQ(group.Children().size(), 6u);
}

TEST_F(DoctorAudioTest, AHandleControlsOnlyItsOwnSound) {
  AddSoundGroup("beep");
  PlayingSound first = DoctorAudio::Play2D("beep"), copy = first;
  first.Stop();
  EXPECT_FALSE(copy.IsPlaying());
  // The source now belongs to another playback. The old handles must notice this, or stopping the
  // copy would silence the new sound.
  PlayingSound second = DoctorAudio::Play2D("beep");  // uses the same source
  EXPECT_FALSE(copy.IsPlaying());
  copy.Stop();
  EXPECT_FALSE(copy.AudioSource());
  EXPECT_TRUE(second.IsPlaying());
  App.Frames(60);
  EXPECT_FALSE(second.IsPlaying());
}

TEST_F(DoctorAudioTest, ASoundStaysInPlaceOrFollowsItsObject) {
  // The group stands away from the origin to show that the positions below are world positions,
  // not relative to the group.
  AddSoundGroup("steps").SetPosition({7, 7, 7});
  auto& walker = Engine::SceneObject::Create("walker");
  walker.SetPosition({1, 0, 0});
  PlayingSound there = DoctorAudio::Play3D("steps", Vector3{0, 5, 0}, {.Repeat = true});
  PlayingSound along = DoctorAudio::Play3D("steps", walker, {.Repeat = true});
  auto place = [](const PlayingSound& sound) { return sound.AudioSource()->Owner().Position(); };
  EXPECT_EQ(place(along), Vector3(1, 0, 0));
  walker.SetPosition({2, 0, 0});
  App.Frames(80);
  EXPECT_EQ(place(there), Vector3(0, 5, 0));
  EXPECT_EQ(place(along), Vector3(2, 0, 0));
  // Without its object, the repeating sound isn't cut off but finishes the current round. It is
  // checked 1.8 s and 2.2 s after its start, on both sides of that end. The sound with a fixed
  // place goes on repeating.
  Engine::Destroy(walker);
  App.Frames(10);
  EXPECT_TRUE(along.IsPlaying());  // its last loop
  App.Frames(20);
  EXPECT_FALSE(along.IsPlaying());
  EXPECT_EQ(place(along), Vector3());
  EXPECT_TRUE(there.IsPlaying());
}

TEST_F(DoctorAudioTest, AFadingStopEndsWithTheClip) {
  AddSoundGroup("wind", "{}", R"({ "name": "a", "SoundVariation": {}, "AudioSource": { "Clip": { "Length": 2 } } })");
  PlayingSound once = DoctorAudio::Play2D("wind"), loop = DoctorAudio::Play2D("wind", {.Repeat = true});
  auto volume = [](const PlayingSound& sound) { return sound.AudioSource()->Volume; };
  RunFor(1.5f);
  PlayingSound onceToo = once;
  // The fade of 2 s is cut to what remains of the clip. After 0.24 s the single sound is at 1 -
  // 0.24 / 0.5 = 0.52, and the repeating one at 1 - 0.24 / 2 = 0.88. A fading sound no longer
  // counts as playing for its handle, although its source is still heard.
  DoctorAudio::FadingStop("wind", 2);
  EXPECT_FALSE(once.IsPlaying());
  RunFor(0.24f);
  EXPECT_NEAR(volume(once), 0.52f, 0.01f);  // half a second was left
  EXPECT_NEAR(volume(loop), 0.88f, 0.01f);
  onceToo.Stop();  // the sound is already fading out, which continues
  EXPECT_TRUE(onceToo.AudioSource()->IsPlaying());

  // Stopping the whole group ends fading sounds too. The next sound must start at full volume,
  // with nothing left of the earlier fade.
  DoctorAudio::Stop("wind");
  PlayingSound next = DoctorAudio::Play2D("wind");
  App.Frame();
  EXPECT_TRUE(next.IsPlaying());
  EXPECT_EQ(volume(next), 1);
  // A fade without duration is an immediate stop, so the handle has lost its source before the
  // next frame.
  next.FadingStop(0);
  EXPECT_FALSE(next.AudioSource());
  App.Frame();
  EXPECT_EQ(Active(*Engine::World::Active()->Roots()[0]), 0);
}

TEST_F(DoctorAudioTest, SoundsThatCannotPlayAreLogged) {
  auto& first = AddSoundGroup("bell");
  // The second group with this name is refused with a message, and the first keeps the name.
  auto& second = AddSoundGroup("bell");
  AddSoundGroup("empty", "{}", R"({ "name": "a", "SoundVariation": {}, "AudioSource": {} })");
  // Names are compared with their case. Playing an unknown name is logged, while stopping one
  // further down is not.
  EXPECT_FALSE(DoctorAudio::Play2D("Bell").AudioSource());
  EXPECT_FALSE(DoctorAudio::Play3D("", Vector3()).IsPlaying());
  // The group without a clip is reported when it is played, not when it is created.
  EXPECT_FALSE(DoctorAudio::Play2D("empty").IsPlaying());
  DoctorAudio::TogglePlayback(false);
  EXPECT_FALSE(DoctorAudio::Play2D("bell").IsPlaying());
  DoctorAudio::Stop("Bell");
  EXPECT_EQ(Lines(), (std::vector<std::string>{
                         "[SoundGroup] [DoctorAudio::RegisterSoundGroup] Sound group 'bell' already registered by bell "
                         "(Morvent::SoundGroup)",
                         "[Play2D] No sound group registered with the name 'Bell'",
                         "[Play3D] No sound group registered with the name ''",
                         "[SoundGroup] [DoctorAudio] SoundGroup empty has no valid variations!",
                         "Turning Audio Playback OFF", "Currently, audio playback is disabled"}));
  DoctorAudio::TogglePlayback(true);
  App.Frames(2);
  EXPECT_EQ(Active(second), 0);
  EXPECT_EQ(first.Children().size(), 5u);
  // Discards the message about playback being switched on again.
  Lines();

  first.Name = "gong";
  // The group is looked up by its present name, under which nothing is registered. Renamed to
  // "empty", it meets the entry of another group, which must not be removed when this one is
  // destroyed.
  DoctorAudio::UnregisterSoundGroup(*first.Find<Morvent::SoundGroup>());
  first.Name = "empty";
  Engine::Destroy(first);
  App.Frame();
  EXPECT_EQ(Lines(), (std::vector<std::string>{"[SoundGroup] [DoctorAudio::UnregisterSoundGroup] No sound group "
                                               "registered with the name 'gong'!",
                                               "[SoundGroup] [DoctorAudio::UnregisterSoundGroup] Sound group was not "
                                               "pre-registered with name 'empty'!"}));
  EXPECT_FALSE(DoctorAudio::HasRegisteredSoundGroup("bell"));  // the group is gone, its old name is free
  AddSoundGroup("bell");
  // Turns off the messages about sounds that can't be played; playing itself is unaffected.
  DoctorAudio::LogFailures = false;
  EXPECT_TRUE(DoctorAudio::Play2D("bell").IsPlaying());
  EXPECT_FALSE(DoctorAudio::Play2D("nothing").IsPlaying());
  EXPECT_EQ(Lines(), std::vector<std::string>());
}

TEST(SoundGroup, ASoundGroupWorksAgainAfterItsSceneIsReloaded) {
  TestFolder folder;
  folder.Write("battle.scene", R"({ "type": "Scene", "objects": [{ "name": "hit", "SoundGroup": {}, "children": [
      { "name": "a", "SoundVariation": {}, "AudioSource": { "Clip": {} } }] }] })");
  Engine::Application app({.Assets = folder.Path});
  app.Start();
  // The second round replaces the scene by itself. If the old group were still registered when the
  // new one arrives, the log would contain a complaint about a duplicate name.
  for (int i = 0; i < 2; ++i) {
    Engine::Scenes::Load("battle");
    app.Frames(2);
    EXPECT_TRUE(DoctorAudio::Play2D("hit").IsPlaying());
  }
  EXPECT_TRUE(Engine::Log::Lines().empty());
}

TEST(SoundLevelReader, TheSoundLevelIsMeasured) {
  EXPECT_EQ(Morvent::SoundLevelReader::GetCurrentOutputLevelDb(), -std::numeric_limits<float>::infinity());
  // Both samples have the magnitude 0.1 and don't cancel each other despite their signs. The
  // base-10 logarithm of 0.1 is -1.
  EXPECT_NEAR(Morvent::SoundLevelReader::LevelOf(std::vector<float>{0.1f, -0.1f}), -1, 1e-6f);
}

}  // namespace
