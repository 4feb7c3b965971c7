// Uses damaged settings documents: a setting may be lost, but the game must continue.
#include "sdk/ads/bidding/RtbManager.h"
#include "sdk/ads/config/AdsSupplyConfig.h"
#include "sdk/ads/funnels/LoadFunnel.h"
#include "sdk/ads/services/AdsSupplyService.h"
#include "sdk/ads/services/PlayerShieldService.h"
#include "sdk/remoteconfig/RemoteConfigPackage.h"
#include "tests/support/DamagedText.h"
#include "tests/support/StartedAds.h"

namespace Kestrix::Ads {
namespace {

using enum AdType;

// Answers each config name with the same properties and damages their values anew on each call.
// Keys and tags stay intact, so a lookup still finds its entry and the damage reaches the code
// that parses the value. ExistsConfigType returns true for the same reason: callers must not stop
// before they read.
struct DamagedConfigApi : Engine::Object, RemoteConfig::IDynamicRemoteConfigApi {
  void RegisterConfigType(const std::string&, int32_t) override {}
  void Fetch() override {}
  Engine::Event<>& OnFetchCompleted() override { return _onFetchCompleted; }
  bool ExistsConfigType(const std::string&) const override { return true; }
  RemoteConfig::ConfigType GetConfigType(const std::string& name) const override {
    RemoteConfig::ConfigProperties properties;
    auto add = [&](const std::string& key, const std::string& value, std::vector<std::string> tags = {}) {
      properties.push_back({.key = key, .value = DamagedText(value), .tags = std::move(tags)});
    };
    add("properties", R"({"cappingRules": [{"impressions": 3, "period": 1, "unit": "MONTH"},
        {"impressions": 9, "period": 5, "unit": "SECOND"}], "opportunities": [1, 2], "opportunitiesPerAd": 1})");
    add("retry_config", R"({"strategy": "Exponential", "minDelaySeconds": 2, "sequenceSeconds": [1, 2], "exponent": 3,
        "scaleFactor": 1.5, "jitterFactor": 0.5})");
    add("general_config", R"({"enabled": true, "apiKey": "k", "publisherKey": "p"})");
    add("adtype_config", R"([{"providerType": "NIMBUS", "enabled": true, "competitionsLimit": 2,
        "paddings": [{"paddingType": "BELOW", "padding": 50, "maxCpm": 8}]}])");
    // One entry carries both tags, so a lookup by either of them gets this rule.
    add("rule", R"({"predicate": "Device:OSName = \"x\" AND 1 < 2"})", {"rule_static", "rule_dynamic"});
    return RemoteConfig::ConfigType(name, std::make_shared<RemoteConfig::ConfigProperties>(properties));
  }

 private:
  // Must live as long as the object, because OnFetchCompleted returns a reference to it.
  Engine::Event<> _onFetchCompleted;
};

using DamagedSettingsTest = StartedAds;

TEST_F(DamagedSettingsTest, DamagedSettingsNeverCrashTheGame) {
  // Runs before the api is replaced, so the damage affects the calls in the loop and not the start
  // itself.
  Start();
  Engine::Log::SetEnabled(false);
  DamagedConfigApi damaged;
  RemoteConfig::RemoteConfigPackage::DynamicRemoteConfigApi = damaged;
  auto& supply = Get<AdsSupplyService>();
  for (int32_t round = 0; round < 500; ++round) {
    // The second argument runs from 0 to 4: round 7 uses 2.
    const Placement place("totem", round % 5);
    // Results are ignored, since damage may change any of them; an exception is what fails the
    // test. The retry 1000 tests extreme delays: 3 to the power of 1000 is beyond the range of a
    // double. The load must be requested and loaded before the floor price is calculated, so that
    // the calculation has a revenue to work with.
    EXPECT_NO_THROW({
      supply.GetEligibility(REWARDED, place);
      supply.HandleImpression(REWARDED, place);
      supply.GetNextOpportunity(REWARDED, place);
      PlayerShieldService().IsStaticShieldEnabled();
      const RetryPolicy policy = AdsInternalConfig::GetRetryPolicy(REWARDED, AdMediator::MAX);
      for (int32_t retry : {0, 1, 30, 1000}) policy.DelayTime(retry);
      LoadFunnel load(REWARDED, AdMediator::MAX);
      load.SetIsLoading("unit");
      load.SetIsLoaded({.Revenue = 0.005, .Precision = "exact"});
      RtbManager().CalculateFloorPrice(load);
    });
  }
}

}  // namespace
}  // namespace Kestrix::Ads
