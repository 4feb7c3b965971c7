/*
 * Lets RewardViewModel show a BattlePassRewardData: its drop supplies the content, the reward
 * itself the state of being hidden.
 */
#include "source/Features/Rewards/Items/BattlePassRewardData.h"

#include "source/Features/Rewards/Items/RewardViewModel.h"

namespace Quib {

static const RewardViewModel::Kind<BattlePassRewardData> _kind([](const std::shared_ptr<BattlePassRewardData>& reward) {
  ShownReward shown = ShownReward::Of(reward->ItemDrop);
  shown.Hidden = &*reward;
  return shown;
});

}  // namespace Quib
