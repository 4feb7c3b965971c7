#include "source/Features/Rewards/RewardInfoListHelper.h"

#include <gtest/gtest.h>

#include <sstream>

#include "source/Features/Rewards/RewardInfoList.h"
#include "source/Features/Rewards/RewardInjection.h"
#include "source/Game/Catalogue/Models/GICrate.h"
#include "source/Game/Catalogue/Models/RewardDrop.h"

namespace Quib {
namespace {

using Drops = RewardInfoListHelper::Drops;

// "gold 100-150, gem 5-5"
RewardInfoList::Items Items(const std::string& text) {
  RewardInfoList::Items items;
  std::istringstream entries(text);
  for (std::string entry; std::getline(entries >> std::ws, entry, ',');) {
    auto drop = std::make_shared<RewardDrop>();
    std::istringstream(entry) >> drop->ItemId >> drop->Min >> drop->Max;
    drop->Max = -drop->Max;
    items.push_back(std::make_shared<RewardInfoItem>("", "", false, drop, 1, nullptr));
  }
  return items;
}
std::string Read(const Drops& drops) {  // a chance has a question mark
  std::string all;
  for (const auto& drop : drops) {
    all += (all.empty() ? "" : ", ") + drop->ItemId + " " + std::to_string(drop->Min) + "-" + std::to_string(drop->Max);
    if (drop->IsChance) all += "?";
  }
  return all;
}

TEST(RewardInfoListHelperTest, DropsAreListedSinglyOrMergedByItem) {
  struct Case {
    const char *Guaranteed, *Possible, *OneGuaranteed, *Each, *Merged;
  };
  const Case cases[] = {
      {"gold 100-100", "gold 50-80, gem 5-5", "", "gold 100-100, gold 50-80?, gem 5-5?", "gold 100-180?, gem 5-5?"},
      {"", "gold 0-10, gold 20-30", "", "gold 0-10?, gold 20-30?", "gold 20-40?"},
      {"", "gold 50-80, gold 60-60", "", "gold 50-80?, gold 60-60?", "gold 50-80?"},
      {"gold 10-10, gold 5-5", "", "", "gold 10-10, gold 5-5", "gold 15-15"},
      {"gold 10-10, gem 1-1, gold 5-5", "", "", "gold 10-10, gem 1-1, gold 5-5", "gold 15-15, gem 1-1"},
      {"gold 10-10, gold 5-5", "gem 1-1", "", "gold 10-10, gold 5-5, gem 1-1?", "gold 15-15, gem 1-1?"},
      {"gold 10-10", "", "gold 2-3, gold 4-4", "gold 10-10, gold 2-3?, gold 4-4?", "gold 12-14?"},
      {"", "", "gold 2-3, gold 4-4", "gold 2-3?, gold 4-4?", "gold 2-4?"},
      {"gold 10-10", "", "gold 2-3, gem 4-4", "gold 10-10, gold 2-3?, gem 4-4?", "gold 10-13?, gem 4-4?"}};
  for (const Case& one : cases) {
    RewardInfoList rewards;
    rewards.Guaranteed = Items(one.Guaranteed);
    rewards.Possible = Items(one.Possible);
    if (*one.OneGuaranteed) rewards.OneGuaranteed = {Items(one.OneGuaranteed)};
    Drops drops;
    EXPECT_TRUE(RewardInfoListHelper::GetDropsFromRewardInfoList(drops, rewards, true));
    EXPECT_EQ(Read(drops), one.Each);
    EXPECT_TRUE(RewardInfoListHelper::GetDropsFromRewardInfoList(drops, rewards, true, true));
    EXPECT_EQ(Read(drops), one.Merged);
  }
  Drops drops{std::make_shared<RewardDrop>()};
  EXPECT_FALSE(RewardInfoListHelper::GetDropsFromRewardInfoList(drops, RewardInfoList(), true));
  EXPECT_EQ(drops.size(), 1u);
}

struct OnePoint : RewardInjection {
  std::vector<Points> PointsFor(const std::string& rewardId) const override {
    Client::TCrate record;
    record.Id = rewardId;
    return {{MakeItem<GICrate>(std::move(record)), "", 1}};
  }
};

TEST(RewardInfoListHelperTest, EventPointsAreAddedAndKnownRewardsAreKept) {
  OnePoint points;
  auto stage = std::make_shared<RewardInfoList>("stage", "points");
  stage->Guaranteed = Items("gold 5-5");
  RewardInfoListHelper helper({{"stage", stage}}, points);
  Drops drops;
  helper.UpdateRewardDropsNonAlloc(drops, "stage", true);
  EXPECT_EQ(Read(drops), "gold 5-5, points 1-1");
  helper.UpdateRewardDropsNonAlloc(drops, "unknown", true);
  EXPECT_EQ(Read(drops), "gold 5-5, points 1-1");
  EXPECT_EQ(helper.GetRewardsByHashReference("stage")->Guaranteed[0]->Drop->ItemId, "gold");
  helper.UpdateRewardHashInfoMap({{"more", stage}});
  EXPECT_EQ(helper.RewardHashInfoMap.size(), 2u);
}

}  // namespace
}  // namespace Quib
