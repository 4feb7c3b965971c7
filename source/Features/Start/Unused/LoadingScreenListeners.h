#pragma once

#include "engine/animation/Animator.h"

namespace Quib {

struct SceneFinishedLoadMessage;

// For loading screens that end with their clip.
class LoadingMessageDispatcher : public Engine::Component {
 public:
  void OnLoadingAnimationEnded();
  DESCRIBED(LoadingMessageDispatcher)
};

// Covers the first scene until another one is loaded.
class InitializationScreenDestroyer : public Engine::Component {
 public:
  void HandleSceneStart() override;

 private:
  void HandleSceneLoaded(const SceneFinishedLoadMessage&) { Engine::Destroy(Owner()); }
  DESCRIBED(InitializationScreenDestroyer)
};

}  // namespace Quib
