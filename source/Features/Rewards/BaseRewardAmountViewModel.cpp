#include "source/Features/Rewards/BaseRewardAmountViewModel.h"

#include "source/Features/Rewards/RewardLabelPalette.h"
#include "source/Game/Catalogue/Models/GIModel.h"

namespace Quib {

DESCRIBE(BaseRewardAmountViewModel, InitializableViewModel, Amount, AmountColor, AmountOutline, MaterialIndex);

void BaseRewardAmountViewModel::Initialize() { Engine::NotBuilt("BaseRewardAmountViewModel::Initialize"); }

void BaseRewardAmountViewModel::SetupAmountValueAndColors(const std::shared_ptr<GIModel>&, bool, bool) {
  Engine::NotBuilt("BaseRewardAmountViewModel::SetupAmountValueAndColors");
}

}  // namespace Quib
