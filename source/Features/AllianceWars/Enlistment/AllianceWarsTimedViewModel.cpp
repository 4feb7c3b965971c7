#include "source/Features/AllianceWars/Enlistment/AllianceWarsTimedViewModel.h"

#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(AllianceWarsTimedViewModel, ViewModel, Timer);

void AllianceWarsTimedViewModel::OnShow() {
  ViewModel::OnShow();
  The<AllianceWarsFacade>()->OnPhaseChangedEvent.Add(Engine::Bind<&AllianceWarsTimedViewModel::HandlePhase>(this));
  Update();
}
void AllianceWarsTimedViewModel::OnHide() {
  ViewModel::OnHide();
  The<AllianceWarsFacade>()->OnPhaseChangedEvent.Remove(Engine::Bind<&AllianceWarsTimedViewModel::HandlePhase>(this));
  _clock.Clear();
}

void AllianceWarsTimedViewModel::Update() {
  const int64_t end = The<AllianceWarsFacade>()->GetCurrentPhaseEndTimestamp();
  if (end >= 0) return _clock.Set(end);
  _clock.Clear();
  Timer = "";
}

}  // namespace Quib
