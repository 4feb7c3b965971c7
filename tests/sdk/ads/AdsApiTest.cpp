// Tests the start of the ads, and the functions available before and after it.
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/device/Device.h"
#include "sdk/ads/config/AdsDynamicRemoteConfig.h"
#include "sdk/core/CorePackage.h"
#include "sdk/core/DevicePropertiesStorage.h"
#include "tests/support/GameWithAds.h"

namespace Kestrix::Ads {
namespace {

using Fill = AdNetwork::Fill;

struct AdsApiTest : GameWithAds {
  static size_t Starts(const AdNetwork& network) { return network.Calls("init").size(); }
};

TEST_F(AdsApiTest, NetworksStartOnRequestBeginningWithTheOfferWall) {
  // The base class's Start is named explicitly because this test must see the state before the ads
  // are initialized. The plain Start() used by the other tests leaves them initialized.
  StartedAds::Start([this] {
    Max.emplace(ProviderType::MAX);
    Tapjoy.emplace(ProviderType::TAPJOY);
    // Tapjoy won't answer its start by itself, so the listener calls further down decide when and
    // how it ends.
    Tapjoy->Starts = Fill::Silence;
  });
  App->FramesUntil([] { return Engine::PendingWork::Count() == 0; });  // wait for the settings
  EXPECT_EQ(Starts(*Tapjoy), 0u);
  for (const std::string& settings : AdsDynamicRemoteConfig::GetConfigTypeNames()) {
    EXPECT_NE(Server.RequestsFor("/resolver/").front().Body.find(settings), std::string::npos) << settings;
  }
  Api().LoadRewarded();
  EXPECT_FALSE(Api().IsRewardedEligible({"totem"}) || Api().IsRewardedAvailable({"totem"}));
  // Android counts 160 dpi as a scale of 1, so 240 dpi scales by 1.5, and the expected 480 x 75
  // pixels are 320 x 50 density-independent ones.
  Engine::Device().ScreenDpi = 240;
  EXPECT_EQ(Api().GetBannerWidthPx(), 480);
  EXPECT_EQ(Api().GetBannerHeightPx(), 75);
  EXPECT_EQ(AdsPackage::AdsExperimentalApi->GetAdUnitIdString(AdType::BANNER), "Ads Package not initialized");
  std::string reported;
  // The setter keeps a single callback: the next line replaces this one, so "lost" must not turn
  // up in the final text.
  Api().SetOnInitializationFinished([&] { reported += "lost "; });
  Api().SetOnInitializationFinished([&] { reported += "started "; });
  AdsPackage::AdsExperimentalApi->SetOnOfferWallInitFailure([&] { reported += "no wall "; });
  Api().Init(true);
  // A repeated Init must not start a network twice, hence the single start of Tapjoy expected
  // below.
  Api().Init(true);
  App->Frames(3);
  EXPECT_EQ(Starts(*Tapjoy), 1u);
  // MAX has to wait while the offer wall is undecided. Even a failure of the offer wall releases
  // it, as the count of 1 below shows.
  EXPECT_EQ(Starts(*Max), 0u);
  EXPECT_TRUE(Api().IsRewardedEligible({"totem"}));
  Tapjoy->CallListener("OnInitializationFailure", {"by the test"});
  App->Frames(3);
  Tapjoy->CallListener("OnInitializationSucceeded");  // reports the start after all
  EXPECT_EQ(Starts(*Max), 1u);
  EXPECT_EQ(reported, "no wall started ");
  EXPECT_TRUE(Api().IsInitialized());
  EXPECT_EQ(AdsPackage::AdsExperimentalApi->GetAdUnitIdString(AdType::REWARDED), "unit-rewarded");
  EXPECT_EQ(AdsPackage::AdsExperimentalApi->GetAdUnitIdString(AdType::NATIVE), "Not Valid Ad Type");
  EXPECT_EQ(Get<DevicePropertiesStorage>().Get("sys.ads_sdk_version"), "10.4.0");
}

TEST_F(AdsApiTest, WithoutAnAdLibraryShowingAnAdFails) {
  Start([this] {  // no ad library exists
    Max.reset();
    Nimbus.reset();
    Tapjoy.reset();
  });
  // Received hands over the texts gathered since its last call, so "started;" doesn't appear again
  // in the expectation at the end.
  EXPECT_EQ(Received(), "started;");
  // Each entry holds pointers to the member functions of one full-screen type, so all types go
  // through the same steps, in the order in which their failures are expected below.
  for (const FullScreen& ads : FullScreenAds()) {
    (Api().*ads.Load)();
    (Api().*ads.Show)({"totem"});
    EXPECT_FALSE((Api().*ads.IsShowing)());
  }
  Api().LoadAndShowBanner({"hub"}, 0, 0);
  Wait(10);
  EXPECT_EQ(Received(),
            "interstitial failed NO_AD_READY;rewarded failed NO_AD_READY;offerwall failed NO_AD_READY;"
            "banner not loaded MEDIATOR_NOT_INITIALIZED;");
}

TEST_F(AdsApiTest, NetworksGetNoDataAboutAShieldedPlayer) {
  // The predicate holds for every player. It has to be set before Start, which already decides
  // whether the networks may be used.
  Settings.Set("PlayerShieldConfig-android", "all", R"({"predicate": "1 == 1"})", {"rule_static"});
  Start();
  EXPECT_TRUE(Api().IsInitialized());
  CorePackage::CoreApi->SetProfileUserId("Ann");
  CorePackage::ConsentApi->SetDataSharingGranted(true);
  // The user id and the consent set just above would normally be passed on, as the next test shows
  // for setUserInfo, so a count of 0 proves that they were held back.
  for (const auto* network : {&Max, &Nimbus, &Tapjoy}) EXPECT_EQ((*network)->Calls("").size(), 0u);
  // TakeNames also empties the list, so the event at index 0 below is the first one caused by
  // showing the rewarded ad.
  EXPECT_EQ(Events.TakeNames(), "ad_init_completed ad_load_opp_skipped ad_load_opp_skipped ad_load_opp_skipped");
  Api().ShowRewarded({"totem"});
  Api().LoadAndShowBanner({"hub"}, 0, 0);
  EXPECT_EQ(Received(), "started;rewarded failed AD_DISABLED;banner not loaded AD_DISABLED;");
  EXPECT_EQ(Events.Take().at(0).Parameters["reason_detail"].ToText(),
            R"(Player Shield - {"id":"8","version":"1","predicate":"1 == 1"})");
}

TEST_F(AdsApiTest, NetworksAreInformedAboutThePlayersConsent) {
  const std::string bridge = "com.brisomi.sdk.ads.max.MaxBridge.";
  // Without an answer from the player, a network must be told neither consent nor refusal.
  Start();  // the player hasn't been asked for consent
  for (const char* call : {"revokeGdprConsent", "grantGdprConsent"}) EXPECT_TRUE(Max->Calls(call).empty()) << call;
  // The response must be in place before the networks start, because the mediator's own answer is
  // passed on during the start.
  Start([&] { Engine::Bridge::SetResponse(bridge + "getGdprConsentStatusMax", "NO"); });
  EXPECT_EQ(Max->Calls("revokeGdprConsent").size(), 1u);  // the mediator had asked the player itself
  Events.Take();
  Api().GrantGdprConsent();
  EXPECT_EQ(Max->Calls("grantGdprConsent").size(), 1u);
  Api().RevokeGdprConsent();
  // One call came from the start with the answer "NO", the second from RevokeGdprConsent.
  EXPECT_EQ(Max->Calls("revokeGdprConsent").size(), 2u);
  EXPECT_EQ(Events.TakeNames(), "ad_gdpr_granted ad_gdpr_revoked");
  // The start may already have passed on a status, so only the increase caused by the next call is
  // checked.
  const size_t sharing = Tapjoy->Calls("setDataSharingConsentStatus").size();
  CorePackage::ConsentApi->SetDataSharingGranted(false);
  EXPECT_EQ(Tapjoy->Calls("setDataSharingConsentStatus").size(), sharing + 1);
  const auto facebook = Engine::Bridge::Calls("com.kestrix.ads.FacebookBridge.setFacebookDataSharingConsentStatus");
  EXPECT_FALSE(facebook.back().Arguments[0].ToBool());
  const size_t users = Max->Calls("setUserInfo").size();
  CorePackage::CoreApi->SetProfileUserId("Ann");
  EXPECT_EQ(Max->Calls("setUserInfo").size(), users + 1);
}

TEST_F(AdsApiTest, NewNetworksReceiveThePlayersEarlierConsent) {
  Start();
  CorePackage::ConsentApi->SetGdprGranted(false);
  // The second Start creates the networks anew with empty call records, while the refusal given
  // before it is kept and passed on to them.
  Start();
  EXPECT_EQ(Max->Calls("revokeGdprConsent").size(), 1u);
  EXPECT_EQ(Nimbus->Calls("setNimbusGdprConsent").size(), 1u);
  // The mediator's "YES" takes precedence over the refusal stored earlier, so only a grant is
  // sent.
  Start([] { Engine::Bridge::SetResponse("com.brisomi.sdk.ads.max.MaxBridge.getGdprConsentStatusMax", "YES"); });
  EXPECT_TRUE(Max->Calls("revokeGdprConsent").empty());  // the mediator has asked the player itself
  EXPECT_EQ(Max->Calls("grantGdprConsent").size(), 1u);
}

TEST_F(AdsApiTest, AFailingListenerDoesNotPreventAds) {
  Start();
  int32_t available = 0;
  const IAdsApi::Callback count = [&] { ++available; };
  // The same callback is registered twice and removed once. The final count of 1 shows that a
  // removal takes away exactly one registration: removing both would give 0, removing none 2.
  Api().SetOnRewardedAvailable(count);
  Api().SetOnRewardedAvailable(count);
  Api().RemoveOnRewardedAvailable(count);
  // The exception must end up in the log and must not keep the ad from being shown, finished and
  // loaded again.
  Api().SetOnRewardedWillShow([](const std::string&, const std::string&) { throw Engine::Error("of the game"); });
  Received();
  Api().ShowRewarded({"totem"});
  App->Frames(2);
  Max->EndShow(AdType::REWARDED);
  App->Frames(2);
  EXPECT_EQ(Received(), "rewarded shown;rewarded finished;rewarded available;");
  EXPECT_EQ(available, 1);
  EXPECT_NE(LogText().find("of the game"), std::string::npos);
  // This also removes the listeners through which the fixture gathers its texts, so the ad shown
  // next leaves Received empty.
  AdsPackage::AdsExperimentalApi->ClearListeners();
  Api().ShowRewarded({"totem"});
  // The second request comes before a frame has passed since the first, and without listeners
  // neither may cause trouble.
  Api().ShowRewarded({"totem"});
  App->Frames(2);
  Max->EndShow(AdType::REWARDED, "coins", 25);
  EXPECT_EQ(Received(), "");
}

TEST_F(AdsApiTest, SkippedAdsAreReportedWithTheirReason) {
  Start();
  // Drops the events of the start, so that only the two skipped opportunities remain to be
  // compared.
  Events.Take();
  Api().SkipLoadRewardedOpportunity("level 3");
  Api().SkipShowRewardedOpportunity({"totem"}, AdSkipGameReason::GAME_LOGIC_SKIP, "level 4");
  std::string reported;
  for (auto& [name, parameters] : Events.Take()) reported += name + " " + parameters["reason_detail"].ToText() + "\n";
  EXPECT_EQ(reported, "ad_load_opp_skipped level 3\nad_display_opp_skipped level 4\n");
}

TEST_F(AdsApiTest, ThePromisedRewardIsGiven) {
  // These options apply to rewarded ads at "totem" only, which is why "gacha" has none below.
  Settings.Set("AdsSupplyConfig", "properties",
               R"({"rewardOptions": [{"probability": 0.5, "currency": "coins", "quantity": 5, "signature": "s"},
                                     {"probability": 0.3, "currency": "gems", "quantity": 1, "signature": "t"}]})",
               {"type_rewarded", "placement_totem"});
  Start();
  EXPECT_EQ(Api().GetRewardOptions({"totem"}).size(), 2u);
  EXPECT_EQ(Api().GetRewardOptions({"gacha"}).size(), 0u);
  // The probabilities divide the range from 0 to 1: below 0.5 gives coins, from 0.5 to below 0.8
  // gems, and the rest nothing. The value 0.5 checks that a boundary belongs to the next option.
  for (const auto& [luck, given] : {std::pair(0.0, "given 5 coins;"), {0.5, "given 1 gems;"}, {0.9, "given 0 ;"}}) {
    Engine::Random::Script({luck});
    Api().ShowRewarded({"totem"});
    // The scripted number must be used up by ShowRewarded itself: the reward is drawn before the
    // ad is shown, not when it ends.
    EXPECT_EQ(Engine::Random::Scripted(), 0u);
    App->Frames(2);
    Received();
    // The network reports 25 x in each round, yet the player gets the reward drawn beforehand.
    Max->EndShow(AdType::REWARDED, "x", 25);
    App->Frames(2);
    EXPECT_EQ(Received(), std::string("reported 25 x;") + given + "rewarded finished;rewarded available;");
  }
  // The first show had the luck 0.0, so the data passed to the network must carry the coins,
  // including their signature.
  const std::string custom = Max->Calls("showRewarded").front().Arguments[2].ToText();
  EXPECT_EQ(custom, R"({"reward":{"currency":"coins","quantity":5,"signature":"s"}})");
}

}  // namespace
}  // namespace Kestrix::Ads
