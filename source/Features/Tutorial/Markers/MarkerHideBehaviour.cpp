/*
 * Keeps its object inactive until TutorialManagerV2 allows its marker, and then removes only
 * itself, so that the object stays. Check decides at creation and again in late frames; once it
 * has subscribed, the two messages can show the object as well.
 */
#include "source/Features/Tutorial/Markers/MarkerHideBehaviour.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Features/Tutorial/Stage/TutorialManagerV2.h"
#include "source/Features/Tutorial/TutorialMessages.h"
#include "source/Game/Screens/TutorialStatus.h"
#include "source/Game/Services/TutorialFinishedMessage.h"

namespace Quib {

using Morvent::MessageRouter;

DESCRIBE(MarkerHideBehaviour, Engine::Component);

void MarkerHideBehaviour::HandleCreation() {
  _marker = Owner().Find<ITutorialMarker>();
  Check();
}

void MarkerHideBehaviour::Check() {
  const auto tutorial = TutorialManagerV2::Instance();
  // Without a marker there is no name to ask about, so the existence of the tutorial manager is
  // enough.
  const bool isItsTime = tutorial && (!_marker || tutorial->CanActivateMarker(_marker->GetMarker()));
  if (isItsTime || TutorialStatus::IsOnRailsCompleted()) return Engine::Destroy(this);
  // Check runs repeatedly, and the flag keeps it from adding the listeners twice.
  if (!std::exchange(_isListening, true)) {
    MessageRouter::AddListener<TutorialMarkerActivatedMessage>(
        Engine::Bind<&MarkerHideBehaviour::HandleActivated>(this));
    MessageRouter::AddListener<TutorialFinishedMessage>(Engine::Bind<&MarkerHideBehaviour::HandleFinished>(this));
  }
  Owner().SetActive(false);
}

void MarkerHideBehaviour::HandleActivated(const TutorialMarkerActivatedMessage& message) {
  if (_marker && message.ActivatedMarker == _marker->GetMarker()) Show();
}

void MarkerHideBehaviour::Show() {
  Owner().SetActive(true);
  Engine::Destroy(this);
}

}  // namespace Quib
