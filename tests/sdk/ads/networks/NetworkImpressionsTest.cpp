/*
 * Checks how the impression reports of MAX and NIMBUS, which arrive as JSON text, are read into
 * one common structure. Names of networks and precisions are brought into a known form, the type
 * of the network is derived from them, and revenue is brought to the value of a single impression.
 * Text that can't be read leads to default values instead of an error.
 */
#include "sdk/ads/networks/NetworkImpressions.h"

#include <gtest/gtest.h>

namespace Kestrix::Ads {
namespace {

TEST(NetworkImpressionsTest, MaxImpressionsHaveAPrecisionAndANetworkType) {
  struct Row {
    const char *Name, *Precision, *Network, *KnownPrecision, *Type;
  };
  // Names lose additions such as "_EXCHANGE" or "_bidder", and precisions lose "kestrix_" or
  // "(USD)". The precision alone doesn't decide the type: "estimated" is TRADITIONAL for applovin
  // but ADVANCED_BIDDING for facebook. An unfamiliar precision such as "a guess" is kept as text
  // while the type becomes UNKNOWN.
  for (const Row& row :
       {Row{"AppLovin", "exact", "applovin", "exact", "ADVANCED_BIDDING"},
        Row{"APPLOVIN_EXCHANGE", "estimated", "applovin", "estimated", "TRADITIONAL"},
        Row{"Google AdMob", "publisher_defined (USD)", "admob", "publisher_defined", "TRADITIONAL"},
        Row{"Facebook", "estimated", "facebook", "estimated", "ADVANCED_BIDDING"},
        Row{"Meta_bidder", "kestrix_estimated", "meta", "estimated", "ADVANCED_BIDDING"},
        Row{"Pangle", "undisclosed", "Pangle", "undisclosed", "ADVANCED_BIDDING"},
        Row{"_mediated", "EXACT", "UNKNOWN", "EXACT", "ADVANCED_BIDDING"},
        Row{"", "undefined", "unknown", "undefined", "ADVANCED_BIDDING"},
        Row{"Vungle", "", "vungle", "unknown", "UNKNOWN"}, Row{"Vungle", "a guess", "vungle", "a guess", "UNKNOWN"}}) {
    auto impression = NetworkImpressions::ReadMax(R"({"ad_unit_id": "u", "network_placement_id": 12, "creative_id": "c",
      "impression_revenue": "0.0123", "network_name": ")" +
                                                  std::string(row.Name) + R"(", "impression_precision": ")" +
                                                  row.Precision + R"("})");
    std::string what = std::string(row.Name) + " " + row.Precision;
    EXPECT_EQ(impression.Network, row.Network) << what;
    EXPECT_EQ(impression.Precision, row.KnownPrecision) << what;
    EXPECT_EQ(Engine::EnumName(impression.NetworkType), row.Type) << what;
    // The placement id is the number 12 in the JSON and has to be read as the text "12".
    EXPECT_EQ(impression.AdUnitId + impression.NetworkLineItemId + impression.CreativeId, "u12c");
    EXPECT_EQ(impression.Revenue, 0.0123);
    EXPECT_FALSE(impression.AuctionId);
  }
}

TEST(NetworkImpressionsTest, NimbusBidsAreConvertedFromPricesPerThousand) {
  auto impression =
      NetworkImpressions::ReadNimbus(R"({"network": "APS", "bid_raw": 2.5, "auction_id": "a1", "creative_id": "c9"})");
  EXPECT_EQ(impression.Network, "amazon");
  // The bid is a price for a thousand impressions, so 2.5 becomes 2.5 / 1000 = 0.0025.
  EXPECT_EQ(impression.Revenue, 0.0025);
  EXPECT_EQ(impression.AuctionId, "a1");
  EXPECT_EQ(impression.CreativeId, "c9");
  EXPECT_EQ(NetworkImpressions::ReadNimbus(R"({"network": "Meta"})").Network, "meta");
}

TEST(NetworkImpressionsTest, UnreadableImpressionsHaveDefaultValues) {
  // Covers empty text, broken JSON, valid JSON that isn't an object, and objects whose values are
  // null or have the wrong type.
  for (const char* json : {"", "{}", "[1, 2]", "no JSON", "\"text\"", "7", R"({"network_name": null, "bid_raw": "x"})",
                           R"({"network_name": {"a": [1]}, "impression_revenue": [2], "auction_id": {}})"}) {
    EXPECT_EQ(NetworkImpressions::ReadMax(json).Revenue, 0) << json;
    EXPECT_EQ(NetworkImpressions::ReadNimbus(json).Revenue, 0) << json;
    EXPECT_TRUE(NetworkImpressions::ReadNimbus(json).AuctionId) << json;  // still known as a bid
  }
}

}  // namespace
}  // namespace Kestrix::Ads
