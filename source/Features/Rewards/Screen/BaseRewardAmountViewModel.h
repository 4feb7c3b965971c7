#pragma once

#include "engine/core/Math.h"
#include "source/Common/ViewModels/InitializableViewModel.h"

namespace Quib {

class GIModel;
class RewardLabelPalette;

// Shows the amount of an item, in colours that warn when the player's stock is nearly full.
class BaseRewardAmountViewModel : public InitializableViewModel {
 public:
  PropertyBinding<std::string> Amount;
  PropertyBinding<Engine::Color> AmountColor, AmountOutline;
  PropertyBinding<int32_t> MaterialIndex;  // of the material of the letters: 0 for the usual colours, else 1

  void Initialize() override;

 protected:
  // To be called after Amount is set. If the player's stock is full, that is shown in place of the amount, unless the
  // reward ignores the cap.
  void SetupAmountValueAndColors(const std::shared_ptr<GIModel>& gameItem, bool ignoreQuantityCap, bool isEnabled);

 private:
  Engine::Ref<RewardLabelPalette> _amountLabelPalette;
  DESCRIBED(BaseRewardAmountViewModel)
};

}  // namespace Quib
