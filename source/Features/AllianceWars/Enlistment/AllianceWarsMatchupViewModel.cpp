#include "source/Features/AllianceWars/Enlistment/AllianceWarsMatchupViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Features/Alliance/PlayerItemAlliance.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/Map/AllianceWarsStateController.h"
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(AllianceWarsMatchupShipViewModel, InitializableViewModel, AllianceName, ShipVisual);
DESCRIBE(AllianceWarsMatchupViewModel, ViewModel, Ships, Invasion1Countdown, Invasion2Countdown, Invasion3Countdown,
         Invasion1RibbonColor, Invasion2RibbonColor, Invasion3RibbonColor, GoToPreparationScreen, _ribbonLoadingColor,
         _allianceFlagPaletteColorIndex);

using Controller = AllianceWarsStateController;
using enum EAllianceWarsPhase;

void AllianceWarsMatchupShipViewModel::SetData(const Engine::Any& data) {
  ViewModelOf::SetData(data);
  if (!_data) return;
  AllianceName = _data->Name;
  ShipVisual = _data->AllianceFlagSourceAndPaletteAssetIds();
}

void AllianceWarsMatchupViewModel::OnShow() {
  ViewModel::OnShow();
  Controller::SetFlagActive(EStateFlags::SkipMatchup);
  const EAllianceWarsPhase phase = Controller::GetCurrentPhase();
  if (phase != Preparation && phase != PreInvasion) return Controller::ShowCurrentPhase();  // the invasions have begun
  UpdateTimers();
  UpdateShips();
}

void AllianceWarsMatchupViewModel::OnHide() {
  ViewModel::OnHide();
  for (Invasion& invasion : _invasions) {
    invasion.Clock.Clear();
    invasion.Flag.Clear();
  }
}

void AllianceWarsMatchupViewModel::UpdateTimers() {
  const auto war = Controller::AllianceWarsData()->Configuration;
  _invasions[0].Clock.Set(war->GetStartDatePhase(Invasion1));
  _invasions[1].Clock.Set(war->GetStartDatePhase(Invasion2));
  _invasions[2].Clock.Set(war->GetStartDatePhase(Invasion3));
}

void AllianceWarsMatchupViewModel::UpdateShips() {
  std::vector<std::shared_ptr<PlayerItemAlliance>> opponents;
  if (const auto war = The<AllianceWarsFacade>()->GetWarGroupStateInfo()) {
    for (const std::string& id : war->EnemyAlliancesByInvasion) {
      if (const auto alliance = war->GetPlayerItemAlliance(id)) opponents.push_back(alliance);
    }
  }
  Ships = opponents;
  UpdateRibbons();
}

// Each invasion has the colour of its opponent.
void AllianceWarsMatchupViewModel::UpdateRibbons() {
  const auto& opponents = Ships.Value();
  for (Invasion& invasion : _invasions) invasion.RibbonColor = _ribbonLoadingColor;
  if (opponents.size() < _invasions.size()) {
    return QuibDebug::LogError("Could not load flag palette: '_alliances' must have at least 3 elements!");
  }
  for (size_t i = 0; i < _invasions.size(); ++i) {
    const auto show = [this, i] {
      Invasion& invasion = _invasions[i];
      const auto index = size_t(_allianceFlagPaletteColorIndex);
      if (!invasion.Flag.Palette || index >= invasion.Flag.Palette->Colors.size()) return;
      invasion.RibbonColor = invasion.Flag.Palette->Colors[index];
    };
    _invasions[i].Flag.Load(opponents[i]->AllianceFlagSourceAndPaletteAssetIds(), Engine::Bind(this, show));
  }
}

void AllianceWarsMatchupViewModel::GoToPreparationScreen() {
  Morvent::UIManager::Instance().ChangeState(UIStateConstants::ALLIANCE_WARS_PREPARATION);
}

}  // namespace Quib
