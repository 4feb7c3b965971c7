#pragma once

#include "engine/core/Math.h"
#include "source/Common/ViewModels/InitializableViewModel.h"

namespace Quib {

class GIModel;
class RewardLabelPalette;

// Shows how many of an item there are, in the colours that the player's stock of it asks for.
class BaseRewardAmountViewModel : public InitializableViewModel {
 public:
  PropertyBinding<std::string> Amount;
  PropertyBinding<Engine::Color> AmountColor, AmountOutline;
  PropertyBinding<int32_t> MaterialIndex;  // of the letters: 0 for the usual colours, else 1

  void Initialize() override;

 protected:
  // After Amount is set. A full stock takes the amount's place, unless the reward comes on top of it.
  void SetupAmountValueAndColors(const std::shared_ptr<GIModel>& gameItem, bool ignoreQuantityCap, bool isEnabled);

 private:
  Engine::Ref<RewardLabelPalette> _amountLabelPalette;
  DESCRIBED(BaseRewardAmountViewModel)
};

}  // namespace Quib
