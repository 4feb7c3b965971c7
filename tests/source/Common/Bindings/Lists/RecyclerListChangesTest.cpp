// A list is complete and in order after any change of its elements, its window or itself.
#include <random>

#include "source/Common/Components/LargerInOneRow.h"
#include "tests/source/Common/Bindings/Lists/RecyclerList.h"

namespace RecyclerListTestWorld {

// Disturbs a list in a window of 500 by 600 pixels and compares the places that `Seen()` reports
// with places calculated from element size, gap and scroll offset. `LoadList` builds the scene,
// `Screen()` supplies the elements, and `View()` or `List()` scrolls. Some checks follow a change
// directly and so require an update without waiting for a frame; others run frames first, because
// swipes and smooth scrolling take time. `WhenBound` is called while an element is being filled,
// which lets a change arrive in the middle of an update.
struct RecyclerListChangesTest : RecyclerListTest {};

// An element may change the list or its scroll position while it is shown. Both take effect once all elements are in
// place.
TEST_F(RecyclerListChangesTest, ElementsCanChangeTheList) {
  LoadList("Numbers",
           R"("_layoutType": "Vertical", "_scrollDirection": "Vertical", "_currentElementTemplateIndex": 1)");
  const auto shown = [] {
    std::vector<int32_t> indices;
    for (const auto& [index, place] : Seen()) {
      EXPECT_EQ(place.Y, float(index * 130));
      indices.push_back(index);
    }
    return indices;
  };
  // The list shrinks to three while the hundred are still being bound, so no element of the longer
  // list may be left over.
  ElementViewModel::WhenBound = [](int32_t) { Screen().Numbers = Numbers(3); };
  Screen().Numbers = Numbers(100);
  EXPECT_EQ(shown(), Numbers(3));

  // Element 50 is 130 high and ends in the middle of the window: (600 - 130) / 2 = 235.
  ElementViewModel::WhenBound = [](int32_t) { List().CentralizeAtIndex(50, false); };
  Screen().Numbers = Numbers(100);
  EXPECT_NEAR(Seen().at(50).Y, 235, 0.01f);

  // Scrolling binds elements that were not shown before, and that replaces the list. It starts at
  // the top again, where five rows fit at least partly: the fifth begins at 520, a sixth would
  // begin at 650.
  ElementViewModel::WhenBound = [](int32_t) { Screen().Numbers = Numbers(99); };
  View().SetPlace({0, 0.3f});
  EXPECT_EQ(shown(), Numbers(5));

  // An element that throws is reported as a problem, but must not keep the others from being
  // shown.
  ElementViewModel::WhenBound = [](int32_t) { throw Engine::Error("unlucky"); };
  Screen().Numbers = Numbers(100);
  EXPECT_EQ(shown(), Numbers(5));
  EXPECT_NE(Problems().find("ElementViewModel, failed: Error: unlucky"), std::string::npos);
}

// After any changes, every element that overlaps the window is shown, once, and in its place.
TEST_F(RecyclerListChangesTest, AllElementsAreShownAfterAnyChange) {
  const uint32_t rounds = std::getenv("LONG_RUNS") ? 3000 : 60;
  const Engine::Vector2 sizes[] = {{140, 37}, {90, 130}, {500, 600}};
  for (uint32_t seed = 0; seed < rounds; ++seed) {
    SCOPED_TRACE(seed);
    std::mt19937 random(seed);
    // The maximum is included: `upTo(2)` gives 0, 1 or 2.
    const auto upTo = [&](uint32_t maximum) { return int32_t(random() % (maximum + 1)); };
    const bool isRow = seed % 3 == 0, isGrid = seed % 3 == 1;
    // Grids leave out the template that is 500 wide. Three columns of the widest remaining one
    // with the largest gap take 3 * 140 + 2 * 30 = 480 pixels and still fit.
    const int32_t chosen = upTo(isGrid ? 1 : 2), gap = upTo(30), perLine = isGrid ? 1 + upTo(2) : 1;
    LoadList("Context", std::string(isRow    ? R"("_layoutType": "Horizontal")"
                                    : isGrid ? R"("_layoutType": "Grid", "_scrollDirection": "Vertical")"
                                             : R"("_layoutType": "Vertical", "_scrollDirection": "Vertical")") +
                            R"(, "_constraint": "FixedColumnCount", "_constraintCount": )" + std::to_string(perLine) +
                            R"(, "_currentElementTemplateIndex": )" + std::to_string(chosen) + R"(, "_spacing": [)" +
                            std::to_string(gap) + ", " + std::to_string(gap) + "]");
    View().Movement = "Clamped";
    const float length = isRow ? sizes[chosen].X : sizes[chosen].Y;
    std::string story;
    int32_t count = 0;
    for (int32_t step = 0; step < 25; ++step) {
      switch (upTo(4)) {
        case 0: {
          auto context = std::make_shared<Quib::RecyclerContext>();
          // A third of the lists have up to 300 elements, the others at most 12, so that lists
          // shorter than the window are frequent too.
          count = upTo(2) == 0 ? upTo(300) : upTo(12);
          context->Elements = Numbers(count);
          context->Behavior = Quib::ERecyclerListBehavior(upTo(4));
          // Runs from -2 to `count` + 1, so targets before the first and after the last element
          // occur as well.
          context->TargetIndex = upTo(uint32_t(count + 3)) - 2;
          Screen().Context = context;
          story += " " + std::to_string(count) + " " + Engine::EnumName(context->Behavior) + " " +
                   std::to_string(context->TargetIndex);
          break;
        }
        case 1: {
          const float place = float(upTo(10)) / 10;
          View().SetPlace({place, place});
          story += " at " + std::to_string(place);
          break;
        }
        case 2:
          View().Velocity =
              isRow ? Engine::Vector2{float(upTo(8000) - 4000), 0} : Engine::Vector2{0, float(upTo(8000) - 4000)};
          story += " swipe";
          break;
        case 3:
          // Two times out of three nothing happens here except the frames after the switch.
          // Otherwise the list is switched on again either within the same frame or one frame
          // later.
          if (upTo(2) > 0) break;
          Object("List").SetActive(false);
          if (upTo(1) == 0) App->Frame();
          Object("List").SetActive(true);
          story += " off and on";
          break;
        default:
          // `count` itself may be chosen, which is one past the last element, or 0 in an empty
          // list.
          List().CentralizeAtIndex(upTo(uint32_t(count)), upTo(1) == 0);
          story += " centre";
      }
      App->Frames(1 + upTo(3));
      const Engine::Vector2 content = Find<Engine::UiRect>("Content").AnchoredPosition;
      const float scrolled = isRow ? -content.X : content.Y;
      const auto seen = Seen();
      for (int32_t index = 0; index < count; ++index) {
        const float start = float(index / perLine) * (length + float(gap)) - scrolled;
        // Elements that reach less than 3 pixels into the window may be missing, which leaves room
        // for rounding.
        if (start + length < 3 || start > (isRow ? Window.X : Window.Y) - 3) continue;
        ASSERT_TRUE(seen.contains(index)) << index << " of " << count << " after" << story;
        ASSERT_NEAR(isRow ? seen.at(index).X : seen.at(index).Y, start, 0.5f) << index << " after" << story;
      }
      // The map is sorted, so its last key is the highest index shown. It must not belong to an
      // earlier, longer list.
      ASSERT_TRUE(seen.empty() || seen.rbegin()->first < count) << story;
    }
  }
}

TEST_F(RecyclerListChangesTest, AListStillUpdatesAfterBeingDisabled) {
  LoadList("Numbers", R"("_layoutType": "Vertical", "_scrollDirection": "Vertical")");
  Screen().Numbers = Numbers(500);
  Object("List").SetActive(false);
  Object("List").SetActive(true);
  // A vertical place of 0 is the lower end, so the last element has to appear.
  View().SetPlace({0, 0});
  EXPECT_TRUE(Seen().contains(499));
}

TEST_F(RecyclerListChangesTest, AWindowOfAnotherSizeIsFilled) {
  LoadList("Numbers", R"("_layoutType": "Vertical", "_scrollDirection": "Vertical")");
  Screen().Numbers = Numbers(1000);
  // Half of the way is (1000 * 37 - 600) / 2 = 18200 pixels, which puts element 491 at the upper
  // edge. The limit of 400 below leaves room for the shift when the window changes its height.
  View().SetPlace({0, 0.5f});
  for (const float height : {2000.0f, 100.0f, 700.0f}) {
    View().GetRect().SizeDelta = {500, height};
    App->Frame();
    const auto seen = Seen();
    ASSERT_FALSE(seen.empty());
    // Holds only if no index between the first and the last one is missing.
    EXPECT_EQ(seen.rbegin()->first - seen.begin()->first + 1, int32_t(seen.size()));
    EXPECT_LE(seen.begin()->second.Y, 1);
    EXPECT_GE(seen.rbegin()->second.Y + 37, height - 1);
    EXPECT_GT(seen.begin()->first, 400);  // the player's scroll position stays
  }
}

TEST_F(RecyclerListChangesTest, AFewCardsAreEnlargedAndCentred) {
  LoadList("Numbers", R"("_layoutType": "Grid", "_scrollDirection": "Vertical", "_currentElementTemplateIndex": 1,
    "_spacing": [10, 10], "_padding": [10, 0, 0, 0])");
  // Half way between the left edge of the first card and the right edge of the last. Given the
  // window twice, it yields the centre of the window.
  const auto middle = [](const auto& left, const auto& right) { return (left[0].X + right[2].X) / 2; };
  const auto window = View().GetRect().WorldCorners();
  Object("List").Add<Quib::LargerInOneRow>();
  // Five cards of 90 with gaps of 10 and the left padding of 10 fill the 500 pixels, so 20 cards
  // need several rows and keep their size. The final 2 shows that cards grow again afterwards.
  for (const auto& [count, isLarger] : {std::pair(1, true), {3, true}, {20, false}, {2, true}}) {
    Screen().Numbers = Numbers(count);
    App->Frames(3);
    std::vector<std::array<Engine::Vector3, 4>> cards;
    for (const ElementViewModel* element : Elements()) {
      if (element->Owner().IsActiveInScene()) cards.push_back(element->Owner().Find<Engine::UiRect>()->WorldCorners());
    }
    ASSERT_FALSE(cards.empty());
    EXPECT_EQ(cards[0][2].X - cards[0][0].X > 91, isLarger) << count;
    if (isLarger) EXPECT_NEAR(middle(cards.front(), cards.back()), middle(window, window), 1) << count;
  }
}

}  // namespace RecyclerListTestWorld
