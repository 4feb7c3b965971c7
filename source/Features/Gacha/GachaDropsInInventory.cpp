// After a spin of a wheel: updates the currencies, and announces characters that the player can unlock now.

#include "framework/Messaging/MessageRouter.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Features/Gacha/GachaDrop.h"
#include "source/Features/Gacha/GachaMessages.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Services/InitializeInventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

static void ApplyDrops(InventoryFacade& inventory, const GachaResultsMessage& message) {
  for (const auto& drop : message.GachaDrops) {
    auto item = inventory.GetItem(drop->ItemId);
    if (!item) continue;
    inventory.UpdateFilters({item});
    auto collection = The<CollectionFacade>();
    if (collection && item->Type == EPlayerItemType::CharacterPiece) collection->NotifyCharacterUnlocked(item->ItemId);
  }
}

static const InitializeInventoryFacade::Step _gachaDrops(3, [] {
  auto inventory = The<InventoryFacade>();
  Morvent::MessageRouter::AddListener<GachaResultsMessage>(
      Engine::Bind(&*inventory, [inventory](const GachaResultsMessage& message) { ApplyDrops(*inventory, message); }));
});

}  // namespace Quib
