#pragma once

#include "engine/animation/Animator.h"
#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

struct LoadingStepStartedMessage;
struct SceneFinishedLoadMessage;

// What moves on the loading screen: it goes on to the mark of the latest step and waits there, and ends once the game
// is there. Until then it covers the scenes as they change. Without an animator it ends at once.
class LoadingAnimationViewModel : public ViewModel {
 public:
  PropertyBinding<bool> ShowSparksBinding;

  void OnSceneStart() override;
  void HandleFrame() override;
  void HandleDestruction() override;
  void OnLoadingAnimationEnded();  // by the last clip

 private:
  void HandleStep(const LoadingStepStartedMessage& message);
  void HandleSceneLoaded(const SceneFinishedLoadMessage& message);
  void GoOnTo(int32_t mark);

  static inline Engine::Ref<Engine::SceneObject> _rootInstance;  // a game that begins anew brings another one

  Engine::Ref<Engine::Animator> _animator;
  float _nextStepTime = 0;  // where the animation halts, of its length
  DESCRIBED(LoadingAnimationViewModel)
};

// For loading screens that end by a clip alone.
class LoadingMessageDispatcher : public Engine::Component {
 public:
  void OnLoadingAnimationEnded();
  DESCRIBED(LoadingMessageDispatcher)
};

// Covers the first scene until there is another one.
class InitializationScreenDestroyer : public Engine::Component {
 public:
  void HandleSceneStart() override;
  void HandleDestruction() override;

 private:
  void HandleSceneLoaded(const SceneFinishedLoadMessage&) { Engine::Destroy(Owner()); }
  DESCRIBED(InitializationScreenDestroyer)
};

}  // namespace Quib
