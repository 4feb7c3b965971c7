#pragma once

#include <algorithm>
#include <memory>

#include "engine/core/Object.h"

namespace Quib {

class GIPotion;

// A kind of potion, and how many of it a plan uses.
struct CharacterXpPotionModel : Engine::Object {
  const std::shared_ptr<GIPotion> GameItem;
  int32_t AllocatedAmount = 0;

  explicit CharacterXpPotionModel(std::shared_ptr<GIPotion> gameItem) : GameItem(std::move(gameItem)) {}
  int32_t XpValue() const;
  int32_t InventoryAmount() const;
  int32_t AvailableAmount() const { return InventoryAmount() - AllocatedAmount; }
  // Returns how many more the plan can take: one request can use at most INT16_MAX of a kind.
  int32_t Room() const { return std::min(AvailableAmount(), INT16_MAX - AllocatedAmount); }
};

}  // namespace Quib
