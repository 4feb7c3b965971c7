#include <gtest/gtest.h>

#include "engine/Application.h"
#include "protocol/game_models.h"
#include "source/Game/Catalogue/ModelList.h"
#include "source/Game/Catalogue/Models/GIExternalPriceReferences.h"
#include "source/Game/Catalogue/Models/GIGameEnergy.h"
#include "source/Game/Catalogue/Models/GIPeriodicReward.h"
#include "source/Game/Catalogue/Models/GIProducts.h"
#include "source/Game/Catalogue/Models/GIResources.h"

namespace Quib {

using namespace Client;

static TQuantifiedGameItemReference Amount(const std::string& itemId, int32_t amount, bool ignoreCap = false) {
  TQuantifiedGameItemReference reference;
  reference.ItemIdentifier = itemId;
  reference.ItemAmount = amount;
  reference.IgnoreQuantityCap = ignoreCap;
  return reference;
}

TEST(EconomyModelsTest, PricesFollowTheStepsOfTheirCurve) {
  TConversionProduct record;
  EXPECT_TRUE(MakeItem<GIConversionProduct>(record)->PaymentItemCurve().IsEmpty());
  EXPECT_EQ(MakeItem<GIConversionProduct>(record)->PaymentItemCurve().GetFirstItem(), nullptr);

  for (int32_t step : {5, 1, 2}) record.PaymentItemsCurve->PaymentItems[step] = {Amount("gems", step * 10)};
  const auto product = MakeItem<GIConversionProduct>(record);
  const GIPaymentItemCurve& curve = product->PaymentItemCurve();
  EXPECT_EQ(curve.GetFirstItem()->RecipeIngredient(), (RecipeIngredient{"gems", 10}));
  for (auto [purchases, cost] : {std::pair(0, 10), {1, 20}, {2, 50}, {7, 50}}) {
    EXPECT_EQ(curve.GetTotalCost(purchases), cost) << purchases;
  }
}

TEST(EconomyModelsTest, ARefreshUpdatesTheWholeProduct) {
  TConversionProduct record;
  record.Id = "tickets";
  record.PurchasedItems = {Amount("ticket", 1)};
  const auto held = MakeItem<GIConversionProduct>(record);
  EXPECT_FALSE(held->IgnoreQuantityCap());
  record.PurchasedItems = {Amount("gold", 5), Amount("ticket", 2, true)};
  record.HashReference = "rewards";
  record.IconUrl = "http://icon";
  record.IsBadged = true;
  held->Copy(*MakeItem<GIConversionProduct>(record));
  EXPECT_EQ(held->GetPurchasedItemById("ticket")->Amount, 2);
  EXPECT_EQ(held->GetPurchasedItemById("wood"), std::nullopt);
  EXPECT_TRUE(held->IgnoreQuantityCap());
  EXPECT_TRUE(held->IsBadged());
  EXPECT_EQ(held->HashReference(), "rewards");
  EXPECT_EQ(held->IconUrl(), "http://icon");

  TTransactionProduct forMoney;
  forMoney.PurchasedItems = record.PurchasedItems;
  EXPECT_FALSE(MakeItem<GITransactionProduct>(forMoney)->IgnoreQuantityCap());
  held->Copy(*MakeItem<GITransactionProduct>(forMoney));  // a model of another class changes nothing
  EXPECT_EQ(held->Id(), "tickets");
  EXPECT_TRUE(MakeItem<GIOfferwallProduct>(TAdvertisingProduct())->PurchasedItems().empty());
}

TEST(EconomyModelsTest, OnlyPricesForUnknownStoresAreSkipped) {
  Engine::Application app;
  auto response = std::make_shared<TListModelsResponse>();
  auto& prices = response->ExternalPriceReferencesListResponse->ExternalPriceReferencesList;
  prices.resize(2);
  prices[0].Id = "future";
  prices[0].ExternalPriceReferencesMap[TEExternalStoreType(9)].UsdAmount = 99;
  prices[1].Id = "price";
  prices[1].ExternalPriceReferencesMap[TEExternalStoreType::GOOGLE_APP_STORE].SkuLabel = "gems_5";
  const CatalogueIndex models = ModelList::Read(response);
  EXPECT_EQ(models.ById("future"), nullptr);
  const auto price = std::dynamic_pointer_cast<GIExternalPriceReferences>(models.ById("price"));
  ASSERT_TRUE(price);
  EXPECT_EQ(price->TryGetSkuLabelAndUsdAmount(EExternalStoreType::GoogleAppStore)->SkuLabel, "gems_5");
  EXPECT_EQ(price->TryGetSkuLabelAndUsdAmount(EExternalStoreType::AppleAppStore), std::nullopt);
}

TEST(EconomyModelsTest, APeriodicRewardFollowsTheServersUpdates) {
  TPeriodicRewardType record;
  record.Id = "daily";
  record.PeriodicReward->ItemId = "ticket";
  record.PeriodicReward->Amount = 1;
  const auto reward = MakeItem<GIPeriodicReward>(record);
  reward->Copy(Nested<TPeriodicReward>());
  EXPECT_EQ(reward->RewardAmount(), 1);
  Nested<TPeriodicReward> newer;
  newer->Amount = 2;
  newer->Period = 60;
  reward->Copy(newer);
  EXPECT_EQ(reward->RewardAmount(), 2);
  EXPECT_EQ(reward->RewardPeriod(), 60);
  EXPECT_EQ(reward->RewardItemId(), "ticket");
  EXPECT_EQ(reward->Id(), "daily");
}

TEST(EconomyModelsTest, ResourcesOfUnknownKindsAreTreatedAsOrdinary) {
  TCurrency currency;
  currency.CurrencyBehaviour = TECurrencyBehaviour(7);
  EXPECT_EQ(MakeItem<GICurrency>(currency)->Behaviour(), CurrencyBehaviour::WebPortal);
  TMaterial material;
  EXPECT_FALSE(MakeItem<GIMaterial>(material)->MatchCharacter(EItemReferenceListBehaviorType::CharacterRace, "owl"));
  material.CharacterUpgradeInfo->RaceList = {"owl"};
  EXPECT_TRUE(MakeItem<GIMaterial>(material)->MatchCharacter(EItemReferenceListBehaviorType::CharacterRace, "owl"));
  TGameEnergy energy;
  energy.RequiredLevel = 12;
  EXPECT_EQ(MakeItem<GIGameEnergy>(energy)->RequiredPlayerLevel(), 12);
}

}  // namespace Quib
