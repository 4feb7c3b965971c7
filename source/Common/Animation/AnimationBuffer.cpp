#include "source/Common/Animation/AnimationBuffer.h"

#include <array>

#include "engine/assets/Resources.h"
#include "source/Common/Animation/AnimatorOverrideUtils.h"

namespace Quib {

DESCRIBE(AnimationBuffer, Engine::Component, StartTransitionRatio, TransitionDuration, CharacterBlendEnabled);

static constexpr const char* _runtimeControllerPath = "vadov/animation_sequencer/SequenceAnimator";
static constexpr std::array _overrideClipNames{"SeqAnimation1", "SeqAnimation2", "SeqAnimation3"};
static const std::array<Engine::NameId, 3> _triggerHashes{"To Buffer 1", "To Buffer 2", "To Buffer 3"};
static const Engine::NameId _instantHash = "Instant";

void AnimationBuffer::HandleCreation() {
  const auto runtimeController = Engine::Resources::Load<Engine::AnimatorController>(_runtimeControllerPath);
  _overrideController = AnimatorOverrideUtils::CreateEmptyOverrideController(runtimeController);
  _animator = Owner().Find<Engine::Animator>();
  if (!_animator) return;
  _animator->SetController(_overrideController);
  _animator->OffScreenMode = "Always";
}

void AnimationBuffer::ResetOverrideControllers() {
  if (!_overrideController) return;  // never active so far
  for (const char* slot : _overrideClipNames) _overrideController->Overrides[slot] = nullptr;
}

void AnimationBuffer::PlayClips(const Clips& clips, bool blendActive) {
  _clipQueue.assign(clips.begin(), clips.end());
  StopRoutine(_clipsCR);
  if (Owner().IsActiveInScene()) _clipsCR = StartRoutine(PlayQueue(blendActive));
}

void AnimationBuffer::NotifySequenceEnded() {
  _clipsCR = {};
  _onSequenceEnded.Raise(*this);
}

Engine::Ref<Engine::Clip> AnimationBuffer::TakeClip() {
  Engine::Ref<Engine::Clip> clip;
  while (!clip && !_clipQueue.empty()) {
    clip = _clipQueue.front();
    _clipQueue.pop_front();
  }
  return clip;
}

Engine::Routine AnimationBuffer::PlayQueue(bool blendActive) {
  co_await Engine::EndOfFrame();
  while (const Engine::Ref<Engine::Clip> clip = TakeClip()) {
    float wait = clip->Length;
    if (_animator) {
      const size_t slot = std::exchange(_nextIndex, (_nextIndex + 1) % _overrideClipNames.size());
      _overrideController->Overrides[_overrideClipNames[slot]] = clip;
      const Engine::StateInfo state = _animator->State();
      if (state.Length > state.NormalizedTime) {
        for (Engine::NameId trigger : _triggerHashes) _animator->ResetTrigger(trigger);
      }
      _animator->SetTrigger(_triggerHashes[slot]);
    }
    if (blendActive && CharacterBlendEnabled) {
      wait *= StartTransitionRatio;
    } else if (_animator) {
      _animator->SetTrigger(_instantHash);
    }
    co_await Engine::NextFrame();
    if (wait > 0) co_await Engine::Seconds(wait);
    co_await Engine::EndOfFrame();
  }
  NotifySequenceEnded();
}

}  // namespace Quib
