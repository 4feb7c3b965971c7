#include "source/Features/Tower/Screen/EnduranceTowerInfoPopup.h"

#include "source/Features/Tower/EnduranceTowerEventInfo.h"
#include "source/Features/Tower/EnduranceTowerFacade.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(EnduranceTowerInfoPopup, InitializableViewModel, Timer, HasTimer, OnBackgroundClick);

void EnduranceTowerInfoPopup::OnShow() {
  InitializableViewModel::OnShow();
  ShowTimer();
}
void EnduranceTowerInfoPopup::ShowTimer() {
  const auto event = The<EnduranceTowerFacade>()->GetCurrentEventInfo();
  HasTimer = event && The<EnduranceTowerFacade>()->StartEventTimer(event->Id(), _clock);
}

void EnduranceTowerInfoPopup::OnHide() {
  _clock.Clear();
  InitializableViewModel::OnHide();
}

void EnduranceTowerInfoPopup::OnBackgroundClick() { ClosePopup(*this); }

}  // namespace Quib
