#include "source/Features/Leaderboards/LeaderboardPoints.h"

#include "source/Features/Leaderboards/EventLeaderboardFacade.h"
#include "source/Features/Leaderboards/EventLeaderboardInfo.h"
#include "source/Features/Rewards/RewardInfoList.h"
#include "source/Features/Store/StorePurchasedItems.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "tests/support/OwnedItems.h"

namespace Quib {
namespace {

struct Standings : EventLeaderboardFacade {
  Leaderboards All;
  Standings() {
    for (const char* id : {"race", "hunt"}) {
      auto& info = All.emplace_back(std::make_shared<EventLeaderboardInfo>());
      info->InstanceId = id;
      info->State = EEventLeaderboardState::Started;
      info->Config = std::make_shared<EventLeaderboardConfig>();
      info->Config->RewardScoreMap = {{"crate", 7}};
    }
  }
  int32_t GetEventLeaderboards(Leaderboards& leaderboards, bool, bool) const override {
    leaderboards = All;
    return 0;
  }
};

struct LeaderboardPointsTest : OwnedItemsTest {
  Standings Events;
  LeaderboardPoints Injection{CatalogueFacade, Events};

  static std::string Read(const RewardInjection::Drops& drops) {
    std::string text;
    for (const auto& drop : drops) text += std::to_string(drop->Amount) + " " + drop->ItemId + " ";
    return text;
  }
  static RewardInjection::Drops Drops(std::initializer_list<std::pair<const char*, int32_t>> drops) {
    RewardInjection::Drops made;
    for (const auto& [id, amount] : drops) made.push_back(std::make_shared<GIItemDropEntity>(id, amount));
    return made;
  }
};

TEST_F(LeaderboardPointsTest, EachRunningEventAddsItsPoints) {
  EXPECT_EQ(Read(Injection.GetUpdatedRewards("crate", Drops({{"gold", 5}}))), "5 gold 7 race 7 hunt ");
  EXPECT_EQ(Read(Injection.GetUpdatedRewards("stage", Drops({{"gold", 5}}))), "5 gold ");
  Events.All[0]->State = EEventLeaderboardState::Claim;
  EXPECT_EQ(Read(Injection.GetUpdatedRewards("crate", Drops({}))), "7 hunt ");
  const auto materials = Injection.GetUpdatedRewards("crate", RewardInjection::Materials());
  ASSERT_EQ(materials.size(), 1u);
  EXPECT_EQ(materials[0]->MaterialGameItem, CatalogueFacade.GetModelById("hunt"));
  const auto list = std::make_shared<RewardInfoList>();
  EXPECT_EQ(Injection.GetUpdatedRewards("crate", list)->Guaranteed.size(), 1u);
  EXPECT_TRUE(list->Guaranteed.empty());
  EXPECT_EQ(Injection.GetUpdatedRewards("stage", list), list);
}

TEST_F(LeaderboardPointsTest, RepeatedRequestsGiveTheSameSumOfRewards) {
  const auto given = Drops({{"gold", 5}, {"wood", 1}, {"gold", 2}});
  const std::vector<std::string> ids{"crate", "", "crate"};
  for (int32_t i = 0; i < 2; ++i) {
    EXPECT_EQ(Read(Injection.GetUpdatedRewards(ids, given)), "7 gold 1 wood 14 race 14 hunt ");
  }
}

}  // namespace
}  // namespace Quib
