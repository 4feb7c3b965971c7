/*
 * Plays three sounds of one second each through a scheduler and checks what is heard as time
 * passes. Register makes a new scheduler known to the service locator, the test queues or starts
 * sounds, and Listen moves time on by half seconds and returns a text such as "- a a -". Time
 * passes only in the frames that a test runs, so the expected texts can be worked out from the
 * delays, the priorities and the length of the sounds.
 */
#include "source/Common/Sound/AudioScheduler.h"

#include <gtest/gtest.h>

#include "engine/Application.h"
#include "engine/core/Log.h"
#include "framework/Framework.h"
#include "framework/Locator/ServiceFactory.h"
#include "source/Common/Sound/DoctorAudioPlayerFacade.h"
#include "source/Common/Sound/Unused/AudioMessageHandlers.h"
#include "tests/support/Sounds.h"

namespace {

using Glidan::ServiceFactory;
using Quib::AudioScheduler;
using Flags = Quib::AudioSchedulerFlags;
constexpr Flags _inTurn = Flags::Queue | Flags::Play;

struct AudioSchedulerTest : testing::Test {
  AudioSchedulerTest() {
    Morvent::AddFramework();
    App.emplace();
    App->Start();
    for (const char* name : {"a", "b", "c"}) _groups.push_back(&AddSoundGroup(name));  // one second each
  }
  // One object serves under two interfaces: the first registration receives ownership and the
  // second only a reference to it. It wraps the player facade that makes the sounds.
  static Engine::Ref<AudioScheduler> Register(float startDelay) {
    auto& services = ServiceFactory::Instance();
    auto scheduler = services.RegisterSingleton<Quib::IAudioScheduler>(
        Engine::MakeOwned<AudioScheduler>(std::make_unique<Quib::DoctorAudioPlayerFacade>(), startDelay));
    services.RegisterSingleton<Quib::IAudioPlayerFacade>(Engine::Ref<Quib::IAudioPlayerFacade>(scheduler));
    return scheduler;
  }
  // The sounds that are heard early in each of the next half seconds.
  std::string Listen(int halfSeconds) {
    std::string playing;
    for (int i = 0; i < halfSeconds; ++i) {
      // Looks 0.2 seconds into each half second and then runs the other 0.3. Sounds mostly begin
      // and end on the half seconds, where a rounding error could change the result.
      App->Frames(2, 0.1f);
      playing += (i ? " " : "") + PlayingSounds();
      App->Frames(3, 0.1f);
    }
    return playing;
  }
  // Writes a group's name once for each of its sounds that plays, in the order of the groups and
  // not of their start: "abb" is one a and two b. Silence is "-".
  std::string PlayingSounds() const {
    std::string playing;
    for (auto* group : _groups) {
      for (auto* sound : group->Children()) {
        if (sound->Find<Engine::AudioSource>()->IsPlaying()) playing += group->Name;
      }
    }
    return playing.empty() ? "-" : playing;
  }
  std::optional<Engine::Application> App;
  std::vector<Engine::SceneObject*> _groups;
};

TEST_F(AudioSchedulerTest, SoundsPlayInOrderOfPriority) {
  auto scheduler = Register(1);
  scheduler->Play("a", _inTurn, {.Priority = 1});
  scheduler->Play("b", _inTurn, {.Priority = 5});
  scheduler->Play("c", _inTurn, {.Priority = 5, .StartDelay = 0.2f});
  EXPECT_EQ(Listen(1), "-");
  scheduler->Play("a", Flags::Play, {});  // plays at once, without a turn
  EXPECT_EQ(PlayingSounds(), "a");
  // The direct a runs from 0.5 to 1.5 seconds. The queue opens after the delay of 1 second with b,
  // which overlaps it at 1.2. Then c follows, with the same priority but queued later, and the a
  // of priority 1 comes last. The delay isn't repeated between the sounds.
  EXPECT_EQ(Listen(8), "a ab b c c a a -");

  scheduler->Play("a", _inTurn, {.StartDelay = 1});
  EXPECT_EQ(Listen(1), "-");
  scheduler->Play("a", _inTurn, {.StartDelay = 1});  // doesn't change the one that waits
  scheduler->Play("b", _inTurn, {.StartDelay = 1});
  scheduler->Play("b", Flags::Cancel, {});
  // The waiting a still starts after 1 second. Had the second call begun its wait anew, it would
  // start at 1.5. The b was cancelled before its turn and is never heard.
  EXPECT_EQ(Listen(4), "- a a -");
}

TEST_F(AudioSchedulerTest, SoundsCanInterruptRepeatAndStop) {
  auto scheduler = Register(0);
  scheduler->Play("a", Flags::Interrupt | Flags::Repeat, {.Priority = 3, .RepeatDelay = 0.3f});
  EXPECT_EQ(PlayingSounds(), "a");
  // Waits, because its priority isn't above that of the current sound.
  scheduler->Play("b", Flags::Interrupt | _inTurn, {.Priority = 3});
  EXPECT_EQ(PlayingSounds(), "a");
  // 4 is above 3, so c cuts off a at once instead of waiting behind b.
  scheduler->Play("c", Flags::Interrupt, {.Priority = 4});
  EXPECT_EQ(PlayingSounds(), "c");
  // After c comes b, which was already waiting, and only then a, although both have priority 3.
  EXPECT_EQ(Listen(7), "c c b b a a -");  // a was interrupted, and is played again
  EXPECT_EQ(Listen(2), "- -");

  scheduler->Play("b", Flags::Interrupt | Flags::Repeat, {.Priority = 9});
  // Cancel leaves a sound that already plays alone; it takes Stop to end it.
  scheduler->Play("b", Flags::Cancel | Flags::Repeat, {.Priority = 9});
  EXPECT_EQ(PlayingSounds(), "b");
  scheduler->Play("b", Flags::Stop | Flags::Repeat, {.Priority = 9});
  EXPECT_EQ(PlayingSounds(), "-");
  EXPECT_EQ(Listen(2), "- a");  // "a" repeats only after another sound was started
}

TEST_F(AudioSchedulerTest, SoundsPlayAtTheirPosition) {
  auto scheduler = Register(0);
  auto& walker = Engine::SceneObject::Create("walker");
  walker.SetPosition({3, 0, 0});
  scheduler->Play("a", Flags::Play | Flags::Follow | Flags::Positional, {.Position = {1, 0, 0}, .Follow = walker});
  scheduler->Play("b", Flags::Play | Flags::Follow, {.Position = {1, 0, 0}, .Follow = walker});
  scheduler->Play("c", Flags::Play, {.Position = {1, 0, 0}, .Follow = walker});
  walker.SetPosition({4, 0, 0});
  App->Frame();
  std::vector<float> places;
  // The last child of a group is taken as the sound just played.
  for (auto* group : _groups) places.push_back(group->Children().back()->Position().X);
  // With Positional, a stays at its given place although it is told to follow. Without it, b goes
  // along with the walker from 3 to 4. Neither flag is set for c, so both its position and its
  // walker are ignored.
  EXPECT_EQ(places, (std::vector<float>{1, 4, 0}));
}

TEST_F(AudioSchedulerTest, ANewSchedulerTakesOver) {
  auto first = Register(1);
  auto second = Register(1);
  first->Play("a", _inTurn, {});
  second->Play("b", _inTurn, {});
  // The a queued in the replaced scheduler is never heard. Only b plays, from 1 to 2 seconds.
  EXPECT_EQ(Listen(5), "- - b b -");
  auto known = ServiceFactory::Instance().Resolve<Quib::IAudioPlayerFacade>(true);
  EXPECT_EQ(known, Engine::Ref<Quib::IAudioPlayerFacade>(second));
  first->Play2DAndForget("c");  // the replaced scheduler still plays for code that holds it
  EXPECT_EQ(PlayingSounds(), "c");
  second->Play("b", _inTurn, {});
  ServiceFactory::Instance().Reset();
  // The reset ends the queue of the second scheduler: b was due after 1 second but stays silent,
  // while c, which already plays, runs to its end.
  EXPECT_EQ(Listen(3), "c c -");
  EXPECT_TRUE(Engine::Log::Lines().empty());
}

TEST_F(AudioSchedulerTest, TheFacadeForwardsCalls) {
  // The long delay applies to queued sounds only; the direct calls below are heard at once.
  auto scheduler = Register(5);
  auto sound = scheduler->Play2D("a", true);
  sound->SetPitch(2);
  EXPECT_TRUE(sound->IsPlaying() && sound->IsLooping());
  EXPECT_EQ(_groups[0]->Children().back()->Find<Engine::AudioSource>()->Pitch, 2);
  auto placed = scheduler->Play3D("b", Engine::Vector3{1, 0, 0}, false);
  auto following = scheduler->Play3D("b", *_groups[0], true);
  scheduler->PlayVoiceOver("unlock", "nobody");
  // The voice-over adds no sound, so only a and the two b are heard.
  EXPECT_EQ(PlayingSounds(), "abb");
  placed->Stop();
  // A returned sound controls one playing copy: stopping the placed b leaves the other running.
  // Stop with a name, below, ends that one too.
  EXPECT_TRUE(following->IsLooping());
  scheduler->Stop("b");
  EXPECT_EQ(PlayingSounds(), "a");
  scheduler->StopAll();
  EXPECT_EQ(PlayingSounds(), "-");
  EXPECT_TRUE(Engine::Log::Lines().empty());

  // An unknown name still gives an object that can be used: its calls do nothing, and it reports
  // that it neither plays nor loops.
  auto none = scheduler->Play2D("unknown", true);
  none->SetPitch(2);
  none->Stop();
  EXPECT_FALSE(none->IsPlaying() || none->IsLooping());
}

TEST_F(AudioSchedulerTest, MessagesDoNotPlaySoundsYet) {
  Quib::AudioMessageHandlerFactory factory;
  auto& handler = factory.GetAudioMessageHandler(typeid(int));
  // The factory keeps one handler for each message type, so asking again gives the same object.
  EXPECT_EQ(&handler, &factory.GetAudioMessageHandler(typeid(int)));
  EXPECT_NE(&handler, &factory.GetAudioMessageHandler(typeid(bool)));
  // A handled message gives a response that isn't valid, in contrast to one built with a sound and
  // flags, as below.
  EXPECT_FALSE(handler.HandleMessage(7)->IsValid());
  EXPECT_TRUE(Quib::GenericAudioMessageResponse("a", Flags::Play, {}).IsValid());
}

}  // namespace
