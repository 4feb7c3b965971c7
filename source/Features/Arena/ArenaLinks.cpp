#include "source/Features/Arena/ArenaStates.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Links/DeepLinkManager.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

static const DeepLinkManager::Processor _link("arena", [](const DeepLinkUrl&) {
  const auto inventory = The<InventoryFacade>();
  const bool isOpen = inventory->IsPlayerFeatureAvailable(PlayerFeatureType::ArenaTournaments);
  return isOpen ? DeepLinkManager::ToState(ArenaStates::ARENA_TOURNAMENT_HUB) : nullptr;
});

}  // namespace Quib
