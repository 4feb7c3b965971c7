// Lists with a few views that move from one end to the other: nothing on the screen may jump.
#include <cmath>
#include <random>
#include <set>

#include "source/Common/Bindings/Lists/SetScrollRectPositionBinding.h"
#include "tests/source/Common/Bindings/Lists/PooledList.h"

namespace PooledListTestWorld {

// Moves the content by known steps and demands that each item found before and after a frame moved
// by just that step, even if views changed ends in between. Each list is scrolled to its far end
// and back.
TEST_F(PooledListTest, ItemsDoNotJumpWhileScrolling) {
  struct Case {
    bool IsRow;
    const char* Start;
  };
  for (const Case& one : {Case{false, "Top"}, Case{false, "Bottom"}, Case{true, "Left"}, Case{true, "Right"}}) {
    SCOPED_TRACE(one.Start);
    LoadList("ItemsBinding",
             std::string(R"(, "ScrollStartingPosition": ")") + one.Start + R"(", "ScrollOrientation": ")" +
                 (one.IsRow ? "Horizontal" : "Vertical") + "\"",
             one.IsRow);
    Set(Numbers(100, 1099));
    const bool startsAtEnd = one.Start == std::string("Bottom") || one.Start == std::string("Right");
    EXPECT_EQ(Shown(), startsAtEnd ? "1086-1099" : "100-113");
    // Without inertia and elastic movement, nothing but the step below moves the content.
    View().Movement = "Clamped";
    View().HasInertia = false;
    const auto along = [&](Engine::Vector2 position) { return one.IsRow ? position.X : position.Y; };
    for (const bool toEnd : {!startsAtEnd, startsAtEnd}) {
      const float steps[] = {3, 41, 90, 17};
      // The steps average 37.75 pixels, so 4000 frames cover 151000. The 1000 items take about
      // 96500, as they are 89.5 long on average with 7 between them, so the end is reached with
      // frames to spare.
      for (int frame = 0; frame < 4000; ++frame) {
        const auto before = Places();
        // Towards the end, items move to the left or up, so their places shrink. The anchored Y
        // grows upwards, against the Y of Places, which is why a column gets the step with the
        // opposite sign.
        const float step = steps[frame % 4] * (toEnd ? -1.0f : 1.0f);  // of what the window shows
        (one.IsRow ? Content().AnchoredPosition.X : Content().AnchoredPosition.Y) += one.IsRow ? step : -step;
        App->Frame();
        const auto after = Places();
        ASSERT_LE(Content().Owner().FindAllBelow<ItemViewModel>(true).size(), 15u);  // the template too
        // At the end of the list the content is stopped before it has made the whole step, so the
        // movement isn't compared there. Towards the start, ends_with("") is true and the first
        // index decides.
        const bool isAtEnd = Shown().ends_with(toEnd ? "-1099" : "") && (toEnd || Shown().starts_with("100-"));
        for (const auto& [index, place] : after) {
          if (isAtEnd || !before.contains(index)) continue;
          ASSERT_NEAR(along(place) - along(before.at(index)), step, 0.05f) << index << " in frame " << frame;
        }
        // The map is ordered by index, so these are the first and the last view. The first may not
        // begin inside the window, and the last, with at most 119 pixels, must be able to reach
        // the window's end at 500.
        ASSERT_LE(along(after.begin()->second), 0.1f);
        ASSERT_GE(along(after.rbegin()->second) + 120, 499);
      }
      EXPECT_EQ(Shown(), toEnd ? "1086-1099" : "100-113");
    }
    EXPECT_EQ(Problems(), "");
  }
}

// A finger keeps holding the same row, whichever views move meanwhile.
TEST_F(PooledListTest, ADragContinuesWhileViewsChange) {
  LoadList("ItemsBinding", "");
  Set(Numbers(100, 199));
  View().HasInertia = false;
  // Moves the finger in 40 small steps, half a pixel each for a distance of 20, and leaves it
  // pressed so that the test can go on with the same drag.
  const auto drag = [&](float by) {
    Engine::Input::Press({640, 150});
    App->Frame();
    for (int step = 1; step <= 40; ++step) {
      Engine::Input::Move({640, 150 + by * float(step) / 40});
      App->Frame();
    }
  };
  for (int time = 0; time < 8; ++time) {
    drag(20);  // past the threshold
    const auto before = Places();
    // A jump of 230 pixels within one frame makes views change ends during the drag. Items that
    // are still there must have moved by the full distance.
    Engine::Input::Move({640, 170 + 230});
    App->Frame();
    for (const auto& [index, place] : Places()) {
      if (before.contains(index)) { ASSERT_NEAR(before.at(index).Y - place.Y, 230, 0.05f) << index; }
    }
    Engine::Input::Move({640, 170 + 231});
    App->Frame();
    // One more pixel after the views have changed: the total must be 231, so the drag still counts
    // from the same grip. The content moves up, which takes views from the front, so the last item
    // of before must still have one.
    EXPECT_NEAR(before.rbegin()->second.Y - Places().at(before.rbegin()->first).Y, 231, 0.05f);
    Engine::Input::Release();
    App->Frame();
  }
  EXPECT_NE(Shown(), "100-113");
}

// However the player swipes, all items move equally: with the finger, and then more and more slowly.
TEST_F(PooledListTest, SwipesCoastEvenly) {
  const uint32_t rounds = std::getenv("LONG_RUNS") ? 2000 : 40;
  for (uint32_t seed = 0; seed < rounds; ++seed) {
    SCOPED_TRACE(seed);
    // The seed alone decides a round, so a failure can be repeated from the number in its trace.
    // The remainder in upTo replaces the standard distributions, whose results differ between
    // libraries.
    std::mt19937 random(seed);
    const auto upTo = [&](uint32_t maximum) { return int32_t(random() % (maximum + 1)); };
    // Four seeds in a row cover the four starts: 0 is Left, 1 is Top, 2 is Right and 3 is Bottom.
    const bool isRow = seed % 2 == 0;
    LoadList("ItemsBinding",
             std::string(R"(, "ScrollStartingPosition": ")") +
                 (seed % 4 < 2 ? (isRow ? "Left" : "Top") : (isRow ? "Right" : "Bottom")) +
                 R"(", "ScrollOrientation": ")" + (isRow ? "Horizontal" : "Vertical") + "\"",
             isRow);
    Set(Numbers(100, 299));
    const auto along = [&](Engine::Vector2 position) { return isRow ? position.X : position.Y; };
    const auto lastPixel = [&](const auto& places) {
      const int32_t last = places.rbegin()->first;
      return along(places.rbegin()->second) + 60 + float(last * 37 % 60);
    };
    // Far means that more than 200 pixels are left beyond the window on either side, or at least
    // two items. Nearer to an end the content may be pulled past it and spring back, so other
    // limits hold there.
    const auto isFar = [&](const auto& places) {  // from both ends of the list
      return (places.begin()->first > 101 || along(places.begin()->second) < -200) &&
             (places.rbegin()->first < 298 || lastPixel(places) > 700);
    };
    float finger = 0, speed = 0;
    bool isDragging = false, isCoasting = false;
    // Runs one frame and checks it: the window stays filled, and all items that were there before
    // moved equally. Far from the ends they also follow the finger by the given distance, or coast
    // no faster than in the frame before.
    const auto frame = [&](float moved) {
      const auto before = Places();
      App->Frame();
      const auto after = Places();
      // Near an end the limit is 1000 pixels wider, since the list may be pulled away from the
      // edge of the window.
      ASSERT_LE(along(after.begin()->second) - (isFar(after) ? 0 : 1000), 0.5f) << Shown();
      ASSERT_GE(lastPixel(after) + (isFar(after) ? 0 : 1000), 499.5f) << Shown();
      float minimum = 1e9f, maximum = -1e9f;
      for (const auto& [index, place] : after) {
        if (!before.contains(index)) continue;
        minimum = std::min(minimum, along(place) - along(before.at(index)));
        maximum = std::max(maximum, along(place) - along(before.at(index)));
      }
      ASSERT_LE(maximum - minimum, 0.1f) << Shown();
      if (isFar(before) && isFar(after)) {
        if (isDragging) {
          ASSERT_NEAR(maximum, moved, 0.1f) << Shown();
        } else if (isCoasting) {
          ASSERT_LE(std::abs(maximum), std::abs(speed) + 0.1f) << Shown();
        }
      }
      // Kept for the next frame, which may not be faster while the list coasts.
      speed = maximum;
    };
    for (int32_t swipe = 0; swipe < 12; ++swipe) {
      const float start = float(200 + upTo(200));
      // Turns a place along the window, from 0 to 500, into a point on the screen. Place 250 is
      // the centre at 640, 360 for both directions; in a column, Y is subtracted because the
      // screen's Y grows upwards.
      const auto at = [&](float place) {
        return isRow ? Engine::Vector2{640 - 250 + place, 360} : Engine::Vector2{640, 360 + 250 - place};
      };
      isCoasting = false;
      Engine::Input::Press(at(start));
      App->Frame();
      const float pace = float(upTo(160) - 80);
      finger = start;
      for (int32_t step = 0; step < 6; ++step) {
        Engine::Input::Move(at(finger += pace));
        // The first move may be used up in part by the drag threshold, and slow swipes may take
        // longer to pass it, so the distance is compared only from the second move on and above 30
        // pixels a frame.
        isDragging = step > 0 && std::abs(pace) > 30;
        frame(pace);
        // A failed ASSERT leaves just the lambda, so the test has to stop here by itself.
        if (HasFatalFailure()) return;
      }
      Engine::Input::Release();
      isDragging = false;
      isCoasting = true;
      // No speed is known for the first frame after the release, so any speed passes there.
      speed = 1e9f;
      for (int32_t frames = 1 + upTo(40); frames > 0; --frames) {
        frame(0);
        if (HasFatalFailure()) return;
      }
    }
  }
}

TEST_F(PooledListTest, ANewItemAppearsWhereThePlayerIsLooking) {
  for (const char* start : {"Top", "Bottom"}) {
    SCOPED_TRACE(start);
    const bool isChat = start == std::string("Bottom");
    LoadList("ItemsBinding", std::string(R"(, "ScrollStartingPosition": ")") + start + "\"");
    Set(std::vector<int32_t>());
    EXPECT_EQ(Shown(), "");
    // A single number is added to the list as one more item, while a vector replaces the list.
    Set(100);
    Set(101);
    EXPECT_EQ(Shown(), "100-101");  // there is room for both
    Set(Numbers(100, 129));
    Set(130);
    EXPECT_EQ(Shown(), isChat ? "117-130" : "100-113");
    // Place Y is 0 at the bottom and 1 at the top. Only the list that starts at the bottom follows
    // its new item.
    EXPECT_EQ(View().Place().Y, isChat ? 0 : 1);
    View().SetPlace({0, 0.5f});
    Set(131);  // a player who has scrolled away stays there
    EXPECT_EQ(Shown(), isChat ? "117-130" : "100-113");
    EXPECT_NEAR(View().Place().Y, 0.5f, 0.001f);
    View().SetPlace({0, 0.01f});
    App->Frame();
    // Close to the bottom again, the chat moves its views on and reaches item 131. The other list
    // has the same place but still has most of its items ahead.
    EXPECT_EQ(Shown().ends_with("-131"), isChat) << Shown();
    // A text is neither a list nor a number, and must pass without a problem being logged.
    Set("no item");
    EXPECT_EQ(Problems(), "");
  }
}

TEST_F(PooledListTest, ANewListIsLaidOutBeforeItsViewsMove) {
  LoadList("ItemsBinding", "");
  Find<ItemsViewModel>("List").Items = Numbers(100, 129);
  // Scrolling during the first three frames must leave the views where they are. After them, the
  // SetPlace below moves views at once, without another frame.
  for (int frame = 1; frame <= 3; ++frame) {
    EXPECT_EQ(Shown(), "100-113") << frame;
    View().SetPlace({0, 0.1f * float(frame)});
    App->Frame();
  }
  View().SetPlace({0, 0.05f});
  EXPECT_NE(Shown(), "100-113");
}

TEST_F(PooledListTest, ACardMovesToItsPlace) {
  LoadList("ItemsBinding", R"(, "ScrollOrientation": "Horizontal")", true,
           R"(, { "name": "Finder", "active": false, "SetScrollRectPositionBinding": { "_scrollableBinding": "#List",
    "_scrollRect": "#List", "_contentSizeFitter": "#Content", "_inputBlocker": "#Blocker", "_targetPosition": 600 } },
    { "name": "Blocker", "active": false })");
  Set(Numbers(100, 149));
  Object("Finder").SetActive(true);
  auto& finder = Find<Quib::SetScrollRectPositionBinding>("Finder");
  // Sends the list to an item and returns where its view ends up on the screen, or -1 if no view
  // has it. The blocker is active for as long as the movement lasts, and the scroll settings must
  // be back to normal afterwards.
  const auto find = [&](int32_t item) {
    finder.SetValue(item);
    EXPECT_TRUE(Object("Blocker").IsActive());
    EXPECT_TRUE(App->FramesUntil([] { return !Object("Blocker").IsActive(); }))
        << item << " of " << Shown() << " at " << View().Place().X;
    EXPECT_EQ(View().Movement, "Elastic");
    EXPECT_TRUE(View().HasInertia);
    const auto view = Find<ItemsBinding>("List").FindViewOf(item);
    return view ? view->Owner().Position().X : -1;
  };
  // The target position of 600 lies inside the window, which spans 390 to 890 on the screen.
  EXPECT_NEAR(find(125), 600, 1);
  EXPECT_NEAR(find(110), 600, 1);
  EXPECT_LT(find(100), 600);  // the list begins with this item, so it can't come to the middle
  EXPECT_GT(find(149), 600);  // the list ends with this one
  // Item 7 isn't in the list. The search must still end and release the blocker.
  EXPECT_EQ(find(7), -1);
  finder.SetValue(125);
  // The finder is destroyed in the middle of its movement, and has to restore the scroll settings
  // and release the blocker all the same.
  Engine::DestroyNow(Object("Finder"));
  EXPECT_EQ(View().Movement, "Elastic");
  EXPECT_FALSE(Object("Blocker").IsActive());
  App->Frames(10);
  EXPECT_EQ(Problems(), "");
}

TEST_F(PooledListTest, AListCanOpenAtAGivenItem) {
  const auto open = [&](int32_t count, int32_t index) {
    Set(std::make_shared<Quib::ListAndIndexData<int32_t>>(Numbers(0, count - 1), index));
    return Shown();
  };
  LoadList("CenteredBinding", "");  // a window of 500, a template of 100
  // Five items of 100 fit the window, so two stand on either side of item 20. Near the ends the
  // range is pushed back into the list: item 48 would give 46-50, and becomes 45-49.
  EXPECT_EQ(open(50, 20), "18-22");
  EXPECT_EQ(open(50, 1), "0-4");
  EXPECT_EQ(open(50, 48), "45-49");
  EXPECT_EQ(open(3, 2), "0-2");
  EXPECT_EQ(open(50, 30), "28-32");
  // Soon after the opening, scrolling doesn't change the views yet. The same kind of scrolling
  // does so after 80 more frames.
  View().SetPlace({0, 0.1f});
  App->Frames(10);
  EXPECT_EQ(Shown(), "28-32");
  App->Frames(80);  // 1.5 seconds
  View().SetPlace({0, 0.05f});
  App->Frame();
  EXPECT_NE(Shown(), "28-32");

  // Five items that fill the window exactly can't be scrolled until there are more.
  ItemViewModel::AreAlike = true;
  for (const int32_t index : {0, 20, 49}) {
    LoadList("CenteredBinding", "");
    // Without spacing, five items of 100 pixels fill the 500 exactly. It has to be set before the
    // list is opened, since the first places depend on it.
    Find<Engine::LineGroup>("Content").Spacing = {};
    open(50, index);
    const auto before = Places();
    App->Frames(100);
    const auto after = Places();
    for (int32_t i = 0; i < 5; ++i) {
      // The first shown item by the same rule as above: index 0 gives 0, 20 gives 18, and 49 gives
      // 45.
      const int32_t shown = std::clamp(index - 2, 0, 45) + i;
      EXPECT_NEAR(before.at(shown).Y, float(i) * 100, 0.1f);
      EXPECT_NEAR(after.at(shown).Y, float(i) * 100, 0.1f);
    }
    // Five items take 500 pixels, so a larger content proves that more views have been added,
    // while those on the screen kept their places.
    EXPECT_GT(Content().Size().Y, 900);
  }
  // The flag is static, so later tests would get equal lengths without this.
  ItemViewModel::AreAlike = false;
}

// The list scrolls to a new item at its end, unless the player is scrolling it.
TEST_F(PooledListTest, ANewItemDoesNotStopTheUsersSwipe) {
  LoadList("ItemsBinding", R"(, "ScrollStartingPosition": "Bottom")");
  View().Movement = "Clamped";
  Set(Numbers(100, 109));
  Find<ItemsViewModel>("List").Items = 110;
  App->Frames(2);
  EXPECT_TRUE(Places().contains(110));
  // The 11 items take 1035 pixels and 70 of spacing, so at most 605 are hidden. The 40 frames move
  // 1200 towards the start, enough to arrive there unless the list pulls the content back to item
  // 110.
  for (int32_t frame = 0; frame < 40; ++frame) {
    Content().AnchoredPosition.Y -= 30;
    App->Frame();
  }
  EXPECT_EQ(Places().at(100).Y, 0);
}

TEST_F(PooledListTest, NewItemsDoNotMoveAListOpenedAtAnItem) {
  for (const int32_t index : {3, 20, 44, 46, 47, 49}) {  // there is room at the start, at the end or at both
    SCOPED_TRACE(index);
    LoadList("CenteredBinding", "");
    Set(std::make_shared<Quib::ListAndIndexData<int32_t>>(Numbers(0, 49), index));
    // Few views are there at first, and the others are added during the next 100 frames. An index
    // of 47 opens at 45-49, so all nine further views must come before the visible ones without
    // pushing them down.
    const auto before = Places();
    App->Frames(100);
    const auto after = Places();
    EXPECT_EQ(after.size(), 14u);
    for (const auto& [shown, place] : before) EXPECT_NEAR(after.at(shown).Y, place.Y, 0.1f) << shown;
  }
}

// After any changes of the list, scrolling from end to end reaches every item, without gaps.
TEST_F(PooledListTest, EachItemCanBeReached) {
  struct Kind {
    const char* Binding;
    const char* Start;
    bool IsRow;
  };
  static constexpr Kind kinds[] = {{"ItemsBinding", "Top", false},   {"ItemsBinding", "Bottom", false},
                                   {"ItemsBinding", "Left", true},   {"ItemsBinding", "Right", true},
                                   {"StayingBinding", "Top", false}, {"StayingBinding", "Bottom", false},
                                   {"CenteredBinding", "Top", false}};
  // Seven kinds take turns, so each gets 20 rounds, or 1000 in long runs.
  const uint32_t rounds = std::getenv("LONG_RUNS") ? 7000 : 140;
  for (uint32_t seed = 0; seed < rounds; ++seed) {
    SCOPED_TRACE(seed);
    std::mt19937 random(seed);
    const auto upTo = [&](uint32_t maximum) { return int32_t(random() % (maximum + 1)); };
    const Kind& kind = kinds[seed % std::size(kinds)];
    const bool isCentered = kind.Binding == std::string("CenteredBinding");
    LoadList(kind.Binding,
             std::string(R"(, "ScrollStartingPosition": ")") + kind.Start + R"(", "ScrollOrientation": ")" +
                 (kind.IsRow ? "Horizontal" : "Vertical") + "\"",
             kind.IsRow);
    View().Movement = "Clamped";
    View().HasInertia = false;
    // A positive step moves towards the end of the list in both directions.
    const auto swipe = [&](float step) {
      (kind.IsRow ? Content().AnchoredPosition.X : Content().AnchoredPosition.Y) += kind.IsRow ? -step : step;
      App->Frame();
    };
    int32_t last = 99;
    // Collects the random actions, so that a failure tells what led to it.
    std::string story = kind.Binding + std::string(" ") + kind.Start;
    for (int32_t step = upTo(3); step >= 0; --step) {
      // An even step gives 0 to 8 items and an odd one up to 40. The last step is 0, so the final
      // list begins short and may have to grow through single items. With 99 the list is empty.
      last = 99 + upTo(step % 2 == 0 ? 8 : 40);
      const std::vector<int32_t> items = Numbers(100, last);
      // The index goes up to 40 whatever the length of the list, so it may lie past the end.
      Find<ItemsViewModel>("List").Items =
          isCentered ? Engine::Any(std::make_shared<Quib::ListAndIndexData<int32_t>>(items, upTo(40))) : items;
      story += " list " + std::to_string(last - 99);
      for (int32_t more = upTo(12); more > 0; --more) {
        // About half of the time no frame runs, so changes also meet a list that has not finished
        // its layout.
        if (const int32_t frames = upTo(2) * upTo(3); frames > 0) {
          App->Frames(frames);
          story += " wait";
        }
        if (upTo(6) == 0) {
          const auto distance = float(upTo(600) - 300);
          swipe(distance);
          story += " swipe " + std::to_string(distance);
        }
        if (upTo(20) == 0) {
          Object("List").SetActive(false);
          App->Frames(upTo(2));
          Object("List").SetActive(true);
          story += " off and on";
        }
        if (isCentered || upTo(2) == 0) continue;
        Find<ItemsViewModel>("List").Items = ++last;
        story += " +";
      }
    }
    // A list that opens at an item follows scrolling only after a while, so it gets more time
    // before the check.
    App->Frames(isCentered ? 100 : 6);

    std::set<int32_t> seen;
    // First to the start, then through the whole list to its end, with 45 swipes of 150 pixels
    // each way.
    for (const float step : {-150.0f, 150.0f}) {
      for (int32_t swipes = 0; swipes < 45; ++swipes) {
        swipe(step);
        float reach = 0;  // where the items end that follow each other without a gap
        for (const auto& [index, place] : Places()) {
          const float start = kind.IsRow ? place.X : place.Y;
          const float length = 60 + float(index * 37 % 60);
          if (start > -50 && start < 450) seen.insert(index);
          // Half a pixel is allowed beyond the spacing of 7. If item 100 begins at 0 and ends at
          // 100, item 101 at 107 extends the reach to 184, but at 110 it would leave a gap and not
          // count.
          if (start <= reach + 7.5f) reach = std::max(reach, start + length);
        }
        // Nine items take at least 9 * 60 + 8 * 7 = 596 pixels, so they must fill the window.
        // Shorter lists may leave it partly empty.
        if (last - 99 >= 9) ASSERT_GE(reach, 499) << "shown " << Shown() << " after " << story;
        ASSERT_NE(Shown(), "disorder") << story;
      }
    }
    for (int32_t item = 100; item <= last; ++item) ASSERT_TRUE(seen.contains(item)) << item << " after " << story;
  }
}

TEST_F(PooledListTest, SettingAListAgainKeepsThePosition) {
  LoadList("StayingBinding", "");
  Set(Numbers(100, 129));
  EXPECT_EQ(Shown(), "100-113");
  while (Shown() != "110-123") {
    Content().AnchoredPosition.Y += 20;
    App->Frame();
    // Ends the loop if the views never get to 110-123.
    ASSERT_LT(Content().AnchoredPosition.Y, 2000);
  }
  Set(Numbers(100, 149));
  EXPECT_EQ(Shown(), "110-123");
  Set(Numbers(100, 99));  // empty, while the list is loaded again
  Set(Numbers(100, 149));
  // The empty list must not lose the position: item 110 is back within 50 pixels of the window's
  // upper edge.
  EXPECT_NEAR(Places().at(110).Y, 0, 50);
  Set(Numbers(100, 110));  // the player's scroll position no longer exists
  EXPECT_EQ(Shown(), "100-110");
  Object("List").SetActive(false);
  Object("List").SetActive(true);
  Set(Numbers(100, 149));
  // Turning the list off and on does drop the position, so the next list begins at its start.
  EXPECT_EQ(Shown(), "100-113");

  LoadList("StayingBinding", R"(, "ScrollStartingPosition": "Bottom")");
  Set(Numbers(100, 102));
  Set(Numbers(100, 149));
  EXPECT_EQ(Shown(), "100-113");  // the list now has enough items to scroll, and begins at its start
}

}  // namespace PooledListTestWorld
