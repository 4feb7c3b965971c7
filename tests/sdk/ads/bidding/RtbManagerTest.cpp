/*
 * Checks how a bidder competes with the mediator's main ad. The fixture's settings and the
 * server's price list reach an RtbManager through Fetch, and FloorPrice then asks it what a bid
 * must at least bring for a given main ad. Start must come before Fetch, which runs frames of the
 * started application. Further tests cover the saving of prices between runs, unusable responses,
 * and the conditions under which bidding is enabled. The waterfall test at the end needs no
 * application.
 */
#include "sdk/ads/bidding/RtbManager.h"

#include "engine/core/DateTime.h"
#include "sdk/ads/funnels/LoadFunnel.h"
#include "sdk/ads/networks/AdsMediatorServices.h"
#include "tests/support/AdNetwork.h"
#include "tests/support/DamagedText.h"
#include "tests/support/StartedAds.h"

namespace Kestrix::Ads {
namespace {

using enum AdType;

struct RtbManagerTest : StartedAds {
  RtbManagerTest() {
    const std::string type = "AdsConfig-android";
    Settings.Provider("MAX", R"({"enabled": true, "apiKey": "k"})")
        .Provider("NIMBUS", R"({"enabled": true, "apiKey": "k", "publisherKey": "p"})")
        .Type("rewarded",
              R"([{"providerType": "MAX", "enabled": true, "adUnits": [{"adUnitId": "b&c", "bundleId": ""}]},
                              {"providerType": "NIMBUS", "enabled": true, "competitionsLimit": 2, "paddings": [
                                  {"paddingType": "BETWEEN", "padding": 20, "minCpm": 1, "maxCpm": 10},
                                  {"paddingType": "BELOW", "padding": 50, "maxCpm": 8},
                                  {"paddingType": "ABOVE", "padding": 1, "minCpm": 50}]}])")
        .Type("interstitial",
              R"([{"providerType": "MAX", "enabled": true, "adUnits": [{"adUnitId": "a", "bundleId": ""}]}])")
        .Set(type, "pexwold_enabled", "true")
        .Set(type, "pexwold_auth_token", "secret-token")
        .Set(type, "pexwold_signature_secret", "secret-key")
        .Set(type, "rtb_extra_padding_percent", "10", {"net_unheard"});
    Server.SetAdUnits(Prices);
  }
  void Fetch(const std::string& country = "DE") {
    // A new manager each time holds no prices of its own, so it has to take them from the saved
    // data or the server.
    Rtb.emplace();
    Rtb->FetchRtbAdUnitsInfo(country);
    App->Frames(1);
    App->FramesUntil([] { return Engine::PendingWork::Count() == 0; });
  }
  // Builds the funnel of a loaded main ad and returns the floor price for it. No value means that
  // no price could be determined, which differs from a floor of 0.
  std::optional<double> FloorPrice(const std::string& lineItem, double revenue, const std::string& precision,
                                   const std::string& network = "applovin") {
    LoadFunnel main(REWARDED, AdMediator::MAX);
    main.SetIsLoading("b&c");
    main.SetIsLoaded({.NetworkLineItemId = lineItem, .Revenue = revenue, .Precision = precision, .Network = network});
    return Rtb->CalculateFloorPrice(main);
  }
  size_t Requests() const { return Server.RequestsFor("/adunits/").size(); }

  std::optional<RtbManager> Rtb;
  // "known" is listed twice, and the first entry counts: the expected 21 is 20 plus 5 %, not based
  // on 99.
  const std::string Prices = R"([{"adUnitId": "a", "lineItems": []}, {"adUnitId": "b&c", "lineItems": [
      {"networkLineItemId": "known", "networkName": "applovin", "estimatedCpm": 20, "paddingPercentage": 5},
      {"networkLineItemId": "known", "networkName": "applovin", "estimatedCpm": 99},
      {"networkLineItemId": "free", "networkName": "applovin", "estimatedCpm": 20, "isBackfill": true},
      {"networkLineItemId": "nothing", "networkName": "applovin"},
      {"networkLineItemId": "ignored", "networkName": "applovin", "estimatedCpm": 20, "shouldIgnore": true}]}])";
};

TEST_F(RtbManagerTest, ABidMustBeatThePriceOfTheMainAd) {
  Start();
  Fetch();
  struct Case {
    const char* LineItem;
    double Revenue;
    const char* Precision;
    std::optional<double> FloorPrice;
    const char* Network = "applovin";
  };
  // Revenue is per impression and prices are per thousand, so 0.005 means 5. Paddings are added up
  // before they are applied: "known" at 5 exact gives 5 * (1 + 0.50 + 0.05) = 7.75, and "new" from
  // "unheard" gives 5 * (1 + 0.50 + 0.10) = 8. An estimated revenue isn't used as a price, so
  // "new" then has no floor.
  for (auto [item, revenue, precision, floor, network] :
       {Case{"known", 0.005, "publisher_defined", 21},  // the higher price, plus 5 % for the line item
        {"known", 0.1, "publisher_defined", 106},       // and 1 % for prices above 50
        {"known", 0.005, "exact", 7.75},                // 50 % below 8, although another range comes first
        {"known", 0, "exact", {}},
        {"known", 0.005, "estimated", 21},
        {"free", 0.005, "exact", 0},
        {"nothing", 0.009, "publisher_defined", 10.8},  // 20 % between 1 and 10
        {"nothing", 0.009, "estimated", {}},
        {"ignored", 0.005, "exact", {}},
        {"new", 0.005, "exact", 7.5},
        {"new", 0.005, "exact", 8, "unheard"},
        {"new", 0.005, "estimated", {}}}) {
    auto price = FloorPrice(item, revenue, precision, network);
    // Stops the test on a mismatch, because the next line reads the price whenever a floor is
    // expected.
    ASSERT_EQ(price.has_value(), floor.has_value()) << item << revenue << precision;
    if (floor) EXPECT_NEAR(*price, *floor, 1e-9) << item << revenue << precision;
  }
  EXPECT_EQ(Rtb->CalculateFloorPrice(LoadFunnel(REWARDED, AdMediator::MAX)), 0);  // there is no main ad

  LoadFunnel bid(REWARDED, AdMediator::NIMBUS);
  // This is 11.5 per thousand impressions. Without a floor price the bid must not be displayed,
  // and a bid equal to its floor wins, even if the floor comes from a calculation such as 10 *
  // 1.15.
  bid.Impression.Revenue = 0.0115;
  EXPECT_FALSE(Rtb->ShouldDisplayRtbAd(bid));
  for (auto [floor, hasWon] : {std::pair(11.5, true), {10 * 1.15, true}, {11.51, false}}) {
    bid.FloorPrice = floor;
    EXPECT_EQ(Rtb->ShouldDisplayRtbAd(bid), hasWon) << floor;
  }
}

TEST_F(RtbManagerTest, PricesAreRequestedOnlyOnceInSeveralHours) {
  Start();
  // The country contains "&" and "=" to show that values are escaped and can't add parameters to
  // the request.
  Fetch("DE&x=1");
  ASSERT_EQ(Requests(), 1u);
  auto request = Server.RequestsFor("/adunits/").front();
  EXPECT_EQ(request.Target, "/adunits/v2/product/test-key/ad-units?adUnitId=a&adUnitId=b%26c&country=DE%26x%3D1");
  EXPECT_NE(request.Headers.find("authorization: Bearer secret-token"), std::string::npos);
  // The expected signature: printf 'a:b&c:test-key' | openssl dgst -sha256 -hmac secret-key
  EXPECT_NE(
      request.Headers.find("x-pexwold-signature: 1d7de19afbf6e5cc94f8b396a089f0c1a40814d7094dd08702102f57ef2b8fd8"),
      std::string::npos)
      << request.Headers;
  const Engine::DateTime start = Engine::Time::Utc();
  // The counts add up over the rounds. At 7.9 hours the saved prices are still used, at 8.1 they
  // are requested again. Going back to 1.0 puts the last download in the future, which must also
  // lead to a request.
  for (auto [hours, requests] : {std::pair(7.9, 1u), {8.1, 2u}, {1.0, 3u}}) {  // finally the clock is set back
    Start();
    Engine::Time::SetUtc(start + Engine::TimeSpan::Seconds(hours * 3600));
    Fetch();
    EXPECT_EQ(Requests(), requests);
    // With an estimated revenue of 0 the main ad offers no price, so 21 can only come from the
    // price list, in the first round from the saved one.
    EXPECT_NEAR(FloorPrice("known", 0, "estimated").value_or(0), 21, 1e-9);
  }
  // Neither the token nor the signature secret may appear in the log; both contain this word.
  EXPECT_EQ(LogText().find("secret"), std::string::npos);
}

TEST_F(RtbManagerTest, AnInvalidResponseLeavesThePricesUnchanged) {
  Start();
  Fetch();
  auto reload = [&] {
    // Without the time of the last download the next fetch has to ask the server, although prices
    // were loaded only a moment ago.
    Get<IBrisomiPlayerPrefs>().DeleteKey("KX.Ads.RTB.LastDownload");
    Rtb->FetchRtbAdUnitsInfo("");
    App->Frames(1);
    App->FramesUntil([] { return Engine::PendingWork::Count() == 0; });
  };
  using Fault = LoopbackServer::Fault;
  for (const LoopbackServer::Page& page : {LoopbackServer::Page{"[{"},
                                           {"{}"},
                                           {R"([{"adUnitId": "a"}, {"adUnitId": "a"}])"},
                                           {Prices, 500},
                                           {Prices, 302, {"Location: https://elsewhere.test/"}},
                                           {Prices, 200, {}, Fault::Closes, 40}}) {
    Server.Serve("/adunits/", page);
    reload();
    EXPECT_NEAR(FloorPrice("known", 0, "estimated").value_or(0), 21, 1e-9) << page.Body;
  }
  // "known" is now an item of another ad unit.
  Server.SetAdUnits(R"([{"adUnitId": "b&c", "lineItems": [{"networkLineItemId": "known"}]}])");
  reload();
  // A valid response replaces the old prices instead of being merged with them. The item no longer
  // has an estimatedCpm, so no floor remains.
  EXPECT_FALSE(FloorPrice("known", 0, "estimated"));

  for (int32_t round = 0; round < 300; ++round) {
    Get<IBrisomiPlayerPrefs>().SetString("KX.Ads.RTB.AdUnits", DamagedText(Prices));
    // A current download time makes the manager read the damaged saved text instead of requesting
    // a new one.
    Get<IBrisomiPlayerPrefs>().SetString("KX.Ads.RTB.LastDownload", Engine::Time::Utc().Text("MM/dd/yyyy HH:mm:ss"));
    EXPECT_NO_THROW(RtbManager().FetchRtbAdUnitsInfo(""));
  }
}

TEST_F(RtbManagerTest, BiddingNeedsAStartedBidder) {
  Start();
  AdNetwork nimbus(ProviderType::NIMBUS);
  DefaultAdsMediatorService().RegisterAdapters(true, {});
  RtbManager rtb;
  // The settings enable the bidder, but that isn't enough until its provider has been initialized.
  EXPECT_FALSE(rtb.IsRtbEnabled(REWARDED));
  Get<AdsAdapterRepository>().ProviderManagers[ProviderType::NIMBUS]->Init();
  App->Frames(3);
  EXPECT_TRUE(rtb.IsRtbEnabled(REWARDED));
  EXPECT_FALSE(rtb.IsRtbEnabled(INTERSTITIAL));
  EXPECT_EQ(rtb.GetCompetitionsLimit(REWARDED), 2);
  // A type without bidder settings has no limit at all, rather than a limit of 0.
  EXPECT_EQ(rtb.GetCompetitionsLimit(BANNER), std::nullopt);
}

TEST(WaterfallTest, TheWaterfallFindsTheNextLineItem) {
  Waterfall waterfall;
  EXPECT_FALSE(waterfall.GetTopLineItem());
  // The second "y" is dropped, leaving three items. "z" has the highest price but takes part in
  // advanced bidding, so the top item is "y" at 2. The search below a price excludes the price
  // itself: below 2 comes "x", and below 1.5 nothing, since "y" at 1 wasn't kept.
  for (const auto& [id, price, bids] :
       {std::tuple("z", 3.0, true), {"y", 2.0, false}, {"x", 1.5, false}, {"y", 1.0, false}}) {
    LineItem item{.networkLineItemId = id, .networkName = "net", .mediatorCpm = price};
    item.isAdvancedBidding = bids;
    waterfall.AddLineItem(item);
  }
  EXPECT_EQ(waterfall.GetLineItems().size(), 3u);
  EXPECT_EQ(waterfall.GetTopLineItem()->networkLineItemId, "y");
  EXPECT_EQ(waterfall.GetLineItemBelow(2)->networkLineItemId, "x");
  EXPECT_FALSE(waterfall.GetLineItemBelow(1.5));
}

}  // namespace
}  // namespace Kestrix::Ads
