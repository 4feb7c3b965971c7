// Videos and the offer wall: how the game handles everything that the publisher's ads SDK may do.
#include "app/samples/server/Ads.h"
#include "app/samples/server/Inventory.h"
#include "engine/assets/Resources.h"
#include "engine/scene/SceneObject.h"
#include "protocol/advertisements.h"
#include "source/Common/Sound/AudioMixerController.h"
#include "source/Common/Storage/GDPRDataProvider.h"
#include "source/Features/Ads/PayingVideo.h"
#include "source/Features/Store/Buy.h"
#include "source/Game/Dialogs/GenericMessagePopupData.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "tests/support/SilentAdsApi.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

using Kestrix::Ads::Placement;
using Ads = AdvertisementManager;
using enum EAdvertisementState;

// A simulated SDK that reports to the game what the test wants.
struct PlayedAds : Kestrix::Ads::SilentAdsApi {
  bool HasStarted = false, HasAds = true;
  std::vector<Placement> Requested;  // the placements for which a video or the offer wall was requested
  std::vector<Callback> VideoAvailable;
  Callback Initialized, VideoShown, VideoFinished, WallAvailable, WallFinished;
  ReasonCallback VideoFailed, WallFailed;
  Engine::Callback<void(const Kestrix::Ads::Reward&)> Rewarded;

  bool IsInitialized() const override { return HasStarted; }
  bool IsRewardedAvailable(const Placement&) const override { return HasAds; }
  bool IsOfferWallAvailable(const Placement&) const override { return HasAds; }
  void SetPlacementOpportunity(Placement& placement, int32_t opportunity) const override {
    placement.Opportunity = opportunity;
  }
  void ShowRewarded(const Placement& placement) override { Requested.push_back(placement); }
  void ShowOfferWall(const Placement& placement) override { Requested.push_back(placement); }
  void SetOnInitializationFinished(Callback callback) override { Initialized = std::move(callback); }
  void SetOnRewardedAvailable(Callback callback) override { VideoAvailable.push_back(std::move(callback)); }
  void RemoveOnRewardedAvailable(const Callback& callback) override { std::erase(VideoAvailable, callback); }
  void SetOnRewardedShown(Callback callback) override { VideoShown = std::move(callback); }
  void SetOnRewardedFinished(Callback callback) override { VideoFinished = std::move(callback); }
  void SetOnRewardedShowFailed(ReasonCallback callback) override { VideoFailed = std::move(callback); }
  void SetOnRewardedRewardGiven(Engine::Callback<void(const Kestrix::Ads::Reward&)> callback) override {
    Rewarded = std::move(callback);
  }
  void SetOnOfferWallAvailable(Callback callback) override { WallAvailable = std::move(callback); }
  void SetOnOfferWallShowFailed(ReasonCallback callback) override { WallFailed = std::move(callback); }
  void SetOnOfferWallFinished(Callback callback) override { WallFinished = std::move(callback); }

  void Begin() {
    HasStarted = true;
    Initialized();
    VideoAvailable.at(0)();
    WallAvailable();
  }
};

struct AdsTest : StartedGame {
  PlayedAds Sdk;
  std::string States;  // the states of the videos, as a screen receives them

  void SetUp() override {
    Start();
    Kestrix::Ads::AdsPackage::AdsApi = Engine::Ref<Kestrix::Ads::IAdsApi>(Sdk);
    Kestrix::Ads::AdsPackage::AdsExperimentalApi = Engine::Ref<Kestrix::Ads::IAdsExperimentalApi>(Sdk);
    ASSERT_TRUE(GoHome());
    Ads::RewardedVideo.OnChanged.Add([this](EAdvertisementState state) { States += Engine::EnumName(state) + " "; });
  }
  ~AdsTest() override { Ads::RewardedVideo.OnChanged.Clear(); }
  // Closes the game's message, and returns its key.
  std::string TakePopup() {
    App->Frames(3);
    const auto context = UIManagerUtils::GetContextForState("GENERIC_MESSAGE_POPUP_LAYER_3");
    const auto* popup = context.As<GenericMessagePopupData>();
    const std::string message = popup ? popup->Message : "";
    Morvent::UIManager::Instance().DisableLayer(3);
    App->Frames(3);
    return message;
  }
  static bool IsMute() { return AudioMixerController::Instance()->GetChannels()[0]->Muted; }
};

constexpr const char* _notShown = "video_ads_load_failed_message";

TEST_F(AdsTest, AVideoIsShownOnlyIfOneIsAvailable) {
  Ads::SetVideoAdsOpportunity(EAdPlacement::StoreOffer, 2);  // the SDK hasn't started yet
  Ads::ShowRewardedVideo(EAdPlacement::StoreOffer, {}, {});
  EXPECT_EQ(TakePopup(), _notShown);
  Sdk.Begin();
  Ads::SetVideoAdsOpportunity(EAdPlacement::StoreOffer, 3);
  Ads::ShowRewardedVideo(EAdPlacement::StoreOffer, Ads::StoreOfferExtras("tickets"), {});
  ASSERT_EQ(Sdk.Requested.size(), 1u);
  EXPECT_EQ(Sdk.Requested[0].Primary, "store_offer");
  EXPECT_EQ(Sdk.Requested[0].Opportunity, 3);
  EXPECT_EQ(Sdk.Requested[0].Extras->at("placement"), "STOREOFFER");
  EXPECT_EQ(Sdk.Requested[0].Extras->at("storeOfferId"), "tickets");
  Sdk.VideoShown();
  Ads::ShowRewardedVideo(EAdPlacement::Gacha, {}, {});  // while another video runs
  EXPECT_EQ(TakePopup(), _notShown);
  Play(6);
  Sdk.Rewarded({});
  EXPECT_EQ(TakePopup(), "");
  EXPECT_EQ(Sdk.Requested.size(), 1u);
  EXPECT_EQ(States, "Initialized Available Shown RewardGiven ");

  Sdk.VideoAvailable.at(0)();
  Sdk.HasAds = false;  // the SDK has no more videos for this player
  bool isRun = false;
  Ads::ExecuteIfPlacementAvailable(EAdPlacement::Gacha, [&] { isRun = true; });
  EXPECT_EQ(TakePopup(), "video_ads_locked_message_loc_key");
  EXPECT_FALSE(isRun);
}

TEST_F(AdsTest, AVideoThatNeverStartsIsGivenUp) {
  Sdk.Begin();
  std::string given;
  Ads::ShowRewardedVideo(EAdPlacement::Gacha, {}, [&] { given += "first "; });
  Play(3);
  Ads::ShowRewardedVideo(EAdPlacement::Gacha, {}, [&] { given += "second "; });
  Play(3);
  EXPECT_EQ(given, "");
  Play(3);
  EXPECT_EQ(given, "second ");
  EXPECT_EQ(TakePopup(), _notShown);
  Ads::ShowRewardedVideo(EAdPlacement::Gacha, {}, [&] { given += "third "; });
  Sdk.VideoFailed("no network");
  Play(6);
  EXPECT_EQ(given, "second ");
}

TEST_F(AdsTest, TheSoundReturnsHoweverTheOfferWallEnds) {
  Engine::Copy(Engine::Resources::Load<Engine::SceneObject>("audio/mixer"));
  Sdk.Begin();
  const std::function<void()> ends[] = {[&] { Sdk.WallFinished(); }, [&] { Sdk.WallFailed("no network"); },
                                        [&] { Play(6); }};
  for (const auto& end : ends) {
    Sdk.WallAvailable();
    Ads::ShowOfferWall();
    EXPECT_TRUE(IsMute());
    end();
    EXPECT_FALSE(IsMute());
  }
  EXPECT_EQ(Sdk.Requested.size(), 3u);
}

TEST_F(AdsTest, AdsWorkAfterAReset) {
  Sdk.Begin();
  Reset();
  App->Frames(3);
  ASSERT_TRUE(GoHome());
  EXPECT_EQ(Ads::RewardedVideo.State, Available);
  EXPECT_EQ(Ads::OfferWall.State, Available);
  EXPECT_EQ(Sdk.VideoAvailable.size(), 1u);  // the reset has removed the old listener
}

TEST_F(AdsTest, TheAdsSdkGetsThePlayersConsentOnceItHasStarted) {
  GDPRDataProvider said;
  said.SetGDPRConsent(true);
  Reset();
  App->Frames(3);
  ASSERT_TRUE(GoHome());
  EXPECT_FALSE(said.WasAdsApiInformed());
  Sdk.Begin();
  EXPECT_TRUE(said.WasAdsApiInformed() && said.GetAdsApiInformedValue());
}

TEST_F(AdsTest, PendingRewardsAreRequestedAfterTenSeconds) {
  const std::string path = "/ads/playerHasPendingAdDelivery";
  Server.Player()->Of<Samples::WatchedVideos>().ByPlacement = {{"GACHA", 1}, {"TOTEM", 2}, {"LATER", 5}};
  const int32_t requestCount = Server.Count(path);
  std::string finished;
  const Ads::Action one = [&] { finished += "one "; }, other = [&] { finished += "other "; };
  Ads::ScheduleCheckForPendingAdDeliveries(one);
  Play(3);
  Ads::ScheduleCheckForPendingAdDeliveries(other);
  Ads::ScheduleCheckForPendingAdDeliveries(one);
  Play(6.5);
  EXPECT_EQ(Server.Count(path), requestCount);
  Server.InjectFault(path, Samples::Fault::Refused);  // the game repeats the request
  App->FramesUntil([&] { return !finished.empty(); }, 5000);
  EXPECT_EQ(finished, "one other ");
  EXPECT_EQ(Server.Count(path), requestCount + 2);
  EXPECT_EQ(Ads::PendingAdDeliveries(EAdPlacement::HomeScreenTotem), 2);
  Ads::DecreasePendingAdsDelivery(EAdPlacement::Gacha);
  Ads::DecreasePendingAdsDelivery(EAdPlacement::Gacha);
  EXPECT_FALSE(Ads::HasPendingAdDelivery(EAdPlacement::Gacha));
  Server.Player()->Of<Samples::WatchedVideos>() = {};
  Ads::ScheduleCheckForPendingAdDeliveries(one);
  App->FramesUntil([&] { return finished.size() > 12; }, 5000);
  EXPECT_FALSE(Ads::HasPendingAdDelivery(EAdPlacement::HomeScreenTotem));
}

// ---- Videos that pay for something

TEST_F(AdsTest, APayingVideoIsClaimedOnceAndNeverBlocksTheGame) {
  Engine::Copy(Engine::Resources::Load<Engine::SceneObject>("audio/mixer"));
  Sdk.Begin();
  const auto reward = [&] { Sdk.Rewarded({}); };
  const auto close = [&] { Sdk.VideoFinished(); };
  struct Case {
    const char* Name;
    std::vector<std::function<void()>> Steps;
    int32_t Claims;
    const char* Popup;
  };
  for (const Case& way :
       {Case{"reward, then closed", {reward, close}, 1, ""}, Case{"closed, then reward", {close, reward}, 1, ""},
        Case{"told twice", {reward, reward}, 1, ""}, Case{"closed early", {close}, 0, ""},
        Case{"failed", {[&] { Sdk.VideoFailed("no network"); }}, 0, "video_ads_locked_message_loc_key"},
        Case{"never begun", {[&] { Play(6); }}, 0, _notShown}}) {
    Sdk.VideoAvailable.at(0)();
    int32_t claims = 0;
    PayingVideo::Watch(EAdPlacement::Gacha, {}, [&] { ++claims; });
    EXPECT_TRUE(IsMute() && Shows("BLOCKER_LOADING")) << way.Name;
    for (const auto& step : way.Steps) step();
    EXPECT_EQ(claims, way.Claims) << way.Name;
    EXPECT_FALSE(IsMute()) << way.Name;
    EXPECT_EQ(TakePopup(), way.Popup) << way.Name;
    EXPECT_FALSE(Shows("BLOCKER_LOADING")) << way.Name;
  }
  Ads::RewardedVideo.State = Shown;  // the manager refuses another video while one is shown
  PayingVideo::Watch(EAdPlacement::Gacha, {}, {});
  EXPECT_EQ(TakePopup(), _notShown);
  EXPECT_FALSE(IsMute() || Shows("BLOCKER_LOADING"));
}

TEST_F(AdsTest, TheTownsVideoDoesNotClaimTheRewardOfAClosedPayingVideo) {
  Sdk.Begin();
  int32_t claims = 0;
  PayingVideo::Watch(EAdPlacement::Gacha, {}, [&] { ++claims; });
  Sdk.VideoFinished();
  Ads::ShowRewardedVideo(EAdPlacement::HomeScreenTotem, {}, {});
  Sdk.Rewarded({});
  EXPECT_EQ(claims, 0);
}

TEST_F(AdsTest, AVideoPaysForAnOfferEvenAfterARefusedClaim) {
  Sdk.Begin();
  const auto items = Locator().Resolve<InventoryFacade>();
  const auto card = Locator().Resolve<StoreFacade>()->FindActiveStoreProductViewDataByEventId("offer_wood");
  const int32_t wood = items->GetItemQuantity("wood"), gold = items->Currency.Gold;
  Buy(card);
  Sdk.Rewarded({});  // the server doesn't know about the watched video yet
  EXPECT_TRUE(Shows("BLOCKER_LOADING"));
  EXPECT_TRUE(App->FramesUntil([] { return Shows("GENERIC_MESSAGE_POPUP_LAYER_3"); }));
  EXPECT_EQ(TakePopup(), "video_ads_claim_failed_message");
  EXPECT_FALSE(Shows("BLOCKER_LOADING"));
  EXPECT_EQ(items->GetItemQuantity("wood"), wood);

  Server.Player()->Of<Samples::WatchedVideos>().ByPlacement["STOREOFFER"] = 1;
  EXPECT_TRUE(App->FramesUntil([] { return Ads::HasPendingAdDelivery(EAdPlacement::StoreOffer); }, 5000));
  Buy(card);  // pays with the video that was watched before
  EXPECT_TRUE(App->FramesUntil([&] { return items->GetItemQuantity("wood") == wood + 10; }));
  App->Frames(3);
  EXPECT_EQ(Sdk.Requested.size(), 1u);
  EXPECT_EQ(items->Currency.Gold, gold);
  EXPECT_FALSE(Shows("BLOCKER_LOADING") || Ads::HasPendingAdDelivery(EAdPlacement::StoreOffer));
}

// The server gives the reward once, and refuses the second claim.
TEST_F(AdsTest, RewardsAreShownAlthoughTheResponseToTheClaimIsLost) {
  Sdk.Begin();
  const auto items = Locator().Resolve<InventoryFacade>();
  const int32_t wood = items->GetItemQuantity("wood");
  Server.Player()->Of<Samples::WatchedVideos>().ByPlacement["STOREOFFER"] = 1;
  Server.InjectFault("/ads/claimPlacement", Samples::Fault::Broken);
  Buy(Locator().Resolve<StoreFacade>()->FindActiveStoreProductViewDataByEventId("offer_wood"));
  Sdk.Rewarded({});
  EXPECT_TRUE(App->FramesUntil([] { return Shows("REWARD_SYSTEM_POPUP"); })) << Texts();
  EXPECT_EQ(TakePopup(), "");
  EXPECT_EQ(Server.Count("/ads/claimPlacement"), 2);
  EXPECT_EQ(items->GetItemQuantity("wood"), wood + 10);
}

// ---- The popup that offers a video

TEST_F(AdsTest, ThePopupClosesForItsVideoAndTheRewardArrives) {
  const auto open = [&] {
    Morvent::UIManager::Instance().ChangeState("VIDEOS_ADS_POPUP");
    Wait(1);
  };
  open();
  EXPECT_TRUE(IsHome());  // without a video the popup doesn't open
  Sdk.Begin();
  open();
  Tap("Watch");
  EXPECT_FALSE(CanRead("Watch"));
  EXPECT_FALSE(IsHome());
  Sdk.VideoFailed("no network");
  Wait();
  EXPECT_TRUE(CanRead("Watch"));
  Sdk.VideoAvailable.at(0)();
  Tap("Watch");
  Sdk.VideoShown();
  Play(6);
  Server.Player()->Of<Samples::WatchedVideos>().ByPlacement["TOTEM"] = 1;
  const int32_t gold = Locator().Resolve<InventoryFacade>()->Currency.Gold;
  Sdk.Rewarded({});
  EXPECT_TRUE(App->FramesUntil([&] { return Locator().Resolve<InventoryFacade>()->Currency.Gold == gold + 25; }));
  EXPECT_FALSE(Shows("VIDEOS_ADS_POPUP"));
  EXPECT_FALSE(Shows("BLOCKER_LOADING"));
}

TEST_F(AdsTest, ALateRewardArrivesEvenIfThePopupWasClosed) {
  Sdk.Begin();
  Morvent::UIManager::Instance().ChangeState("VIDEOS_ADS_POPUP");
  Wait(1);
  Tap("Watch");
  Sdk.VideoFinished();
  ASSERT_TRUE(GoHome());
  Server.Player()->Of<Samples::WatchedVideos>().ByPlacement["TOTEM"] = 1;
  const int32_t gold = Locator().Resolve<InventoryFacade>()->Currency.Gold;
  const auto game = Locator().Resolve<QuibStateManager>();
  game->RequestStateChange(GameState::Pranking);
  Sdk.Rewarded({});
  EXPECT_TRUE(App->FramesUntil([&] { return Locator().Resolve<InventoryFacade>()->Currency.Gold == gold + 25; }));
  Wait(1);
  EXPECT_FALSE(Shows("REWARD_SYSTEM_POPUP"));  // the popup isn't shown during a battle
  game->RequestStateChange(GameState::Home);
  EXPECT_TRUE(App->FramesUntil([] { return Shows("REWARD_SYSTEM_POPUP"); })) << Texts();
}

// The popup opens before the player has the pieces, unless the response to the claim was lost: then the game has
// already loaded all items.
TEST_F(AdsTest, AHerosPiecesFromAVideoCountUpFromThePresentAmount) {
  Sdk.Begin();
  Server.AlterResponses([](Client::TBase& record) {
    if (auto* claimed = dynamic_cast<Client::TClaimAdRewardsResponse*>(&record)) {
      claimed->ModifiedItems[0].ItemId = "piece_ember";
      claimed->ModifiedItems[0].Amount = 5;
    }
  });
  for (const char* pieces : {"17", "22"}) {
    Server.Player()->Of<Samples::WatchedVideos>().ByPlacement["TOTEM"] = 1;
    for (const auto owned = Server.Player().Of<Samples::Inventory>();
         auto& piece : owned->Items.PlayerCharacterPieceListResponse->PlayerCharacterPieceList) {
      if (piece.ItemId == "piece_ember") piece.Quantity = piece.Quantity + 5;
    }
    Morvent::UIManager::Instance().ChangeState("VIDEOS_ADS_POPUP");
    Wait(1);
    Tap("Watch");
    Sdk.Rewarded({});
    ASSERT_TRUE(App->FramesUntil([] { return Shows("REWARD_SYSTEM_POPUP"); })) << Texts();
    Wait(4);
    EXPECT_TRUE(CanRead(pieces)) << Texts();
    ASSERT_TRUE(GoHome());
    Sdk.VideoAvailable.at(0)();
    Server.InjectFault("/ads/claimPlacement", Samples::Fault::Broken);
  }
}

TEST_F(AdsTest, ThePopupClaimsNothingForAVideoOfAnotherScreen) {
  Sdk.Begin();
  PayingVideo::Watch(EAdPlacement::Gacha, {}, {});
  Sdk.Rewarded({});
  Morvent::UIManager::Instance().ChangeState("VIDEOS_ADS_POPUP");
  Wait(1);
  EXPECT_TRUE(Shows("VIDEOS_ADS_POPUP"));
  EXPECT_EQ(Server.Count("/ads/claimPlacement"), 0);
}

TEST_F(AdsTest, AVideoThatNeverStartsBlocksNothing) {
  Sdk.Begin();
  Morvent::UIManager::Instance().ChangeState("VIDEOS_ADS_POPUP");
  Wait(1);
  Tap("Watch");
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("OK"); }));
  Touch("OK");  // The player taps just as the message appears; that tap must not close it.
  EXPECT_EQ(TakePopup(), _notShown);
  EXPECT_TRUE(CanTap("Watch")) << Texts();
}

}  // namespace
}  // namespace Quib
