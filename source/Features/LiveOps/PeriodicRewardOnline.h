#pragma once

#include "source/Game/Services/IPeriodicReward.h"

namespace Quib {

class GIPeriodicReward;

// Has the server give what the player gets once a while, as long as he holds less of it than he may.
class PeriodicRewardOnline : public IPeriodicReward {
 public:
  using IPeriodicReward::IPeriodicReward;
  void Initialize() override { Status = EStatus::Ready; }
  void CheckAndClaim(const std::shared_ptr<GIPeriodicReward>& /*reward*/) {
    Engine::NotBuilt("PeriodicRewardOnline::CheckAndClaim");
  }
};

}  // namespace Quib
