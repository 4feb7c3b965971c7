#pragma once

#include "source/Features/Rewards/Items/ItemIconViewModels.h"

namespace Quib {

class PlayerItem;

// The card of an item that the player has, with its number if there are several.
class PlayerItemViewModel : public GIModelIconViewModel {
 public:
  void SetData(const Engine::Any& data) override;
  void OnShow() override;

 private:
  std::shared_ptr<PlayerItem> _playerItem;
  DESCRIBED(PlayerItemViewModel)
};

}  // namespace Quib
