/*
 * Checks how rewards on screen find their place, on a small canvas built from text. A follower
 * takes the position of a reference of its type, and a card moves between three points over time,
 * so positions are read after some frames have run.
 */
#include "source/Features/Rewards/Screen/RewardAnchors.h"

#include <gtest/gtest.h>

#include "tests/support/TestScene.h"

using namespace Quib;

struct RewardAnchorsTest : testing::Test, TestScene {
  void LoadOnCanvas(const std::string& objects) {
    Load(R"({ "name": "Canvas", "Canvas": {}, "children": [)" + objects + "] }");
    App->Frames(2);
  }
  static Engine::Vector2 PlaceOf(const char* name) { return Object(name).Find<Engine::UiRect>()->AnchoredPosition; }
};

TEST_F(RewardAnchorsTest, AFollowerIsPlacedAtItsReference) {
  LoadOnCanvas(R"({ "name": "Bar", "UiRect": { "AnchoredPosition": [100, 50] }, "children": [
      { "name": "Gems", "UiRect": { "AnchoredPosition": [30, 0] }, "UIRewardPositionReference": { "_rewardType": "Gem" } },
      { "name": "Others", "UIRewardPositionReference": { "_rewardType": "Gem" } } ] },
    { "name": "Prize", "UIRewardFollowReference": { "_type": "Gem" } },
    { "name": "Lost", "UIRewardFollowReference": { "_type": "Trophy" } })");
  // The places of parent and child add up: 100 + 30. Without a reference of its type, a follower
  // rests at (0, 750).
  EXPECT_EQ(PlaceOf("Prize"), (Engine::Vector2{130, 50}));
  EXPECT_EQ(PlaceOf("Lost"), (Engine::Vector2{0, 750}));
  Engine::Destroy(Object("Gems"));
  App->Frames(2);
  // Others has no offset of its own, so it lies where Bar is.
  EXPECT_EQ(PlaceOf("Prize"), (Engine::Vector2{100, 50}));  // the reward follows another place of the same kind
  Find<UIRewardFollowReference>("Lost").SetType(UIRewardType::Gem);
  App->Frame();
  EXPECT_EQ(PlaceOf("Lost"), (Engine::Vector2{100, 50}));
}

TEST_F(RewardAnchorsTest, ACardGlidesToTheMiddleAndThenIntoTheGrid) {
  LoadOnCanvas(R"({ "name": "Start", "UiRect": { "AnchoredPosition": [0, -300] } }, { "name": "Middle", "UiRect": {} },
    { "name": "Grid", "UiRect": { "AnchoredPosition": [200, 0] } },
    { "name": "Card", "UIRewardCard": { "startPoint": "#Start", "middlePoint": "#Middle", "gridPoint": "#Grid" } })");
  auto& card = Find<UIRewardCard>("Card");
  // Two frames in, the card has barely left its start at -300.
  EXPECT_LT(PlaceOf("Card").Y, -250);
  EXPECT_FALSE(Object("Grid").IsActive());
  App->Frames(150);
  EXPECT_NEAR(PlaceOf("Card").Y, 0, 1);
  // Together the flags send the card on and switch on the grid object, which was inactive until
  // now.
  card.goToGrid = card.enableGridObject = true;
  App->Frame();
  EXPECT_TRUE(Object("Grid").IsActive());
  EXPECT_LT(PlaceOf("Card").X, 10);  // the card turns towards the grid and doesn't jump
  App->Frames(150);
  EXPECT_NEAR(PlaceOf("Card").X, 200, 1);
  // Hiding the card hides its grid object as well.
  Object("Card").SetActive(false);
  EXPECT_FALSE(Object("Grid").IsActive());
}
