/*
 * Checks how the settings of a provider and of an ad type combine into what DemandConfig reports
 * as enabled. Give puts the settings on the test server and then starts the SDK, after which the
 * tests read through DemandConfig::Get. A list element that lacks a required field or has the
 * wrong type is dropped, while its neighbours stay usable.
 */
#include "sdk/ads/config/DemandConfig.h"

#include "tests/support/AdSettings.h"
#include "tests/support/StartedSdk.h"

namespace Kestrix::Ads {
namespace {

struct DemandConfigTest : StartedSdk {
  // Replaces a plain Start: the settings have to be on the server before the SDK starts.
  void Give(const AdSettings& settings) {
    settings.Ship(Server);
    Start();
  }
};

TEST_F(DemandConfigTest, AProviderNeedsAllItsKeysAndAnAdType) {
  Give(AdSettings()
           .Provider("NIMBUS", R"({"enabled": true, "apiKey": "k"})")
           .Provider("MAX", R"({"enabled": true, "apiKey": "k"})")
           .Provider("TAPJOY", R"({"enabled": "true", "apiKey": "k"})")
           .Provider("SOOMLA", R"({"enabled": true, "apiKey": "k"})")
           .Provider("AMAZON", R"({"enabled": true, "apiKey": "k"})")
           .Type("rewarded",
                 R"([{"providerType": "max", "enabled": true, "adUnits": [{"adUnitId": "x", "bundleId": "b"}]},
                                 {"providerType": "MAX", "enabled": true},
                                 {"providerType": "AMAZON", "enabled": true, "slotUuid": "s", "servingProvider": "NIMBUS"},
                                 {"providerType": "NIMBUS", "enabled": true}])")
           .Type("banner", R"([{"providerType": "MAX", "enabled": true, "adUnits": [{"adUnitId": "u"}, 7,
                                 {"adUnitId": "other", "bundleId": "b"}, {"adUnitId": "second", "bundleId": "c"}]}])"));
  DemandConfig max = DemandConfig::Get(ProviderType::MAX);
  EXPECT_TRUE(max.IsProviderEnabled());
  // The first rewarded entry has an ad unit, but provider names depend on case and "max" is not
  // MAX. The second has the right name.
  EXPECT_FALSE(max.IsAdTypeEnabled(AdType::REWARDED));  // no ad units
  EXPECT_TRUE(max.IsAdTypeEnabled(AdType::BANNER));
  // With a list, the provider must also serve at least one of the ad types, and MAX serves neither
  // of these.
  EXPECT_FALSE(max.IsProviderEnabled({AdType::REWARDED, AdType::INTERSTITIAL}));
  // The unit "u" has no bundleId and 7 is not an object, so neither can be that first one.
  EXPECT_EQ(max.ConfigOf(AdType::BANNER).GetAdUnit(), "other");  // no ad unit is for this app, so the first one counts
  EXPECT_FALSE(DemandConfig::Get(ProviderType::NIMBUS).IsProviderEnabled());  // no publisher key
  // The text "true" does not count as a boolean.
  EXPECT_FALSE(DemandConfig::Get(ProviderType::TAPJOY).IsProviderEnabled());
  EXPECT_TRUE(DemandConfig::Get(ProviderType::SOOMLA).IsProviderEnabled());
  // An enabled provider does not enable an ad type that has no entry for it.
  EXPECT_FALSE(DemandConfig::Get(ProviderType::SOOMLA).IsAdTypeEnabled(AdType::BANNER));
  DemandConfig amazon = DemandConfig::Get(ProviderType::AMAZON);
  EXPECT_TRUE(amazon.IsAdTypeConfigServedByAmazonProvider(AdType::REWARDED, ProviderType::NIMBUS));
  // There is no AMAZON entry for banners, and MAX then counts as the serving provider.
  EXPECT_TRUE(amazon.IsAdTypeConfigServedByAmazonProvider(AdType::BANNER, ProviderType::MAX));
}

TEST_F(DemandConfigTest, RulesOfTheBidderAreRead) {
  Give(AdSettings().Type("interstitial", R"([{"providerType": "NIMBUS", "competitionsLimit": 3.7, "paddings": [
      {"paddingType": "BELOW", "padding": 10, "maxCpm": 2.5}, {"paddingType": "below", "padding": 1},
      {"paddingType": "ABOVE"}, {"paddingType": "ABOVE", "padding": 0.5, "minCpm": "1"}]}])"));
  AdTypeDemandConfig nimbus = DemandConfig::Get(ProviderType::NIMBUS).ConfigOf(AdType::INTERSTITIAL);
  // The fraction is cut, not rounded: 3.7 becomes 3.
  EXPECT_EQ(nimbus.CompetitionsLimit, 3);
  // The type in lower case and the entry without a padding are dropped.
  ASSERT_EQ(nimbus.Paddings.size(), 2u);
  EXPECT_EQ(nimbus.Paddings[0].MaxCpm, 2.5);
  EXPECT_EQ(nimbus.Paddings[1].PaddingValue, 0.5);
  // A bound is optional: the text "1" is ignored as a bound, but its padding stays.
  EXPECT_FALSE(nimbus.Paddings[1].MinCpm);
}

TEST_F(DemandConfigTest, WithoutSettingsThereAreNoAds) {
  Start();
  EXPECT_EQ(DemandConfig::GetTrackingInfo(), "[]");
  for (ProviderType provider : Engine::EnumValues<ProviderType>()) {
    EXPECT_FALSE(DemandConfig::Get(provider).IsProviderEnabled());
  }
}

TEST_F(DemandConfigTest, TheTrackingInfoListsAllSettings) {
  Give(AdSettings().Provider("NIMBUS", "{}").Type("rewarded", "[]"));
  // Empty settings are listed too. Names are in lower case, and quotes inside a description are
  // escaped to keep the text valid JSON.
  EXPECT_EQ(DemandConfig::GetTrackingInfo(), R"([{"i":"1","p":"nimbus","d":"by \"a test\"","v":1},)"
                                             R"({"i":"2","t":"rewarded","d":"by \"a test\"","v":1}])");
}

}  // namespace
}  // namespace Kestrix::Ads
