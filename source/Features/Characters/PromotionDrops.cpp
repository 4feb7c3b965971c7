#include "framework/Locator/ServiceFactory.h"
#include "protocol/item_drops.h"
#include "source/Features/Characters/CharacterPromotionFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacterPromotion.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Services/ClientServices.h"
#include "source/Game/Services/InitializeInventoryFacade.h"

namespace Quib {

// Promotions aren't items of the inventory, so the server is asked for them when a drop contains one.
static void LookForPromotions(const std::vector<Client::TRequestItemDrop>& drops) {
  auto& locator = Glidan::ServiceFactory::Instance();
  auto promotions = locator.Resolve<CharacterPromotionFacade>(true);
  auto catalogue = locator.Resolve<GameItemFacade>();
  const bool hasOne = std::ranges::any_of(drops, [&](const Client::TRequestItemDrop& drop) {
    return catalogue->GetGameItemById<GICharacterPromotion>(drop.ItemDrop->ItemId) != nullptr;
  });
  if (promotions && hasOne) promotions->RequestOwnedCharacterPromotions();
}

static const InitializeInventoryFacade::Step _promotionDrops(3, [] {
  auto inventory = Glidan::ServiceFactory::Instance().Resolve<ClientServices>()->Get<InventoryService>();
  inventory->OnRequestDrops.Add(&LookForPromotions);
});

}  // namespace Quib
