#pragma once

#include "engine/scene/SceneObject.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"

namespace Quib {

class GICrate;

// The context of CRATES_POPUP for a crate that lies in no bank.
struct OpenCrateContextData {
  std::shared_ptr<GICrate> CrateItem;               // null: the template shows it
  Engine::Ref<Engine::SceneObject> CrateTemplate;   // none: the model of the item
  bool IsOpening = false, VadovWonCrateFx = false;  // it opens at once; with the effect of a crate just won
  std::string Title;                                // over a template; an item has its own name
  GIItemDropEntity::List Rewards;                   // none: a RewardDropMessage brings them
  bool LeadsHome = true;                            // false: he comes back to the screen below
};

}  // namespace Quib
