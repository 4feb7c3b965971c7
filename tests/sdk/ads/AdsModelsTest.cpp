/*
 * Checks the plain data types of the ads: how a placement's extras become JSON, how impression
 * data of two stages is merged, and how a frequency capping result is converted.
 */
#include "sdk/ads/AdsModels.h"

#include <gtest/gtest.h>

#include "sdk/frequencycapping/FrequencyService.h"

namespace Kestrix::Ads {
namespace {

TEST(AdsModelsTest, ExtrasOfAPlacementAreSerializedAsJson) {
  EXPECT_EQ(Placement("totem").SerializeExtras(), std::nullopt);
  // Extras that are present but empty give an empty object, whereas missing extras give no text at
  // all.
  EXPECT_EQ(Placement("totem", {{}}).SerializeExtras(), "{}");
  // The pairs must keep their given order, "b" before "a", and quotes in values must be escaped.
  Placement::ExtraData extras{{{"b", "1"}, {"a", "say \"2\""}}};
  EXPECT_EQ(Placement("totem", extras).SerializeExtras(), R"({"b":"1","a":"say \"2\""})");
}

TEST(AdsModelsTest, DataOfTheDisplayOverridesDataOfTheLoad) {
  ImpressionData load{.AdUnitId = "u",
                      .Revenue = 0.0001,
                      .Precision = "estimated",
                      .Network = "applovin",
                      .NetworkType = AdNetworkType::TRADITIONAL};
  ImpressionData merged = ImpressionData::MergeImpressionData(load, {});
  EXPECT_EQ(merged.Network + merged.Precision + merged.AdUnitId, "applovinestimatedu");
  EXPECT_EQ(merged.Revenue, 0.0001);
  EXPECT_EQ(merged.NetworkType, AdNetworkType::TRADITIONAL);
  // Fields left unset here, such as Network, keep the value of the load.
  merged = ImpressionData::MergeImpressionData(
      load, {.Revenue = 0.0002, .Precision = "exact", .NetworkType = AdNetworkType::BACKFILL});
  EXPECT_EQ(merged.Network + merged.Precision, "applovinexact");
  EXPECT_EQ(merged.Revenue, 0.0002);
  EXPECT_EQ(merged.NetworkType, AdNetworkType::BACKFILL);
}

TEST(AdsModelsTest, TheNextOpportunityKeepsItsTypeAndTime) {
  Engine::DateTime time{7};
  NextOpportunity next(FrequencyCapping::NextOpportunity{FrequencyCapping::NextOpportunityType::DATE_TIME, time});
  EXPECT_EQ(next.Type, NextOpportunityType::DATE_TIME);
  EXPECT_EQ(next.NextTime, time);
}

}  // namespace
}  // namespace Kestrix::Ads
