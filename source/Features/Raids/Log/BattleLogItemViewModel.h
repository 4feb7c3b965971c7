#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Game/Inventory/Items/PlayerItemCompetitivePlayDefenseLog.h"

namespace Quib {

class GIModel;

namespace BattleLog {

// An attack on one of the player's banks: who fought whom, and the reward that waits for the defender.
class BattleLogItemViewModel : public ViewModelOf<PlayerItemCompetitivePlayDefenseLog> {
 public:
  PropertyBinding<std::string> BankName, AttackerName;
  PropertyBinding<int32_t> AttackerLevel, AttackerTrophies, EarnedTrophies, Stars;
  PropertyBinding<std::vector<PlayerCharacterSnapshot>> AttackerCharacterList, DefenderCharacterList;
  PropertyBinding<std::shared_ptr<GIModel>> RewardGameItem;  // none: the attack brought no reward
  PropertyBinding<int32_t> RewardAmount;
  PropertyBinding<bool> IsSpecialReward, Claimed;

  void OnShow() override;
  void ClaimDefenderReward();
  void OnRewardClick();
  void OnPlayerNamePressed();

 private:
  void ShowReward();
  DESCRIBED(BattleLogItemViewModel)
};

}  // namespace BattleLog
}  // namespace Quib
