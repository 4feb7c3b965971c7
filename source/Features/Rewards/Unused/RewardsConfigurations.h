#pragma once

#include <string>
#include <vector>

#include "engine/assets/DataAsset.h"

namespace Engine {
struct Sprite;
}

namespace Quib {

struct RewardConfig {
  std::string Name, Id;  // those of an item of the catalogue
  Engine::Ref<Engine::Sprite> Icon;
  RECORD(RewardConfig)
};

// How rewards are shown that don't look like their items.
class RewardsConfigurations : public Engine::DataAsset {
 public:
  const std::vector<RewardConfig>& Rewards() const { return _rewards; }
  const RewardConfig* GetRewardById(const std::string& itemId) const;  // null: the reward looks like its item

 private:
  std::vector<RewardConfig> _rewards;
  DESCRIBED(RewardsConfigurations)
};

}  // namespace Quib
