// On the war's map, the home button first zooms out. In the matchup and in the store, it first leads to the map.
#include "source/Features/AllianceWars/Camera/TrackedZoom.h"
#include "source/Features/AllianceWars/Map/AllianceWarsStateController.h"
#include "source/Features/Home/Buttons/ButtonBackCloseViewModel.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

using UI = UIStateConstants;

static bool IsBelowMap() {
  const auto camera = TrackedZoom::Camera();
  return UIManagerUtils::IsAtOneOfTheseStates({UI::ALLIANCE_WARS_MATCHUP, UI::ALLIANCE_WARS_STORE}) ||
         (camera && camera->ZoomLevel() != EZoomLevel::Far);
}

static void GoToMap() {
  const bool isInStore = UIManagerUtils::IsAtUIState(UI::ALLIANCE_WARS_STORE);  // the camera stays as it was
  AllianceWarsStateController::ShowCurrentPhase();
  const auto camera = TrackedZoom::Camera();
  if (camera && !isInStore) camera->SetZoomLevelFar();
}

static const ButtonBackCloseViewModel::LevelAbove _map(GameState::AllianceWars, &IsBelowMap, &GoToMap);

}  // namespace Quib
