#pragma once

#include <memory>
#include <string>

#include "engine/core/Error.h"

namespace Quib {

class RewardInfoList;

// Shows with each reward the points that it brings for events' leaderboards.
class RewardInjection : public Engine::Object {
 public:
  // The list itself where the reward brings none.
  virtual std::shared_ptr<RewardInfoList> GetUpdatedRewards(const std::string& /*rewardId*/,
                                                            const std::shared_ptr<RewardInfoList>& /*rewards*/) {
    Engine::NotBuilt("RewardInjection::GetUpdatedRewards");
  }

 protected:
  RewardInjection() = default;
};

}  // namespace Quib
