// A player who lacks something is led to the store and back, and gets clear messages about problems with the app store.
#include "framework/Messaging/MessageRouter.h"
#include "sdk/core/CorePackage.h"
#include "source/Common/Errors/ErrorNotificationMessage.h"
#include "source/Features/Store/ShopFacade.h"
#include "source/Features/Store/StoreLinkFacade.h"
#include "source/Features/Store/StoreProductViewData.h"
#include "source/Features/Store/StoreResultHandler.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Inventory/EStoreElement.h"
#include "source/Game/Inventory/InventoryService.h"
#include "tests/app/samples/server/Store/Buyer.h"

namespace Quib {
namespace {

struct StoreLinkTest : testing::Test, Buyer {
  Samples::SampleServer Server;
  TestFolder Folder;

  void SetUp() override {
    ASSERT_TRUE(ComeHome(Folder.Path, Server.Address()));
    Stores();
  }
  void TearDown() override { App.reset(); }
  bool Comes(const std::string& state, bool isThere = true) {
    return App->FramesUntil([&] { return Shows(state) == isThere; });
  }
};

TEST_F(StoreLinkTest, ALinkOpensTheRightStoreAndReturns) {
  StoreLinkFacade link;
  EXPECT_TRUE(link.NeedLinkToStore({{"gems", 500}}));
  EXPECT_FALSE(link.NeedLinkToStore({{"gems", 50}, {"wood", 900}}));  // no store sells wood
  link.LinkToStore({{"gems", 500}});
  EXPECT_TRUE(Comes("FIND_RESOURCES"));  // several places sell gems
  EXPECT_TRUE(App->FramesUntil([] { return CanRead("You own 100"); })) << Texts();
  Morvent::UIManager::Instance().ChangeState("HOME");

  Offer("offer_gems")->Store->StoreIdentifier = EStoreIdentifier::SpecialOffer;
  link.LinkToStore(EStoreElement::SpecialOffer, 0);
  EXPECT_TRUE(Comes("INSUFFICIENT_GEMS"));
  link.CancelSession();
  EXPECT_TRUE(Comes("INSUFFICIENT_GEMS", false));
  EXPECT_FALSE(link.IsRunning());

  link.LinkToStore(EStoreElement::SpecialOffer, 0);
  EXPECT_TRUE(Comes("INSUFFICIENT_GEMS"));
  link.ConfirmSession();
  EXPECT_TRUE(Comes("SHOP_GENERIC"));
  auto shop = Locator().Resolve<ShopFacade>();
  ASSERT_TRUE(shop->CurrentStore());
  EXPECT_EQ(shop->CurrentStore()->PlayerItemId, "my_store");
  EXPECT_EQ(link.CurrentSessionType(), EStoreElement::SpecialOffer);
  Engine::Ref<InventoryService> items = ServiceLookup();
  items->CacheUpdate({}, {"my_store"});  // as if the server had closed the store
  EXPECT_FALSE(shop->CurrentStore());
  EXPECT_TRUE(link.ExitStoreSession());
  EXPECT_FALSE(link.ExitStoreSession());
  App->Frames(50);
  EXPECT_TRUE(IsHome());
}

TEST_F(StoreLinkTest, ATapBesideTheQuestionDeclines) {
  const auto link = Locator().Resolve<StoreLinkFacade>();
  link->LinkToStore(EStoreElement::SpecialOffer, 0);
  ASSERT_TRUE(Comes("INSUFFICIENT_GEMS"));
  Wait(1);
  TapAt({640, 300});  // taps the popup itself
  Wait(1);
  EXPECT_TRUE(Shows("INSUFFICIENT_GEMS") && link->IsRunning());
  TapAt({60, 360});
  EXPECT_TRUE(Comes("INSUFFICIENT_GEMS", false));
  EXPECT_FALSE(link->IsRunning());
}

TEST_F(StoreLinkTest, ALinkOpensTheStoreOnTheFirstVisit) {
  Offer("offer_gems")->Store->StoreIdentifier = EStoreIdentifier::SpecialOffer;
  Kestrix::CorePackage::DeepLinkBroadcaster->NotifyDeeplink("fablorn://store/featured");
  EXPECT_TRUE(Comes("SHOP_GENERIC"));
  auto shop = Locator().Resolve<ShopFacade>();
  ASSERT_TRUE(shop->CurrentStore());
  EXPECT_EQ(shop->CurrentStore()->PlayerItemId, "my_store");
}

TEST_F(StoreLinkTest, OnlyAffordableItemsOfOnePriceAreSoldTogether) {
  auto card = [](const char* offer, const char* money) {
    auto made = std::make_shared<StoreProductViewData>(Offer(offer));
    made->CostItem = Locator().Resolve<GameItemFacade>()->GetGameItemById(money);
    return made;
  };
  auto wood = card("offer_wood", "gold");  // 50 gold each, of 5000; the maximum at once is 50
  EXPECT_EQ(Stores()->GetMaxMultiPurchaseAmount(*wood), 50);
  wood->RemainingPurchases = 7;
  EXPECT_EQ(Stores()->GetMaxMultiPurchaseAmount(*wood), 7);
  EXPECT_EQ(Stores()->GetMaxMultiPurchaseAmount(*card("offer_crate", "gold")), 16);
  EXPECT_EQ(Stores()->GetMaxMultiPurchaseAmount(*card("offer_tickets", "gems")), 1);  // the second one costs more
  EXPECT_EQ(Stores()->GetMaxMultiPurchaseAmount(*card("offer_gems", "gems")), 1);     // has no price in gems
}

TEST_F(StoreLinkTest, AFailedPaymentIsReported) {
  std::string reported;
  Morvent::MessageRouter::AddListener<ErrorNotificationMessage>([&](const ErrorNotificationMessage& error) {
    reported += error.Message + " " + std::to_string(error.Code) + "\n";
  });
  PurchaseTransactionResult result;
  result.ServiceResult.emplace().Success = true;
  result.MobilePurchaseResult.emplace();
  using enum EPurchaseFailureReason;
  for (auto reason : {PaymentDeclined, UserCancelled, PurchasingUnavailable, EPurchaseFailureReason::Unknown}) {
    result.MobilePurchaseResult->FailureReason = reason;
    StoreResultHandler::HandleTransactionResult(result, true);
  }
  StoreResultHandler::HandleTransactionResult(result, false);
  result.ServiceResult = PurchaseProductResult(Client::ErrorResponse(500, nullptr, {}));
  StoreResultHandler::HandleTransactionResult(result, true);
  EXPECT_EQ(reported,
            "iap_error_paymentdeclined 2655\niap_error_purchasingunavailable 2650\niap_error_unknown 2660\n"
            "iap_error_google_login 2658\nGeneric server error: 500 -1\n");
}

}  // namespace
}  // namespace Quib
