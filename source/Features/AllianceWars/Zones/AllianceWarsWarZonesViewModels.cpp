/*
 * Shows the signs of the zones while the camera is far away and keeps them up to date. The zoom
 * drives it all: at the far level the view starts to listen to the side switch and to reloads,
 * then passes the current war to its items through SetupView; at other levels it stops listening.
 * The invasion shows the side that the controller selects, the preparation always the player's own
 * map.
 */
#include "source/Features/AllianceWars/Zones/AllianceWarsWarZonesViewModels.h"

#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/Map/AllianceWarsStateController.h"
#include "source/Features/AllianceWars/Models/WarGroupStateInfo.h"
#include "source/Features/AllianceWars/Zones/AllianceWarsInvasionZoneItemViewModel.h"
#include "source/Features/AllianceWars/Zones/AllianceWarsPreparationZoneItemViewModel.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(BaseAllianceWarsWarZonesViewModel, InitializableViewModel, ShowItems);
DESCRIBE(AllianceWarsWarZonesInvasionViewModel, BaseAllianceWarsWarZonesViewModel, _items);
DESCRIBE(AllianceWarsWarZonesPreparationViewModel, BaseAllianceWarsWarZonesViewModel, _items);

using Controller = AllianceWarsStateController;

void BaseAllianceWarsWarZonesViewModel::Initialize() { _allianceWarsFacade = The<AllianceWarsFacade>(); }

void BaseAllianceWarsWarZonesViewModel::OnShow() {
  InitializableViewModel::OnShow();
  _zoom.Follow();
}
void BaseAllianceWarsWarZonesViewModel::OnHide() {
  InitializableViewModel::OnHide();
  _zoom.Leave();
  Listen(false);
}

void BaseAllianceWarsWarZonesViewModel::HandleZoom(EZoomLevel level) {
  ShowItems = level == EZoomLevel::Far;
  Listen(ShowItems);
  // Changes made while nobody listened were missed, so the zones are set up again each time the
  // camera is far.
  if (ShowItems) HandleWar();
}

// Sets up the zones again when the map switches sides, and after each reload of the war, which creates new models.
void BaseAllianceWarsWarZonesViewModel::Listen(bool isListening) {
  const auto callback = Engine::Bind<&BaseAllianceWarsWarZonesViewModel::HandleWar>(this);
  const auto controller = Controller::GetInstance();
  // Removing first keeps the callback from being added twice when the far level is reported again.
  // Hiding also works without a controller.
  if (controller) controller->OnWarZoneViewChanged.Remove(callback);
  _allianceWarsFacade->OnAllianceStateSuccess.Remove(callback);
  if (!isListening) return;
  controller->OnWarZoneViewChanged.Add(callback);
  _allianceWarsFacade->OnAllianceStateSuccess.Add(callback);
}

void BaseAllianceWarsWarZonesViewModel::HandleWar() {
  if (_allianceWarsFacade->GetWarGroupStateInfo()) SetupView();
}

void AllianceWarsWarZonesInvasionViewModel::SetupView() {
  const auto war = _allianceWarsFacade->GetWarGroupStateInfo();
  // The same items serve both sides; Setup moves them to the other map.
  const auto map = Controller::GetInstance()->IsWarMapPlayerView() ? war->GetPlayerMapData() : war->GetEnemyMapData();
  for (const auto& item : _items) item->Setup(map);
}
void AllianceWarsWarZonesInvasionViewModel::OnHide() {
  BaseAllianceWarsWarZonesViewModel::OnHide();
  // Comes after the base has stopped listening, so that no side switch or reload can attach the
  // items to a map again.
  for (const auto& item : _items) item->ClearListeners();
}

void AllianceWarsWarZonesPreparationViewModel::SetupView() {
  const auto war = _allianceWarsFacade->GetWarGroupStateInfo();
  for (const auto& item : _items) item->SetupPlayer(war, war->GetPlayerMapData());
}

}  // namespace Quib
