#include <gtest/gtest.h>

#include "protocol/item_drops.h"
#include "source/Game/Catalogue/Models/GIGacha.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Catalogue/Models/GIReward.h"
#include "source/Game/Catalogue/Models/Unused/GIGachaPrioritization.h"

namespace Quib {

using namespace Client;

TEST(RewardModelsTest, DropsOfOneItemAreAddedUp) {
  std::vector<TItemDrop> records(4);
  for (auto [i, itemId, amount] : {std::tuple(0, "gold", 10), {1, "gems", 5}, {2, "gold", 7}}) {
    records[size_t(i)].ItemId = itemId;
    records[size_t(i)].Amount = amount;
  }
  records[0].IsSpecial = true;
  const auto sums = GIItemDropEntity::ConvertListFromTItemDrop(records);
  ASSERT_EQ(sums.size(), 2u);
  EXPECT_EQ(sums[0]->ItemId + sums[1]->ItemId, "goldgems");
  EXPECT_EQ(sums[0]->Amount, 17);
  EXPECT_TRUE(sums[0]->IsSpecialDrop);
  GIItemDropEntity::ConvertListFromTItemDrop(records);
  EXPECT_EQ(sums[0]->Amount, 17);
  EXPECT_EQ(GIItemDropEntity::Parse(records).size(), 4u);
}

TEST(RewardModelsTest, WheelsFollowTheSettingsOfTheirButtons) {
  TGacha record;
  record.Name = "tutorial_wheel";
  record.GachaWedges.resize(2);
  record.GachaWedges[1].Type = TEGachaWedgeType::JACKPOT_WEDGE;
  record.GachaWedges[1].AssetsMap[TEAssetType::TAZO] = "chief";
  record.Buttons.resize(2);
  record.Buttons[1].ButtonIndex = 1;
  record.Buttons[1].RibbonText["RIBBON_TEXT"] = "more";
  record.Buttons[1].IngredientAssetOverride[TEAssetType::ICON] = "video";
  const auto gacha = MakeItem<GIGacha>(record);
  const std::vector<GachaWedge> wedges = gacha->GachaWedges();
  EXPECT_EQ(wedges[0].Type, EGachaWedgeType::Common);
  EXPECT_EQ(wedges[1].Type, EGachaWedgeType::Jackpot);
  EXPECT_EQ(wedges[1].AssetsMap[EAssetType::Tazo], "chief");
  const std::vector<MultiSpinButton> buttons = gacha->ButtonConfigs();
  EXPECT_EQ(buttons[0].BannerTextKey, "");
  EXPECT_EQ(buttons[1].BannerTextKey, "more");
  EXPECT_EQ(buttons[1].RecipeOverridePath, "video");
  EXPECT_TRUE(gacha->IsTutorialGacha());
  record.Name = "Tutorial wheel";
  EXPECT_FALSE(MakeItem<GIGacha>(record)->IsTutorialGacha());
}

TEST(RewardModelsTest, TheFirstOfTheHeaviestGroupsIsOfferedFirst) {
  TGachaPrioritization record;
  EXPECT_EQ(MakeItem<GIGachaPrioritization>(record)->GetDefaultGachaConfigurationGroup(), nullptr);
  for (auto [tag, weight] : {std::pair("a", 5), {"b", 9}, {"c", 9}, {"b", 100}}) {
    TPrioritizedModelReferenceGroup group;
    group.Tag = tag;
    group.Weight = int8_t(weight);
    group.PrioritizedModelReferences.resize(3);
    group.PrioritizedModelReferences[0].Tag = "New_FTUE_wheel";
    group.PrioritizedModelReferences[1].Tag = "usual";
    group.PrioritizedModelReferences[1].CurrentPosition = 1;
    group.PrioritizedModelReferences[2].Tag = "usual";
    record.GachaReferenceGroupList.push_back(group);
  }
  const auto offered = MakeItem<GIGachaPrioritization>(record);
  EXPECT_EQ(offered->GetGroups().size(), 3u);
  const auto group = offered->GetDefaultGachaConfigurationGroup();
  EXPECT_EQ(group, offered->GetGroupByTag("b"));
  EXPECT_EQ(group->PrioritizedModelReferences.size(), 2u);
  EXPECT_TRUE(group->PrioritizedModelReferences.at("New_FTUE_wheel")->IsTutorial);
  EXPECT_EQ(group->PrioritizedModelReferences.at("usual")->CurrentPosition, 1);
}

}  // namespace Quib
