#include "source/Features/Tutorial/Markers/MarkerBehaviours.h"

#include "source/Common/Bindings/ClickBinding.h"
#include "source/Common/Bindings/SpamBlocker.h"
#include "source/Features/Home/Town/BaseHomeScreenSlot.h"
#include "source/Features/Tutorial/Markers/HomeScreenSlotTutorialMarker.h"
#include "source/Features/Tutorial/Stage/TutorialManagerV2.h"

namespace Quib {

DESCRIBE(BaseTutorialMarkerBehavior, Engine::Component);
DESCRIBE(AdvanceTutorialBehavior, BaseTutorialMarkerBehavior);
DESCRIBE(AdvanceStepConfigBehaviour, AdvanceTutorialBehavior);
DESCRIBE(HideBehaviour, BaseTutorialMarkerBehavior);
DESCRIBE(LookAtBehaviour, BaseTutorialMarkerBehavior);

// ---- Taps

void AdvanceTutorialBehavior::HandleSceneStart() {
  const auto tapped = Engine::Bind<&AdvanceTutorialBehavior::HandleTap>(this);
  _clickBinding = Owner().Find<ClickBinding>();
  if (_clickBinding) _clickBinding->OnClick.Add(tapped);
  _interactable = Owner().Find<IInteractable>();
  if (_interactable) _interactable->OnClick.Add(tapped);
  _waitsForClickEvent = _clickBinding || _interactable;
  _control = Owner().Find<Engine::Control>();
}

// A tap that the button itself ignores must not move the tutorial on.
bool AdvanceTutorialBehavior::CanBeTapped() const {
  return !_waitsForClickEvent && (!_control || _control->IsInteractable()) && SpamBlocker::CountsThisTap();
}

void AdvanceTutorialBehavior::HandleTap() {
  StopListening();
  Advance();
}
void AdvanceTutorialBehavior::HandleUp(Engine::PointerEvent&) {
  if (CanBeTapped()) _releaseFrame = Engine::Time::Frame();
}
void AdvanceTutorialBehavior::HandleClick(Engine::PointerEvent&) {
  _releaseFrame = -1;
  if (CanBeTapped()) Advance();
}
// A button that closes its popup is disabled before the click arrives here, so the tap has to be counted now.
void AdvanceTutorialBehavior::HandleDisable() {
  if (std::exchange(_releaseFrame, -1) == Engine::Time::Frame()) Advance();
}

void AdvanceTutorialBehavior::Advance() {
  if (const auto tutorial = TutorialManagerV2::Instance()) tutorial->AdvanceTutorial();
}
void AdvanceStepConfigBehaviour::Advance() {
  if (const auto tutorial = TutorialManagerV2::Instance()) tutorial->AdvanceStepConfig();
}

void AdvanceTutorialBehavior::StopListening() {
  const auto tapped = Engine::Bind<&AdvanceTutorialBehavior::HandleTap>(this);
  if (const auto binding = std::exchange(_clickBinding, nullptr)) binding->OnClick.Remove(tapped);
  if (const auto interactable = std::exchange(_interactable, nullptr)) interactable->OnClick.Remove(tapped);
}

void AdvanceTutorialBehavior::Release() {
  StopListening();
  BaseTutorialMarkerBehavior::Release();
}

// ---- Other behaviours

void HideBehaviour::HandleSceneStart() {
  _wasActive = Owner().IsActive();
  Owner().SetActive(false);
}
void HideBehaviour::Release() {
  if (_wasActive) Owner().SetActive(true);
  BaseTutorialMarkerBehavior::Release();
}

void LookAtBehaviour::HandleSceneStart() {
  const auto house = Owner().Find<BaseHomeScreenSlot>();
  if (house && Owner().Find<HomeScreenSlotTutorialMarker>()) house->CentralizeCameraOnObject();
}

}  // namespace Quib
