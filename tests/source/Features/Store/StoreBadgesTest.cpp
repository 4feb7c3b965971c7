#include "source/Features/Store/StoreBadges.h"

#include "protocol/player_models.h"
#include "protocol/player_store.h"
#include "protocol/store_products.h"
#include "source/Features/LiveOps/LiveOpsEventFacade.h"
#include "source/Features/Store/PlayerItemStore.h"
#include "source/Features/Store/StoreFacade.h"
#include "source/Features/Store/StoreProduct.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "source/Game/Catalogue/Models/GIProducts.h"
#include "source/Game/Inventory/Items/PlayerItemLiveOpsEvent.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "tests/support/OwnedItems.h"

namespace Quib {
namespace {

struct Stores : StoreFacade {
  std::vector<Product> Offers;
  bool CanPay = true;
  std::vector<Product> GetActiveStoreProducts(const PlayerItemStore& store) const override {
    return store.OriginalProducts();
  }
  Product GetStoreProductByGIProduct(const GIBaseProduct& product) const override {
    const auto offer = std::ranges::find(Offers, product.Id(), [](const auto& known) { return known->ProductId; });
    return offer == Offers.end() ? nullptr : *offer;
  }
  bool CanPurchaseProduct(const StoreProduct&) const override { return CanPay; }
};
struct Events : LiveOpsEventFacade {
  std::shared_ptr<PlayerItemLiveOpsEvent> Event;
  std::shared_ptr<PlayerItemLiveOpsEvent> GetPlayerEventForStoreProduct(const StoreProduct&) const override {
    return Event;
  }
  int32_t GetRemainingPurchases(const StoreProduct&) const override { return -1; }
};

struct StoreBadgesTest : OwnedItemsTest {
  Engine::Ref<Stores> Shop;
  NotificationBadgeManager& Badges = NotificationBadgeManager::Instance();

  StoreBadgesTest() {
    auto& locator = Glidan::ServiceFactory::Instance();
    Shop = locator.RegisterSingleton<StoreFacade>(Engine::MakeOwned<Stores>());
    locator.RegisterSingleton<LiveOpsEventFacade>(Engine::MakeOwned<Events>());
    for (const char* id : {"gems", "tickets", "chair"}) {
      Client::TConversionProduct product;
      product.Id = id;
      product.IsBadged = std::string(id) != "chair";
      AddModel<GIConversionProduct>(product);
    }
    Open("hidden", Client::TEStoreIdentifier::HIDDEN_STORE, {"gems"});
    Open("shop", Client::TEStoreIdentifier::GEM, {"gems", "chair"});
    Open(StoreFacade::StaticReatomizerStoreId, Client::TEStoreIdentifier::GENERIC_STORE8, {"tickets"});
    Badges.Initialize();
    App.Frames(3);
  }
  void Open(const std::string& id, Client::TEStoreIdentifier kind, const std::vector<std::string>& products) {
    Client::TListPlayerModelsResponse response;
    Client::TPlayerStore store;
    store.Id = store.ItemId = id;
    store.StoreIdentifier = kind;
    store.ProductReferenceGroupList = {{}};
    for (const std::string& product : products) {
      Client::TStoreProductInfo info;
      info.EventId = info.ProductId = product;
      store.StoreProductInfoList.push_back(info);
      Client::TPrioritizedModelReference reference;
      reference.ModelReferenceIdentifier = {product};
      store.ProductReferenceGroupList[0].PrioritizedModelReferences.push_back(reference);
    }
    response.PlayerStoreListResponse->PlayerStoreList.push_back(store);
    for (const auto& item : Receive(response)) {
      for (const auto& offer : dynamic_cast<PlayerItemStore&>(*item).OriginalProducts()) Shop->Offers.push_back(offer);
    }
  }
  int32_t Count() {
    Badges.SetDirty();
    App.Frames(3);
    return Badges.GetNotificationValue<ShopNotificationBadgeNode>();
  }
};

TEST_F(StoreBadgesTest, MarkedProductsHaveABadgeWhileAffordable) {
  EXPECT_EQ(Count(), 1);
  EXPECT_FALSE(Badges.GetNode<StoreNotificationBadgeNode>("hidden"));
  EXPECT_EQ(Badges.GetNotificationValue<StoreNotificationBadgeNode>("shop"), 1);
  Shop->CanPay = false;
  EXPECT_EQ(Count(), 0);
  Shop->CanPay = true;
  EXPECT_EQ(Count(), 1);
  for (const char* product : {"gems", "tickets"}) {  // "tickets" is in the store that always exists
    EXPECT_EQ(Badges.GetNotificationValue<ProductNotificationBadgeNode>(product), 1);
  }
  EXPECT_EQ(Badges.GetNotificationValue<ProductNotificationBadgeNode>("gems"), 0);
  EXPECT_EQ(Badges.GetNotificationValue<ProductNotificationBadgeNode>("tickets"), 1);
  EXPECT_EQ(Badges.GetNotificationValue<StoreNotificationBadgeNode>("shop"), 0);
}

}  // namespace
}  // namespace Quib
