/*
 * Checks how impressions count against frequency caps: by ad type and placement, by player, after
 * a restart and with damaged stored text. The tests pass the rules with each call, record with
 * AddImpression and ask CanDisplay or NextOpportunity for the result. Counts reach the storage
 * through OnApplicationFocus(false), so a test calls it before it starts the SDK again or reads
 * the file.
 */
#include "sdk/ads/capping/CappingService.h"

#include "engine/core/DateTime.h"
#include "sdk/core/Providers.h"
#include "tests/support/DamagedText.h"
#include "tests/support/StartedSdk.h"

namespace Kestrix::Ads {
namespace {

using enum AdType;
using enum FrequencyCapping::FrequencyUnit;

struct CappingTest : StartedSdk {
  static CappingService& Capping() { return Get<CappingService>(); }
  static void SignIn(const std::string& userId) { Get<UserIdProvider>().UserId.Set(userId); }
  // Moves the clock instead of sleeping: 24.1 hours become 86,760 seconds.
  static void Wait(double hours) {
    Engine::Time::SetUtc(Engine::Time::Utc() + Engine::TimeSpan::Seconds(hours * 3600));
  }
  const CappingService::Rules OnceADay{{1, DAY, 1}};
};

TEST_F(CappingTest, ACapAppliesToOnePlacementAndSurvivesARestart) {
  Start();
  EXPECT_TRUE(Capping().CanDisplay(REWARDED, "totem", OnceADay));
  Capping().AddImpression(REWARDED, "totem", OnceADay);
  EXPECT_FALSE(Capping().CanDisplay(REWARDED, "totem", OnceADay));
  EXPECT_TRUE(Capping().CanDisplay(REWARDED, "store", OnceADay));
  EXPECT_TRUE(Capping().CanDisplay(INTERSTITIAL, "totem", OnceADay));
  Capping().OnApplicationFocus(false);
  const Engine::DateTime before = Engine::Time::Utc();

  Start();
  // Goes back to the saved moment, so the expected day is measured from there whatever the clock
  // shows after Start.
  Engine::Time::SetUtc(before);
  EXPECT_FALSE(Capping().CanDisplay(REWARDED, "totem", OnceADay));
  auto next = Capping().NextOpportunity(REWARDED, "totem", OnceADay);
  EXPECT_EQ(next.Type, FrequencyCapping::NextOpportunityType::DATE_TIME);
  EXPECT_NEAR((*next.NextTime - before).Seconds(), 86400, 60);
  Wait(24.1);
  EXPECT_TRUE(Capping().CanDisplay(REWARDED, "totem", OnceADay));
}

TEST_F(CappingTest, TheCurrentCapsApplyToEarlierImpressions) {
  Start();
  // Two impressions stay below both caps given here. Later calls judge the same count by their own
  // rules: 2 is under 3 a day, but reaches a total of 2.
  for (int32_t i = 0; i < 2; ++i) Capping().AddImpression(REWARDED, "totem", {{3, DAY, 1}, {9, TOTAL, 0}});
  EXPECT_TRUE(Capping().CanDisplay(REWARDED, "totem", {{3, DAY, 1}}));
  EXPECT_FALSE(Capping().CanDisplay(REWARDED, "totem", {{3, DAY, 1}, {2, TOTAL, 0}}));
  EXPECT_TRUE(Capping().CanDisplay(REWARDED, "totem", {}));
  EXPECT_EQ(Capping().NextOpportunity(REWARDED, "totem", {}).Type, FrequencyCapping::NextOpportunityType::UNKNOWN);
  Capping().AddImpression(REWARDED, "totem", {});  // without a cap, the count is deleted
  EXPECT_TRUE(Capping().CanDisplay(REWARDED, "totem", {{2, TOTAL, 0}}));
}

TEST_F(CappingTest, EachPlayerHasSeparateCounts) {
  Start();
  SignIn("ann");
  Capping().AddImpression(REWARDED, "totem", OnceADay);
  // Ids that could meet "ann" if they became folder names unchanged, through the path or the
  // letter case, and the empty id.
  for (const char* other : {"", "ben", "../ann", "Ann"}) {
    SignIn(other);
    EXPECT_TRUE(Capping().CanDisplay(REWARDED, "totem", OnceADay)) << other;
  }
  Capping().OnApplicationFocus(false);
  SignIn("ann");
  EXPECT_FALSE(Capping().CanDisplay(REWARDED, "totem", OnceADay));
}

TEST_F(CappingTest, ADamagedFileLosesOnlyTheCounts) {
  Start();
  Capping().AddImpression(REWARDED, "totem", OnceADay);
  Capping().OnApplicationFocus(false);
  MountPoint& files = Get<MountPointService>().GetMountPointForLocalPersistentStorage("brisomi-ads");
  const std::string file = "AdsStats/EMPTY/AdsStatsContent", whole = files.ReadAllText(file);
  for (int32_t round = 0; round < 500; ++round) {
    const std::string damaged = DamagedText(whole);
    files.WriteAllText(file, damaged);
    // A new service has no counts in memory from an earlier round, so it depends on the damaged
    // file.
    CappingService capping;
    EXPECT_NO_THROW({
      capping.CanDisplay(REWARDED, "totem", OnceADay);
      capping.NextOpportunity(REWARDED, "totem", OnceADay);
      capping.AddImpression(REWARDED, "totem", OnceADay);
    }) << damaged;
    // Whatever was lost, the impression just added reaches the cap of one.
    EXPECT_FALSE(capping.CanDisplay(REWARDED, "totem", OnceADay)) << damaged;
  }
}

}  // namespace
}  // namespace Kestrix::Ads
