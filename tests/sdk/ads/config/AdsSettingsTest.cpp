/*
 * Checks how ad settings are chosen by their tags and turned into typed values. The tests of tags,
 * retries and supply rules fill Settings before Start and then read through static getters, so a
 * value that is missing or has the wrong type shows up as a default or as a dropped list element.
 * The last test works on AdsStaticRemoteConfig directly and follows one value into the preferences
 * and back.
 */
#include "sdk/ads/config/AdsConfig.h"
#include "sdk/ads/config/AdsInternalConfig.h"
#include "sdk/ads/config/AdsSupplyConfig.h"
#include "tests/support/StartedAds.h"

namespace Kestrix::Ads {
namespace {

using enum AdType;
using AdsSettingsTest = StartedAds;

TEST_F(AdsSettingsTest, TheSettingWithTheBestMatchingTagsApplies) {
  const std::string type = "AdsConfig-android", key = "rtb_extra_padding_percent";
  Settings.Set(type, key, "1")
      .Set(type, key, "2", {"type_rewarded"})
      .Set(type, key, "3", {"unit_u", "type_rewarded"})
      .Set(type, key, "4", {"net_applovin"})
      .Set(type, key, "5", {"type_banner"});
  Start();
  auto padding = &AdsInternalConfig::GetRtbExtraPaddingPercent;
  EXPECT_EQ(padding(INTERSTITIAL, "u", "x"), 1);
  EXPECT_EQ(padding(REWARDED, "v", "x"), 2);
  // Entries 1, 2 and 3 all match here, and the one with two matching tags wins over the one with a
  // single tag.
  EXPECT_EQ(padding(REWARDED, "u", "x"), 3);
  // Entry 3 still matches with two tags, yet the single network tag wins, so the number of tags
  // alone does not decide. The network name matches without regard to case.
  EXPECT_EQ(padding(REWARDED, "u", "AppLovin"), 4);
}

TEST_F(AdsSettingsTest, RetryPoliciesComeFromSettingsOrTheMediator) {
  struct Case {
    const char* Value;  // null: no setting
    AdMediator Mediator;
    BackOffStrategies Strategy;
    double MaxDelay, Third;  // seconds
  };
  using enum BackOffStrategies;
  // Text that cannot be read keeps the values of the mediator, such as 300 and 10 seconds for
  // NIMBUS. A readable object replaces them even if it names just one field: "Linear" gives a
  // limit of 128. The strategy name depends on case, so "linear" stays Fixed, but its scale factor
  // still applies: 4 * 2 = 8. A listed delay of 7 is cut to the limit of 5.
  for (auto [value, mediator, strategy, maxDelay, third] :
       {Case{nullptr, AdMediator::MAX, Fixed, 128, 4},
        {nullptr, AdMediator::NIMBUS, Fixed, 300, 10},
        {"[", AdMediator::NIMBUS, Fixed, 300, 10},
        {R"({"sequenceSeconds": "soon"})", AdMediator::NIMBUS, Fixed, 300, 10},
        {R"({"strategy": "Linear"})", AdMediator::NIMBUS, Linear, 128, 3},
        {R"({"strategy": "linear", "scaleFactor": 2})", AdMediator::MAX, Fixed, 128, 8},
        {R"({"sequenceSeconds": []})", AdMediator::MAX, Fixed, 128, 4},  // an empty list of delays is ignored
        {R"({"sequenceSeconds": [7], "maxDelaySeconds": 5})", AdMediator::MAX, Fixed, 5, 5}}) {
    Settings = {};
    // Keeps the config type present in the cases without a retry_config.
    Settings.Set("AdsConfig-android", "other_key", "");
    if (value) Settings.Set("AdsConfig-android", "retry_config", value, {"retry_load_ad"});
    Start();
    RetryPolicy policy = AdsInternalConfig::GetRetryPolicy(REWARDED, mediator);
    EXPECT_EQ(policy.Strategy, strategy) << value;
    EXPECT_EQ(policy.MaxDelay.Seconds(), maxDelay) << value;
    // DelayTime counts from zero, so 2 asks for the third delay.
    EXPECT_EQ(policy.DelayTime(2).Seconds(), third) << value;
    EXPECT_TRUE(policy.ShouldRetry(1'000'000));
  }
}

TEST_F(AdsSettingsTest, OnlyTheMistypedRuleIsIgnored) {
  Settings.Set("AdsSupplyConfig", "properties", "{}", {"type_rewarded"})
      .Set("AdsSupplyConfig", "properties",
           R"({"enabled": "false", "opportunities": [2, 5.9, 1e300], "opportunitiesPerAd": 3.9,
               "cappingRules": [{"impressions": 3, "period": 1, "unit": "DAY"}, 7, {"impressions": 3, "period": 1},
                                {"impressions": 3, "period": 1, "unit": "hour"},
                                {"impressions": "3", "period": 1, "unit": "HOUR"},
                                {"impressions": 10, "period": 2, "unit": "WEEK"}],
               "rewardOptions": [{"probability": 0.5, "currency": "coins", "quantity": 25, "signature": "s"},
                                 {"probability": 0.5, "currency": "coins", "quantity": 25}]})",
           {"type_rewarded", "placement_totem"});
  Start();
  SupplyConfig totem = AdsSupplyConfig::GetSupplyConfig(REWARDED, Placement("totem"));
  // The text "false" is not a boolean, so the default stays.
  EXPECT_TRUE(totem.Enabled);
  // Fractions are cut, 5.9 to 5, and a number too large for an integer still keeps its place in
  // the list.
  ASSERT_EQ(totem.Opportunities.size(), 3u);
  EXPECT_EQ(totem.Opportunities[1], 5);
  EXPECT_EQ(totem.OpportunitiesPerAd, 3);
  using FrequencyCapping::FrequencyOption, FrequencyCapping::FrequencyUnit;
  // Four of the six rules are dropped: the bare 7, the one without a unit, the unit in lower case
  // and the impressions given as text.
  EXPECT_EQ(totem.CappingRules,
            (std::vector<FrequencyOption>{{3, FrequencyUnit::DAY, 1}, {10, FrequencyUnit::WEEK, 2}}));
  // The second option has no signature and is dropped.
  ASSERT_EQ(totem.RewardOptions.size(), 1u);
  EXPECT_EQ(totem.RewardOptions[0].Reward.Quantity, 25);

  EXPECT_EQ(AdsSupplyConfig::GetSupplyConfigSource(REWARDED, Placement("totem")).Id, "2");
  // The entry tagged with a placement cannot match here, so the general one applies.
  EXPECT_EQ(AdsSupplyConfig::GetSupplyConfigSource(REWARDED, Placement()).Id, "1");  // without a placement
  EXPECT_EQ(AdsSupplyConfig::GetSupplyConfigSource(BANNER).Description, "Supply Config");
  EXPECT_TRUE(AdsSupplyConfig::GetSupplyConfig(BANNER).CappingRules.empty());

  auto all = AdsSupplyConfig::GetAllSupplyConfig(REWARDED);
  ASSERT_EQ(all.size(), 2u);
  EXPECT_EQ(all[0].Placement + all[1].Placement, "placement_totem");
  EXPECT_EQ(all[1].Supply.CappingRules, totem.CappingRules);
}

TEST_F(AdsSettingsTest, TheCacheTimeOfSettingsSurvivesARestart) {
  Start();
  AdsStaticRemoteConfig settings;
  EXPECT_EQ(settings.DynamicConfigCacheMinutes, 60);
  settings.ProcessRemoteConfig(Engine::Json::Parse(R"({"ads_config": {"dynamic_config_cache_minutes": 15}})"));
  // A document without the value must not reset 15 to the default of 60.
  settings.ProcessRemoteConfig(Engine::Json::Parse("{}"));
  settings.StoreValues();
  // A new object finds the stored value without any call to process settings.
  EXPECT_EQ(AdsStaticRemoteConfig().DynamicConfigCacheMinutes, 15);
  EXPECT_EQ(settings.Prefs.GetInt("Brisomi.Ads.DynamicConfigCacheMinutes"), 15);
}

}  // namespace
}  // namespace Kestrix::Ads
