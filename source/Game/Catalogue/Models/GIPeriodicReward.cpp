#include "source/Game/Catalogue/Models/GIPeriodicReward.h"

namespace Quib {

void GIPeriodicReward::Copy(const Client::Nested<Client::TPeriodicReward>& periodicReward) {
  if (!periodicReward.IsSet()) return;
  auto record = std::make_shared<Client::TPeriodicRewardType>(Data());
  record->PeriodicReward = periodicReward;
  record->PeriodicReward->ItemId = RewardItemId();
  Take(record);
}

}  // namespace Quib
