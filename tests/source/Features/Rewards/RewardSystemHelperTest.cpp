/*
 * Checks how lists of rewards are grouped, sorted and turned into what a reward screen shows. The
 * fixture's small factories build reward data, and Read flattens a list into one text, so an
 * expectation covers order, ids and amounts at once. Grouping and sorting run directly on such
 * lists. The last test starts one step earlier, with a store purchase, and follows its conversion
 * into a row of common rewards and a row of tazo rewards.
 */
#include "source/Features/Rewards/RewardSystemHelper.h"

#include <gtest/gtest.h>

#include <random>

#include "engine/Application.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GIGameEnergy.h"
#include "source/Game/Catalogue/Models/GIPlayerTitle.h"
#include "source/Game/Catalogue/Models/GIResources.h"

namespace Quib {

using Rewards = RewardSystemHelper::Rewards;

struct RewardSystemHelperTest : testing::Test {
  Engine::Application App;

  template <class T>
  static std::shared_ptr<T> Item(const std::string& id) {
    typename T::Source record;
    record.Id = record.Name = id;
    return MakeItem<T>(record);
  }
  template <class T>
  static std::shared_ptr<BaseRewardData> Common(const std::string& id, int32_t amount) {
    return std::make_shared<DefaultRewardData>("", "", Item<T>(id), amount, false, false);
  }
  // Without an item there is no id to group by, so two of these stay apart even in one list.
  static std::shared_ptr<BaseRewardData> Unknown(int32_t amount) {
    return std::make_shared<DefaultRewardData>("", "", nullptr, amount, false, false);
  }
  static std::shared_ptr<BaseRewardData> Gadget(int32_t amount) {
    return std::make_shared<GadgetRewardData>("", "", nullptr, amount);
  }
  static std::shared_ptr<StorePurchasedCharacterData> Bought(const std::string& id, int32_t amount, int32_t rarity = 0,
                                                             int32_t owned = 0) {
    auto pieces = std::make_shared<StorePurchasedCharacterData>(Item<GICharacter>(id), amount);
    pieces->Rarity = rarity;
    pieces->PiecesOwned = owned;
    return pieces;
  }
  static std::shared_ptr<BaseRewardData> Pieces(const std::string& id, int32_t amount, int32_t rarity = 0,
                                                int32_t owned = 0) {
    return std::make_shared<CharacterPieceRewardData>("", "", *Bought(id, amount, rarity, owned));
  }
  // Read prints the level of a promotion, since its Amount is expected to equal it: level 3 reads
  // as "chief 3".
  static std::shared_ptr<BaseRewardData> Promotion(const std::string& id, int32_t level) {
    return std::make_shared<PromotionRewardData>(
        "", "", StorePurchasedCharacterPromotionData(Item<GICharacter>(id), level, true));
  }
  static std::string Read(const Rewards& rewards) {  // "gold 5, chief 2"
    std::string all;
    for (const auto& reward : rewards) {
      all += (all.empty() ? "" : ", ") + (reward->GameItem ? reward->GameItem->Id() : "?") + " " +
             std::to_string(reward->Amount);
    }
    return all;
  }
};

TEST_F(RewardSystemHelperTest, RewardsOfOneItemAreAddedUp) {
  const Rewards common{Common<GIMaterial>("wood", 5), Gadget(1), Unknown(2),
                       Common<GIMaterial>("wood", 7), Gadget(1), Unknown(3)};
  Rewards grouped;
  // Rewards matching a predicate move ahead of the others and aren't merged, so both gadgets stay.
  // The two wood rewards become 5 + 7 = 12 at the place of the first.
  RewardSystemHelper::GroupRewards(common, grouped, {&RewardSystemHelper::RewardIsOfType<GadgetRewardData>});
  EXPECT_EQ(Read(grouped), "? 1, ? 1, wood 12, ? 2, ? 3");
  // The pointers are equal: the sum is written into the first wood reward of the input, so the
  // caller's own reward changes although the list is const.
  EXPECT_EQ(grouped[2], common[0]);
  // Empty input leaves the output as it was, while the next call replaces the five old entries
  // instead of adding to them.
  RewardSystemHelper::GroupRewards({}, grouped);
  EXPECT_EQ(grouped.size(), 5u);

  // Pieces of one character add up to 10 + 5 = 15, but promotions keep their own entries, because
  // their amount is a level.
  const Rewards tazos{Pieces("chief", 10), Promotion("chief", 3), Promotion("chief", 4), Pieces("chief", 5)};
  RewardSystemHelper::GroupRewards(tazos, grouped);
  EXPECT_EQ(Read(grouped), "chief 15, chief 3, chief 4");
}

TEST_F(RewardSystemHelperTest, TheBestRewardsComeFirst) {
  struct Row {
    Rewards Sorted;
    void (*Sort)(Rewards&, const RewardSystemHelper::Comparison&, bool);
  };
  // Each list is written in the expected order. Common rewards go by kind first, so 9 wood stand
  // before 500 gold, and then by amount. Promotions precede pieces, higher levels first. Pieces go
  // by rarity, then by pieces owned: lark with 80 owned precedes star with 70, although star's
  // amount is larger.
  const Row rows[] = {
      {{Common<GIPlayerTitle>("title", 1), Gadget(1), Common<GIMaterial>("wood", 9), Common<GIMaterial>("iron", 8),
        Common<GICurrency>("gold", 500), Common<GIGameEnergy>("energy", 3), Common<GIPotion>("potion", 900)},
       &RewardSystemHelper::SortCommonRewards},
      {{Promotion("judge", 7), Promotion("owl", 5), Promotion("chief", 5), Pieces("ember", 1, 3, 4),
        Pieces("lark", 50, 2, 80), Pieces("star", 60, 2, 70)},
       &RewardSystemHelper::SortTazoRewards},
  };
  std::mt19937 random(7);
  for (const Row& row : rows) {
    for (int i = 0; i < 50; ++i) {
      Rewards rewards = row.Sorted;
      std::ranges::shuffle(rewards, random);
      // An empty comparison selects the built-in order, and the flag, which alternates here, must
      // not reverse it.
      row.Sort(rewards, {}, i % 2 == 0);
      ASSERT_EQ(Read(rewards), Read(row.Sorted));
    }
  }
}

TEST_F(RewardSystemHelperTest, AScreenCanHaveItsOwnOrder) {
  // A negative result puts a first. A given comparison replaces the order by kind, and the flag
  // reverses it.
  const auto byAmount = [](const BaseRewardData& a, const BaseRewardData& b) { return a.Amount - b.Amount; };
  for (auto* sort : {&RewardSystemHelper::SortCommonRewards, &RewardSystemHelper::SortTazoRewards}) {
    Rewards rewards{Gadget(2), Unknown(3), Common<GIMaterial>("wood", 1)};
    sort(rewards, byAmount, false);
    EXPECT_EQ(Read(rewards), "wood 1, ? 2, ? 3");
    sort(rewards, byAmount, true);
    EXPECT_EQ(Read(rewards), "? 3, ? 2, wood 1");
  }
}

TEST_F(RewardSystemHelperTest, APurchaseIsShownInTwoRows) {
  using Materials = StorePurchasedItemGroupData::MaterialList;
  const auto wood = std::make_shared<StorePurchasedMaterialData>(Item<GIMaterial>("wood"), 5, true);
  const auto iron = std::make_shared<StorePurchasedMaterialData>(Item<GIMaterial>("iron"), 2, false);
  const auto purchase = std::make_shared<StorePurchasedItemGroupData>(
      "Box", true,
      StorePurchasedItemGroupData::CharacterList{Bought("a", 10), Bought("a", 5), Bought("b", 3), Bought("c", 1, 2),
                                                 Bought("c", 1, 2), Bought("c", 1, 2)},
      Materials{wood}, "reward", "", "product", Materials{iron});
  EXPECT_TRUE(purchase->Characters()[0]->HasSpecialReveal);
  EXPECT_TRUE(purchase->HasCharacterPieces());
  EXPECT_FALSE(purchase->HasCharacterPromotions());

  // The count 3 shows up in the title, but wood stays 5 and isn't multiplied. Both material lists
  // end up in the common row, in the order they were passed.
  const auto data = RewardSystemHelper::ConvertFromStorePurchaseData(*purchase, 3);
  EXPECT_EQ(data->ScreenTitle, "Box X3");
  EXPECT_EQ(Read(data->CommonRewards), "wood 5, iron 2");
  // Two entries of a character share a card, a third gets its own.
  EXPECT_EQ(Read(data->TazoRewards), "a 15, b 3, c 2, c 1");
  EXPECT_EQ(data->TazoRewards[0]->ProductId, "product");
  EXPECT_EQ(std::dynamic_pointer_cast<CharacterPieceRewardData>(data->TazoRewards[0])->StartCountPieces(), 15);

  const std::string usual = "reward_screen_title";  // the game has no texts of its own for these screens
  struct Case {
    Engine::Any Context;
    std::string Title;
  };
  // A purchase is understood bare or wrapped with a callback. A string or an empty context still
  // gives a screen, with the usual title and no common rewards.
  for (const Case& one : std::initializer_list<Case>{{purchase, "Box"},
                                                     {StorePurchasedItemGroupDataAndCallback{purchase, {}}, "Box"},
                                                     {std::string("a box"), usual},
                                                     {{}, usual}}) {
    const auto shown = RewardSystemHelper::ConvertFromObject(one.Context);
    EXPECT_EQ(shown->ScreenTitle, one.Title);
    EXPECT_EQ(shown->CommonRewards.empty(), one.Title == usual);
  }
}

}  // namespace Quib
