#include "source/Features/Rewards/ShownReward.h"

#include "source/Features/Rewards/RewardInfoList.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Catalogue/Models/GIModel.h"
#include "source/Game/Catalogue/Models/RewardDrop.h"

namespace Quib {

void HiddenReward::Reveal() {
  IsRevealed = true;
  OnReveal.Raise();
}

ShownReward ShownReward::Of(const GIItemDropEntity&) { Engine::NotBuilt("ShownReward::Of(GIItemDropEntity)"); }
ShownReward ShownReward::Of(const RewardDrop&) { Engine::NotBuilt("ShownReward::Of(RewardDrop)"); }
ShownReward ShownReward::Of(const RewardInfoItem&) { Engine::NotBuilt("ShownReward::Of(RewardInfoItem)"); }

}  // namespace Quib
