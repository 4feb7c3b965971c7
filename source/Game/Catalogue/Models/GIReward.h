#pragma once

#include "protocol/rewards.h"
#include "source/Game/Catalogue/Models/CatalogueItem.h"
#include "source/Game/Catalogue/Models/RewardDrop.h"

namespace Quib {

// The possible contents of a reward. Some are certain.
class GIReward : public CatalogueItem<Client::TReward, GameItemType::Reward> {
 public:
  using Drops = std::vector<std::shared_ptr<RewardDrop>>;
  const Drops& GuaranteedItems() const { return _guaranteedItems; }
  const Drops& PossibleItems() const { return _possibleItems; }

 protected:
  void Prepare() override;

 private:
  Drops _guaranteedItems, _possibleItems;
};

}  // namespace Quib
