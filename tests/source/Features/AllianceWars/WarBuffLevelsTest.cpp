// The level of a buff for each donation, and the ranks and milestones of the war's overview.
#include "protocol/war_maps.h"
#include "source/Common/Util/MathUtils.h"
#include "source/Features/AllianceWars/Buffs/AllianceWarsBuffInfoViewModel.h"
#include "source/Features/AllianceWars/Models/AllianceWarsConfigurationData.h"
#include "source/Features/AllianceWars/Models/BuffPool.h"
#include "source/Features/AllianceWars/Overview/AllianceWarsOverviewMembersTab.h"
#include "tests/source/Features/AllianceWars/TestWar.h"

namespace Quib {
namespace {

TEST(BuffPoolTest, ADonationFillsTheStepItReaches) {
  Client::TBuffMap blades;
  for (const int32_t cost : {100, 300, 600}) blades.SkillProgressionMap[cost] = {};
  struct Case {
    int32_t Given, Gift;
    const char* Text;
    int32_t Index;
  };
  for (const Case& one : {Case{0, 0, "0/100", -1},
                          {0, 90, "90/100", -1},
                          {0, 100, "0/200", 0},
                          {200, 0, "100/200", 0},
                          {200, 150, "50/300", 1},
                          {50, 600, "300/300", 2},
                          {600, 0, "600/600", 2},
                          {700, 0, "600/600", 2}}) {
    const BuffPool pool(std::make_shared<const BuffMap>(blades), one.Given);
    const BuffUpgradeStatus status = pool.GetBuffUpgradeStatus(one.Gift);
    EXPECT_EQ(status.Text(), one.Text) << one.Given << " " << one.Gift;
    EXPECT_EQ(status.BuffIndex, one.Index) << one.Given << " " << one.Gift;
  }
  EXPECT_EQ(BuffPool(std::make_shared<const BuffMap>(Client::TBuffMap())).GetBuffUpgradeStatus().Share(), 1);
}

TEST(BuffDescriptionTest, TheDescriptionKeyFollowsFromTheNameKey) {
  const auto keyOf = &AllianceWarsBuffInfoViewModel::DescriptionKeyOf;
  EXPECT_EQ(keyOf("skill_name_wind", false), "skill_desc_wind_awr");
  EXPECT_EQ(keyOf("skill_name_wind", true), "skill_desc_wind_awr_off");
  for (const char* other : {"wind", "skill_name", "skill_name_", "skill_name_a b", "my_skill_name_wind"}) {
    EXPECT_EQ(keyOf(other, true), other);
  }
}

TEST(WarOverviewTest, SortingPlayersDoesNotChangeTheirOverallRank) {
  AllianceWarsOverviewMembersTab::Players score;
  for (const auto& [name, alliance, coins] : {std::tuple("ann", "owls", 5), {"fox", "foxes", 9}, {"ben", "owls", 7}}) {
    auto& player = *score.emplace_back(std::make_shared<WarPlayerRankingItemInfo>());
    player.Name = name;
    player.AllianceInfo.emplace().Id = alliance;
    player.WarCoins = coins;
    player.Position = int32_t(score.size());
  }
  const auto reported = [&](const std::string& alliance, EAllianceWarsMemberSorting sorting) {
    std::string text;
    for (const auto& one : AllianceWarsOverviewMembersTab::InOrder(score, alliance, sorting)) {
      text += std::to_string(one->Position) + one->Name + " ";
    }
    return text;
  };
  EXPECT_EQ(reported("", EAllianceWarsMemberSorting::COINS_DONATED), "1fox 2ben 3ann ");
  EXPECT_EQ(reported("owls", EAllianceWarsMemberSorting::COINS_DONATED), "1ben 2ann ");
  EXPECT_EQ(reported("owls", EAllianceWarsMemberSorting::WINS), "1ann 2ben ");
  EXPECT_EQ(score[2]->Position, 3);
}

TEST(WarOverviewTest, EachMilestoneFillsAnEqualPartOfTheBar) {
  std::vector<AllianceWarsMilestone> milestones;
  for (const int32_t score : {100, 200, 300}) {
    milestones.emplace_back(Client::TAllianceWarsMilestone()).MinScore = score;
  }
  const auto progress = [&](int64_t score) {
    return MathUtils::MilestoneProgress(milestones, &AllianceWarsMilestone::MinScore, score);
  };
  EXPECT_EQ(progress(0), 0);
  EXPECT_FLOAT_EQ(progress(150), (1 + 0.75f) / 3);
  EXPECT_EQ(progress(900), 1);
  milestones.clear();
  EXPECT_EQ(progress(10), 0);
}

}  // namespace
}  // namespace Quib
