#include "source/Features/Tutorial/Markers/HomeScreenSlotTutorialMarker.h"

#include "engine/physics/Physics.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Features/Home/Town/BaseHomeScreenSlot.h"
#include "source/Features/Tutorial/TutorialFacade.h"
#include "source/Features/Tutorial/TutorialMessages.h"
#include "source/Game/Screens/TutorialStatus.h"
#include "source/Game/Services/ServiceLookup.h"
#include "source/Game/Services/TutorialFinishedMessage.h"

namespace Quib {

using Morvent::MessageRouter;

DESCRIBE(HomeScreenSlotTutorialMarker, StaticTutorialMarker);

Engine::Vector3 HomeScreenSlotTutorialMarker::GetPosition() const {
  const auto shape = Owner().Find<Engine::BoxCollider>();
  return shape ? shape->WorldCenter() : StaticTutorialMarker::GetPosition();
}

void HomeScreenSlotTutorialMarker::Lock(bool isLocked) {
  if (const auto house = Owner().Find<BaseHomeScreenSlot>()) house->ForceLockState(isLocked);
}

void HomeScreenSlotTutorialMarker::HandleEnable() {
  if (TutorialStatus::IsOnRailsCompleted()) return;
  const auto tutorial = The<TutorialFacade>();
  const bool hasItsMoment = tutorial->HasMarkerConfig(_label);
  const bool isOpen = hasItsMoment && tutorial->UpdateMarkerActivation(_label);
  Lock(!isOpen);
  if (isOpen) return;
  if (hasItsMoment) {
    MessageRouter::AddListener<FeatureMarkerActivatedMessage>(
        Engine::Bind<&HomeScreenSlotTutorialMarker::HandleFeature>(this));
  }
  MessageRouter::AddListener<TutorialFinishedMessage>(
      Engine::Bind<&HomeScreenSlotTutorialMarker::HandleFinished>(this));
}

void HomeScreenSlotTutorialMarker::HandleDisable() {
  MessageRouter::RemoveListener<FeatureMarkerActivatedMessage>(
      Engine::Bind<&HomeScreenSlotTutorialMarker::HandleFeature>(this));
  MessageRouter::RemoveListener<TutorialFinishedMessage>(
      Engine::Bind<&HomeScreenSlotTutorialMarker::HandleFinished>(this));
}

void HomeScreenSlotTutorialMarker::HandleFeature(const FeatureMarkerActivatedMessage& message) {
  if (message.Marker == _label) Lock(false);
}
void HomeScreenSlotTutorialMarker::HandleFinished(const TutorialFinishedMessage& message) {
  if (message.StepType == ETutorialStepType::Basics) Lock(false);
}

}  // namespace Quib
