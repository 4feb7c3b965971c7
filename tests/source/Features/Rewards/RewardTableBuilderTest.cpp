/*
 * Checks how the odds of a reward become the table shown to the player. The fixture fills a
 * catalogue and a reward info, Table builds the list from them, and Read prints entries and
 * chances together, each chance tied to the position of its entry. Plain items keep their amounts,
 * while promotions are read by level and may be grouped or moved.
 */
#include "source/Features/Rewards/RewardTableBuilder.h"

#include "protocol/odds_disclosure.h"
#include "source/Features/Rewards/RewardInfoListHelper.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GICharacterPromotion.h"
#include "source/Game/Catalogue/Models/GIResources.h"
#include "source/Game/Catalogue/Models/RewardDrop.h"
#include "tests/support/OwnedItems.h"

namespace Quib {
namespace {

using Odds = std::vector<std::pair<int32_t, double>>;  // least amount, or level, and its chance

Client::TRewardItem Item(const std::string& id, const Odds& odds) {
  Client::TRewardItem item;
  item.GameItemId = id;
  item.Min = 2;
  item.Max = 5;
  for (const auto& [min, chance] : odds) {
    auto& one = item.Odds.emplace_back();
    one.Min = min;
    one.Chance = chance;
  }
  return item;
}

struct RewardTableBuilderTest : OwnedItemsTest {
  Client::TRewardInfo Info;

  RewardTableBuilderTest() {
    Client::TCharacter chief;
    chief.Id = chief.Name = "chief";
    AddModel<GICharacter>(chief);
    for (int i = 1; i <= 7; ++i) {
      Client::TCharacterPromotion promotion;
      promotion.Id = promotion.Name = "promotion_" + std::to_string(i);
      // The seventh promotion belongs to a character that the catalogue doesn't have.
      promotion.CharacterId = i < 7 ? "chief" : "nobody";
      AddModel<GICharacterPromotion>(promotion);
    }
    for (const char* id : {"gold", "wood", "iron"}) {
      Client::TMaterial material;
      material.Id = material.Name = id;
      AddModel<GIMaterial>(material);
    }
    Info.RewardId = "chest";
  }
  RewardInfoList Table() const { return *RewardTableBuilder(Catalogue).Build("product", Info); }

  // "gold 2, level 3" with "…" behind what stands for several; then the chances, each with the place of its entry.
  static std::string Read(const RewardInfoList::Items& items, const RewardInfoChanceGroup& group) {
    std::string text;
    for (const auto& item : items) {
      text += item->RewardInfoPromotion ? "level " + std::to_string(item->RewardInfoPromotion->Level)
                                        : item->Drop->ItemId + " " + std::to_string(item->Drop->Min);
      text += item->IsGroup ? "…, " : ", ";
    }
    for (const auto& odds : group.Odds) {
      // A chance whose entry isn't listed gets the place past the end, which is 5 for a list of
      // five.
      const auto place = std::ranges::find(items, odds->Item) - items.begin();
      text += std::to_string(place) + ":" + std::to_string(int(odds->Chance)) + " ";
    }
    return text;
  }
};

TEST_F(RewardTableBuilderTest, PromotionsAreListedAfterItemsByLevel) {
  Info.PossibleItems = {Item("promotion_1", {{4, 10}, {2, 20}}), Item("gold", {{2, 30}, {4, 5}}),
                        Item("promotion_2", {{3, 7}}),           Item("promotion_1", {{4, 1}}),
                        Item("nobody knows this", {{2, 9}}),     Item("promotion_7", {{6, 3}})};
  const RewardInfoList table = Table();
  EXPECT_EQ(table.Id + " " + table.RewardId, "product chest");
  // Entries for several come before single ones, each part by rising level. Level 4 collects 10 +
  // 1 = 11; level 6 counts as several because its character is unknown. The chances of promotions
  // keep the order in which their levels first appear: 4, 2, 3, 6.
  EXPECT_EQ(Read(table.Possible, table.PossibleOdds),
            "gold 2, level 4…, level 6…, level 2, level 3, 0:30 0:5 5:9 1:11 3:20 4:7 2:3 ");  // 5: in no entry

  Info.PossibleItems = {};
  for (int i = 1; i <= 6; ++i) {
    // Odd numbers get level 2 and even ones level 1, so each level has three promotions of 10,
    // hence 30. Level 2 appears first, and so does its chance.
    Info.PossibleItems.push_back(Item("promotion_" + std::to_string(i), {{1 + i % 2, 10}}));
  }
  const RewardInfoList grouped = Table();
  EXPECT_EQ(Read(grouped.Possible, grouped.PossibleOdds), "level 1…, level 2…, 1:30 0:30 ");
  // Five promotions still get an entry each; it was the sixth that made the list fold into levels.
  Info.PossibleItems.pop_back();
  EXPECT_EQ(Table().Possible.size(), 5u);
}

TEST_F(RewardTableBuilderTest, AGuaranteedPromotionOfUnknownLevelIsOneOfSeveral) {
  // With two possible levels, promotion_1 leaves the guaranteed list and becomes the last
  // one-of-several group. Gold stays, as only its amount varies.
  Info.GuaranteedItems = {Item("promotion_1", {{3, 75}, {4, 25}}), Item("promotion_2", {{1, 100}}),
                          Item("gold", {{2, 60}, {3, 40}})};
  Info.GuaranteedOneOfTheseItems = {{Item("wood", {}), Item("iron", {})}};
  const RewardInfoList table = Table();
  EXPECT_EQ(Read(table.Guaranteed, table.GuaranteedOdds), "gold 2, level 1, 0:60 0:40 1:100 ");
  ASSERT_EQ(table.OneGuaranteed.size(), 2u);
  EXPECT_EQ(Read(table.OneGuaranteed[0], table.OneGuaranteedOdds[0]), "wood 2, iron 2, ");
  EXPECT_EQ(Read(table.OneGuaranteed[1], table.OneGuaranteedOdds[1]), "level 3, level 4, 0:75 1:25 ");

  RewardInfoListHelper::Drops drops;  // promotions aren't drops
  // The same list is passed twice, so the second call must replace the drops of the first. The
  // three are gold, wood and iron.
  for (bool mergeSameId : {false, true}) {
    ASSERT_TRUE(RewardInfoListHelper::GetDropsFromRewardInfoList(drops, table, true, mergeSameId));
    EXPECT_EQ(drops.size(), 3u);
  }
}

}  // namespace
}  // namespace Quib
