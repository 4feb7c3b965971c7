#pragma once

#include "engine/animation/Animator.h"
#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

struct LoadingStepStartedMessage;
struct SceneFinishedLoadMessage;

// The animation of the loading screen. It plays up to the mark of the latest step and waits there, and ends once the
// game is loaded. Until then it covers the scenes while they change. Without an animator it ends at once.
class LoadingAnimationViewModel : public ViewModel {
 public:
  PropertyBinding<bool> ShowSparksBinding;

  void OnSceneStart() override;
  void HandleFrame() override;
  void OnLoadingAnimationEnded();  // called by the last clip
  static bool IsThere() { return bool(_rootInstance); }

 private:
  void HandleStep(const LoadingStepStartedMessage& message);
  void HandleSceneLoaded(const SceneFinishedLoadMessage& message);
  void PlayTo(int32_t mark);
  Engine::Routine Explode();

  // Static, because a restarted game creates another one, which replaces it.
  static inline Engine::Ref<Engine::SceneObject> _rootInstance;

  Engine::Ref<Engine::Animator> _animator;
  float _nextStepTime = 0;  // where the animation halts, as a share of its length
  DESCRIBED(LoadingAnimationViewModel)
};

}  // namespace Quib
