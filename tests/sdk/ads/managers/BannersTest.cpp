/*
 * Drives banners through the game's API against simulated networks and compares what the game and
 * the analytics are told. A test first prepares settings, bids and the networks' responses, then
 * starts the game, makes calls and lets frames pass so that callbacks can arrive. Max plays the
 * mediator and Nimbus the bidder; their Fills decides how they answer a load, and with Silence the
 * test has to report the result itself. Reading the received texts or the analytics events also
 * empties them, so a comparison covers just what happened since the previous one.
 */
#include "tests/support/GameWithAds.h"

namespace Kestrix::Ads {
namespace {

using Fill = AdNetwork::Fill;

struct BannersTest : GameWithAds {
  // The callback runs within Start, when the simulated networks already exist, so a test can set
  // their responses there. The last step discards what the start itself has reported.
  void StartQuietly(const std::function<void()>& prepare = [] {}) {
    Settings.Set("AdsConfig-android", "init_delay_seconds", "-1");  // no other ads
    Start(prepare);
    Reported();
  }
  std::string Reported() {  // the events that the game has received, then those of the analytics
    App->Frames(2);
    // The space is added even if both parts are empty: " " means that nothing happened, and a
    // leading space that only the analytics were told.
    return Received() + " " + Events.TakeNames();
  }
};

const std::string _shown = "banner loaded by applovin;banner will show;banner shown;",
                  _shownEvents = "ad_load_requested ad_display_requested ad_loaded ad_will_display ad_displayed";

TEST_F(BannersTest, ABannerIsRefreshedUntilItIsHidden) {
  StartQuietly();
  Api().LoadAndShowBanner({"hub"}, 10, 20);
  EXPECT_EQ(Reported(), _shown + " " + _shownEvents);
  EXPECT_TRUE(Api().IsBannerShowing() && Api().IsAnyAdShowing() && !Api().IsFullScreenAdShowing());
  // The banner is already showing, so this call opens no new load or show: the analytics note two
  // skipped opportunities and the game hears nothing.
  Api().LoadAndShowBanner({"hub"}, 0, 0);
  Max->CallListener("OnAdViewClicked");
  EXPECT_EQ(Reported(), " ad_load_opp_skipped ad_display_opp_skipped ad_clicked");

  // A load that nobody requested is a refresh by the network. It causes six events where a first
  // banner causes five, because the old banner's end, with the reason REFRESH, comes first.
  Max->ReportLoaded(AdType::BANNER);
  App->Frames(2);
  auto events = Events.Take();
  ASSERT_EQ(events.size(), 6u);
  EXPECT_EQ(events[0].Parameters["reason"].ToText(), "REFRESH");
  EXPECT_EQ(events[1].Parameters["from_refresh"].ToText(), "True");
  EXPECT_EQ(Received(), _shown);

  Max->ReportLoadFailed(AdType::BANNER);  // the network has no next banner, so the last one goes
  EXPECT_EQ(Reported(),
            "banner not loaded NO_FILL; ad_dismissed ad_load_requested ad_display_requested ad_load_failed "
            "ad_display_failed");
  EXPECT_EQ(Max->Calls("hideBanner").size(), 1u);
  Api().LoadAndShowBanner({"hub"}, 10, 20);
  Reported();
  Api().HideBanner();
  EXPECT_EQ(Max->Calls("hideBanner").size(), 2u);
  // There is nothing left to hide, so the end must still be reported just once.
  Api().HideBanner();
  EXPECT_EQ(Reported(), "banner finished NONE; ad_dismissed");
  EXPECT_FALSE(Api().IsBannerShowing() || Api().IsBannerProcessRunning());
}

TEST_F(BannersTest, ALoadedBannerIsShownOnRequest) {
  StartQuietly();
  // ShowBanner doesn't load anything itself, so without a loaded banner it fails at once.
  Api().ShowBanner({"hub"}, 0, 0);
  EXPECT_EQ(Reported(), "banner failed NO_AD_READY; ad_display_opp_skipped");
  Api().LoadBanner();
  // The second call joins the load that is still running: two calls, but one request and one
  // result.
  Api().LoadBanner();
  EXPECT_EQ(Reported(), "banner loaded by applovin; ad_load_requested ad_load_opp_skipped ad_loaded");
  EXPECT_TRUE(Api().IsBannerAvailable({"hub"}));
  // With a banner in stock the game is told "loaded" again, without a new request to the network.
  Api().LoadBanner();
  EXPECT_EQ(Reported(), "banner loaded by applovin; ad_load_opp_skipped");
  Api().LoadAndShowBanner({"hub"}, 0, 0);
  EXPECT_EQ(Reported(), "banner will show;banner shown; ad_display_requested ad_will_display ad_displayed");
  Api().LoadBanner();
  EXPECT_EQ(Reported(), "banner not loaded ALREADY_SHOWING; ad_load_opp_skipped");
  EXPECT_EQ(Max->Calls("setBannerPlacement").size(), 2u);
}

TEST_F(BannersTest, ABannerHiddenWhileItLoadsStaysHiddenAndBlocksNoAds) {
  StartQuietly([this] { Max->Fills = Fill::Silence; });
  Api().LoadAndShowBanner({"hub"}, 0, 0);
  // Hiding ends the open show and the open load, so the network's late answer below finds nothing
  // to complete and must not bring the banner up.
  Api().HideBanner();
  EXPECT_EQ(Reported(), " ad_load_requested ad_display_requested ad_display_failed ad_load_failed");
  Max->ReportLoaded(AdType::BANNER);
  EXPECT_EQ(Reported(), " ");
  EXPECT_FALSE(Api().IsBannerShowing());
  Max->Fills = Fill::Ad;
  Api().HideBanner();
  Api().LoadAndShowBanner({"hub"}, 0, 0);
  EXPECT_EQ(Reported(), _shown + " " + _shownEvents);
  // A full-screen ad replaces the banner, even if it isn't shown.
  Api().ShowRewarded({"totem"});
  // The quiet start has loaded no rewarded ad. The banner's end comes first, so it is removed
  // before the rewarded ad turns out to be missing.
  EXPECT_EQ(Reported(),
            "banner finished OTHER_AD_TYPE_WILL_BE_DISPLAYED;rewarded failed NO_AD_READY; "
            "ad_dismissed ad_display_opp_skipped");
}

TEST_F(BannersTest, TheBidderSuppliesABannerIfTheMediatorHasNone) {
  AllowBids();
  StartQuietly([this] { Max->Fills = Fill::NoFill; });
  Nimbus->Network = "bidder";
  Api().LoadAndShowBanner({"hub"}, 0, 0);
  App->Frames(1);
  // The mediator's load and show both end as failed before the bidder's begin, which gives two
  // full sets of events. The game sees just the successful one.
  EXPECT_EQ(Reported(),
            "banner loaded by bidder;banner will show;banner shown; ad_load_requested ad_display_requested "
            "ad_load_failed ad_display_failed " +
                _shownEvents);
  // The visible banner is the bidder's, so a failure of the mediator must not remove it, unlike in
  // the first test.
  Max->ReportLoadFailed(AdType::BANNER);  // a second failure
  EXPECT_EQ(Reported(), " ");
  EXPECT_TRUE(Api().IsBannerShowing());
  Api().HideBanner();
  Nimbus->Fills = Fill::NoFill;
  Api().LoadAndShowBanner({"hub"}, 0, 0);
  App->Frames(1);
  Reported();
  Api().LoadBanner();  // only loads a banner for later, so the bidder isn't asked
  EXPECT_EQ(Reported(), "banner not loaded NO_FILL; ad_load_requested ad_load_failed");
}

TEST_F(BannersTest, ABannerFromTheBidderAloneHasTheRequestedPosition) {
  AllowBids();
  Settings.Type("banner", R"([{"providerType": "NIMBUS", "enabled": true}])");
  StartQuietly([this] { Nimbus->Fills = Fill::Silence; });
  Api().LoadAndShowBanner({"hub"}, 30, 40);
  // The settings list just the bidder for banners, so the mediator must not be asked at all.
  EXPECT_EQ(Max->Calls("loadBanner").size(), 0u);
  auto layouts = Nimbus->Calls("setBannerLayout");
  ASSERT_EQ(layouts.size(), 1u);
  EXPECT_EQ(layouts[0].Arguments[0].ToInt(), 30);
  EXPECT_EQ(layouts[0].Arguments[1].ToInt(), 40);
  Api().HideBanner();  // before the bidder has responded
  Nimbus->Fills = Fill::Ad;
  Received();
  Api().LoadAndShowBanner({"hub"}, 30, 40);
  App->Frames(2);
  EXPECT_EQ(Received(), _shown);
}

TEST_F(BannersTest, EachVisibleBannerCountsTowardsTheCap) {
  Settings.Set("AdsSupplyConfig", "properties",
               R"({"cappingRules": [{"impressions": 2, "period": 1, "unit": "SESSION"}]})", {"type_banner"});
  AllowBids();
  StartQuietly();
  Api().LoadAndShowBanner({"hub"}, 0, 0);
  App->Frames(2);
  EXPECT_TRUE(Api().IsBannerEligible({"hub"}));
  // The refresh counts as a second impression: 1 of 2 still left the banner eligible, 2 of 2
  // doesn't.
  Max->ReportLoaded(AdType::BANNER);  // the next banner replaces it
  App->Frames(2);
  EXPECT_FALSE(Api().IsBannerEligible({"hub"}));
  Reported();
  Max->ReportLoadFailed(AdType::BANNER);  // the bidder must not be asked for a third one
  // The mediator's failure ends its load and show, and the attempt that follows is skipped because
  // of the cap. That is why the game gets CAPPING_RULE and not NO_FILL.
  EXPECT_EQ(Reported(),
            "banner not loaded CAPPING_RULE; ad_dismissed ad_load_requested ad_display_requested ad_load_failed "
            "ad_display_failed ad_load_opp_skipped ad_display_opp_skipped");
  Api().LoadAndShowBanner({"hub"}, 0, 0);
  EXPECT_EQ(Reported(), "banner not loaded CAPPING_RULE; ad_load_opp_skipped ad_display_opp_skipped");
}

TEST_F(BannersTest, BannersFadeOnlyWhereTheyAreAllowed) {
  Settings.Set("AdsSupplyConfig", "properties", R"({"enabled": false})", {"type_banner", "placement_battle"});
  StartQuietly();
  Api().LoadAndShowBanner({"hub"}, 0, 0);
  Api().FadeOutBanner(0.5f);
  Api().FadeInBanner(0.5f);
  Api().MoveBanner({"battle"}, 0, 0);
  Api().FadeOutBanner(0.5f);
  // The game has passed two positions and faded out twice, but "battle" allows no banners, so one
  // call of each kind reaches the library.
  EXPECT_EQ(Max->Calls("setBannerLayout").size(), 1u);
  EXPECT_EQ(Max->Calls("fadeOutBanner").size(), 1u);
  EXPECT_EQ(Max->Calls("fadeInBanner").size(), 1u);
}

}  // namespace
}  // namespace Kestrix::Ads
