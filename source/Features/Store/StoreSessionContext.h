#pragma once

#include <vector>

#include "engine/assets/DataAsset.h"
#include "source/Game/Catalogue/Models/GameItemEnumerations.h"
#include "source/Game/Inventory/EStoreElement.h"

namespace Quib {

struct StoreSessionContextItem {
  EStoreElement StoreElement = EStoreElement::Gold;
  EStoreIdentifier StoreIdentifier = EStoreIdentifier::None;
  RECORD(StoreSessionContextItem)
};

// Says which store sells an item that the player lacks. Loaded from "data/StoreSessionContext".
struct StoreSessionContext : Engine::DataAsset {
  EStoreIdentifier FallbackContext = EStoreIdentifier::None;  // for everything that isn't listed
  std::vector<StoreSessionContextItem> StoreContexts;

  EStoreIdentifier GetContext(EStoreElement storeElement) const;
  DESCRIBED(StoreSessionContext)
};

}  // namespace Quib
