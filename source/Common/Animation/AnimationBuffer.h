#pragma once

#include <deque>
#include <vector>

#include "engine/animation/Animator.h"

namespace Quib {

class IAnimationBuffer {
 public:
  using Clips = std::vector<Engine::Ref<Engine::Clip>>;
  virtual ~IAnimationBuffer() = default;
  virtual Engine::Event<IAnimationBuffer&>& OnSequenceEnded() = 0;
  virtual void PlayClips(const Clips& clips, bool blendActive) = 0;
  virtual void ResetListeners() = 0;
};

// Plays any clips on a character, one after the other. Uses the three states of a controller in turn, so that a clip
// that blends out never shares a state with the one that blends in.
class AnimationBuffer : public Engine::Component, public IAnimationBuffer {
 public:
  float StartTransitionRatio = 0.95f;  // of a clip's length: then the next one blends in
  float TransitionDuration = 0.1f;
  bool CharacterBlendEnabled = true;

  Engine::Event<IAnimationBuffer&>& OnSequenceEnded() override { return _onSequenceEnded; }
  // Replaces the current clips, whose end is then not reported. An inactive character plays nothing and reports no end.
  void PlayClips(const Clips& clips, bool blendActive) override;
  void ResetListeners() override { _onSequenceEnded.Clear(); }
  void ResetOverrideControllers();  // releases the clips
  virtual void NotifySequenceEnded();

  void HandleCreation() override;

 private:
  Engine::Routine PlayQueue(bool blendActive);
  Engine::Ref<Engine::Clip> TakeClip();

  Engine::Event<IAnimationBuffer&> _onSequenceEnded;
  Engine::Ref<Engine::Animator> _animator;
  Engine::Ref<Engine::AnimatorController> _overrideController;
  size_t _nextIndex = 0;
  Engine::RoutineHandle _clipsCR;
  std::deque<Engine::Ref<Engine::Clip>> _clipQueue;
  DESCRIBED(AnimationBuffer)
};

}  // namespace Quib
