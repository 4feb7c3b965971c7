#pragma once

#include "engine/scene/Component.h"
#include "source/Features/Tutorial/Markers/ITutorialMarker.h"

namespace Quib {

struct TutorialFinishedMessage;
struct TutorialMarkerActivatedMessage;

// Hides the marked object until the first tutorial has reached its moment.
class MarkerHideBehaviour : public Engine::Component {
 public:
  void HandleCreation() override;
  void HandleLateFrame() override { Check(); }

 private:
  void Check();
  void Show();
  void HandleActivated(const TutorialMarkerActivatedMessage& message);
  void HandleFinished(const TutorialFinishedMessage&) { Show(); }

  Engine::Ref<ITutorialMarker> _marker;
  bool _isListening = false;
  DESCRIBED(MarkerHideBehaviour)
};

}  // namespace Quib
