#pragma once

#include <deque>

#include "source/Common/Animation/AnimationBuffer.h"
#include "source/Features/BattleView/Director/StagePart.h"

namespace Quib {

class AnimationComponent;

// Plays clips. While a clip plays for which the battle must wait, the view is busy.
class QuibAnimationView : public StagePart {
 public:
  using Clips = IAnimationBuffer::Clips;

  using StagePart::StagePart;

  // Plays the skill's own clips. The next one begins when all clips for which the battle waits are over.
  void PlaySceneMaestroAnimation(const Clips& clips);
  void PlaySceneObjectAnimation(const AnimationComponent& sceneObject, const Clips& clips, bool useBlend,
                                bool needToWait);
  void ForceEndClip();  // the battle no longer waits for the clips that play now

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
