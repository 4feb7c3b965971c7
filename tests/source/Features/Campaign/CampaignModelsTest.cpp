// What keeps campaigns closed, and what they cost.
#include <gtest/gtest.h>

#include "engine/core/Text.h"
#include "framework/Locator/ServiceFactory.h"
#include "protocol/campaign_lists.h"
#include "protocol/player_models.h"
#include "source/Features/Campaign/CampaignCaches.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Features/Campaign/CampaignRequirements.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"
#include "source/Game/Services/GlobalTimeFacade.h"

namespace Quib {
namespace {

using enum ELockReason;

TEST(CampaignModelsTest, AChapterIsLockedByEachConditionOfItsRecord) {
  Client::TChapter record;
  record.Name = "Coast";
  record.DaysAvailable = {Client::TEWeekDays::MONDAY};
  record.LevelRequirement->MinLevel = 10;
  record.LevelRequirement->MaxLevel = 20;
  record.RequiresPreviousCompletion = true;
  record.CharacterRequirement->AmountRequired = 1;
  auto chapter = MakeItem<GIChapter>(record);
  for (ELockReason reason : {LockedByDay, BelowLevel, AboveLevel, MissingPrevious, MissingCharacter}) {
    // The test stops here if a requirement is missing, because the lines below dereference some of
    // them.
    ASSERT_TRUE(chapter->GetUnlockRequirement(reason)) << Engine::EnumName(reason);
  }
  // The record says nothing about leagues, so there is no requirement and the result is null.
  EXPECT_FALSE(chapter->GetUnlockRequirement(BelowLeague));
  // BelowLevel wins although it is asked for second: the order of the arguments doesn't decide
  // which requirement is first.
  EXPECT_EQ(chapter->GetFirstUnlockRequirement({AboveLevel, BelowLevel})->GetLockType(), BelowLevel);
  EXPECT_EQ(chapter->GetUnlockRequirement(MissingPrevious)->GetLockDescription(), "locked_missingprevious");
  // The text key ends in the chapter's name in lower case.
  EXPECT_EQ(chapter->GetUnlockRequirement(MissingCharacter)->GetLockDescription(), "locked_missingcharacter_coast");
  // Copying an empty chapter must also drop the requirements built from the old record.
  chapter->Copy(*MakeItem<GIChapter>(Client::TChapter()));
  EXPECT_FALSE(chapter->GetUnlockRequirement(LockedByDay));
}

TEST(CampaignModelsTest, LevelConditionsChangeWhenTheLevelIsReached) {
  // The range reaches past both limits on either side, so each condition is seen to change at
  // exactly one level: 10, the first that is high enough, and 21, the first above the maximum of
  // 20.
  for (int32_t level = 8; level < 23; ++level) {
    Client::TPlayerAccountProgression record;
    record.Level = int16_t(level);
    const auto experience = std::make_shared<PlayerItemExperience>(record);
    EXPECT_EQ(BelowLevelRequirement(10).HasChanged({}, experience), level == 10);
    EXPECT_EQ(AboveLevelRequirement(20).HasChanged({}, experience), level == 21);
  }
  // An item that isn't the player's experience never changes a level condition.
  EXPECT_FALSE(BelowLevelRequirement(0).HasChanged({}, std::make_shared<PlayerItemCharacter>()));
}

struct Clock : GlobalTimeFacade {
  int64_t Now = 0;
  int64_t ServerTime() const override { return Now; }
};

TEST(CampaignModelsTest, DaysAreWeekdaysInUtc) {
  using Day = Client::TEWeekDays;
  // Times are in milliseconds. Time 0 of the Unix clock was a Thursday, so Monday begins four days
  // later.
  static constexpr int64_t hour = 3600'000, day = 24 * hour, monday = 4 * day;  // the first Monday after time 0
  struct Case {
    std::vector<Day> Days;
    int64_t Time;
    bool HasChanged;
    int64_t Remaining;
  };
  const std::vector<Day> all{Day::MONDAY, Day::TUESDAY,  Day::WEDNESDAY, Day::THURSDAY,
                             Day::FRIDAY, Day::SATURDAY, Day::SUNDAY};
  const std::vector<Day> two{Day::MONDAY, Day::TUESDAY, Day(9)};
  // HasChanged compares today with the day before. On Monday at 01:00 the chapter has just opened
  // and closes in 47 hours, when Wednesday begins; on Tuesday nothing is new; on Wednesday it has
  // closed, for five days. If all days are open nothing changes, and the time left runs to the
  // same weekday of the next week.
  const Case cases[] = {{two, monday + hour, true, 2 * day - hour},
                        {two, monday + day, false, day},
                        {two, monday + 2 * day, true, 5 * day},
                        {two, monday - hour, false, hour},
                        {all, monday + hour, false, 7 * day - hour}};
  auto clock = Engine::MakeOwned<Clock>();
  // The clock is about to be moved into the factory, so the test keeps a reference to set the
  // time.
  Clock& time = *clock;
  Glidan::ServiceFactory::Instance().RegisterSingleton<GlobalTimeFacade>(std::move(clock));
  for (const Case& one : cases) {
    time.Now = one.Time;
    const WeekDayRequirement requirement(one.Days);
    EXPECT_EQ(requirement.HasChanged({}, {}), one.HasChanged) << one.Time;
    // The remaining time is given in seconds, the cases in milliseconds.
    EXPECT_EQ(requirement.RemainingTimeToChange(), one.Remaining / 1000) << one.Time;
  }
}

TEST(CampaignModelsTest, ARefreshWithoutAPriceCostsAsMuchAsTheFirst) {
  Client::TRefreshScalingCostConfig curve;
  curve.Id = "curve";
  curve.ScalingCost = {{1, 10}, {2, 20}, {5, 50}};
  RefreshScalingCostConfigData costs;
  costs.CacheResponse({curve});
  // An empty response must leave the curve that was cached before.
  costs.CacheResponse({});
  // Counts 0 and 3 have no price of their own and cost 10, like the first refresh; 7 lies beyond
  // the last entry and costs as much as that one, 50.
  for (auto [refresh, cost] : {std::pair(0, 10), {1, 10}, {2, 20}, {3, 10}, {5, 50}, {7, 50}}) {
    EXPECT_EQ(costs.GetCostForRefreshesCount("curve", refresh), cost) << refresh;
  }
  EXPECT_FALSE(costs.GetCostForRefreshesCount("unknown", 1));
}

TEST(CampaignModelsTest, OffersAreShownByTheirPriorities) {
  Client::TOfferCardsCampaign cards;
  cards.CampaignId = "south";
  // The cards are listed out of order on purpose: sorted by 10, 20, 30 they give a, b, c.
  cards.CampaignOfferCards->OfferCardsByPriority = {{30, "c"}, {10, "a"}, {20, "b"}};
  cards.ActsOfferCards["harbour"].OfferCardsByPriority = {{1, "d"}};
  CampaignStoreCardsData data;
  data.CacheOfferCards({cards});
  EXPECT_EQ(data.GetStoreOffersForCampaign("south"), (std::vector<std::string>{"a", "b", "c"}));
  EXPECT_EQ(data.GetStoreOffersForAct("south", "harbour"), (std::vector<std::string>{"d"}));
  data.Forget("south");
  // A forgotten campaign gives an empty list, not an error.
  EXPECT_TRUE(data.GetStoreOffersForCampaign("south").empty());
}

}  // namespace
}  // namespace Quib
