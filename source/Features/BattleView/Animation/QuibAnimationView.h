#pragma once

#include <deque>

#include "source/Common/Animation/AnimationBuffer.h"
#include "source/Features/BattleView/Director/StagePart.h"

namespace Quib {

class AnimationComponent;

// Plays clips, and keeps the view busy with those that must be waited for.
class QuibAnimationView : public StagePart {
 public:
  using Clips = IAnimationBuffer::Clips;

  using StagePart::StagePart;

  void PlaySceneMaestroAnimation(
      const Clips& clips);  // a skill's own; each waits for all that the one before has begun
  void PlaySceneObjectAnimation(const AnimationComponent& sceneObject, const Clips& clips, bool useBlend,
                                bool needToWait);
  void ForceEndClip();  // nothing that plays now is waited for any more

 private:
  void Play(const AnimationComponent& sceneObject, const Clips& clips, bool useBlend, bool needToWait);
  void HandleSequenceEnded(IAnimationBuffer& buffer);
  bool PlayNextClip();
  void BeginWaiting();
  Engine::Routine WaitForAll();

  std::deque<Engine::Ref<Engine::Clip>> _clipsToPlay;  // of the skill
  std::vector<Engine::Ref<IAnimationBuffer>> _waitedFor;
  Engine::RoutineHandle _waiting;
};

}  // namespace Quib
