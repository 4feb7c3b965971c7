/*
 * Checks how the funnels turn the steps of an ad into analytics events. A LoadFunnel is requested
 * and then loaded or failed, an AdCompetition compares two loads, and a ShowFunnel takes a load
 * and goes from requested over ready and showing to dismissed. SetIsLoaded, SetIsFailed and
 * SetIsDismissed return whether the step counted, which is false for a step that comes too early
 * or too late. The recorder Events collects what was sent, and Take empties it, so a test can
 * discard the events of its preparation.
 */
#include "engine/core/Random.h"
#include "sdk/ads/events/AdCompetition.h"
#include "sdk/ads/funnels/LoadFunnel.h"
#include "sdk/ads/funnels/ShowFunnel.h"
#include "tests/support/StartedAds.h"

namespace Kestrix::Ads {
namespace {

using enum AdType;

struct FunnelsTest : StartedAds {
  // Returns these parameters as "ad_type=rewarded;…".
  static std::string Text(const Analytics::Parameters& parameters, std::initializer_list<const char*> keys) {
    std::string text;
    // Uses at, so a missing parameter throws instead of passing as empty text.
    for (const char* key : keys) text += std::string(key) + "=" + parameters.at(std::string(key)).ToText() + ";";
    return text;
  }
  // Returns a load that is already complete. It has sent its own events by then, which the caller
  // has to discard.
  static std::shared_ptr<LoadFunnel> Load(AdMediator mediator, const ImpressionData& impression,
                                          std::optional<double> floorPrice = {}) {
    auto funnel = std::make_shared<LoadFunnel>(REWARDED, mediator);
    funnel->SetIsLoading("unit", floorPrice);
    funnel->SetIsLoaded(impression);
    return funnel;
  }
  // Its revenue of 0.002 is below the 0.004 of the rival bid, so this ad loses the competition.
  const ImpressionData Main{.NetworkLineItemId = "line",
                            .CreativeId = "creative",
                            .Revenue = 0.002,
                            .Precision = "exact",
                            .Network = "applovin",
                            .NetworkType = AdNetworkType::TRADITIONAL};
};

TEST_F(FunnelsTest, ALoadReportsItsResultAndDuration) {
  Settings.Set("AdsSupplyConfig", "ads_enabled", "true", {"type_rewarded"});
  Start();
  LoadFunnel funnel(REWARDED, AdMediator::NIMBUS);
  // Nothing is sent either: two events are expected in the end.
  EXPECT_FALSE(funnel.SetIsLoaded(Main));  // no load has been requested
  // Data known before the load is kept where the loaded ad leaves a field empty. The events below
  // take the line item and the network type from here, and the network from the loaded ad.
  funnel.Impression = {.NetworkLineItemId = "line", .NetworkType = AdNetworkType::BACKFILL};
  funnel.SetIsLoading("unit", 2.5);
  App->Frames(50);
  EXPECT_TRUE(funnel.SetIsLoaded({.Revenue = 0.003, .Network = "Amazon", .AuctionId = "auction"}));
  auto events = Events.Take();
  ASSERT_EQ(events.size(), 2u);
  EXPECT_EQ(events[0].Name, "ad_load_requested");
  EXPECT_EQ(Text(events[0].Parameters, {"ad_type", "load_placement", "ad_mediator", "ad_enabled_config_id",
                                        "ad_enabled_config_description", "ad_enabled_config_version"}),
            "ad_type=rewarded;load_placement=load;ad_mediator=nimbus;ad_enabled_config_id=1;"
            "ad_enabled_config_description=by \"a test\";ad_enabled_config_version=1;");
  EXPECT_EQ(events[1].Name, "ad_loaded");
  EXPECT_EQ(
      Text(events[1].Parameters, {"load_funnel_id", "ad_network", "ad_network_type", "ad_unit_id",
                                  "network_placement_id", "floor_price_nimbus", "auction_id", "ad_network_extras"}),
      "load_funnel_id=" + funnel.FunnelId +
          ";ad_network=amazon;ad_network_type=backfill;ad_unit_id=unit;network_placement_id=line;"
          "floor_price_nimbus=2.5;auction_id=auction;ad_network_extras={\"unified_id_status\":false};");
  // The 50 frames take 20 milliseconds each, and the tolerance is one frame.
  EXPECT_NEAR(events[1].Parameters["duration"].ToNumber(), 1000, 20);
}

TEST_F(FunnelsTest, AShowReportsItsAdAndTheLosingBid) {
  Start();
  AdCompetition competition(REWARDED, "unit");
  competition.LoadFunnelMax = Load(AdMediator::MAX, Main);
  competition.LoadFunnelNimbus = Load(AdMediator::NIMBUS, {.Revenue = 0.004, .Network = "bidder"}, 3);
  // Discards the events of both loads, so that the event of the competition is the first one.
  Events.Take();
  competition.SetCompetitionFinished(AdMediator::NIMBUS, RtbEngineStatus::RTB_ENABLED);
  auto reported = Events.Take().at(0).Parameters;
  // The bidder has won, but the network and its placement id are those of the losing ad from MAX.
  // The floor price is the one given to the NIMBUS load.
  EXPECT_EQ(Text(reported, {"mediator_won", "engine_status", "engine_version", "ad_network", "impression_revenue_max",
                            "impression_revenue_nimbus", "floor_price_nimbus", "network_placement_id"}),
            "mediator_won=nimbus;engine_status=rtb_enabled;engine_version=2.0.0;ad_network=applovin;"
            "impression_revenue_max=0.002;impression_revenue_nimbus=0.004;floor_price_nimbus=3;"
            "network_placement_id=line;");

  ShowFunnel show(REWARDED, AdMediator::NIMBUS, {"totem", {{{"level", "7"}}}});
  show.SetIsRequested("unit");
  show.SetIsReady(competition.LoadFunnelNimbus, std::make_shared<AdCompetition>(competition));
  // A revenue of 0 means that the network does not know it: the event still has the 0.004 of the
  // load. The precision, which the load lacks, is taken from here.
  show.SetIsShowing(ImpressionData{.Revenue = 0, .Precision = "exact"}, "tag");
  show.SetIsRewarded(Reward{"coins", 25, ""});
  show.Tapped();
  show.SetIsDismissed();
  auto events = Events.Take();
  std::string names;
  for (const auto& event : events) {
    names += event.Name + " ";
    EXPECT_EQ(
        Text(event.Parameters, {"display_placement", "display_placement_extras", "display_funnel_id"}),
        "display_placement=totem;display_placement_extras={\"level\":\"7\"};display_funnel_id=" + show.FunnelId + ";");
  }
  // The six calls above send one event each, in the same order, and SetIsReady is the one behind
  // ad_will_display.
  EXPECT_EQ(names, "ad_display_requested ad_will_display ad_displayed ad_rewarded ad_clicked ad_dismissed ");
  // The competitor is the side that did not win, here MAX with 0.002.
  EXPECT_EQ(Text(events[2].Parameters,
                 {"load_funnel_id", "impression_revenue", "impression_precision", "tapjoy_tag", "competition_id",
                  "ad_mediator_competitor", "impression_revenue_competitor", "ad_network_extras"}),
            "load_funnel_id=" + competition.LoadFunnelNimbus->FunnelId +
                ";impression_revenue=0.004;impression_precision=exact;tapjoy_tag=tag;competition_id=" +
                competition.CompetitionId +
                ";ad_mediator_competitor=max;impression_revenue_competitor=0.002;"
                "ad_network_extras={\"from_callback\":\"onAdShown\"};");
  EXPECT_EQ(Text(events[3].Parameters, {"reward_item", "reward_quantity"}), "reward_item=coins;reward_quantity=25;");
  // A dismissal without an argument has the reason NONE. The creative id is sent even though it is
  // empty.
  EXPECT_EQ(Text(events[5].Parameters, {"reason", "creative_id"}), "reason=NONE;creative_id=;");
}

TEST_F(FunnelsTest, AnAdAfterAFailureIsUsableButNotReported) {
  Start();
  LoadFunnel load(REWARDED, AdMediator::MAX);
  load.SetIsLoading("unit");
  EXPECT_TRUE(load.SetIsFailed(AdFailureReason::TIMEOUT, "late"));
  // The load already has its one result, so no ad_loaded is sent. The status and the impression
  // still change, which lets the late ad be shown.
  EXPECT_FALSE(load.SetIsLoaded(Main));
  EXPECT_EQ(load.Status(), LoadFunnel::LoadStatus::LOADED);
  EXPECT_EQ(load.Impression.Revenue, 0.002);
  load.SetIsFinished();
  // After SetIsFinished the funnel is closed, and even the impression stays as it was.
  EXPECT_FALSE(load.SetIsLoaded({}));
  EXPECT_EQ(load.Impression.Revenue, 0.002);
  EXPECT_EQ(Events.TakeNames(), "ad_load_requested ad_load_failed");
}

TEST_F(FunnelsTest, AnAdWithoutAReportedEndIsDismissedAfterAWhile) {
  // A negative delay turns the artificial dismissal off for this mediator; the others keep their
  // defaults of 10 and 65 seconds.
  Settings.Set("AdsConfig-android", "fullscreen_artificial_dismiss_delay_seconds", "-1", {"med_TAPJOY"});
  Start();
  struct Case {
    AdMediator Mediator;
    double Seconds;  // 0: never
  };
  for (auto [mediator, seconds] : {Case{AdMediator::MAX, 10}, {AdMediator::NIMBUS, 65}, {AdMediator::TAPJOY, 0}}) {
    ShowFunnel show(REWARDED, mediator);
    show.SetIsRequested("unit");
    std::string dismissed;
    const double start = Engine::Time::Real();
    // The process just reports that the wait is over, and the callback has to dismiss the show
    // itself. SetIsDismissed returns true here because nothing has ended the show before.
    show.StartDismissDelayedProcess(Engine::Bind(&show, [&](AdDismissedReason reason, const std::string& id) {
      dismissed = id;
      EXPECT_TRUE(show.SetIsDismissed(reason));
    }));
    // At 20 milliseconds a frame, 4,200 frames are 84 seconds, enough for the longest delay of 65.
    // The case without a dismissal runs through all of them.
    for (int32_t frame = 0; frame < 70 * 60 && dismissed.empty(); ++frame) App->Frame();
    EXPECT_EQ(dismissed, seconds > 0 ? show.FunnelId : "");
    if (seconds > 0) EXPECT_NEAR(Engine::Time::Real() - start, seconds, 0.1);
  }
  ShowFunnel ended(REWARDED, AdMediator::MAX);
  ended.SetIsRequested("unit");
  ended.StartDismissDelayedProcess(
      Engine::Bind(&ended, [](AdDismissedReason, const std::string&) { ADD_FAILURE() << "It has ended before."; }));
  ended.SetIsDismissed();
  // These are 24 seconds, well past the 10 of MAX, so a callback that was still pending would have
  // run.
  App->Frames(20 * 60);
}

TEST_F(FunnelsTest, AnyFailureReportOfANetworkIsParsed) {
  struct Case {
    const char* Json;
    AdFailureReason Reason;
    const char* Detail;
  };
  // Reason names are read without regard to case. If the name is unknown or the text is not JSON,
  // the whole text becomes the detail, so that nothing the network said is lost. A null reason or
  // an empty text leaves the detail empty.
  for (auto [json, reason, detail] : {Case{R"({"reason": "no_fill"})", AdFailureReason::NO_FILL, ""},
                                      {R"({"reason_detail": "d"})", AdFailureReason::UNSPECIFIED, "d"},
                                      {R"({"reason": null})", AdFailureReason::UNSPECIFIED, ""},
                                      {R"({"reason": "MOON"})", AdFailureReason::UNSPECIFIED, R"({"reason": "MOON"})"},
                                      {"no ad", AdFailureReason::UNSPECIFIED, "no ad"},
                                      {"", AdFailureReason::UNSPECIFIED, ""}}) {
    FailureInfo failure = FailureInfo::Parse(json);
    EXPECT_EQ(failure.Reason, reason) << json;
    EXPECT_EQ(failure.ReasonDetail, detail) << json;
  }
}

}  // namespace
}  // namespace Kestrix::Ads
