#pragma once

#include <memory>
#include <optional>

#include "engine/core/Callback.h"

namespace Quib {

class GIModel;
class PlayerItemDropAsync;
struct RewardInfoGadget;
struct RewardInfoPromotion;

// What the popup that explains a reward opens with.
struct InfoRewardPopupData {
  std::shared_ptr<GIModel> GameItem;  // none: the reward is a promotion
  Engine::Callback<void()> OnDisposeDelegate;
  std::shared_ptr<RewardInfoPromotion> InfoPromotion;
  std::shared_ptr<RewardInfoGadget> InfoGadget;
  std::optional<int32_t> LayerToCloseOverride;  // none: that of the popup's state

  void Open(const char* state);  // when the popup closes, its layer shows again what it shows now
  // For a gadget that the player has got. Does nothing as long as the server is still making it.
  static void OpenGadget(const char* state, const std::shared_ptr<PlayerItemDropAsync>& gadget);
};

}  // namespace Quib
