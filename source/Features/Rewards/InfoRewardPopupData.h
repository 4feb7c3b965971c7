#pragma once

#include <memory>
#include <optional>

#include "engine/core/Callback.h"

namespace Quib {

class GIModel;
class PlayerItemDropAsync;
struct RewardInfoGadget;
struct RewardInfoPromotion;

// The context of the popup that explains a reward.
struct InfoRewardPopupData {
  std::shared_ptr<GIModel> GameItem;  // null: the reward is a promotion
  Engine::Callback<void()> OnDisposeDelegate;
  std::shared_ptr<RewardInfoPromotion> InfoPromotion;
  std::shared_ptr<RewardInfoGadget> InfoGadget;
  std::optional<int32_t> LayerToCloseOverride;  // none: that of the popup's state

  void Open(const char* state);  // when the popup closes, its layer shows again what it shows now
  // For a gadget that the player has received. Does nothing while the server is still creating it.
  static void OpenGadget(const char* state, const std::shared_ptr<PlayerItemDropAsync>& gadget);
};

}  // namespace Quib
