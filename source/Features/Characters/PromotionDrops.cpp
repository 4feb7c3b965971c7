#include "protocol/item_drops.h"
#include "source/Features/Characters/CharacterPromotionFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacterPromotion.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Services/InitializeInventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

// Promotions aren't items of the inventory, so they are requested when a drop contains one.
static void RequestNewPromotions(const std::vector<Client::TRequestItemDrop>& drops) {
  auto promotions = The<CharacterPromotionFacade>();
  auto catalogue = The<GameItemFacade>();
  const bool hasOne = std::ranges::any_of(drops, [&](const Client::TRequestItemDrop& drop) {
    return catalogue->GetGameItemById<GICharacterPromotion>(drop.ItemDrop->ItemId) != nullptr;
  });
  if (promotions && hasOne) promotions->RequestOwnedCharacterPromotions();
}

static const InitializeInventoryFacade::Step _promotionDrops(3, [] {
  The<InventoryService>()->OnRequestDrops.Add(&RequestNewPromotions);
});

}  // namespace Quib
