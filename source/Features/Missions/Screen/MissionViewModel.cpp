#include "source/Features/Missions/Screen/MissionViewModel.h"

#include "source/Features/Missions/IdleMission.h"
#include "source/Features/Missions/MissionsFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(MissionViewModel, ViewModel);

void MissionViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  _missionsFacade = The<MissionsFacade>();
}

void MissionViewModel::OnShow() {
  ViewModel::OnShow();
  _missionsFacade->OnEvaluateReceived.Add(Engine::Bind<&MissionViewModel::HandleMission>(this));
  HandleMission(_missionsFacade->GetIdleMission());
}

void MissionViewModel::OnHide() {
  if (_missionsFacade) {
    _missionsFacade->OnEvaluateReceived.Remove(Engine::Bind<&MissionViewModel::HandleMission>(this));
  }
  Forget();
  ViewModel::OnHide();
}

static auto EventsOf(IdleMission& mission) {
  return std::array{&mission.OnMissionUpdated, &mission.OnVaultRefresh, &mission.OnQuickClaimRefresh,
                    &mission.OnSeedUpdated, &mission.OnDirtyEvent};
}

void MissionViewModel::HandleMission(const std::shared_ptr<IdleMission>& mission) {
  Forget();
  _idleMission = mission;
  if (mission) {
    for (auto* event : EventsOf(*mission)) event->Add(Engine::Bind<&MissionViewModel::HandleChange>(this));
  }
  UpdateMission();
}

void MissionViewModel::Forget() {
  if (!_idleMission) return;
  for (auto* event : EventsOf(*_idleMission)) event->Remove(Engine::Bind<&MissionViewModel::HandleChange>(this));
  _idleMission = nullptr;
}

}  // namespace Quib
