#pragma once

#include <memory>
#include <string>

#include "engine/core/Object.h"

namespace Quib {

class GIModel;
class PlayerItemDropAsync;

// A possible part of a reward: an item and its amount.
class RewardDrop : public Engine::Object {
 public:
  std::string ItemId;
  int32_t Min = 0, Max = 0;
  bool IsSpecial = false;
  bool IgnoreQuantityCap = false;
  std::shared_ptr<Quib::PlayerItemDropAsync> PlayerItemDropAsync;  // the player's new gadget; null in the catalogue
  bool IsChance = false;                                           // shown as a mere chance

  std::shared_ptr<GIModel> GetGameItem() const;  // null if unknown

 private:
  mutable std::shared_ptr<GIModel> _gameItem;  // cached once found
};

}  // namespace Quib
