#include "source/Game/Catalogue/Models/GIReward.h"

namespace Quib {

static GIReward::Drops DropsOf(const std::vector<Client::TRewardDrop>& records) {
  GIReward::Drops drops;
  for (const auto& record : records) {
    auto drop = std::make_shared<RewardDrop>();
    drop->ItemId = record.ItemId;
    drop->Min = record.MinAmount;
    drop->Max = record.MaxAmount;
    drop->IsSpecial = record.IsSpecial;
    drop->IgnoreQuantityCap = record.IgnoreQuantityCap;
    drops.push_back(std::move(drop));
  }
  return drops;
}

void GIReward::Prepare() {
  _guaranteedItems = DropsOf(Data().GuaranteedItems);
  _possibleItems = DropsOf(Data().PossibleItems);
}

}  // namespace Quib
