// Buying promotions: offers that can be bought once, new offers for gems, and promotions that the player already owned.
#include "app/samples/server/Inventory.h"
#include "framework/Messaging/MessageRouter.h"
#include "protocol/promotion_config.h"
#include "protocol/promotions.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/CharacterPromotionFacade.h"
#include "source/Features/Rewards/RewardSystemHelper.h"
#include "source/Features/Store/PlayerItemStore.h"
#include "source/Features/Store/ShopFacade.h"
#include "source/Features/Store/StoreFacade.h"
#include "source/Features/Store/StoreProduct.h"
#include "source/Features/Store/StoreProductViewData.h"
#include "source/Game/Catalogue/DataModelUpdated.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Dialogs/ActionDialogHelper.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

struct PromotionStoreTest : StartedGame {
  Engine::Ref<CharacterPromotionService> Promotions;
  Engine::Ref<InventoryFacade> Inventory;
  Engine::Ref<CharacterPromotionFacade> Facade;
  std::map<std::string, int32_t> Owned;

  void SetUp() override {
    Start();
    ASSERT_TRUE(GoHome());
    Promotions = ServiceLookup();
    Inventory = ServiceLookup();
    Facade = ServiceLookup();
    ASSERT_TRUE(App->FramesUntil([&] { return Promotions->GetPlayerItemStore() && !Offers().empty(); }));
    Morvent::UIManager::Instance().OnAfterViewStateChange.Add(
        [this](const auto&... change) { HandleState(change...); });
  }
  void Rest() {
    WaitForResponses();
    App->FramesUntil([] { return !Shows("REWARD_SYSTEM_POPUP") || CanTap("Continue"); });
    EXPECT_TRUE(GoHome());
  }
  std::string Offers() {
    std::string reported;
    for (const auto& product : Promotions->GetPlayerItemStore()->OriginalProducts()) {
      reported += product->PromotionStoreProduct->Character->Id() + " ";
    }
    return reported;
  }
  // Returns the changes caused by the call: "-100 gold 0 gems 2 iron".
  std::string After(Engine::Callback<void()> action) {
    const int32_t gold = Inventory->Currency.Gold, gems = Inventory->Currency.Gem, iron = Has("iron");
    action();
    Rest();
    return std::to_string(Inventory->Currency.Gold - gold) + " gold " + std::to_string(Inventory->Currency.Gem - gems) +
           " gems " + std::to_string(Has("iron") - iron) + " iron";
  }
  static StoreFacade::Card CardOf(const std::string& character) {
    std::vector<StoreFacade::Card> cards;
    Locator().Resolve<StoreFacade>()->GetStoreProductList("promotion_store", cards);
    for (const auto& card : cards) {
      if (card->PromotionProduct->Character->Id() == character) return card;
    }
    return nullptr;
  }
  // Returns what the popup has announced as a replacement for a promotion that the player already owned.
  std::string Converted() { return std::exchange(_converted, ""); }
  void HandleState(const std::string&, const std::string& next, int32_t, const Engine::Any& context) {
    if (next != "PROMOTION_REWARD_DUPLICATE_UPGRADE") return;
    for (const auto& duplicate : context.Get<CharacterPromotionFacade::Duplicates>()) {
      _converted +=
          std::to_string(duplicate->ConvertedMaterial->Amount) + " " + duplicate->ConvertedMaterial->GameItem->Id();
    }
  }
  static void Agree() {  // confirms the question
    const Engine::Any request = UIManagerUtils::GetContextForState(ActionDialogHelper::GetUIState(1));
    Morvent::UIManager::Instance().DisableLayer(1);
    request.Get<ActionDialogContext>().ConfirmActionCallback();
  }
  int32_t Has(const std::string& itemId) { return Inventory->GetItemQuantity(itemId); }

 private:
  std::string _converted;
};

TEST_F(PromotionStoreTest, TheStoreStaysOpenWhenTheItemsAreReloaded) {
  auto shop = Locator().Resolve<ShopFacade>();
  shop->SelectStore(EStoreIdentifier::PromotionRotation);
  const auto before = shop->CurrentStore();
  Inventory->UpdatePlayerModels({});
  Rest();
  EXPECT_EQ(shop->CurrentStore(), before);
  Morvent::MessageRouter::RaiseMessage(DataModelUpdated{});  // recreates the store
  Rest();
  ASSERT_TRUE(shop->CurrentStore());
  EXPECT_NE(shop->CurrentStore(), before);
  EXPECT_EQ(shop->CurrentStore(), Promotions->GetPlayerItemStore());
  EXPECT_EQ(shop->GetStorePlayerItemId(EStoreIdentifier::PromotionRotation), "promotion_store");
}

TEST_F(PromotionStoreTest, WithoutPromotionsOnSaleThereIsNoStore) {
  const auto stores = [this] { return Inventory->GetItemsByType(EPlayerItemType::Store).size(); };
  const size_t before = stores();
  Server.AlterResponses([](Client::TBase& record) {
    auto* response = dynamic_cast<Client::TListPromotionConfigsResponse*>(&record);
    if (response) response->PromotionStoreConfig->PromotionStore = Client::Nested<Client::TPromotionStore>();
  });
  Morvent::MessageRouter::RaiseMessage(DataModelUpdated{});
  Rest();
  EXPECT_EQ(stores(), before);
}

TEST_F(PromotionStoreTest, AnOwnedPromotionIsReplacedBySomethingElse) {
  const auto buy = [this] { Promotions->RequestPurchasePromotionOffer("chief"); };
  const auto refresh = [this] { Promotions->RequestRefreshPromotionStore({}); };
  EXPECT_EQ(Offers(), "judge chief ");  // the higher one first

  Server.Refuse("/promotion/purchasePromotionStoreOffer", Client::TECustomErrorType::ERROR_INVALID_PROMOTION);
  EXPECT_EQ(After(buy), "0 gold 0 gems 0 iron");
  EXPECT_EQ(After(buy), "-100 gold 0 gems 0 iron");
  Promotions->RequestOwnedCharacterPromotions([this](const auto& levels) { Owned = levels; }, false);
  Rest();
  EXPECT_EQ(Owned, (std::map<std::string, int32_t>{{"chief", 1}}));

  Server.InjectFault("/promotion/refreshPlayerPromotionStoreOffers", Samples::Fault::Refused);
  EXPECT_EQ(After(refresh), "0 gold 0 gems 0 iron");
  EXPECT_EQ(After(refresh), "0 gold -5 gems 0 iron");
  EXPECT_EQ(Offers(), "judge mend ");
  EXPECT_EQ(After(refresh), "0 gold -10 gems 0 iron");
  EXPECT_EQ(Offers(), "mend chief ");
  EXPECT_EQ(After(buy), "-100 gold 0 gems 2 iron");
}

TEST_F(PromotionStoreTest, PromotionsCanBeBoughtAndOffersRefreshed) {
  const auto buy = [](const char* character) {
    return [character] { EXPECT_TRUE(CardOf(character)->PurchaseProductAction({})); };
  };
  const auto refresh = [this] {
    Facade->RequestOffersRefresh();
    Agree();
  };
  EXPECT_EQ(CardOf("judge")->DropCost->Amount, 200);
  Server.Refuse("/promotion/purchasePromotionStoreOffer", Client::TECustomErrorType::ERROR_INVALID_PROMOTION);
  EXPECT_EQ(After(buy("chief")), "0 gold 0 gems 0 iron");
  EXPECT_EQ(CardOf("chief")->RemainingPurchases, 1);
  EXPECT_EQ(After(buy("chief")), "-100 gold 0 gems 0 iron");
  EXPECT_EQ(Converted(), "");
  EXPECT_EQ(CardOf("chief")->RemainingPurchases, 0);

  const Engine::Ref<InventoryService> items = ServiceLookup();
  items->UpdatePlayerModels({});
  Rest();
  EXPECT_TRUE(CardOf("chief"));

  for (int32_t price : {5, 10, 10}) {
    EXPECT_EQ(Facade->GetCurrentPriceToRefresh(), price);
    EXPECT_EQ(After(refresh), "0 gold -" + std::to_string(price) + " gems 0 iron");
  }
  EXPECT_EQ(After(buy("chief")), "-100 gold 0 gems 2 iron");
  EXPECT_EQ(Converted(), "2 iron");

  const int32_t requestCount = Server.Count("/promotion/getPlayerPromotionStoreOffers");
  Server.InjectFault("/promotion/getPlayerPromotionStoreOffers", Samples::Fault::Refused);
  Server.AdvanceTime((Facade->GetRemainingTimeUntilRefresh() + 1) * 1000);
  for (int32_t i : {1, 2}) {                                 // failed requests are repeated
    Promotions->RequestOwnedCharacterPromotions({}, false);  // the response contains the server's time
    ASSERT_TRUE(App->FramesUntil(
        [&] { return Server.Count("/promotion/getPlayerPromotionStoreOffers") == requestCount + i; }, 100'000));
    Rest();
    Server.AdvanceTime(61'000);
  }
}

TEST_F(PromotionStoreTest, TheStoreShowsRefreshedOffers) {
  Morvent::UIManager::Instance().ChangeState("SHOP_GENERIC");
  Play(2);
  Tap("Promotions");
  ASSERT_TRUE(App->FramesUntil([] { return CanRead("Promotion 1 for Chief"); })) << Texts();
  Tap("New offers");
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("Yes"); })) << Texts();
  Tap("Yes");
  EXPECT_TRUE(App->FramesUntil([] { return CanRead("Promotion 1 for Mend"); }, 1000)) << Texts();
  EXPECT_TRUE(CanRead("10")) << Texts();  // the next refresh costs more
}

TEST_F(PromotionStoreTest, EachPeriodHasNewOffersAndTheInitialPrice) {
  const auto buy = [] { CardOf("chief")->PurchaseProductAction({}); };
  After(buy);
  Promotions->RequestRefreshPromotionStore({});
  Rest();
  EXPECT_EQ(Offers(), "judge mend ");
  for (const char* offers : {"ember chief ", "frost chief "}) {
    Server.AdvanceTime((Facade->GetRemainingTimeUntilRefresh() + 1) * 1000);
    Promotions->RequestOwnedCharacterPromotions({}, false);  // the response contains the server's time
    EXPECT_TRUE(App->FramesUntil([&] { return Offers() == offers; }, 100'000)) << Offers();
    Rest();
    EXPECT_EQ(Facade->GetCurrentPriceToRefresh(), 5);
    EXPECT_EQ(After(buy), "-100 gold 0 gems 2 iron");
  }
}

// A player who has paid must see the new offers, even though the response was lost.
TEST_F(PromotionStoreTest, AfterALostResponseTheServersOffersAreShown) {
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  Server.InjectFault("/promotion/refreshPlayerPromotionStoreOffers", Samples::Fault::Broken);
  EXPECT_EQ(After([this] {
              Facade->RequestOffersRefresh();
              Agree();
            }),
            "0 gold -5 gems 0 iron");
  EXPECT_EQ(Offers(), "judge mend ");
  EXPECT_EQ(Facade->GetCurrentPriceToRefresh(), 10);
  const std::string purchase = "/promotion/purchasePromotionStoreOffer";
  Server.InjectFault(purchase, Samples::Fault::Broken);
  const auto buyAgain = [](bool) { CardOf("mend")->PurchaseProductAction({}); };
  EXPECT_EQ(After([&] { CardOf("mend")->PurchaseProductAction(buyAgain); }), "-100 gold 0 gems 0 iron");
  EXPECT_EQ(CardOf("mend")->RemainingPurchases, 0);
  EXPECT_EQ(Server.Count(purchase), 1);
}

TEST_F(PromotionStoreTest, APurchaseDuringAnUpdateBuysWhatIsLeft) {
  const std::string offers = "/promotion/getPlayerPromotionStoreOffers";
  Server.DelayResponses(offers, 500);
  Locator().Resolve<StoreFacade>()->OnPurchaseSuccess.Raise();
  EXPECT_EQ(After([] { CardOf("chief")->PurchaseProductAction({}); }), "-100 gold 0 gems 0 iron");
  Server.DelayResponses(offers, 0);

  const auto buy = [] { CardOf("judge")->PurchaseProductAction({}); };
  Server.InjectFault(offers, Samples::Fault::Refused);
  EXPECT_EQ(After(buy), "-200 gold 0 gems 0 iron");
  EXPECT_EQ(CardOf("judge")->RemainingPurchases, 1);
  EXPECT_EQ(After(buy), "0 gold 0 gems 0 iron");
  EXPECT_EQ(Server.Count("/promotion/purchasePromotionStoreOffer"), 2);
}

// The player must not pay for a refresh that replaces offers they haven't seen yet.
TEST_F(PromotionStoreTest, OffersThatArriveDuringTheConfirmationAreKept) {
  const std::string path = "/promotion/getPlayerPromotionStoreOffers";
  for (const bool hasResponse : {false, true}) {
    const int32_t requestCount = Server.Count(path);
    Facade->RequestOffersRefresh();
    Server.DelayResponses(path, hasResponse ? 0 : 1000);
    Server.AdvanceTime((Facade->GetRemainingTimeUntilRefresh() + 1) * 1000);
    Promotions->RequestOwnedCharacterPromotions({}, false);  // the response contains the server's time
    ASSERT_TRUE(App->FramesUntil([&] { return Server.Count(path) > requestCount; }, 100'000));
    if (hasResponse) WaitForResponses();
    EXPECT_EQ(After(&Agree), "0 gold 0 gems 0 iron");
  }
}

// The button would show the price of the last refresh that the game knows about.
TEST_F(PromotionStoreTest, NoOffersAreSoldWhileTheyAreUnknown) {
  Server.InjectFault("/promotion/refreshPlayerPromotionStoreOffers", Samples::Fault::Broken);
  Server.InjectFault("/promotion/getPlayerPromotionStoreOffers", Samples::Fault::Refused);
  EXPECT_EQ(After([this] {
              Facade->RequestOffersRefresh();
              Agree();
            }),
            "0 gold -5 gems 0 iron");
  EXPECT_EQ(Offers(), "judge chief ");
  Facade->RequestOffersRefresh();
  EXPECT_FALSE(Shows(ActionDialogHelper::GetUIState(1)));
  Rest();
  EXPECT_EQ(Offers(), "judge mend ");
  EXPECT_EQ(Facade->GetCurrentPriceToRefresh(), 10);
}

TEST_F(PromotionStoreTest, RulesThatFailedToLoadAreRequestedWithTheNextOffers) {
  const int32_t requestCount = Server.Count("/promotion/listConfigs");
  Server.InjectFault("/promotion/listConfigs", Samples::Fault::Refused);
  Morvent::MessageRouter::RaiseMessage(DataModelUpdated{});
  Rest();
  EXPECT_EQ(Offers(), "");
  Locator().Resolve<StoreFacade>()->OnPurchaseSuccess.Raise();
  Rest();
  EXPECT_EQ(Server.Count("/promotion/listConfigs"), requestCount + 2);
  EXPECT_EQ(Offers(), "judge chief ");
}

TEST_F(PromotionStoreTest, APromotionThatIsRefusedIsNotActive) {
  After([] { CardOf("chief")->PurchaseProductAction({}); });
  const auto chief = Locator().Resolve<CharacterFacade>()->GetCharacterByGameItemId("chief");
  ASSERT_TRUE(chief->IsPromotionReady());
  Server.Refuse("/promotion/activateCharacterPromotion", Client::TECustomErrorType::ERROR_INVALID_PROMOTION);
  for (int32_t level : {0, 1}) {
    Facade->ActivatePromotion(chief);
    EXPECT_EQ(chief->ActivePromotionLevel(), 1);
    Rest();
    EXPECT_EQ(chief->ActivePromotionLevel(), level);
  }
}

}  // namespace
}  // namespace Quib
