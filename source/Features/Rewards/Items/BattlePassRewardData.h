#pragma once

#include "source/Features/Rewards/ShownReward.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"

namespace Quib {

// A reward of the battle pass, whose cell stays hidden until it is revealed.
class BattlePassRewardData : public HiddenReward {
 public:
  const std::shared_ptr<GIItemDropEntity> ItemDrop;
  explicit BattlePassRewardData(std::shared_ptr<GIItemDropEntity> itemDrop) : ItemDrop(std::move(itemDrop)) {}
};

}  // namespace Quib
