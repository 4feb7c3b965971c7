// Links to a store of the shop, and to an offer in it: "fablorn://store/gems?identifier=OFFER"

#include <map>

#include "framework/UI/UIContext.h"
#include "source/Features/Store/ShopFacade.h"
#include "source/Features/Store/StoreProduct.h"
#include "source/Features/Store/StoreService.h"
#include "source/Features/Store/StoreStates.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIStoreOfferEvent.h"
#include "source/Game/Links/DeepLinkManager.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {
namespace {

using Store = EStoreIdentifier;

struct SetShopLocationCommand : BaseDeepLinkCommand {
  SetShopLocationCommand(Store storeIdentifier, std::string offerIdentifier)
      : StoreIdentifier(storeIdentifier), OfferIdentifier(std::move(offerIdentifier)) {}
  void Run() override { The<ShopFacade>()->SelectStore(StoreIdentifier, UniqueEventId()); }
  std::string UniqueEventId() const {  // "": there is no such offer
    if (OfferIdentifier.empty()) return "";
    const auto offer = The<GameItemFacade>()->GetGameItemById<GIStoreOfferEvent>(OfferIdentifier);
    const auto store = The<StoreService>();
    const auto product = offer && store ? store->GetStoreProductById(offer->Id()) : nullptr;
    return product ? product->UniqueEventId : "";
  }
  Store StoreIdentifier;
  std::string OfferIdentifier;
};

const std::map<std::string, Store> _stores{{"crates", Store::Crates},
                                           {"gems", Store::Gems},
                                           {"gold", Store::Gold},
                                           {"tickets", Store::Tickets},
                                           {"special_offer", Store::SpecialOffer},
                                           {"featured", Store::SpecialOffer},
                                           {"toon", Store::Toon},
                                           {"league", Store::League},
                                           {"generic_store_1", Store::GenericStore1},
                                           {"zaph", Store::GenericStore1},
                                           {"generic_store_2", Store::GenericStore2},
                                           {"battle_pass", Store::GenericStore2},
                                           {"generic_store_3", Store::GenericStore3},
                                           {"offers", Store::GenericStore3},
                                           {"generic_store_4", Store::GenericStore4},
                                           {"arena", Store::GenericStore4},
                                           {"generic_store_5", Store::GenericStore5},
                                           {"generic_store_6", Store::GenericStore6},
                                           {"events", Store::GenericStore6},
                                           {"generic_store_7", Store::GenericStore7},
                                           {"golden_tickets", Store::GenericStore7},
                                           {"generic_store_8", Store::GenericStore8},
                                           {"reatomizer", Store::GenericStore8},
                                           {"generic_store_9", Store::GenericStore9},
                                           {"rnd_store", Store::GenericStore9},
                                           {"generic_store_10", Store::GenericStore10},
                                           {"tower", Store::GenericStore10},
                                           {"alliance_war", Store::AllianceWars},
                                           {"promotion_gacha", Store::PromotionGacha}};

const DeepLinkManager::Processor _link("store", [](const DeepLinkUrl& url) {
  const std::string target = url.FirstPart();
  if (target == "buildings") return DeepLinkManager::ToState(StoreStates::SHOP_BUILDINGS);
  const auto store = _stores.find(target);
  if (store == _stores.end()) return DeepLinkManager::ToState(UIStateConstants::SHOP_GENERIC);
  Morvent::UIContext context;
  context["context"] = Engine::EnumName(store->second);
  return DeepLinkManager::ToState(UIStateConstants::SHOP_GENERIC, context,
                                  std::make_shared<SetShopLocationCommand>(store->second, url.Parameter("identifier")));
});

}  // namespace
}  // namespace Quib
