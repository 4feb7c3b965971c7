#include "source/Features/AllianceWars/Enlistment/WarPanelViewModel.h"

#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(WarPanelViewModel, InitializableViewModel, UpdateView);

void WarPanelViewModel::OnShow() {
  InitializableViewModel::OnShow();
  The<AllianceWarsFacade>()->OnEvaluateReturned.Add(Engine::Bind<&WarPanelViewModel::UpdateView>(this));
  The<AllianceFacade>()->OnAllianceDataRefreshed.Add(Engine::Bind<&WarPanelViewModel::UpdateView>(this));
  UpdateView();
}

void WarPanelViewModel::OnHide() {
  InitializableViewModel::OnHide();
  The<AllianceWarsFacade>()->OnEvaluateReturned.Remove(Engine::Bind<&WarPanelViewModel::UpdateView>(this));
  The<AllianceFacade>()->OnAllianceDataRefreshed.Remove(Engine::Bind<&WarPanelViewModel::UpdateView>(this));
}

}  // namespace Quib
