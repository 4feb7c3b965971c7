#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Alliance/AllianceFlagSourceAndPaletteAssetIds.h"

namespace Quib {

struct AllianceWarsInvasionResult;

// The result of the invasion before the war's current phase.
class AllianceWarsInvasionResultViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> ResultTitle, Subtitle;  // keys
  PropertyBinding<int32_t> PlayerAllianceScore, EnemyAllianceScore;
  PropertyBinding<bool> IsVictory, HasEnemyWon;  // both false: nobody has won a battle
  PropertyBinding<bool> IsLoading, IsKnown;      // both false: the result could not be loaded
  PropertyBinding<std::string> PlayerAllianceName, EnemyAllianceName;
  PropertyBinding<AllianceFlagSourceAndPaletteAssetIds> PlayerAllianceFlag, EnemyAllianceFlag;

  void OnShow() override;
  void OnContinueButtonPressed();

 private:
  void Show(const std::shared_ptr<AllianceWarsInvasionResult>& result);
  DESCRIBED(AllianceWarsInvasionResultViewModel)
};

}  // namespace Quib
