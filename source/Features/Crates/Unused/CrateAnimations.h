#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.h"

namespace Engine {
struct Animator;
}

namespace Quib {

// Lets all crates below an object leave, or move to where they are held.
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

// The crate for which a battle is fought.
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
  void PlayCrateChains();  // in a second

 private:
  Engine::Routine PlayLater();
  DESCRIBED(PlayVadovCrateAnimation)
};

}  // namespace Quib
