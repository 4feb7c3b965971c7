/*
 * Checks which ads `AdsSupplyService` allows at a placement and why it refuses others. Settings
 * reach it by tags for the ad type and, where needed, for the placement, and they must be made
 * before the start. One test asks for eligibility with fixed rules; the other reports impressions
 * until a cap is reached and then asks when the next opportunity comes.
 */
#include "sdk/ads/services/AdsSupplyService.h"

#include "sdk/ads/capping/CappingService.h"
#include "tests/support/StartedAds.h"

namespace Kestrix::Ads {
namespace {

using enum AdType;
using AdsSupplyServiceTest = StartedAds;

TEST_F(AdsSupplyServiceTest, EachPlacementHasItsOwnRules) {
  // Banners and interstitials are switched off in two ways, by a flag of their own and by a
  // property, and both must give the same reason. The rewarded rules carry a placement tag too, so
  // "elsewhere" and requests without a placement aren't limited by them.
  Settings.Set("AdsSupplyConfig", "ads_enabled", "false", {"type_banner"})
      .Set("AdsSupplyConfig", "properties", R"({"enabled": false})", {"type_interstitial"})
      .Set("AdsSupplyConfig", "properties", R"({"opportunities": [2, 5], "opportunitiesPerAd": 0})",
           {"type_rewarded", "placement_listed"})
      .Set("AdsSupplyConfig", "properties", R"({"opportunitiesPerAd": 3})", {"type_rewarded", "placement_third"});
  Start();
  struct Case {
    AdType Type;
    std::optional<Placement> Place;
    const char* Reason;  // "": allowed
  };
  const auto& supply = Get<AdsSupplyService>();
  // "listed" allows only the opportunities 2 and 5, so 3 is excluded. "third" allows one in three,
  // beginning with the first: 1 and 4 pass, 3 does not. Switched-off types are refused with or
  // without a placement.
  for (const auto& [type, place, reason] : {Case{BANNER, {}, "AD_DISABLED"},
                                            {BANNER, Placement("hub"), "AD_DISABLED"},
                                            {INTERSTITIAL, {}, "AD_DISABLED"},
                                            {REWARDED, {}, ""},
                                            {REWARDED, Placement("listed", 2), ""},
                                            {REWARDED, Placement("listed", 3), "EXCLUDED_OPPORTUNITY"},
                                            // Without the number of the opportunity, nothing is excluded.
                                            {REWARDED, Placement("listed"), ""},
                                            {REWARDED, Placement("third", 1), ""},
                                            {REWARDED, Placement("third", 3), "EXCLUDED_OPPORTUNITY"},
                                            {REWARDED, Placement("third", 4), ""},
                                            {REWARDED, Placement("elsewhere", 3), ""}}) {
    EligibleResult result = supply.GetEligibility(type, place);
    EXPECT_EQ(result.Reason, reason) << Engine::EnumName(type) << (place ? place->Primary : "");
    // An ad is eligible exactly when no reason is given, so the two fields may not contradict each
    // other.
    EXPECT_EQ(result.Eligible, result.Reason.empty());
  }
}

TEST_F(AdsSupplyServiceTest, AReachedCapIsReportedWithTheNextOpportunity) {
  // Allows two impressions per session, so the first one below leaves the ad eligible and the
  // second reaches the cap.
  Settings.Set("AdsSupplyConfig", "properties",
               R"({"cappingRules": [{"impressions": 2, "period": 1, "unit": "SESSION"}]})", {"type_rewarded"});
  Start();
  auto& supply = Get<AdsSupplyService>();
  const Placement totem("totem");
  supply.HandleImpression(REWARDED, totem);
  EXPECT_TRUE(supply.GetEligibility(REWARDED, totem).Eligible);
  // While the cap isn't reached, the next opportunity is a point in time; afterwards it is the
  // next session, matching the unit of the rule.
  EXPECT_EQ(supply.GetNextOpportunity(REWARDED, totem).Type, NextOpportunityType::DATE_TIME);
  supply.HandleImpression(REWARDED, totem);
  EXPECT_EQ(supply.GetEligibility(REWARDED, totem).Reason, "CAPPING_RULE");
  EXPECT_EQ(supply.GetNextOpportunity(REWARDED, totem).Type, NextOpportunityType::NEXT_SESSION);
  EXPECT_TRUE(supply.GetEligibility(REWARDED).Eligible);  // it may still be loaded
  // Without a placement there is no answer about the next opportunity, even though the cap of
  // "totem" has been reached.
  EXPECT_EQ(supply.GetNextOpportunity(REWARDED, {}).Type, NextOpportunityType::UNKNOWN);
}

}  // namespace
}  // namespace Kestrix::Ads
