#include <gtest/gtest.h>

#include "protocol/player_gadgets.h"
#include "source/Game/Catalogue/ModelList.h"
#include "source/Game/Catalogue/Models/GIGadgetDrop.h"
#include "source/Game/Catalogue/Models/GIGadgetRarity.h"

namespace Quib {

TEST(GadgetModelsTest, GadgetsOfAResponseBecomeCatalogueItems) {
  auto response = std::make_shared<Client::TListPlayerGadgetsResponse>();
  Client::TGadgetDrop drop;
  drop.Identifier = "drop_1";
  drop.RarityId = "r2";
  response->GadgetDrops = {drop};
  Client::TGadgetRarity rarity;
  rarity.Identifier = "r2";
  rarity.LocalizationKeyMap["TITLE"] = "rare";
  response->GadgetRarities = {rarity};
  const CatalogueIndex index = ModelList::Read(response);
  const auto known = std::dynamic_pointer_cast<GIGadgetDrop>(index.ById("drop_1"));
  ASSERT_TRUE(known);
  EXPECT_EQ(known->RarityAndSetKey(), "r2_");
  EXPECT_EQ(index.OfType(GameItemType::GadgetRarity).at(0)->GetLocalizationKey("TITLE"), "rare");
}

TEST(GadgetModelsTest, StatIncreasesAreCountedInIntervals) {
  Client::TGadgetRarity record;
  auto& attack = record.AllowedPrimaryStat[int32_t(Battle::EStatBoostType::Attack)];
  attack.IncreaseMinValue = 10;
  attack.IncreaseMaxValue = 33;
  const auto rarity = MakeItem<GIGadgetRarity>(record);
  EXPECT_EQ(rarity->GetNumberOfIntervals(Battle::EStatBoostType::Attack, 5), 11);
  EXPECT_TRUE(rarity->UnequipCostCurve().IsEmpty());
  for (auto [interval, next] : {std::pair{0, 0}, {1, 2}, {3, 3}}) {
    record.SubStatUpgradeInterval = interval;
    EXPECT_EQ(MakeItem<GIGadgetRarity>(record)->GetNextLevelToUpgradeSubstat(), next);
  }
}

}  // namespace Quib
