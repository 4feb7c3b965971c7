#pragma once

#include <deque>

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

class GIItemDropEntity;
class RewardInfoItem;
struct RewardDropMessage;

// All that a reward may hold, the rarest first, with the points that it brings for events.
class RewardListViewModel : public ViewModel {
 public:
  PropertyBinding<std::vector<std::shared_ptr<RewardInfoItem>>> Rewards;
  void SetData(const Engine::Any& data) override;  // a RewardInfoList
  DESCRIBED(RewardListViewModel)
};

// Sends out received rewards, one per frame, so that the player sees each one appear.
class PrizeRewardsViewModel : public ViewModel {
 public:
  void HandleCreation() override;
  void HandleFrame() override;

 private:
  void HandleDrops(const RewardDropMessage& message);

  std::deque<std::shared_ptr<GIItemDropEntity>> _rewardQueue;
  bool _rewarding = false;
  DESCRIBED(PrizeRewardsViewModel)
};

}  // namespace Quib
