#pragma once

#include <memory>
#include <optional>

#include "engine/core/Callback.h"

namespace Quib {

class GIModel;
struct RewardInfoGadget;
struct RewardInfoPromotion;

// What the popup that explains a reward opens with.
struct InfoRewardPopupData {
  std::shared_ptr<GIModel> GameItem;  // none: the reward is a promotion
  Engine::Callback<void()> OnDisposeDelegate;
  std::shared_ptr<RewardInfoPromotion> InfoPromotion;
  std::shared_ptr<RewardInfoGadget> InfoGadget;
  std::optional<int32_t> LayerToCloseOverride;  // none: layer 2
};

}  // namespace Quib
