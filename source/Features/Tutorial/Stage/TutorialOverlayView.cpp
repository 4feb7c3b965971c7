#include "source/Features/Tutorial/Stage/TutorialOverlayView.h"

#include "source/Features/Tutorial/Stage/TutorialManagerV2.h"

namespace Quib {

DESCRIBE(TutorialOverlayView, Engine::Component);

void TutorialOverlayView::HandleClick(Engine::PointerEvent&) {
  const auto tutorial = TutorialManagerV2::Instance();
  if (tutorial && _control && _control->IsInteractable()) tutorial->OverlayRequestAdvance();
}

}  // namespace Quib
