#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.h"

namespace Engine {
struct Animator;
}

namespace Quib {

// Plays the exit of all crates below an object, or moves them to their holder.
class DispatchExitCrate : public Engine::Component {
 public:
  void CrateDetector();
  void DispatchTriggerNow();
  void CrateToHolderTransition();

 private:
  Engine::Ref<Engine::SceneObject> CrateParent;
  std::string ExitString, TransitionString;  // a trigger and a flag of the crates' animators
  std::vector<Engine::Ref<Engine::Animator>> _cratesAnimators;
  DESCRIBED(DispatchExitCrate)
};

// The crate that the player can win in a battle.
class VadovCrateAnimation : public Engine::Component {
 public:
  static Engine::Ref<VadovCrateAnimation> Instance();  // the newest one
  void HandleCreation() override;
  void PlayCrateIntroAnimation() const;
  void CrateConquered() const;

 private:
  Engine::Ref<Engine::Animator> CrateAnimator;
  DESCRIBED(VadovCrateAnimation)
};

class PlayVadovCrateAnimation : public Engine::Component {
 public:
  void PlayCrateChains();  // after a second

 private:
  Engine::Routine PlayLater();
  DESCRIBED(PlayVadovCrateAnimation)
};

}  // namespace Quib
