#include "source/Features/AllianceWars/Zones/AllianceWarsInvasionNodesViewModel.h"

#include "engine/render/Material.h"
#include "framework/UI/UIManager.h"
#include "source/Features/Alliance/PlayerItemAlliance.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/Map/AllianceWarsStateController.h"
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

DESCRIBE(AllianceWarsInvasionNodesViewModel, BaseAllianceWarsNodesViewModel, Title, PlayerAllianceIcon,
         EnemyAllianceIcon, PlayerAllianceName, EnemyAllianceName, PlayerAllianceScore, EnemyAllianceScore,
         AtAttackView, OnDefenseButtonPressed, OnAttackButtonPressed, SetupPlayerNodes, SetupOpponentNodes,
         _cloudObject);

using Controller = AllianceWarsStateController;

void AllianceWarsInvasionNodesViewModel::OnShow() {
  BaseAllianceWarsNodesViewModel::OnShow();
  const auto controller = Controller::GetInstance();
  if (controller) ShowMap(!controller->IsWarMapPlayerView());
}

void AllianceWarsInvasionNodesViewModel::ShowWar() {
  Title = AllianceWarsEventData::GetPhaseLabelLocalizationKey(Controller::GetCurrentPhase());
  const auto war = _allianceWarsFacade->GetWarGroupStateInfo();
  UpdateMapOwner();
  if (!war || !war->Invasion) return;
  const auto changed = Engine::Bind<&AllianceWarsInvasionNodesViewModel::ShowScore>(this);
  war->OnScoreChanged.Remove(changed);
  war->OnScoreChanged.Add(changed);
  ShowScore();
  if (const auto player = war->GetPlayerItemAlliance()) {
    PlayerAllianceName = player->Name;
    PlayerAllianceIcon = player->AllianceFlagSourceAndPaletteAssetIds();
  }
  if (const auto enemy = war->GetEnemyItemAlliance()) {
    EnemyAllianceName = enemy->Name;
    EnemyAllianceIcon = enemy->AllianceFlagSourceAndPaletteAssetIds();
  }
}

void AllianceWarsInvasionNodesViewModel::ShowScore() {
  const auto war = _allianceWarsFacade->GetWarGroupStateInfo();
  if (!war || !war->Invasion) return;
  PlayerAllianceScore = war->Invasion->PlayerScore.Wins;
  EnemyAllianceScore = war->Invasion->EnemyScore.Wins;
}

// ---- Whose map is shown

void AllianceWarsInvasionNodesViewModel::ShowMap(bool isOpponents) {
  if (!_allianceWarsFacade->GetWarGroupStateInfo()) return;  // the war has ended meanwhile
  const auto controller = Controller::GetInstance();
  isOpponents ? controller->SetupOpponentNodes() : controller->SetupPlayerNodes();
  UpdateMapOwner();
}

// The map can also change by itself: with a new phase, or if there is no opponent.
void AllianceWarsInvasionNodesViewModel::UpdateMapOwner() {
  const auto controller = Controller::GetInstance();
  const bool isOpponents = controller && !controller->IsWarMapPlayerView();
  AtAttackView = isOpponents;
  Engine::Properties::Global().Set("_WarState", isOpponents ? 1.0f : 0.0f);  // used by the water's shader
  if (_cloudObject) _cloudObject->SetActive(isOpponents);
}

void AllianceWarsInvasionNodesViewModel::SwitchTo(const Engine::Callback<void()>& side) {
  Morvent::UIManager::Instance().ChangeState(UIStateConstants::LOADING_ALLIANCE_WARS);
  constexpr float untilItCoversTheMap = 0.4f;
  CallLater(untilItCoversTheMap, side);
}

}  // namespace Quib
