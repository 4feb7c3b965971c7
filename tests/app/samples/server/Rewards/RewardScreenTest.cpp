// The popup that shows the player's rewards, and what follows it.
#include <random>

#include "engine/render/Texture.h"
#include "engine/ui/UiRect.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Rewards/RewardPopupFacade.h"
#include "source/Features/Rewards/RewardSystemHelper.h"
#include "source/Features/Rewards/Screen/RewardSystemDefaultViewModel.h"
#include "source/Features/Rewards/Screen/RewardWidgets.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/Leftovers.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

using Drops = GIItemDropEntity::List;

struct RewardScreenTest : StartedGame {
  void SetUp() override {
    Start();
    ASSERT_TRUE(GoHome());
  }
  static std::shared_ptr<GIItemDropEntity> Drop(const std::string& item, int32_t amount) {
    return std::make_shared<GIItemDropEntity>(item, amount);
  }
  // Returns pieces of this many characters, this many promotions and other items.
  static Drops Some(int32_t characters, int32_t promotions, int32_t others) {
    static constexpr const char *heroes[] = {"ember", "frost", "thorn", "wall", "chief", "judge"},
                                *goods[] = {"gold",
                                            "gems",
                                            "wood",
                                            "iron",
                                            "ticket",
                                            "masks",
                                            "potion_small",
                                            "potion_large",
                                            "atom_north",
                                            "boost_cube",
                                            "trophies",
                                            "golden_ticket",
                                            "special_boost_cube"};
    Drops drops;
    for (int32_t i = 0; i < characters; ++i) drops.push_back(Drop(std::string("piece_") + heroes[i], 5));
    for (int32_t i = 0; i < promotions; ++i) drops.push_back(Drop("promotion_ember", 1 + i % 7));
    for (int32_t i = 0; i < others; ++i) drops.push_back(Drop(goods[i], 1001 + i));
    return drops;
  }
  static void Show(const std::string& title, const Drops& drops, Engine::Callback<void()> seen = {}) {
    The<RewardPopupFacade>()->ShowRewardsPopup(title, drops, "", "", seen, false);
  }
  static RewardSystemDefaultViewModel& Screen() {
    return *Engine::Scenes::FindAll<RewardSystemDefaultViewModel>().front();
  }
  bool Opens(const std::string& title) {
    const bool isOpen = App->FramesUntil([&] { return CanRead(title); });
    Wait(0.1f);
    return isOpen;
  }
  void GoOn() {
    Tap("Continue");
    Wait(0.2f);
  }
};

TEST_F(RewardScreenTest, FewRewardsAreShownInRowsAndManyInGrids) {
  struct Case {
    int32_t Characters, Promotions, Others;
    const char* Layout;  // the numbers of cards in the upper and the lower row
  };
  const Case cases[] = {{0, 0, 1, "1 0"},   {2, 0, 0, "2 0"},   {5, 0, 0, "5 0"},  {6, 0, 0, "3 3"},
                        {0, 7, 0, "5 2"},   {0, 11, 0, "grid"}, {0, 0, 6, "6 0"},  {0, 0, 7, "6 1"},
                        {0, 0, 13, "grid"}, {5, 0, 6, "5 6"},   {6, 0, 1, "grid"}, {1, 0, 7, "grid"}};
  for (const auto& [characters, promotions, others, layout] : cases) {
    Show("A", Some(characters, promotions, others));
    ASSERT_TRUE(Opens("A"));
    TapAt({60, 300});
    Wait(2);
    const auto& screen = Screen();
    const auto lengthOf = [](const RewardSystemDefaultViewModel::Row& row) {
      return std::to_string(row.Context->Elements.Count());
    };
    const std::string lower = screen.ShowBottomHorizontalList ? lengthOf(screen.BottomHorizontalList) : "0";
    EXPECT_EQ(screen.IsScrollableLayout ? "grid" : lengthOf(screen.TopHorizontalList) + " " + lower, layout);
    EXPECT_TRUE(CanRead("1,001") || others == 0 || characters > 5) << Texts();
    GoOn();
    GoHome();
  }
}

TEST_F(RewardScreenTest, ASingleRowShowsNamesAndOwnedAmounts) {
  Show("A", {Drop("gems", 900), Drop("wood", 3)});
  ASSERT_TRUE(Opens("A"));
  Wait(2);
  const auto owned = [](const std::string& item) {
    return "You own " + StringUtils::ToUnitPresentationCommaOnly(The<InventoryFacade>()->GetItemQuantity(item));
  };
  EXPECT_TRUE(CanRead("Gems") && CanRead("900") && CanRead(owned("gems"))) << Texts();
  EXPECT_TRUE(CanRead("Wood") && !CanRead("You own 0")) << Texts();
  GoOn();
  Show("B", Some(0, 0, 6));
  ASSERT_TRUE(Opens("B"));
  Wait(3);
  EXPECT_TRUE(CanRead("1,001") && CanRead("Gems") && CanRead("Masks")) << Texts();
  GoOn();
  Show("C", Some(0, 0, 7));
  ASSERT_TRUE(Opens("C"));
  Wait(3);
  EXPECT_TRUE(CanRead("1,001") && !CanRead("Gems")) << Texts();
}

TEST_F(RewardScreenTest, TheUpperRowStaysInPlaceWhenTheLowerOneAppears) {
  const auto height = [] { return Screen().Owner().Child("InRows/TopRow")->Position().Y; };
  for (const Drops& drops : {Some(1, 0, 1), Some(0, 0, 7)}) {
    Show("A", drops);
    ASSERT_TRUE(Opens("A"));
    const float before = height();
    ASSERT_FALSE(Screen().ShowBottomHorizontalList);
    Wait(4);
    EXPECT_TRUE(Screen().ShowBottomHorizontalList);
    EXPECT_NEAR(height(), before, 1) << drops.size();
    GoOn();
  }
}

TEST_F(RewardScreenTest, TheGridsScrollTogether) {
  Show("A", Some(6, 11, 13));
  ASSERT_TRUE(Opens("A"));
  EXPECT_TRUE(CanRead("Promotion 7") && !CanRead("Wall") && !CanRead("1,013")) << Texts();
  for (int32_t i = 0; i < 6 && !CanRead("1,013"); ++i) {
    Swipe({640, 200}, {640, 560});
    Wait(1);
  }
  EXPECT_TRUE(CanRead("1,013") && !CanRead("Promotion 7")) << Texts();
}

TEST_F(RewardScreenTest, ATapBesideTheRewardsShowsAllAndATapOnOneExplainsIt) {
  Show("A", Some(5, 0, 6));
  ASSERT_TRUE(Opens("A"));
  Wait(2);
  EXPECT_TRUE(CanRead("Ember") || CanRead("Thorn"));
  EXPECT_FALSE(CanRead("1,001"));
  TapAt({60, 300});
  Wait(1);
  for (const char* seen : {"Ember", "Frost", "Thorn", "Wall", "Chief", "1,001", "1,006"})
    EXPECT_TRUE(CanRead(seen)) << seen;
  EXPECT_TRUE(CanRead("Ready to join you!"));  // the player has 12 pieces of Ember and needs 10
  Tap("1,003");
  Wait();
  EXPECT_TRUE(CanSee("INFO_REWARD_SYSTEM_SUMMARY") && CanRead("Wood")) << Texts();
  PressBackKey();
  Wait();
  EXPECT_TRUE(CanSee("REWARD_SYSTEM_POPUP"));
  PressBackKey();
  Wait();
  EXPECT_TRUE(IsHome());
}

TEST_F(RewardScreenTest, EachRewardIsShownOnceHoweverManyArrive) {
  std::string reported;
  const auto seen = [&reported](char name) { return [&reported, name] { reported += name; }; };
  Show("A", Some(0, 0, 1), seen('a'));
  Show("B", Some(0, 0, 2), seen('b'));  // before the first popup is open
  ASSERT_TRUE(Opens("A"));
  Show("C", Some(0, 0, 3), [&] {
    seen('c')();
    Show("E", Some(0, 0, 1), seen('e'));
  });
  Show("D", Some(0, 0, 3), seen('d'));
  for (const char* title : {"A", "B", "C", "E", "D"}) {
    ASSERT_TRUE(Opens(title)) << title << reported << Texts();
    GoOn();
  }
  Wait();
  EXPECT_TRUE(IsHome());
  EXPECT_EQ(reported, "abced");
}

TEST_F(RewardScreenTest, EqualItemsAreAddedUpEachTimeTheyAreShown) {
  const auto data = RewardSystemHelper::ConvertFromGiItemDropEntityList(
      {Drop("gold", 3), Drop("piece_frost", 2), Drop("gold", 4), Drop("piece_frost", 1), Drop("promotion_ember", 1),
       Drop("promotion_ember", 1)},
      "A");
  for (int32_t i = 0; i < 2; ++i) {
    Morvent::UIManager::Instance().ChangeState("REWARD_SYSTEM_POPUP", data);
    ASSERT_TRUE(Opens("A"));
    TapAt({60, 300});
    Wait(2);
    EXPECT_TRUE(CanRead("7") && CanRead("+3")) << Texts();
    EXPECT_EQ(data->TazoRewards.size(), 3u);
    Morvent::UIManager::Instance().DisableLayer(2);
    Wait();
  }
}

TEST_F(RewardScreenTest, OwnedPromotionsAreExplainedAfterTheRewards) {
  std::string reported;
  for (const char* expected : {"", "Already yours", "Instead of promotion 1"}) {
    Show("A", {Drop("promotion_ember", *expected == 'I' ? 5 : 1)}, [&reported] { reported += "seen "; });
    ASSERT_TRUE(Opens("A"));
    GoOn();
    Wait();
    EXPECT_EQ(IsHome(), !*expected);
    if (!*expected) continue;
    EXPECT_TRUE(CanRead(expected)) << Texts();
    Tap("OK");
    Wait();
    EXPECT_TRUE(IsHome());
  }
  EXPECT_EQ(reported, "seen seen seen ");
}

TEST_F(RewardScreenTest, ARecycledWidgetShowsNothingOfThePreviousReward) {
  const auto reward = [](const std::string& item, int32_t amount) {
    return RewardSystemHelper::ConvertGiItemDropEntity("", "", Drop(item, amount));
  };
  EXPECT_EQ(Leftovers<CharacterPieceRewardViewModel>(reward("piece_ember", 9), reward("piece_frost", 1)), "");
  EXPECT_EQ(Leftovers<PromotionRewardViewModel>(reward("promotion_ember", 7), reward("promotion_mend", 1)), "");
  EXPECT_EQ(Leftovers<DefaultRewardViewModel>(reward("gold", 9), reward("nobody knows this", 1)), "");
}

TEST_F(RewardScreenTest, ManyVisitsLeaveNothingBehind) {
  const auto count = [] { return Engine::Scenes::FindAll<Engine::Component>(true).size(); };
  size_t second = 0;
  for (int32_t visit = 1; visit <= 12; ++visit) {
    for (const int32_t others : {3, 13}) {  // few rewards stand in rows, many in a grid
      Show("A", Some(3, 0, others));
      ASSERT_TRUE(Opens("A"));
      Wait(0.1f * float(visit));
      GoOn();
    }
    if (visit == 2) second = count();
  }
  EXPECT_LE(count(), second + 20);  // popups at home appear and disappear
}

TEST_F(RewardScreenTest, RandomTapsAlwaysLeadHome) {
  std::mt19937 random(6);
  const auto any = [&](int32_t count) { return int32_t(random() % uint32_t(count)); };
  int32_t shown = 0, seen = 0;
  for (int32_t i = 0; i < (getenv("LONG_RUNS") ? 10'000 : 300); ++i) {
    if (any(8) == 0) {
      ++shown;
      Show("A", Some(any(7), any(4), any(14)), [&seen] { ++seen; });
    }
    if (any(15) == 0) PressBackKey();
    if (Shows("REWARD_SYSTEM_POPUP")) TapAt({float(any(1280)), float(any(720))});
    App->Frames(any(40));
  }
  for (int32_t i = 0; i < shown * 3 && seen < shown; ++i) {
    GoHome();
    Wait(0.2f);
  }
  EXPECT_TRUE(GoHome());
  EXPECT_EQ(seen, shown);
  EXPECT_GT(shown, 10);
}

}  // namespace
}  // namespace Quib
