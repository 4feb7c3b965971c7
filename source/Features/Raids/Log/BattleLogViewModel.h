#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Game/Services/IBattleLog.h"

namespace Quib::BattleLog {

// The attacks on the player's banks, and the rewards for them.
class BattleLogViewModel : public ViewModel {
 public:
  PropertyBinding<std::vector<IBattleLog::DefenseLog>> DefenseLogList;
  PropertyBinding<bool> NoRewardMessage;

  void HandleCreation() override;
  void OnShow() override;
  void OnHide() override;

 private:
  void ListBattleLogs();
  void OnDefenderRewardClaimed(const BattleLogClaimedMessage&) { ListBattleLogs(); }
  DESCRIBED(BattleLogViewModel)
};

}  // namespace Quib::BattleLog
