// What the server gives, as the reward screen shows it.
#include "source/Features/Rewards/RewardSystemHelper.h"
#include "source/Game/Catalogue/Models/GIModel.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

TEST_F(StartedGame, DropsAreShownAlsoWhenTheCatalogueLacksThem) {
  Start();
  ASSERT_TRUE(GoHome());
  auto closed = std::make_shared<bool>();
  const auto data = RewardSystemHelper::ConvertFromGiItemDropEntityList(
      {std::make_shared<GIItemDropEntity>("gold", 500, true, true), std::make_shared<GIItemDropEntity>("future", 1)},
      "Well done", [closed] { *closed = true; });
  EXPECT_EQ(data->ScreenTitle, "Well done");
  ASSERT_EQ(data->CommonRewards.size(), 2u);
  const auto gold = std::dynamic_pointer_cast<DefaultRewardData>(data->CommonRewards[0]);
  EXPECT_EQ(gold->GameItem->Name(), "gold");
  EXPECT_TRUE(gold->IgnoreQuantityCap && gold->IsSpecialDrop);
  EXPECT_EQ(data->CommonRewards[1]->GameItem, nullptr);
  data->RewardsProcessed();
  EXPECT_TRUE(*closed);
}

}  // namespace
}  // namespace Quib
