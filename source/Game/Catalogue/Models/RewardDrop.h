#pragma once

#include <memory>
#include <string>

#include "engine/core/Object.h"

namespace Quib {

class GIModel;
class PlayerItemDropAsync;

// What a reward may hold: an item, and how many of it.
class RewardDrop : public Engine::Object {
 public:
  std::string ItemId;
  int32_t Min = 0, Max = 0;
  bool IsSpecial = false;
  bool IgnoreQuantityCap = false;
  std::shared_ptr<Quib::PlayerItemDropAsync> PlayerItemDropAsync;  // what the server still has to make of it
  bool IsChance = false;                                           // shown as one

  std::shared_ptr<GIModel> GetGameItem() const;  // none: unknown

 private:
  mutable std::shared_ptr<GIModel> _gameItem;  // once the item was found
};

}  // namespace Quib
