#pragma once

#include <memory>

#include "engine/core/Callback.h"
#include "engine/core/Math.h"

namespace Engine {
struct Atlas;
}

namespace Quib {

class PlayerItemGadget;

// A gadget in a list, or one of the places where a character wears them. Who shows it shares it.
struct GadgetItemContext : Engine::Object {
  std::shared_ptr<PlayerItemGadget> PlayerGadget;  // null: the place is empty
  Engine::Ref<Engine::Atlas> RarityAtlas, PrimaryStatAtlas;
  int32_t ScrapsObtainedPrediction = -1;  // what recycling it yields; -1: unknown
  bool IsSelectedToRecycle = false;
  Engine::Vector3 InventoryPosition;  // of the cell that showed it last
  Engine::Callback<void(bool isSelected)> OnToggleGadget;
  Engine::Callback<void(const std::shared_ptr<GadgetItemContext>&)> OnGadgetSelectedForRecycle;
  Engine::Callback<void()> OnShowOnInventory;
  Engine::Callback<void(bool isFavorite)> OnToggleFavorite;

  void CopyFrom(const GadgetItemContext& other) { *this = other; }
};

}  // namespace Quib
