#include "source/Features/Store/PlayerItemStore.h"

#include "protocol/player_models.h"
#include "source/Features/Store/PlayerItemStoreOfferEvent.h"
#include "source/Features/Store/StoreProduct.h"
#include "source/Game/Catalogue/Models/GIAsset.h"
#include "source/Game/Catalogue/Models/GILiveOpsEvents.h"
#include "source/Game/Catalogue/Models/GIProducts.h"
#include "source/Game/Catalogue/Models/GIStoreOfferEvent.h"
#include "source/Game/Inventory/PlayerList.h"
#include "tests/support/OwnedItems.h"

namespace Quib {
namespace {

using namespace Client;

struct PlayerItemStoreTest : OwnedItemsTest {
  struct Offer {
    std::string Id;
    int32_t Weight = 0, Bought = 0;
  };
  static TPlayerStore Store(const std::vector<Offer>& offers) {
    TPlayerStore store;
    store.Id = "store";
    store.ProductReferenceGroupList = {{}};
    for (const Offer& offer : offers) {
      TStoreProductInfo info;
      info.EventId = "event_" + offer.Id;
      info.ProductId = offer.Id;
      info.Weight = offer.Weight;
      info.PlayerCounterValue = offer.Bought;
      store.StoreProductInfoList.push_back(info);
      TPrioritizedModelReference reference;
      reference.ModelReferenceIdentifier = {offer.Id};
      reference.Tag = offer.Id;
      reference.Description = "text of " + offer.Id;
      if (offer.Id != "lost") store.ProductReferenceGroupList[0].PrioritizedModelReferences.push_back(reference);
    }
    return store;
  }
  static std::string Shown(const PlayerItemStore& store) {
    std::string all;
    for (const auto& product : store.OriginalProducts())
      all += product->ProductId + std::to_string(product->PurchasesCount);
    return all;
  }
};

TEST_F(PlayerItemStoreTest, StoreUpdatesKeepTheObjectsOfProducts) {
  PlayerItemStore store(Store({{"c", 30}, {"lost", 15}, {"a", 10}, {"b", 20}}));
  EXPECT_EQ(Shown(store), "a0b0c0");
  const auto a = store.OriginalProducts()[0];
  a->Multiplier = 5;
  {
    TPlayerStore newer = Store({{"a", 99, 2}, {"c", 30}, {"d", 1}});
    newer.RibbonText = "sale";
    newer.ProductReferenceGroupList[0].PrioritizedModelReferences[0].Description = "new text";
    store.Copy(PlayerItemStore(newer));
  }
  EXPECT_EQ(Shown(store), "a2c0d0");
  EXPECT_EQ(store.BannerText, "sale");
  EXPECT_EQ(store.OriginalProducts()[0], a);
  EXPECT_EQ(a->Description, "new text");
  EXPECT_EQ(a->Multiplier, 5);
  for (const auto& product : store.OriginalProducts()) EXPECT_EQ(product->Store.Get(), &store);
  EXPECT_EQ(store.TryGetProductByOfferId("event_b"), nullptr);
  EXPECT_EQ(store.TryGetProductByOfferId("event_d"), store.OriginalProducts()[2]);

  TPlayerStore empty;
  store.Copy(PlayerItemStore(empty));
  EXPECT_EQ(Shown(store), "");
}

TEST_F(PlayerItemStoreTest, NewerPromotionsReplaceOldOnes) {
  PlayerItemStore store{TPlayerStore()}, newer{TPlayerStore()};
  store.SetOriginalProducts({std::make_shared<StoreProduct>(1, nullptr, 0, "old", nullptr)});
  newer.SetOriginalProducts({std::make_shared<StoreProduct>(2, nullptr, 1, "new", nullptr)});
  store.Copy(newer);
  ASSERT_EQ(store.OriginalProducts().size(), 1u);
  EXPECT_EQ(store.OriginalProducts()[0]->PromotionStoreProduct->PromotionLevel, 2);
  EXPECT_EQ(store.TryGetProductByOfferId(""), nullptr);
}

TEST_F(PlayerItemStoreTest, TheBannerIsMagentaWhenItsColourCannotBeRead) {
  for (auto [text, color] : {std::pair<const char*, Engine::Color>{"0xff0000", {1, 0, 0, 1}},
                             {"#00ff0000", {0, 1, 0, 0}},
                             {"", {1, 0, 1, 1}},
                             {"0xgg", {1, 0, 1, 1}}}) {
    TPlayerStore record;
    record.BackgroundColor = text;
    EXPECT_EQ(PlayerItemStore(record).BannerColor, color) << text;
  }
}

TEST_F(PlayerItemStoreTest, AStoreWithoutANameUsesTheCataloguesName) {
  TPlayerStore record;
  record.AssetsMap[TEAssetType::TITLE_KEY] = "title";
  EXPECT_EQ(PlayerItemStore(record).Name(), "title");
  TAsset asset;
  asset.Id = "title";
  asset.EnginePath = "store_title";
  AddModel<GIAsset>(asset);
  EXPECT_EQ(PlayerItemStore(record).Name(), "store_title");
  TConversionProduct model;
  model.Id = "gems";
  model.LocalizationKeysMap["TITLE"] = "gems_title";
  AddModel<GIConversionProduct>(model);
  record.ItemId = "gems";
  EXPECT_EQ(PlayerItemStore(record).Name(), "gems_title");
  record.StoreLocalizedName = "gems_store";
  EXPECT_EQ(PlayerItemStore(record).Name(), "gems_store");
}

TEST_F(PlayerItemStoreTest, KnownEventsHaveTheTypeOfTheCatalogue) {
  TStoreOffersLiveOpsEvent offer;
  offer.Id = "sale";
  AddModel<GIStoreOfferEvent>(offer);
  TNewWheelsLiveOpsEvent wheels;
  wheels.Id = "wheels";
  AddModel<GIGachaEvent>(wheels);
  TMerchandisingLiveOpsEvent plain;
  plain.Id = "party";
  AddModel<GIMerchandisingEvent>(plain);
  TListPlayerModelsResponse owned;
  for (const char* id : {"sale", "wheels", "party", "lost"}) {
    TPlayerLiveOpsEvent record;
    record.LiveopsEventId = id;
    owned.PlayerLiveOpsEventListResponse->PlayerLiveOpsEventList.push_back(record);
  }
  const auto events = PlayerList::Read(owned, Catalogue);
  ASSERT_EQ(events.size(), 3u);
  EXPECT_TRUE(dynamic_cast<PlayerItemStoreOfferEvent*>(events[0].get()));
  EXPECT_TRUE(dynamic_cast<PlayerItemGachaEvent*>(events[1].get()));
  EXPECT_EQ(typeid(*events[2]), typeid(PlayerItemLiveOpsEvent));
}

TEST_F(PlayerItemStoreTest, AnEventEndsWithTheLastPurchaseOfItsMainOffer) {
  TStoreOffersLiveOpsEvent model;
  model.Id = "event_a";
  model.TagStoreOfferPropertiesMap["z"].MaxPurchases = 9;
  model.TagStoreOfferPropertiesMap["a"].MaxPurchases = 2;
  AddModel<GIStoreOfferEvent>(model);
  TPlayerLiveOpsEvent record;
  record.LiveopsEventId = "event_a";
  record.State = TELiveOpsEventState::STARTED;
  PlayerItemStoreOfferEvent event(record);
  const auto store = std::make_shared<PlayerItemStore>(Store({{"z", 0, 5}, {"a", 1, 1}}));
  for (const auto& product : store->OriginalProducts()) product->UniqueEventId = "event_a";
  Inventory.CacheUpdate({store}, {}, false);
  EXPECT_EQ(event.GetCurrentState(), ELiveOpsEventState::Started);
  store->OriginalProducts()[1]->PurchasesCount = 2;
  EXPECT_EQ(event.GetCurrentState(), ELiveOpsEventState::End);
  store->SetOriginalProducts({});  // the server takes it out of the store
  EXPECT_EQ(event.GetCurrentState(), ELiveOpsEventState::End);
  event.Copy(PlayerItemStoreOfferEvent(record));
  EXPECT_EQ(event.GetCurrentState(), ELiveOpsEventState::Started);
}

}  // namespace
}  // namespace Quib
