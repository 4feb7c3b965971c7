/*
 * Runs the buttons over the war's map and tells derived screens when to show the war. While the
 * screen is open it follows the zoom, which decides whether the zoom button leads in or out, and
 * calls ShowWar at once and after each reload. Nodes are switched off on reaching the far level
 * and switched on by the code that starts the way in.
 */
#include "source/Features/AllianceWars/Zones/BaseAllianceWarsNodesViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Features/AllianceWars/AllianceWarsAnalyticsController.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/AllianceWarsStates.h"
#include "source/Features/AllianceWars/Map/AllianceWarsStateController.h"
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"
#include "source/Features/AllianceWars/Models/EAllianceWarsStoreTab.h"
#include "source/Features/AllianceWars/Overview/EAllianceOverviewTabs.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(BaseAllianceWarsNodesViewModel, InitializableViewModel, EnableZoomIn, EnableZoomOut, OnZoomPressed,
         OpenWarStore, OpenWarOverview);

using Controller = AllianceWarsStateController;
using Morvent::UIManager;
using UI = UIStateConstants;

void BaseAllianceWarsNodesViewModel::Initialize() { _allianceWarsFacade = The<AllianceWarsFacade>(); }

// Reports which alliance's map the player looks at, once for each opening of the screen; reloads
// and side switches don't report again. Other phases than preparation and invasion are left out.
static void TrackMap() {
  const auto war = Controller::AllianceWarsData();
  const auto controller = Controller::GetInstance();
  if (!war || !controller || !(war->IsInvasionPhase() || war->IsPreparationPhase())) return;
  // The preparation has only the player's own map, so the controller's side matters in the
  // invasion alone: there the enemy view reports the opponent's id.
  const bool isOwn = war->IsPreparationPhase() || controller->IsWarMapPlayerView();
  AllianceWarsAnalyticsController::Instance().TrackMapOverviewUI(
      war->Phase, isOwn ? The<AllianceWarsFacade>()->GetPlayerAllianceId() : war->GetCurrentOpponentId());
}

void BaseAllianceWarsNodesViewModel::OnShow() {
  InitializableViewModel::OnShow();
  _zoom.Follow();
  _allianceWarsFacade->OnAllianceStateSuccess.Add(Engine::Bind<&BaseAllianceWarsNodesViewModel::ShowWar>(this));
  // Reloads are announced only when they happen, so a war that is already loaded has to be shown
  // here.
  ShowWar();
  TrackMap();
}

void BaseAllianceWarsNodesViewModel::OnHide() {
  InitializableViewModel::OnHide();
  _zoom.Leave();
  _allianceWarsFacade->OnAllianceStateSuccess.Remove(Engine::Bind<&BaseAllianceWarsNodesViewModel::ShowWar>(this));
}

// ---- The buttons

void BaseAllianceWarsNodesViewModel::OnWarMapZoomChanged(EZoomLevel level) {
  // Between the two levels both flags are false, so a press during the camera's move does nothing.
  EnableZoomIn = level == EZoomLevel::Far;
  EnableZoomOut = level == EZoomLevel::Near;
  if (level == EZoomLevel::Far) Controller::GetInstance()->SetNodesEnabled(false);
  if (level == EZoomLevel::InBetween) UIManager::Instance().DisableLayer(UILayerConstants::LAYER_ONE);
}

void BaseAllianceWarsNodesViewModel::OnZoomPressed() {
  if (EnableZoomOut) {
    TrackedZoom::Camera()->SetZoomLevelFar();
  } else if (EnableZoomIn) {
    TrackedZoom::Camera()->SetZoomLevelNear(EWarZone::Center);
    // Reaching the near level doesn't enable the nodes, so whoever zooms in has to do it.
    Controller::GetInstance()->SetNodesEnabled(true);
  }
}

void BaseAllianceWarsNodesViewModel::OpenWarStore() {
  UIManager::Instance().ForceState(UI::ALLIANCE_WARS_STORE, EAllianceWarsStoreTab::Attack);
}
void BaseAllianceWarsNodesViewModel::OpenWarOverview() {
  UIManager::Instance().ChangeState(AllianceWarsStates::ALLIANCE_WARS_OVERVIEW, EAllianceOverviewTabs::WarRules);
}

}  // namespace Quib
