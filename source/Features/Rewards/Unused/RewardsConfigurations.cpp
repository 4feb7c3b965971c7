#include "source/Features/Rewards/Unused/RewardsConfigurations.h"

#include <algorithm>

#include "engine/render/Texture.h"

namespace Quib {

DESCRIBE(RewardConfig, void, Name, Id, Icon);
DESCRIBE(RewardsConfigurations, Engine::DataAsset, _rewards);

const RewardConfig* RewardsConfigurations::GetRewardById(const std::string& itemId) const {
  auto reward = std::ranges::find(_rewards, itemId, &RewardConfig::Id);
  return reward == _rewards.end() ? nullptr : &*reward;
}

}  // namespace Quib
