#include "source/Features/Rewards/Unused/RewardListViewModels.h"

#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Rewards/RewardInfoList.h"
#include "source/Features/Rewards/RewardInjection.h"
#include "source/Features/Rewards/RewardMessages.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::MessageRouter;

DESCRIBE(RewardListViewModel, ViewModel, Rewards);
DESCRIBE(PrizeRewardsViewModel, ViewModel);

void RewardListViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  const auto list = data.TryShare<RewardInfoList>();
  if (!list) return Rewards.Clear();
  const auto all = The<RewardInjection>()->GetUpdatedRewards(list->RewardId, list);
  auto rewards = all->Guaranteed;
  rewards.insert(rewards.end(), all->Possible.begin(), all->Possible.end());
  std::ranges::stable_sort(rewards, {}, &RewardInfoItem::Weight);
  Rewards = std::move(rewards);
}

void PrizeRewardsViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  ListenWhileShown<&PrizeRewardsViewModel::HandleDrops>(this);
}

void PrizeRewardsViewModel::HandleDrops(const RewardDropMessage& message) {
  _rewardQueue.insert(_rewardQueue.end(), message.Drops.begin(), message.Drops.end());
  _rewarding = true;
}

void PrizeRewardsViewModel::HandleFrame() {
  if (!_rewarding) return;
  if (_rewardQueue.empty()) {
    _rewarding = false;
    return MessageRouter::RaiseMessage(PrizeRewardsDropMessage());
  }
  const auto reward = _rewardQueue.front();
  _rewardQueue.pop_front();
  MessageRouter::RaiseMessage(UIPrizeRewardsDropMessage{reward});
}

}  // namespace Quib
