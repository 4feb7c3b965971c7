#pragma once

#include "engine/scene/SceneObject.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"

namespace Quib {

class GICrate;

// The context of CRATES_POPUP for a crate that lies in no bank.
struct OpenCrateContextData {
  std::shared_ptr<GICrate> CrateItem;               // null: CrateTemplate is shown instead
  Engine::Ref<Engine::SceneObject> CrateTemplate;   // none: the model of the item
  bool IsOpening = false, VadovWonCrateFx = false;  // opens at once; shows the effect of a crate just won
  std::string Title;                                // only for a CrateTemplate: an item has its own name
  GIItemDropEntity::List Rewards;
  bool LeadsHome = true;  // false: the player returns to the screen below
};

}  // namespace Quib
