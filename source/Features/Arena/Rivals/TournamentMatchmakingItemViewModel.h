#pragma once

#include "source/Common/ViewModels/StaticViewModelsHelper.h"
#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Alliance/AllianceFlagSourceAndPaletteAssetIds.h"
#include "source/Features/Arena/ArenaTournamentContexts.h"

namespace Quib {

// An opponent in a tournament, with the defending team.
class TournamentMatchmakingItemViewModel : public ViewModelOf<TournamentMatchmakingItemContext> {
 public:
  PropertyBinding<std::string> PlayerName, PlayerTitle, BattleScore;
  PropertyBinding<int32_t> PlayerLevel, TotalCharactersPower;
  PropertyBinding<bool> HasAlliance, HasTitle, IsBattleFinished;
  PropertyBinding<bool> InvalidData;  // this client doesn't know one of the opponent's characters
  PropertyBinding<AllianceFlagSourceAndPaletteAssetIds> AllianceFlag;

  void OnShow() override;
  void OnHide() override;

  void OnAttackButtonClicked();
  void OnPlayerNameClick();
  void OnAllianceNameClick();

 private:
  StaticViewModelsHelper _characterTazos;
  DESCRIBED(TournamentMatchmakingItemViewModel)
};

}  // namespace Quib
