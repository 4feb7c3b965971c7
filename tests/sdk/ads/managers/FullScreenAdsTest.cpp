// Tests interstitials, rewarded ads and the offer wall, from the game's call to the network and back.
#include "sdk/ruleengine/RuleEnginePackage.h"
#include "tests/support/GameWithAds.h"

namespace Kestrix::Ads {
namespace {

using enum AdType;
using Fill = AdNetwork::Fill;

// In contrast to the banner tests, the delay before the first loads isn't switched off here, so
// after a normal start an ad of each full-screen type is already available.
struct FullScreenAdsTest : GameWithAds {
  void StartQuietly(const std::function<void()>& prepare = [] {}) {
    Start(prepare);
    // Discards both records directly, without the two extra frames that Reported() would let pass.
    Received();
    Events.Take();
  }
  void Show() {  // a rewarded ad
    Api().ShowRewarded({"totem"});
    App->Frames(2);
  }
  std::string Reported() {  // the events of rewarded ads that the game has received, then those of the analytics
    App->Frames(2);
    return Received() + " " + Events.TakeNames();
  }
};

TEST_F(FullScreenAdsTest, EachFullScreenAdIsLoadedShownAndReplaced) {
  Start();
  EXPECT_EQ(Received(), "started;interstitial available;rewarded available;offerwall available;");
  // Each entry holds pointers to the API's methods for one type and to the network that serves it,
  // so the same steps run for all three types.
  for (const FullScreen& ads : FullScreenAds()) {
    const std::string name = Engine::ToLower(Engine::EnumName(ads.Type));
    AdNetwork& network = *(this->*ads.Network);
    Events.Take();
    (Api().*ads.Load)();
    // No frame has passed since the call: a load with an ad in stock is answered immediately.
    EXPECT_EQ(Received(), name + " loaded;");  // already loaded
    EXPECT_TRUE((Api().*ads.IsAvailable)({"totem"})) << name;
    (Api().*ads.Show)({"totem"});
    App->Frames(2);
    EXPECT_TRUE((Api().*ads.IsShowing)() && Api().IsFullScreenAdShowing()) << name;
    (Api().*ads.Load)();  // the next one, which is loaded automatically
    network.CallListener("On" +
                         std::string(ads.Type == OFFERWALL      ? "OfferWall"
                                     : ads.Type == INTERSTITIAL ? "Interstitial"
                                                                : "Rewarded") +
                         "Clicked");
    network.EndShow(ads.Type);
    // Checked before the next frame, so the end of a show must take effect at once.
    EXPECT_FALSE(Api().IsAnyAdShowing()) << name;
    App->Frames(2);
    // Both "loaded" and "available" follow the end: the first answers the load that the game
    // called for during the show, the second announces the replacement.
    EXPECT_EQ(Received(), Engine::Format("{0} will show by {1};{0} shown;{0} finished;{0} loaded;{0} available;", name,
                                         ads.Type == OFFERWALL ? "tapjoy" : "applovin"));
    auto events = Events.Take();
    std::string names;
    // Drops the prefix "ad_", so "ad_displayed" becomes "displayed ".
    for (const auto& event : events) names += event.Name.substr(3) + " ";
    // One skipped load comes from the call before the show, the other from the call during it. The
    // offer wall has no competition event.
    EXPECT_EQ(names,
              std::string("load_opp_skipped ") + (ads.Type == OFFERWALL ? "" : "competition ") +
                  "display_requested will_display displayed load_opp_skipped clicked dismissed load_requested loaded ");
    EXPECT_EQ(events.back().Parameters["ad_unit_id"].ToText(), "unit-" + name);
  }
  EXPECT_EQ(Tapjoy->Calls("showOfferWall").size(), 1u);
}

TEST_F(FullScreenAdsTest, FailedLoadsAreRetriedAfterGrowingDelays) {
  StartQuietly([this] { Max->Fills = Fill::NoFill; });
  double last = Engine::Time::Real();
  // Waits until the number of load calls grows, for at most 2000 frames, and compares the time
  // since the previous attempt. It then moves the reference, so delays are measured from attempt
  // to attempt.
  const auto expectTryAfter = [&](double seconds) {
    const size_t before = Max->Calls("loadRewarded").size();
    App->FramesUntil([&] { return Max->Calls("loadRewarded").size() > before; }, 2000);
    EXPECT_NEAR(Engine::Time::Real() - last, seconds, 0.1);
    last = Engine::Time::Real();
  };
  // The delay doubles after each failure. The attempts come about 1, 3, 7 and 15 seconds after the
  // start, and the one that finds an ad at 31.
  for (double seconds : {1, 2, 4, 8}) expectTryAfter(seconds);
  Max->Fills = Fill::Ad;
  expectTryAfter(16);
  App->Frames(2);
  // Interstitials failed and recovered along with the rewarded ads. The offer wall isn't listed
  // because it has its own network, which was working.
  EXPECT_EQ(Received(), "interstitial available;rewarded available;");
  Max->Fills = Fill::NoFill;
  Show();
  Max->EndShow(REWARDED);  // the next one is requested immediately
  last = Engine::Time::Real();
  // The success has reset the delay: the next failure is followed by a wait of 1 second, not 32.
  expectTryAfter(1);
}

TEST_F(FullScreenAdsTest, ALoadHasOneResultForAnySequenceOfResponses) {
  // With Silence the automatic load stays open after the start, so the cases below can supply its
  // result.
  StartQuietly([this] { Max->Fills = Fill::Silence; });
  Api().LoadRewarded();  // a rewarded ad is already being loaded, so no second load starts
  EXPECT_EQ(Reported(), " ad_load_opp_skipped");
  struct Case {
    std::function<void()> Respond;
    const char* Reported;
  };
  const auto loaded = [this] { Max->ReportLoaded(REWARDED); };
  const auto failed = [this] { Max->ReportLoadFailed(REWARDED, "TIMEOUT"); };
  // The first response ends the load. An ad that arrives after a failure can still be used, so the
  // game hears "available" although the analytics keep the failure. A callback on another thread
  // gives the same result as one on the game's, and unreadable details still complete the load.
  for (const auto& [callback, reported] :
       {Case{[&] { loaded(), loaded(), failed(); }, "rewarded loaded;rewarded available; ad_loaded"},
        {[&] { failed(), failed(), loaded(); }, "rewarded available; ad_load_failed"},
        {[&] { std::thread(loaded).join(); }, "rewarded loaded;rewarded available; ad_loaded"},
        {[&] { Max->CallListener("OnRewardedLoaded", {"{ no JSON"}); }, "rewarded loaded; ad_loaded"}}) {
    callback();
    EXPECT_EQ(Reported(), reported);
    // Uses up the ad so that a new load begins, and lets the game ask for it too. Without that
    // request the next case wouldn't report "rewarded loaded".
    Show();
    Max->EndShow(REWARDED);
    Api().LoadRewarded();
    Reported();
  }
}

TEST_F(FullScreenAdsTest, AMissingOrBrokenLibraryIsReportedAsAFailure) {
  StartQuietly([this] { Max->Fills = Fill::Refused; });
  // Just past the first retry, which follows after 1 second.
  Wait(1.1);
  auto events = Events.Take();
  ASSERT_FALSE(events.empty());
  EXPECT_EQ(events.back().Parameters["reason"].ToText(), "MEDIATOR_NOT_INITIALIZED");
  const std::string bridge = "com.brisomi.sdk.ads.max.MaxBridge.";
  // The return type is spelled out because a lambda that only throws would otherwise return void.
  const Engine::Callback<Engine::Any(const Engine::BridgeCall&)> breaks = [](const Engine::BridgeCall&) -> Engine::Any {
    throw Engine::Error("java.lang.NullPointerException");
  };
  Engine::Bridge::SetResponder(bridge + "loadRewardedMax", breaks);
  // Covers the second retry, 2 seconds after the first, which now runs into the exception.
  Wait(2.1);
  events = Events.Take();
  // The projection turns each failed load into its ad unit and other events into an empty text.
  // The ad unit has to be checked because interstitials are still refused and fail as well.
  auto broken = std::ranges::find(events, "unit-rewarded", [](const auto& event) {
    return event.Name == "ad_load_failed" ? event.Parameters.at("ad_unit_id").ToText() : "";
  });
  ASSERT_NE(broken, events.end());
  EXPECT_EQ(broken->Parameters["reason"].ToText(), "EXCEPTION");
  // The network delivers an ad although the call threw, which gives the next step something to
  // show.
  Max->ReportLoaded(REWARDED);
  Engine::Bridge::SetResponder(bridge + "showRewardedMax", breaks);
  Received();
  Show();
  EXPECT_EQ(Received(), "rewarded will show by applovin;rewarded failed EXCEPTION;rewarded available;");
}

TEST_F(FullScreenAdsTest, AShowHasOneResultHoweverItEnds) {
  StartQuietly();
  const std::string shown = "rewarded will show by applovin;rewarded shown;", next = "rewarded available; ",
                    requested = "ad_competition ad_display_requested ad_will_display ad_displayed ",
                    loaded = "ad_load_requested ad_loaded";
  struct Case {
    const char* Name;
    std::function<void()> End;
    std::string Received, Reported;
  };
  const auto end = [this] { Max->EndShow(REWARDED); };
  const auto fail = [this] { Max->CallListener("OnRewardedShowFailed", {R"({"reason": "NETWORK_ERROR"})"}); };
  // All cases run in the same game, one after another, so each also depends on the previous one
  // having left a new ad behind.
  for (const auto& [name, finish, received, reported] :
       {Case{"without a reward", end, "rewarded finished;", "ad_dismissed "},
        {"with a reward", [&] { Max->EndShow(REWARDED, "coins", 25); }, "reported 25 coins;given 0 ;rewarded finished;",
         "ad_rewarded ad_dismissed "},
        {"reported twice, and as a failure", [&] { end(), end(), fail(); }, "rewarded finished;", "ad_dismissed "},
        {"the network is lost", fail, "rewarded failed NETWORK_ERROR;", "ad_display_failed "},
        {"it ends after that, too", [&] { fail(), end(); }, "rewarded failed NETWORK_ERROR;", "ad_display_failed "},
        {"its end is never reported", [&] { Wait(10.1); }, "rewarded finished;", "ad_dismissed "},
        {"its end is reported late", [&] { Wait(10.1), Max->EndShow(REWARDED, "gems", 1); },
         "rewarded finished;rewarded available;reported 1 gems;given 0 ;rewarded available;", "ad_dismissed "}}) {
    Show();
    finish();
    const std::string all = Reported();
    // Compares just the beginning, because the messages about the next ad may follow.
    EXPECT_TRUE(all.starts_with(shown + received)) << name << ": " << all;
    // The texts are joined, so the end must come directly after ad_displayed, with nothing in
    // between.
    EXPECT_NE(all.find(requested + reported), std::string::npos) << name << ": " << all;
    EXPECT_TRUE(Api().IsRewardedAvailable({"totem"})) << name;
  }
}

TEST_F(FullScreenAdsTest, APaidAdCountsAsShown) {
  StartQuietly();
  Api().ShowRewarded({"totem"});
  // The network reports revenue before a single frame has passed. The show must still be reported
  // as shown, once, and before its end.
  Max->CallListener("OnRewardedImpression", {R"({"revenue": 0.01})"});
  Max->EndShow(REWARDED);
  EXPECT_EQ(Reported(),
            "rewarded will show by applovin;rewarded shown;rewarded finished;rewarded available; ad_competition "
            "ad_display_requested ad_will_display ad_displayed ad_dismissed ad_load_requested ad_loaded");
}

TEST_F(FullScreenAdsTest, TheMoreValuableAdIsShown) {
  AllowBids();
  StartQuietly([this] { Nimbus->Revenue = 0.0101; });  // the mediator's is worth 0.01
  struct Case {
    const char* Winner;
    double NextBid;
  };
  // NextBid is the value of the ad that the bidder loads next. The first bid, 0.0101, beats 0.01;
  // the second, 0.01, wins the tie; the third, 0.0099, loses three times. Although the bidder
  // would already offer 1 by then, the old bid stays until it is dropped, and the last round is
  // won by the new one.
  for (const auto& [winner, nextBid] : {Case{"nimbus", 0.01},
                                        {"nimbus", 0.0099},
                                        {"max", 1},
                                        {"max", 1},
                                        {"max", 1},  // the bid has lost three times in a row and is dropped
                                        {"nimbus", 1}}) {
    Events.Take();
    Show();
    auto events = Events.Take();
    ASSERT_EQ(events.front().Name, "ad_competition");
    EXPECT_EQ(events.front().Parameters["mediator_won"].ToText(), winner) << nextBid;
    EXPECT_EQ(events.front().Parameters["impression_revenue_max"].ToNumber(), 0.01);
    // Has to be set before the show ends, because the end triggers the load of the replacement.
    Nimbus->Revenue = nextBid;
    Received();
    (winner == std::string("max") ? *Max : *Nimbus).EndShow(REWARDED, winner, 1);
    App->Frames(3);
    EXPECT_TRUE(Received().starts_with(std::string("reported 1 ") + winner));
  }
  // The bid that was dropped without being shown.
  EXPECT_EQ(Nimbus->Calls("dismissRewarded").size(), 1u);
}

TEST_F(FullScreenAdsTest, TheBidderSuppliesAnAdIfTheMediatorHasNone) {
  AllowBids();
  StartQuietly([this] { Max->Fills = Fill::NoFill; });
  Show();
  EXPECT_EQ(Events.Take().at(0).Parameters["mediator_won"].ToText(), "nimbus");
  // "applovin" is the network named in the bidder's ad, not the winner of the competition; that is
  // the "nimbus" checked above.
  EXPECT_EQ(Received(), "rewarded will show by applovin;rewarded shown;");
}

TEST_F(FullScreenAdsTest, TheBidderCanSupplyAdsAlone) {
  AllowBids();
  Settings.Type("rewarded", R"([{"providerType": "NIMBUS", "enabled": true}])");
  Start();
  EXPECT_TRUE(Events.TakeNames().starts_with("ad_init_completed ad_load_requested ad_load_opp_skipped "));
  Received();
  // The second round proves that the replacement comes from the bidder too.
  for (int32_t i = 0; i < 2; ++i) {
    Show();
    Nimbus->EndShow(REWARDED);
    EXPECT_TRUE(
        Reported().ends_with("rewarded shown;rewarded finished;rewarded available; ad_competition "
                             "ad_display_requested ad_will_display ad_displayed ad_dismissed ad_load_requested "
                             "ad_loaded"));
  }
  EXPECT_EQ(Max->Calls("loadRewarded").size(), 0u);
}

TEST_F(FullScreenAdsTest, ANetworkCannotEndTheAdOfAnother) {
  AllowBids();
  // Far above the mediator's 0.01, so the visible ad is the bidder's.
  StartQuietly([this] { Nimbus->Revenue = 1; });
  Show();
  Max->EndShow(REWARDED);
  Max->CallListener("OnRewardedShowFailed", {"{}"});
  EXPECT_TRUE(Api().IsRewardedShowing());
  // Nimbus is given far longer than the 10 seconds after which a show of Max is ended: the ad must
  // survive 64 seconds, but not 65.5.
  Wait(64);
  EXPECT_TRUE(Api().IsRewardedShowing());
  Wait(1.5);  // the network never reported the end of its ad
  EXPECT_EQ(Received(), "rewarded will show by applovin;rewarded shown;rewarded finished;rewarded available;");
  // When the time is up, the ad is also removed from the network, and one more load follows the
  // one from the start.
  EXPECT_EQ(Nimbus->Calls("dismissRewarded").size(), 1u);
  EXPECT_EQ(Nimbus->Calls("loadRewarded").size(), 2u);
}

TEST_F(FullScreenAdsTest, AnActivatedShieldBlocksALoadedAd) {
  // Answers any name in the namespace with the same flag, so the test can switch the shield while
  // the game runs.
  struct Player : RuleEngine::GenericNamespaceProcessor {
    RuleEngine::RuleValue Get(const std::string&) override { return HasPaid; }
    bool HasPaid = false;
  } player;
  Settings.Set("PlayerShieldConfig-android", "all", R"({"predicate": "Player:paid"})", {"rule_dynamic"});
  StartQuietly();
  RuleEngine::RuleEnginePackage::PredicateNamespaceApi->AddNamespaceProcessor("Player", player);
  // Blocks first and then allows, which also proves that the blocked attempt hasn't used up the
  // loaded ad.
  for (bool hasPaid : {true, false}) {
    player.HasPaid = hasPaid;
    EXPECT_EQ(Api().IsRewardedAvailable({"totem"}), !hasPaid);
    Show();
    EXPECT_EQ(Received(), hasPaid ? "rewarded failed AD_DISABLED;" : "rewarded will show by applovin;rewarded shown;");
  }
}

TEST_F(FullScreenAdsTest, LoadsBlockedByAShieldAreReportedOnce) {
  Settings.Set("PlayerShieldConfig-android", "all", R"({"predicate": "1 == 1"})", {"rule_dynamic"});
  Start();
  // One skipped load for each of the three full-screen types.
  EXPECT_EQ(Events.TakeNames(), "ad_init_completed ad_load_opp_skipped ad_load_opp_skipped ad_load_opp_skipped");
  // Long enough for the retries after 1, 2, 4 and 8 seconds. A blocked load must cause neither
  // another event nor a call to the network.
  Wait(20);
  EXPECT_EQ(Events.TakeNames(), "");
  EXPECT_EQ(Max->Calls("load").size(), 0u);
  Api().ShowRewarded({"totem"});
  EXPECT_EQ(Received(), "started;rewarded failed AD_DISABLED;");
}

}  // namespace
}  // namespace Kestrix::Ads
