/*
 * Checks how a list of clips is played one after another through three animator states, and how
 * override controllers are merged. The fixture runs a real application with an animator and a
 * buffer on one object, advances it in small frames and notes when another clip appears. It also
 * counts how often the end of a sequence is reported.
 */
#include "source/Common/Animation/AnimationBuffer.h"

#include <gtest/gtest.h>

#include "engine/Application.h"
#include "source/Common/Animation/AnimatorOverrideUtils.h"

using namespace Quib;

namespace {
struct AnimationBufferTest : testing::Test {
  AnimationBufferTest() {
    App.Start();
    Character = Engine::SceneObject::Create("Character");
    Animator = Character->Add<Engine::Animator>();
    Buffer = Character->Add<AnimationBuffer>();
    Buffer->OnSequenceEnded().Add([this](IAnimationBuffer&) { ++Ends; });
  }
  static Engine::Ref<Engine::Clip> Clip(const std::string& name, float length) {
    auto clip = Engine::CreateAsset<Engine::Clip>();
    clip->Name = name;
    clip->Length = length;
    return clip;
  }
  // Returns each clip with its state, and the time at which it began.
  std::string Watch(float seconds) {
    // `last` starts empty with each call, so a clip that is still playing from before is reported
    // again, at time 0.
    std::string seen, last;
    for (int frame = 0; float(frame) * 0.05f < seconds; ++frame) {
      App.Frame(0.05f);
      const auto clips = Animator->CurrentClips();
      if (clips.empty() || clips[0]->Name == last) continue;
      last = clips[0]->Name;
      for (const char* state : {"1", "2", "3"}) {
        if (Animator->State().IsNamed(std::string("Buffer ") + state)) {
          // Rounds the time to tenths. Frame 21 is 1.05 seconds, and 10.5 is rounded to 11, giving
          // 1.1.
          seen += last + "/" + state + " " + Engine::Any(std::round(float(frame) * 0.5f) / 10).ToText() + ", ";
        }
      }
    }
    return seen;
  }

  Engine::Application App;
  Engine::Ref<Engine::SceneObject> Character;
  Engine::Ref<Engine::Animator> Animator;
  Engine::Ref<AnimationBuffer> Buffer;
  int Ends = 0;
};
}  // namespace

TEST_F(AnimationBufferTest, ClipsUseTheThreeStatesInTurn) {
  const auto run = Clip("run", 1), jump = Clip("jump", 1), fall = Clip("fall", 1), rest = Clip("rest", 1);
  Buffer->PlayClips({run, nullptr, jump, fall, rest}, false);
  // The null clip is skipped without using a state, and the fourth clip returns to state 1. It is
  // still playing at 3.8 seconds, so no end has been reported.
  EXPECT_EQ(Watch(3.8f), "run/1 0.1, jump/2 1.1, fall/3 2.2, rest/1 3.2, ");
  EXPECT_EQ(Ends, 0);
  Watch(1);
  EXPECT_EQ(Ends, 1);
}

TEST_F(AnimationBufferTest, ABlendedClipEndsEarlier) {
  Buffer->PlayClips({Clip("run", 2), Clip("jump", 2)}, true);
  // The second clip begins 1.9 seconds after the first, which is 2 seconds long, because they
  // overlap while blending.
  EXPECT_EQ(Watch(3), "run/1 0.1, jump/2 2, ");
  Buffer->PlayClips({Clip("fall", 2)}, true);  // replaces the current clip
  // The new list goes on with state 3 instead of starting at 1 again. The sequence it replaces
  // does not report an end.
  EXPECT_EQ(Watch(1.5f), "jump/2 0, fall/3 0.1, ");
  EXPECT_EQ(Ends, 0);
}

TEST_F(AnimationBufferTest, AnEmptyListEndsInTheSameFrame) {
  Buffer->PlayClips({}, true);
  App.Frame();
  EXPECT_EQ(Ends, 1);
  // A list of nulls counts as empty.
  Buffer->PlayClips({nullptr, nullptr}, true);
  App.Frame();
  EXPECT_EQ(Ends, 2);
  Character->SetActive(false);
  Buffer->PlayClips({}, true);
  App.Frame();
  // An inactive object reports no end, so the count stays.
  EXPECT_EQ(Ends, 2);
  Buffer->ResetOverrideControllers();
}

TEST_F(AnimationBufferTest, AnOverrideControllerReplacesOnlyItsClips) {
  const auto base = Animator->Controller()->Base;
  const auto old = Clip("old", 1), kept = Clip("kept", 1), fresh = Clip("fresh", 1);
  auto added = AnimatorOverrideUtils::CreateEmptyOverrideController(Engine::CopyAsset(base));
  // The controller no longer knows the second slot. The copy made above keeps this from changing
  // the animator's own base.
  added->Base->Layers[0].States.erase("Buffer 2");
  added->Overrides = {{"SeqAnimation1", fresh}};
  Animator->Controller()->Overrides = {{"SeqAnimation1", old}, {"SeqAnimation2", kept}, {"SeqAnimation3", old}};
  const auto now = AnimatorOverrideUtils::UpdateAnimatorOverrideController(*Animator, added, "both");
  EXPECT_EQ(Animator->Controller(), now);
  EXPECT_EQ(now->Base, base);
  EXPECT_EQ(now->Name, "both");
  std::string clips;
  for (const auto& [original, replacement] : now->Clips()) clips += (replacement ? replacement->Name : "-") + " ";
  // The first slot gets the new clip. The second is unknown to the added controller and keeps its
  // override. The third is known but has no replacement there, so its old clip is dropped.
  EXPECT_EQ(clips, "fresh kept - ");
}
