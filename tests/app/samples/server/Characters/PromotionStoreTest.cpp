// Promotions that are bought: offers that are paid once, new offers for gems, and one that the player had already.
#include "app/samples/server/Inventory.h"
#include "client/QuibPlatformFacade.h"
#include "source/Features/Characters/CharacterPromotionService.h"
#include "source/Features/Store/PlayerItemStore.h"
#include "source/Features/Store/StoreProduct.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Services/Collaborator.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

struct PromotionStoreTest : StartedGame {
  Engine::Ref<CharacterPromotionService> Promotions;
  Engine::Ref<InventoryFacade> Inventory;
  std::map<std::string, int32_t> Owned;

  void SetUp() override {
    Start();
    ASSERT_TRUE(GoHome());
    Promotions = Collaborator();
    Inventory = Collaborator();
    Promotions->RequestConfigData(false, {});
    Rest();
    ASSERT_TRUE(Promotions->GetPlayerItemStore());
    Promotions->RequestGetPlayerPromotionStoreOffers({});
    Rest();
  }
  void Rest() {
    App->FramesUntil([] { return Client::QuibPlatformFacade::Instance().CountPendingRequestByTag(0) == 0; });
    EXPECT_TRUE(GoHome());
  }
  std::string Offers() {
    std::string told;
    for (const auto& product : Promotions->GetPlayerItemStore()->OriginalProducts()) {
      told += product->PromotionStoreProduct->Character->Id() + " ";
    }
    return told;
  }
  // "chief -100 gold +2 iron": what has changed.
  std::string After(Engine::Callback<void()> deed) {
    const int32_t gold = Inventory->Currency.Gold, gems = Inventory->Currency.Gem, iron = Has("iron");
    deed();
    Rest();
    return std::to_string(Inventory->Currency.Gold - gold) + " gold " + std::to_string(Inventory->Currency.Gem - gems) +
           " gems " + std::to_string(Has("iron") - iron) + " iron";
  }
  int32_t Has(const std::string& itemId) { return Inventory->GetItemQuantity(itemId); }
};

TEST_F(PromotionStoreTest, WhatHeHasAlreadyIsWorthSomethingElse) {
  const auto buy = [this] { Promotions->RequestPurchasePromotionOffer("chief"); };
  const auto refresh = [this] { Promotions->RequestRefreshPromotionStore({}); };
  EXPECT_EQ(Offers(), "judge chief ");  // the higher one first

  Server.Refuse("/promotion/purchasePromotionStoreOffer", Client::TECustomErrorType::ERROR_INVALID_PROMOTION);
  EXPECT_EQ(After(buy), "0 gold 0 gems 0 iron");
  EXPECT_EQ(After(buy), "-100 gold 0 gems 0 iron");
  Promotions->RequestOwnedCharacterPromotions([this](const auto& levels) { Owned = levels; }, false);
  Rest();
  EXPECT_EQ(Owned, (std::map<std::string, int32_t>{{"chief", 1}}));

  Server.Spoil("/promotion/refreshPlayerPromotionStoreOffers", Samples::Mishap::Refused);
  EXPECT_EQ(After(refresh), "0 gold 0 gems 0 iron");
  EXPECT_EQ(After(refresh), "0 gold -5 gems 0 iron");
  EXPECT_EQ(Offers(), "judge mend ");
  EXPECT_EQ(After(refresh), "0 gold -10 gems 0 iron");
  EXPECT_EQ(Offers(), "mend chief ");
  EXPECT_EQ(After(buy), "-100 gold 0 gems 2 iron");
}

}  // namespace
}  // namespace Quib
