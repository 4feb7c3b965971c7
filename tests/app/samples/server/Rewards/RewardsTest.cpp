// The server's rewards, as the reward screen shows them.
#include "source/Features/Rewards/RewardInfoList.h"
#include "source/Features/Rewards/RewardPopupFacade.h"
#include "source/Features/Rewards/RewardSystemHelper.h"
#include "source/Features/Rewards/RewardsFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/RewardDrop.h"
#include "source/Game/Inventory/Items/PlayerItemDropAsync.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

TEST_F(StartedGame, RewardsMissingInTheCatalogueAreShown) {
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

TEST_F(StartedGame, PiecesShowTheProgressOfTheirCharacter) {
  Start();
  ASSERT_TRUE(GoHome());
  const auto popups = Locator().Resolve<RewardPopupFacade>();
  const PiecesByCharacter milestone{{"ember", {3, 20}}};
  struct Case {
    bool IsPredicted;
    const PiecesByCharacter* Counts;
    int32_t Start, End;
  };
  for (auto [isPredicted, from, start, end] :
       {Case{false, nullptr, 5, 12}, {true, nullptr, 12, 17}, {true, &milestone, 3, 20}}) {
    StorePurchasedItemGroupData::CharacterList characters;
    StorePurchasedItemGroupData::MaterialList materials, duplicates;
    for (const auto& drop :
         {std::make_shared<GIItemDropEntity>("piece_ember", 5), std::make_shared<GIItemDropEntity>("gold", 9),
          std::shared_ptr<GIItemDropEntity>(std::make_shared<DuplicatedPromotionDrop>("iron", 2))}) {
      popups->AddIntoPurchasedList(drop, characters, materials, duplicates, isPredicted, from);
    }
    EXPECT_EQ(materials.size(), 1u);
    EXPECT_EQ(duplicates.size(), 1u);
    ASSERT_EQ(characters.size(), 1u);
    const auto& pieces = dynamic_cast<const StorePurchasedCharacterData&>(*characters[0]);
    EXPECT_EQ(pieces.StartCountPieces(), start);
    EXPECT_EQ(pieces.EndCountPieces(), end);
    EXPECT_EQ(pieces.PiecesRequiredMessage, "10");
    EXPECT_EQ(pieces.UnlockOrActivateMessage, "Ready to join you!");
  }
}

TEST_F(StartedGame, PossibleRewardsComeFromTheServer) {
  Start();
  ASSERT_TRUE(GoHome());
  const auto rewards = Locator().Resolve<RewardsFacade>();
  rewards->ResetRewardInfoCache();  // some rewards were already requested at home
  const std::string path = "/infobutton/getHashInfo";
  int failures = 0;
  Server.Refuse(path, Client::TECustomErrorType::ERROR_RECIPE_INTERNAL);
  rewards->GetRewardHashInfo("rewards_gold", {}, [&] { ++failures; });
  ASSERT_TRUE(App->FramesUntil([&] { return failures == 1; }));

  rewards->GetRewardHashInfo("rewards_gold", {});
  ASSERT_TRUE(App->FramesUntil([&] { return rewards->TryGetCachedHashInfo("rewards_gold") != nullptr; }));
  const auto table = rewards->TryGetCachedHashInfo("rewards_gold");
  EXPECT_EQ(table->Id, "reward_gold");
  ASSERT_EQ(table->OneGuaranteed.size(), 1u);
  EXPECT_EQ(table->OneGuaranteed[0][1]->RewardInfoPromotion->Character->Id(), "chief");
  EXPECT_TRUE(table->Possible[1]->IsGroup);
  EXPECT_EQ(table->Possible[0]->Drop->Min, 1);

  RewardsFacade::Tables tables;
  const auto callback = [&](const RewardsFacade::Tables& reported) { tables = reported; };
  rewards->ListGachaRewardHashInfo({"rewards_north", "rewards_gold", "unknown"}, callback);
  ASSERT_TRUE(App->FramesUntil([&] { return tables.size() == 2; }));
  EXPECT_TRUE(tables["rewards_north"]->Jackpot[0]->Drop->IsSpecial);
  rewards->ListProductRewardInfos({"product_ticket"}, callback);
  ASSERT_TRUE(App->FramesUntil([&] { return tables.contains("product_ticket"); }));
  EXPECT_TRUE(tables["product_ticket"]->IsItemInReward("ticket"));

  Morvent::UIManager::Instance().ChangeState("CAMPAIGN");  // on this screen a possible reward has the minimum 0
  ASSERT_TRUE(App->FramesUntil([] { return Shows("CAMPAIGN"); }));
  rewards->ResetRewardInfoCache();
  rewards->ListRewardHashInfo({"rewards_gold"}, callback);
  ASSERT_TRUE(App->FramesUntil([&] { return tables.contains("rewards_gold") && tables.size() == 1; }));
  EXPECT_EQ(tables["rewards_gold"]->Possible[0]->Drop->Min, 0);
  EXPECT_EQ(tables["rewards_gold"]->Guaranteed[0]->Drop->Min, 20);
}

}  // namespace
}  // namespace Quib
