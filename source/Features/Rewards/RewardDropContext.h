#pragma once

#include "engine/core/Callback.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"

namespace Quib {

// Drops to show in a popup.
struct RewardDropContext {
  std::string RewardId;
  std::string LocalizedTitleKey;  // despite its name the title's text, not a key
  GIItemDropEntity::List DropList;
  Engine::Callback<void()> CloseAction;
  bool IsPredicted = false;  // the inventory doesn't hold them yet
};

}  // namespace Quib
