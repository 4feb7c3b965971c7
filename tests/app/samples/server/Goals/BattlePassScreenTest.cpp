// The screen with the season's milestones, and buying the premium rewards.
#include "app/samples/server/Ads.h"
#include "app/samples/server/AppStore.h"
#include "app/samples/server/Catalogue.h"
#include "app/samples/server/Inventory.h"
#include "app/samples/server/Stores.h"
#include "source/Features/Ads/AdvertisementManager.h"
#include "source/Features/Goals/BattlePass/BattlePassViewModel.h"
#include "source/Game/Links/DeepLinkManager.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "tests/app/samples/server/Goals/QuestsTest.h"
#include "tests/support/LostResponses.h"

namespace Quib {
namespace {

struct BattlePassScreenTest : QuestsTest {
  std::optional<Samples::AppStore> AppStore;

  void Open() {
    AppStore.emplace(Folder.Path + "/app_store");
    ASSERT_TRUE(WaitForResponses());
    Tap("Season");
    ASSERT_TRUE(Until([] { return CanSee("BATTLE_PASS") && CanTap("Claim all"); })) << Texts();
    Wait(1);
  }
  // Sells the pass for gems instead of money, or for a video. With a video, the price in gems isn't used.
  void SellForGems(bool orForAVideo = false) {
    const auto catalogue = Server.World().Of<Samples::Catalogue>();
    std::erase_if(catalogue->Models.TransactionProductListResponse->TransactionProductList,
                  [](const auto& product) { return product.Id == "product_season"; });
    auto& products = catalogue->Models.ConversionProductListResponse->ConversionProductList;
    auto season = *std::ranges::find(products, "product_spins", &Client::TConversionProduct::Id);  // costs 900 gems
    season.Id = season.Name = "product_season";
    season.AllowAds = orForAVideo;
    products.push_back(season);
    catalogue->Publish();
  }
  template <class F>
  bool Until(F holds) {
    return App->FramesUntil(holds, 1500);
  }
  bool BackFromRewards() {
    return Until([frame = 0]() mutable {
      const char* button = ++frame % 20 == 0 ? "OK" : "Continue";
      if (frame % 10 == 0 && CanTap(button)) Touch(button);
      return CanSee("BATTLE_PASS") && !Shows("REWARD_SYSTEM_POPUP");
    });
  }
};

TEST_F(BattlePassScreenTest, AllReachedRewardsAreClaimedTogether) {
  BeginAtNoon();
  Open();
  EXPECT_TRUE(CanRead("Storm's season") && CanRead("20/30") && CanRead("Unlock")) << Texts();
  Server.DelayResponses("/battlePass/claimAllQuests", 500);
  Tap("Claim all");
  EXPECT_FALSE(CanTap("Claim all"));
  ASSERT_TRUE(Until([] { return Shows("REWARD_SYSTEM_POPUP"); }));
  EXPECT_EQ(Server.Count("/battlePass/claimAllQuests"), 1);
  EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server));
  ASSERT_TRUE(BackFromRewards()) << Texts();
  Tap("Claim all");
  Wait();
  EXPECT_EQ(Server.Count("/battlePass/claimAllQuests"), 1) << "there is nothing left to claim";
}

// Either the player has all rewards, or the button works again.
TEST_F(BattlePassScreenTest, ASecondClaimAfterALostResponseShowsNoFailure) {
  const std::string claim = "/battlePass/claimAllQuests";
  BeginAtNoon();
  Open();
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  Server.InjectFault(claim, Fault::Silence);
  Tap("Claim all");
  ASSERT_TRUE(Until([] { return CanRead("The connection dropped. Check what you have before you try again."); }))
      << Texts();
  Tap("OK");
  ASSERT_TRUE(Until([] { return CanTap("Claim all"); })) << Texts();
  Server.InjectFault(claim, Fault::Broken);
  const int32_t requestCount = Server.Count(claim);
  App->FramesUntil(
      [] {
        if (CanTap("Claim all")) Touch("Claim all");
        return false;
      },
      500);
  EXPECT_EQ(Server.Count(claim), requestCount + 1);
  EXPECT_TRUE(CanSee("BATTLE_PASS") && !CanTap("OK")) << Texts();
}

TEST_F(BattlePassScreenTest, TheTextOfAnEmptyListStaysOnItsPage) {
  BeginAtNoon();
  ASSERT_TRUE(WaitForResponses());
  DeepLinkManager::Instance().OpenInternalLink("fablorn://uistate?state=EVENT_QUESTS_4");
  ASSERT_TRUE(Until([] { return CanRead("All done! The next goals are on their way."); })) << Texts();
  DeepLinkManager::Instance().OpenInternalLink("fablorn://uistate?state=BATTLE_PASS");
  ASSERT_TRUE(Until([] { return CanSee("BATTLE_PASS") && CanTap("Claim all"); })) << Texts();
  EXPECT_FALSE(CanRead("All done! The next goals are on their way."));
}

TEST_F(BattlePassScreenTest, ThePremiumPassIsBoughtAndCelebratedOnce) {
  BeginAtNoon();
  Open();
  Tap("Unlock");
  ASSERT_TRUE(Until([] { return CanTap("$9.99") && CanTap("$19.99"); })) << Texts();
  Wait();
  Tap("$9.99");
  ASSERT_TRUE(Until([] { return Service<EventQuestServiceOnline>()->IsPremiumBattlePass; })) << Texts();
  EXPECT_TRUE(Service<EventQuestServiceOnline>()->BattlePass->IsUnlockingBattlePass());

  ASSERT_TRUE(Begin(Midnight + 13 * Hour));  // the game was killed before it could show the purchase
  ASSERT_TRUE(Load());
  Tap("Season");
  EXPECT_TRUE(Until([] { return CanRead("Premium rewards unlocked!"); })) << Texts();
  EXPECT_FALSE(CanRead("Unlock"));
  Wait(4);
  EXPECT_FALSE(CanRead("Premium rewards unlocked!"));
  Tap("Goals");
  Wait();
  Tap("Rewards");
  Wait();
  EXPECT_FALSE(CanRead("Premium rewards unlocked!"));
}

TEST_F(BattlePassScreenTest, ASingleOfferForThePassOpensTheStore) {
  Server.AlterResponses([](Client::TBase& record) {
    auto* quests = dynamic_cast<Client::TGetQuestsResponse*>(&record);
    if (!quests) return;
    for (auto& event : quests->EventQuestsEvents) {
      if (event.BattlePassInfo.IsSet()) event.BattlePassInfo->SecondOffer->StoreOffersLiveOpsEventId = "";
    }
  });
  BeginAtNoon();
  Open();
  Tap("Unlock");
  EXPECT_TRUE(Until([] { return CanSee("SHOP_GENERIC"); })) << Texts();
}

TEST_F(BattlePassScreenTest, ThePassCostsGemsOnlyAfterConfirmation) {
  SellForGems();
  Server.RunAsPlayer([](Samples::ServerCall& call) { Samples::Give(call, "gems", 5000); });
  BeginAtNoon();
  Open();
  Tap("Unlock");
  ASSERT_TRUE(Until([] { return CanTap("900") && CanTap("$19.99"); })) << Texts();
  for (const char* button : {"No", "Yes"}) {
    EXPECT_FALSE(Service<EventQuestServiceOnline>()->IsPremiumBattlePass);
    Wait(1);
    Tap("900");
    Wait(1);
    ASSERT_TRUE(CanRead("Spend 900 gems?")) << Texts();
    Tap(button);
  }
  EXPECT_TRUE(Until([] { return Service<EventQuestServiceOnline>()->IsPremiumBattlePass; })) << Texts();
}

TEST_F(BattlePassScreenTest, AfterAPaymentThePassIsNotSoldAgain) {
  BeginAtNoon();
  Open();
  Tap("Unlock");
  ASSERT_TRUE(Until([] { return CanTap("$9.99"); })) << Texts();
  Wait();
  Tap("$9.99");
  ASSERT_TRUE(Until([&] { return AppStore->CountPayments() == 1; })) << Texts();
  Server.Refuse("/battlePass/getPlayerStatus", Client::TECustomErrorType::ERROR_UNHANDLED_REQUEST_EXCEPTION, 2);
  ASSERT_TRUE(BackFromRewards()) << Texts();
  for (const bool isKnown : {false, true}) {  // the first time the server doesn't report it yet
    EXPECT_FALSE(Service<EventQuestServiceOnline>()->IsPremiumBattlePass);
    Tap("Unlock");
    Wait(1);
    EXPECT_FALSE(Shows("BATTLE_PASS_OFFERS_POPUP")) << Texts();
    if (!isKnown) Tap("OK");
    Wait(1);
  }
  EXPECT_TRUE(Until([] { return CanRead("Premium rewards unlocked!"); })) << Texts();
  EXPECT_FALSE(CanRead("Unlock"));

  DeepLinkManager::Instance().OpenInternalLink("fablorn://uistate?state=BATTLE_PASS_OFFERS_POPUP");
  ASSERT_TRUE(Until([] { return CanTap("$19.99"); })) << Texts();
  Wait(1);
  Tap("$19.99");
  Wait(1);
  EXPECT_FALSE(Shows("BATTLE_PASS_OFFERS_POPUP")) << Texts();
  EXPECT_EQ(AppStore->CountPayments(), 1);
}

TEST_F(BattlePassScreenTest, APassBoughtOnAnotherDeviceIsNotSoldAgain) {
  for (const bool seesPrices : {false, true}) {
    AtServer([](Samples::PlayerQuests& quests) { quests.HasPremiumBattlePass = false; });
    BeginAtNoon();
    Open();
    if (seesPrices) {
      Tap("Unlock");
      ASSERT_TRUE(Until([] { return CanTap("$9.99"); })) << Texts();
      Wait();
    }
    AtServer([](Samples::PlayerQuests& quests) { quests.HasPremiumBattlePass = true; });
    Tap(seesPrices ? "$9.99" : "Unlock");
    EXPECT_TRUE(Until([] { return CanRead("Premium rewards unlocked!"); })) << Texts();
    EXPECT_FALSE(Shows("BATTLE_PASS_OFFERS_POPUP")) << Texts();
    EXPECT_EQ(AppStore->CountPayments(), 0);
  }
}

TEST_F(BattlePassScreenTest, ThePassIsNotSoldWhileItsStateIsUnknown) {
  BeginAtNoon();
  Open();
  Tap("Unlock");
  ASSERT_TRUE(Until([] { return CanTap("$9.99"); })) << Texts();
  Wait();
  LoseResponses(Server, "/battlePass/getPlayerStatus");
  Tap("$9.99");
  Wait(3);
  EXPECT_TRUE(CanTap("$9.99")) << Texts();
  EXPECT_EQ(AppStore->CountPayments(), 0);
}

TEST_F(BattlePassScreenTest, TheListKeepsItsPositionWhileTheOffersAreOpen) {
  BeginAtNoon();
  Open();
  int32_t drawn = 0;
  Engine::Scenes::FindAll<BattlePassViewModel>().at(0)->BattlePassList.OnPropertyChanged.Add(
      [&](const auto&) { ++drawn; });
  Tap("Unlock");
  ASSERT_TRUE(Until([] { return CanTap("$9.99"); })) << Texts();
  EXPECT_EQ(drawn, 0);
}

// Both offers sell the same pass.
TEST_F(BattlePassScreenTest, APendingOfferBlocksTheOtherOne) {
  BeginAtNoon();
  Open();
  Tap("Unlock");
  ASSERT_TRUE(Until([] { return CanTap("$9.99"); })) << Texts();
  Wait();
  const std::string finish = "/store/finishPurchaseTransactionProduct", finishLater = finish + "WithSku";
  Server.World()->Of<Samples::Stores>().Refusals[finish] =
      Client::TEPurchaseProductResultCode::ERROR_GIVING_PURCHASED_ITEMS;
  Server.InjectFault(finishLater, Fault::Refused, 100);
  for (const char* price : {"$9.99", "$19.99"}) {
    Tap(price);
    ASSERT_TRUE(Until([] { return CanTap("OK"); })) << Texts();
    Tap("OK");
    Wait(1);
  }
  EXPECT_EQ(AppStore->CountPayments(), 1);
  Server.ClearFaults();
  EXPECT_TRUE(App->FramesUntil([] { return Service<EventQuestServiceOnline>()->IsPremiumBattlePass; })) << Texts();
}

TEST_F(BattlePassScreenTest, InTheLastMinuteNoPassIsSold) {
  SellForGems();
  Server.RunAsPlayer([](Samples::ServerCall& call) { Samples::Give(call, "gems", 5000); });
  const int64_t end = (Midnight / (28 * Day) + 1) * 28 * Day;
  for (const char* price : {"$19.99", "900"}) {
    ASSERT_TRUE(Begin(end - 150 * Second));
    ASSERT_TRUE(Load());
    Open();
    Tap("Unlock");
    ASSERT_TRUE(Until([&] { return CanTap(price); })) << Texts();
    Wait(1);
    const bool isForGems = price == std::string("900");
    if (isForGems) Tap(price);
    Wait(1);
    ASSERT_EQ(CanRead("Spend 900 gems?"), isForGems) << Texts();
    Play(double(end - Locator().Resolve<GlobalTimeFacade>()->ServerTime()) / Second - 50);
    Tap(isForGems ? "Yes" : price);
    Wait(1);
    EXPECT_TRUE(Shows("BATTLE_PASS") && !Shows("BATTLE_PASS_OFFERS_POPUP")) << Texts();
    WaitForResponses();
    EXPECT_FALSE(Service<EventQuestServiceOnline>()->IsPremiumBattlePass);
  }
}

TEST_F(BattlePassScreenTest, AVideoCanPayForThePass) {
  SellForGems(true);
  BeginAtNoon();
  Open();
  Tap("Unlock");
  ASSERT_TRUE(Until([] { return CanTap("Watch a video") && CanTap("$19.99"); })) << Texts();
  Wait(1);
  Tap("Watch a video");
  Wait();
  EXPECT_TRUE(CanRead("No videos right now. Please try again later.")) << Texts();
  Tap("OK");
  Wait();
  Tap("Close");  // the offers are still open

  Server.Player()->Of<Samples::WatchedVideos>().ByPlacement["STOREOFFER"] = 1;  // watched earlier and not claimed yet
  AdvertisementManager::ScheduleCheckForPendingAdDeliveries({});
  ASSERT_TRUE(Until([] { return AdvertisementManager::HasPendingAdDelivery(EAdPlacement::StoreOffer); }));
  Tap("Unlock");
  ASSERT_TRUE(Until([] { return CanTap("Free"); })) << Texts();
  Wait(1);
  Tap("Free");
  EXPECT_TRUE(Until([] { return Service<EventQuestServiceOnline>()->IsPremiumBattlePass; })) << Texts();
  EXPECT_TRUE(Until([] { return Shows("REWARD_SYSTEM_POPUP"); })) << Texts();
  EXPECT_FALSE(Shows("BATTLE_PASS_OFFERS_POPUP"));
}

TEST_F(BattlePassScreenTest, TheSeasonCanEndWhileItsScreenIsOpen) {
  const int64_t end = (Midnight / (28 * Day) + 1) * 28 * Day;
  ASSERT_TRUE(Begin(end - 90 * Second));
  ASSERT_TRUE(Load());
  Open();
  EXPECT_TRUE(CanRead("Unlock"));
  const auto left = double(end - Locator().Resolve<GlobalTimeFacade>()->ServerTime()) / Second;
  Play(left - 20);  // however long the start took
  EXPECT_TRUE(CanRead("Ending soon")) << Texts();
  Tap("Goals");
  Wait();
  Tap("Rewards");
  Wait(0.2f);
  EXPECT_TRUE(CanRead("Ending soon")) << "without waiting for the next second";
  EXPECT_TRUE(Until([] { return CanRead("The season is over (12500)"); })) << Texts();
  Tap("OK");
  EXPECT_TRUE(Until([] { return IsHome(); }));
}

TEST_F(BattlePassScreenTest, ADoubleTapDoesNotOpenTheOffers) {
  BeginAtNoon();
  ASSERT_TRUE(WaitForResponses());
  AwaitTapAllowed();
  Touch("Season");
  for (int32_t tap = 0; tap < 3; ++tap) {
    App->Frames(10);
    if (CanTap("Unlock")) Touch("Unlock");
  }
  Wait(1);
  EXPECT_TRUE(Shows("BATTLE_PASS") && !Shows("BATTLE_PASS_OFFERS_POPUP")) << Texts();
}

TEST_F(BattlePassScreenTest, BetweenTwoSeasonsThePassHasNoTabs) {
  BeginAtNoon();
  Open();
  ASSERT_TRUE(CanRead("Rewards")) << Texts();
  Service<EventQuestServiceOnline>()->BattlePass = nullptr;
  Tap("Goals");
  Wait();
  EXPECT_FALSE(CanRead("Rewards")) << Texts();
}

}  // namespace
}  // namespace Quib
