// Offers of events at home: icons beside the town, posters, and their popups.
#include "app/samples/server/Catalogue.h"
#include "app/samples/server/Stores.h"
#include "sdk/analytics/AnalyticsPackage.h"
#include "source/Features/InAppMessages/InAppMessageData.h"
#include "source/Features/LiveOps/Merchandising/MerchandisingViewModel.h"
#include "source/Features/LiveOps/Offers/InterstitialOfferViewModel.h"
#include "source/Game/Catalogue/Models/IMerchandising.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "tests/app/samples/server/Store/Buyer.h"
#include "tests/support/ClockedGame.h"
#include "tests/support/SameAmounts.h"
#include "tests/support/SilentEventApi.h"

namespace Quib {
namespace {

using Samples::Fault;

struct OffersTest : ClockedGame {
  std::optional<Samples::AppStore> AppStore;
  static constexpr const char* Path = "/store/purchaseConversionProductByOffer";

  void SetUp() override {
    Server.RunAsPlayer([](Samples::ServerCall& call) { Samples::Give(call, "gems", 5000); });
    ASSERT_TRUE(Begin(Midnight + 10 * Hour));
    AppStore.emplace(Folder.Path + "/app_store.txt");
    Wait(1);
  }
  // After a purchase and a restart two more offers begin, and both pop up.
  void BuySomething() {
    Buyer::Stores()->TryPurchaseStoreProduct(Buyer::Offer("offer_ten_tickets"), false);
    ASSERT_TRUE(App->FramesUntil([] { return CanRead("Continue") || CanRead("Collect"); })) << Texts();
    Reset();
    App->FramesUntil([] { return !IsHome(); });
  }
  bool Meets(const std::string& state) {
    return App->FramesUntil(
        [&, frame = 0]() mutable {
          if (++frame % 10 == 0 && !Shows(state) && CanTap("Close")) Touch("Close");
          return CanSee(state);
        },
        5000);
  }
};

TEST_F(OffersTest, AnIconOpensItsOffer) {
  EXPECT_TRUE(CanRead("Storm")) << Texts();
  Tap("Storm");
  ASSERT_TRUE(App->FramesUntil([] { return CanSee("SHOP_GENERIC"); }));
  EXPECT_TRUE(App->FramesUntil([] { return CanRead("Storm is here!"); })) << Texts();
}

// An icon of the publisher's.
struct MessageIcon : IMerchandising {
  std::shared_ptr<InAppMessageData> Message;
  std::string Id() const override { return "icon"; }
  std::string TitleKey() const override { return "icon"; }
  std::string DescriptionKey() const override { return ""; }
  std::string ImageUrl() const override { return ""; }
  bool HasValidSource() const override { return true; }
  int64_t GetCurrentStateExpirationDate() const override { return -1; }
  Engine::Any GetRelatedInterstitialData() const override { return Message; }
};

TEST_F(OffersTest, OnlyIconsOfKnownProductsAreTracked) {
  Kestrix::Analytics::RecordingEventApi events;
  Kestrix::Analytics::AnalyticsPackage::AnalyticsEventApi = events;
  auto& view = Engine::SceneObject::Create("icon").Add<MerchandisingViewModel>();
  for (const char* product : {"product_of_yesterday", "product_wood"}) {
    auto message = std::make_shared<Kestrix::Messaging::InAppMessage>();
    message->TemplateProperties = {{"product_id", product}};
    const auto icon = std::make_shared<MessageIcon>();
    icon->Message = std::make_shared<InAppMessageData>(message);
    view.SetData(std::shared_ptr<IMerchandising>(icon));
    view.OnClicked();
  }
  const std::string reported = events.TakeTracked();
  EXPECT_EQ(reported.find("home_icon_offer"), reported.rfind("home_icon_offer")) << reported;
  EXPECT_NE(reported.find(R"("entity_id":"product_wood")"), std::string::npos) << reported;
}

TEST_F(OffersTest, APurchaseLeadsToFurtherOffers) {
  BuySomething();
  ASSERT_TRUE(Meets("PURCHASE_INTERSTITIAL"));
  Wait(1);
  EXPECT_TRUE(CanRead("Ten golden spins") && CanRead("900") && CanRead("2 left") && CanRead("+2 free")) << Texts();
  PressBackKey();
  ASSERT_TRUE(Meets("INTERSTITIAL_POPUP"));
  Wait(1);
  EXPECT_TRUE(CanRead("Builder's pack") && CanRead("13h 59m")) << Texts();
  Tap("Show me");
  EXPECT_TRUE(App->FramesUntil([] { return CanSee("SHOP_GENERIC"); })) << Texts();
}

TEST_F(OffersTest, AnOfferCanBeBoughtUpToItsLimit) {
  BuySomething();
  ASSERT_TRUE(GoHome());
  for (const char* left : {"2 left", "1 left"}) {
    Wait(1);
    ASSERT_TRUE(CanTap("Spins")) << Texts();
    Tap("Spins");
    ASSERT_TRUE(App->FramesUntil([] { return CanSee("PURCHASE_INTERSTITIAL"); }));
    Wait(1);
    EXPECT_TRUE(CanRead(left)) << Texts();
    Server.InjectFault(Path, Fault::Refused);
    Tap("900");
    Wait();
    Tap("Yes");
    ASSERT_TRUE(App->FramesUntil([] { return CanTap("OK"); })) << Texts();
    Tap("OK");
    Wait(1);
    EXPECT_TRUE(CanRead(left) && !UIManagerUtils::IsAtUIState("BLOCKER_LOADING")) << Texts();
    Tap("900");
    Wait();
    Tap("Yes");
    ASSERT_TRUE(App->FramesUntil([] { return CanSee("REWARD_SYSTEM_POPUP"); })) << Texts();
    ASSERT_TRUE(App->FramesUntil([frame = 0]() mutable {
      if (++frame % 10 == 0 && CanTap("Continue")) Touch("Continue");
      return IsHome();
    })) << Texts();
    EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server));
  }
  Wait(1);
  EXPECT_FALSE(CanRead("Spins")) << Texts();
}

TEST_F(OffersTest, WithoutEnoughGemsThePlayerIsLedToThem) {
  BuySomething();
  Server.RunAsPlayer([](Samples::ServerCall& call) { Samples::Take(call, "gems", Samples::AmountOf(call, "gems")); });
  Reset();
  App->FramesUntil([] { return !IsHome(); });
  ASSERT_TRUE(GoHome());
  Wait(1);
  Tap("Spins");
  ASSERT_TRUE(App->FramesUntil([] { return CanSee("PURCHASE_INTERSTITIAL"); }));
  Wait(1);
  Tap("900");
  ASSERT_TRUE(App->FramesUntil([] { return CanSee("FIND_RESOURCES"); })) << Texts();
  Wait(1);
  EXPECT_FALSE(Shows("PURCHASE_INTERSTITIAL"));
  PressBackKey();
  EXPECT_TRUE(App->FramesUntil(&IsHome)) << Texts();
}

TEST_F(OffersTest, AnOfferPaidByAVideoShowsTheVideo) {
  {
    const auto catalogue = Server.World().Of<Samples::Catalogue>();
    auto& products = catalogue->Models.ConversionProductListResponse->ConversionProductList;
    std::ranges::find(products, "product_spins", &Client::TConversionProduct::Id)->AllowAds = true;
    catalogue->Publish();
  }
  BuySomething();
  ASSERT_TRUE(Meets("PURCHASE_INTERSTITIAL"));
  Wait(1);
  ASSERT_TRUE(CanTap("Watch a video")) << Texts();
  Tap("Watch a video");
  Wait();
  EXPECT_TRUE(CanRead("No videos right now. Please try again later.")) << Texts();
}

// Newer layouts have their own pictures.
TEST_F(OffersTest, AnOfferCanFillTheScreen) {
  using Client::TELayoutType;
  for (const TELayoutType layout : {TELayoutType::POPUP, TELayoutType::FULL_SCREEN}) {
    {
      auto world = Server.World();
      auto& models = world->Of<Samples::Catalogue>().Models;
      auto& asset = models.AssetListResponse->AssetList.emplace_back();
      asset.Id = asset.Name = "spins_art";
      asset.EnginePath = "Assets/UI/Interstitials/spins.asset";
      for (auto& event : models.StoreOffersLiveOpsEventListResponse->StoreOffersLiveOpsEventList) {
        if (event.Id != "offer_spins") continue;
        std::erase_if(event.Merchandising.Entries(),
                      [](const auto& entry) { return entry.first == "InterstitialOffer"; });
        auto& offer = event.Merchandising["InterstitialOfferBundle"];
        offer.Name = offer.LocalizationKeysMap["TITLE"] = "product_spins";
        offer.AssetsMap[Client::TEAssetType::MODEL] = "spins_art";
        offer.InterstitialOfferBundle->Layout = layout;
        event.Duration = Day;
      }
      world->Of<Samples::Catalogue>().Publish();
    }
    Reset();
    App->FramesUntil([] { return !IsHome(); });
    ASSERT_TRUE(Meets("PURCHASE_INTERSTITIAL"));
    const auto* popup = Engine::Scenes::FindAll<InterstitialOfferViewModel>().at(0);
    EXPECT_TRUE(App->FramesUntil([&] { return popup->IconSprite.Value() && popup->BackgroundSprite.Value(); }));
    Wait(1);
    EXPECT_TRUE(CanRead("Ten golden spins") && CanTap("900")) << Texts();
  }
}

// Such a message may sell a product for money, with many items in it.
TEST_F(OffersTest, APublishersMessageCanSellProducts) {
  Reset();  // a restart with an app store
  App->FramesUntil([] { return !IsHome(); });
  ASSERT_TRUE(GoHome());
  auto message = std::make_shared<Kestrix::Messaging::InAppMessage>();
  message->Id = "offer_storm";
  message->TemplateProperties = {{"product_id", "product_storm"},
                                 {"background_color_1", "#3D8BF0"},
                                 {"background_color_2", "#5CCB3C"},
                                 {"background_color_3", "#FFC933"},
                                 {"title_loc_key", "Storm and all that she has ever wanted to bring along"},
                                 {"max_purchases", "1"}};
  const auto open = [](const auto& reported) {
    Morvent::UIManager::Instance().ForceState("PURCHASE_INTERSTITIAL", std::make_shared<InAppMessageData>(reported));
  };
  auto other = std::make_shared<Kestrix::Messaging::InAppMessage>(*message);
  other->Id = "offer_before";
  other->TemplateProperties["title_loc_key"] = "What came before";
  open(other);
  ASSERT_TRUE(App->FramesUntil([] { return CanRead("What came before"); })) << Texts();
  open(message);  // replaces the other one
  ASSERT_TRUE(App->FramesUntil([] { return CanSee("PURCHASE_INTERSTITIAL"); }));
  Wait(1);
  ASSERT_TRUE(CanRead("1 left") && CanTap("$4.99")) << Texts();
  const std::string askHowOften = "/store/getContextualOfferPaymentCounters";
  const int32_t requestCount = Server.Count(askHowOften);
  Tap("$4.99");
  EXPECT_TRUE(App->FramesUntil([] { return CanSee("REWARD_SYSTEM_POPUP"); })) << Texts();
  EXPECT_EQ(Server.Count("/store/startPurchaseTransactionProductByContextual"), 1);
  EXPECT_EQ(Server.Count(askHowOften), requestCount + 1);
  Wait(1);
  EXPECT_FALSE(UIManagerUtils::IsAtUIState("BLOCKER_LOADING") || Shows("PURCHASE_INTERSTITIAL"));
  EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server));
}

}  // namespace
}  // namespace Quib
