/*
 * Checks three services that decide whether and when ads are requested: the shield that blocks ads
 * by rules about the player, the waiting times between failed loads, and the events for changes of
 * consent. Each test starts the ads package, fetches one service and drives it through settings, a
 * fake player or the consent API. Settings have to be made before the start.
 */
#include "sdk/ads/services/AdsPrivacyFlagsService.h"
#include "sdk/ads/services/PlayerShieldService.h"
#include "sdk/ads/services/RetryService.h"
#include "sdk/core/CorePackage.h"
#include "sdk/ruleengine/RuleEnginePackage.h"
#include "tests/support/StartedAds.h"

namespace Kestrix::Ads {
namespace {

using enum AdType;

struct AdsServicesTest : StartedAds {
  struct Player : RuleEngine::GenericNamespaceProcessor {
    // The predicates read "Player:level" through this processor, so a test can change `Level`
    // between two checks without a new start.
    RuleEngine::RuleValue Get(const std::string& key) override { return key == "level" ? Level : 0; }
    int32_t Level = 1;
  } Ann;
  void StartWithPlayer() {
    Start();
    RuleEngine::RuleEnginePackage::PredicateNamespaceApi->AddNamespaceProcessor("Player", Ann);
  }
  void Rule(const std::string& id, const std::string& value, const std::vector<std::string>& tags) {
    Settings.Set("PlayerShieldConfig-android", id, value, tags);
  }
};

TEST_F(AdsServicesTest, TheShieldBlocksAdsForSelectedPlayers) {
  // The first two rules can't be used, one being broken JSON and the other lacking a text as
  // predicate. They must not disturb the others, yet they still count for the ids, which makes
  // "high" rule 3 and "above" rule 4.
  Rule("broken", "{", {"rule_static"});
  Rule("no rule", R"({"predicate": 5})", {"rule_static"});
  Rule("high", R"({"predicate": "Player:level > 8"})", {"rule_static", "rule_dynamic"});
  Rule("above", R"({"predicate": "Player:level > 5"})", {"rule_static", "rule_dynamic"});
  StartWithPlayer();
  auto& shield = Get<PlayerShieldService>();
  EXPECT_FALSE(shield.IsDynamicShieldEnabled());
  Ann.Level = 7;
  // The static shield is asked here for the first time, at level 7, where "above" applies (7 > 5)
  // and "high" does not. Its answer is kept: it stays true at level 1 below, while the dynamic
  // shield is evaluated again each time.
  EXPECT_TRUE(shield.IsStaticShieldEnabled());
  EXPECT_TRUE(shield.IsDynamicShieldEnabled());
  EXPECT_EQ(shield.GetStaticRuleTriggered()->ToText(), R"({"id":"4","version":"1","predicate":"Player:level > 5"})");
  Ann.Level = 9;
  EXPECT_TRUE(shield.IsDynamicShieldEnabled());
  // At level 9 both rules apply, and the first of them is reported.
  EXPECT_EQ(shield.GetDynamicRuleTriggered()->Id, "3");
  Ann.Level = 1;
  EXPECT_TRUE(shield.IsStaticShieldEnabled());
  EXPECT_FALSE(shield.IsDynamicShieldEnabled());
  EXPECT_FALSE(shield.GetDynamicRuleTriggered());
}

TEST_F(AdsServicesTest, DelaysGrowWithEachFailureUntilALoadSucceeds) {
  Start();
  auto& retries = Get<RetryService>();
  // Waits for one retry and returns its delay in whole seconds. While it is pending, no other
  // retry is due for the same ad type and mediator, but other types are unaffected.
  auto wait = [&](AdMediator mediator) {
    EXPECT_TRUE(retries.ShouldRetry(REWARDED, mediator));
    const double start = Engine::Time::Real();
    bool isOver = false;
    retries.Retry(REWARDED, mediator, Engine::Bind(&retries, [&] { isOver = true; }));
    EXPECT_FALSE(retries.ShouldRetry(REWARDED, mediator));
    EXPECT_TRUE(retries.ShouldRetry(INTERSTITIAL, mediator));
    EXPECT_TRUE(App->FramesUntil([&] { return isOver; }, 100'000));
    return std::lround(Engine::Time::Real() - start);
  };
  std::vector<int64_t> waits;
  for (int32_t i = 0; i < 9; ++i) waits.push_back(wait(AdMediator::MAX));
  // The delay doubles from 1 up to 128 seconds and then stays there. NIMBUS counts separately and
  // has its own steps, 1 and then 5.
  EXPECT_EQ(waits, (std::vector<int64_t>{1, 2, 4, 8, 16, 32, 64, 128, 128}));
  EXPECT_EQ(wait(AdMediator::NIMBUS), 1);
  EXPECT_EQ(wait(AdMediator::NIMBUS), 5);
  retries.ResetCounter(REWARDED, AdMediator::MAX);
  // After the reset, the delay starts again at 1 instead of 128.
  EXPECT_EQ(wait(AdMediator::MAX), 1);
}

TEST_F(AdsServicesTest, ThePublisherMayLimitHowOftenALoadIsTriedAgain) {
  Settings.Set("AdsConfig-android", "retry_config", R"({"maxRetries": 1})", {"retry_load_ad"});
  Start();
  auto& retries = Get<RetryService>();
  retries.Retry(REWARDED, AdMediator::MAX, [] {});
  App->Frames(60);
  EXPECT_FALSE(retries.ShouldRetry(REWARDED, AdMediator::MAX));
  retries.ResetCounter(REWARDED, AdMediator::MAX);
  // The limit of one applies to the retries since the last reset, so another is allowed now.
  EXPECT_TRUE(retries.ShouldRetry(REWARDED, AdMediator::MAX));
}

TEST_F(AdsServicesTest, EachTypeOfConsentHasItsOwnEvent) {
  Start();
  auto& flags = Get<AdsPrivacyFlagsService>();
  std::string received;
  auto note = [&](std::string name) {
    return Engine::Bind(&flags, [&received, name](bool isGranted) { received += name + (isGranted ? "+ " : "- "); });
  };
  flags.OnGdprConsentStatusChanged.Add(note("gdpr"));
  flags.OnDataSharingConsentStatusChanged.Add(note("sharing"));
  flags.OnAgeRestrictedStatusChanged.Add(note("age"));
  EXPECT_FALSE(flags.IsGdprConsentStatusSet());
  EXPECT_FALSE(flags.IsAgeRestrictedSet());
  CorePackage::ConsentApi->SetGdprGranted(false);
  CorePackage::ConsentApi->SetCoppaGranted(true);
  // Data sharing didn't change, so its event is silent.
  EXPECT_EQ(received, "gdpr- age+ ");
  EXPECT_TRUE(flags.IsGdprConsentStatusSet());
  // A refusal counts as set, which distinguishes it from the initial state, where the player
  // hasn't answered yet.
  EXPECT_FALSE(flags.GetGdprConsentStatus());
  EXPECT_TRUE(flags.IsAgeRestricted());
}

}  // namespace
}  // namespace Kestrix::Ads
