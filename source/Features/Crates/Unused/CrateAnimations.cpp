#include "source/Features/Crates/Unused/CrateAnimations.h"

#include "engine/animation/Animator.h"
#include "source/Common/Logging/QuibDebug.h"

namespace Quib {

DESCRIBE(DispatchExitCrate, Engine::Component, CrateParent, ExitString, TransitionString, CrateDetector,
         DispatchTriggerNow, CrateToHolderTransition);
DESCRIBE(VadovCrateAnimation, Engine::Component, CrateAnimator, PlayCrateIntroAnimation, CrateConquered);
DESCRIBE(PlayVadovCrateAnimation, Engine::Component, PlayCrateChains);

// ---- Many crates

void DispatchExitCrate::CrateDetector() {
  _cratesAnimators.clear();
  if (!CrateParent || CrateParent->Children().empty()) return;
  for (Engine::Animator* animator : CrateParent->FindAllBelow<Engine::Animator>(true)) {
    _cratesAnimators.emplace_back(animator);
  }
}
void DispatchExitCrate::DispatchTriggerNow() {
  CrateDetector();
  for (const auto& crate : _cratesAnimators) crate->SetTrigger(ExitString);
}
void DispatchExitCrate::CrateToHolderTransition() {
  CrateDetector();
  for (const auto& crate : _cratesAnimators) crate->SetBool(TransitionString, true);
}

// ---- The crate of a battle

static Engine::Ref<VadovCrateAnimation> _newest;

Engine::Ref<VadovCrateAnimation> VadovCrateAnimation::Instance() { return _newest; }
void VadovCrateAnimation::HandleCreation() { _newest = *this; }
void VadovCrateAnimation::PlayCrateIntroAnimation() const { CrateAnimator->SetTrigger("Start"); }
void VadovCrateAnimation::CrateConquered() const { CrateAnimator->SetTrigger("Unlocked"); }

void PlayVadovCrateAnimation::PlayCrateChains() {
  QuibDebug::Log("PlayVadovCrateAnimation PlayCrateChains");
  StartRoutine(PlayLater());
}
Engine::Routine PlayVadovCrateAnimation::PlayLater() {
  co_await Engine::Seconds(1);
  if (const auto crate = VadovCrateAnimation::Instance()) crate->PlayCrateIntroAnimation();
}

}  // namespace Quib
