// The text in a reward's cell, for each kind of record that describes a reward.
#include "engine/render/Texture.h"
#include "source/Features/Leaderboards/GILeaderboardPoint.h"
#include "source/Features/Rewards/InfoRewardPopupData.h"
#include "source/Features/Rewards/Items/BattlePassRewardData.h"
#include "source/Features/Rewards/Items/RewardViewModel.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Catalogue/Models/RewardDrop.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/Items/PlayerItem.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/Leftovers.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

std::shared_ptr<GIItemDropEntity> Drop(const std::string& item, int32_t amount, bool isSpecial = false) {
  return std::make_shared<GIItemDropEntity>(item, amount, isSpecial);
}
std::shared_ptr<RewardDrop> Range(const std::string& item, int32_t min, int32_t max) {
  auto drop = std::make_shared<RewardDrop>();
  drop->ItemId = item;
  drop->Min = min;
  drop->Max = max;
  return drop;
}
std::shared_ptr<RewardInfoItem> Group(const std::string& icon) {
  return std::make_shared<RewardInfoItem>(icon, "any_material", true, Range("", 1, 3), 1, nullptr);
}

struct RewardCellTest : StartedGame {
  RewardViewModel* Cell = nullptr;

  void SetUp() override {
    Start();
    ASSERT_TRUE(GoHome());
    Cell = &Engine::SceneObject::Create("cell").Add<RewardViewModel>();
  }
  std::string Report(const Engine::Any& record) {
    Cell->UpdateIfDirty(record);
    return Cell->GameItemName.Value() + " | " + Cell->Amount.Value() + " | " + Cell->OwnedAmount.Value();
  }
  static void Own(const std::string& item, int32_t amount) { The<InventoryFacade>()->GetItem(item)->Quantity = amount; }
};

TEST_F(RewardCellTest, ACellShowsNameAmountAndOwnedAmount) {
  EXPECT_EQ(Report(Drop("gold", 999)), "gold_name | 999 | You own 5,000");
  EXPECT_EQ(Report(Drop("gold", 1500)), "gold_name | 1.5k | You own 5,000");
  EXPECT_EQ(Report(Range("gold", 1000, 2000)), "gold_name | 1k-2k | You own 5,000");
  EXPECT_EQ(Report(Drop("piece_ember", 3)), "ember_name | 3 | You own 12/10");
  EXPECT_TRUE(Cell->IsCharacter);
  EXPECT_EQ(Report(Drop("drop_common_guard", 1)), "Common gadget of the Guard | 1 | You own 2");
  EXPECT_EQ(Report(Drop("promotion_chief", 7)), "Chief, promotion 7 |  | ");
  EXPECT_TRUE(Cell->IsSpecialDrop);
  EXPECT_EQ(Report(Group("gold")), "any_material | 1-3 | ");
  EXPECT_TRUE(Cell->Icon.Value() && !Cell->IsUnknown);
  Client::TMaterial points;
  points.Id = "points_of_a_past_event";
  The<GameItemFacade>()->AddClientSideGameItem(MakeItem<GILeaderboardPoint>(std::move(points)));
  EXPECT_EQ(Report(Drop("points_of_a_past_event", 30)), " | 30 | You own 0");
  EXPECT_EQ(Report(Drop("nobody knows this", 1)), " |  | ");
  EXPECT_TRUE(Cell->IsUnknown && !Cell->IsEmpty);
  EXPECT_EQ(Report(7), " |  | ");
  EXPECT_TRUE(Cell->IsEmpty && !Cell->IsUnknown);
}

// A full stock is shown by the colour, and by a text instead of an amount that would be lost.
TEST_F(RewardCellTest, ACellWarnsAboutAFullStock) {
  std::string reported;
  for (int32_t owned : {10, 38, 45, 50}) {  // of 50
    Own("potion_large", owned);
    Report(Drop("potion_large", 1));
    reported += Cell->Amount.Value() + " " + std::to_string(Cell->MaterialIndex) + ", ";
    Report(nullptr);
  }
  EXPECT_EQ(reported, "1 0, 1 1, 1 1, Full 1, ");
}

TEST_F(RewardCellTest, AnEqualRewardIsNotRedrawn) {
  int32_t drawn = 0;
  Cell->GameItem.OnPropertyChanged.Add([&](const Engine::Any&) { ++drawn; });
  Report(Drop("gold", 20));
  Own("gold", 7);
  EXPECT_EQ(Report(Drop("gold", 20)), "gold_name | 20 | You own 7");
  EXPECT_EQ(drawn, 1);
  Report(Drop("gold", 20, true));
  EXPECT_EQ(drawn, 2);
  Cell->OnHide();
  Cell->OnShow();
  EXPECT_EQ(drawn, 3);
}

TEST_F(RewardCellTest, ARecycledCellShowsNothingOfItsLastReward) {
  const std::vector<Engine::Any> records{Drop("piece_ember", 2, true), Drop("drop_common_guard", 1), Group("gold"),
                                         Drop("crate_gold", 1),        Range("gold", 5, 9),          nullptr};
  for (const auto& before : records) {
    for (const auto& now : records) EXPECT_EQ(Leftovers<RewardViewModel>(before, now), "");
  }
}

TEST_F(RewardCellTest, ARewardOfThePassStaysHiddenUntilItIsRevealed) {
  const auto reward = std::make_shared<BattlePassRewardData>(std::make_shared<GIItemDropEntity>("gold", 5));
  const auto show = [&]() -> RewardViewModel& {
    auto& cell = Engine::SceneObject::Create("cell").Add<RewardViewModel>();
    cell.SetData(reward);
    cell.OnShow();
    return cell;
  };
  auto& early = show();
  EXPECT_TRUE(early.HideAnimationBinding && !early.RevealAnimationBinding && !early.SkipAnimationBinding);
  reward->Reveal();
  EXPECT_TRUE(early.RevealAnimationBinding);
  auto& late = show();
  EXPECT_TRUE(late.SkipAnimationBinding && !late.HideAnimationBinding);
}

}  // namespace
}  // namespace Quib
