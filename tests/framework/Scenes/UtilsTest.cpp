/*
 * Checks the random choices and the scene object helpers against exact results. The random tests
 * queue fixed draws, so each expected item can be worked out by hand, and the count of unused
 * draws shows how many a call has taken. The last test builds a small tree with an inactive branch
 * and checks that layers and searches reach into it.
 */
#include <gtest/gtest.h>

#include "engine/Application.h"
#include "engine/assets/Scenes.h"
#include "engine/physics/Physics.h"
#include "framework/Scenes/GameObjectUtils.h"
#include "framework/Scenes/RandomUtils.h"

namespace {

using Engine::Random;
using Morvent::RandomUtils;

constexpr double _almostOne = 0.9999999999;  // 1 as a float

TEST(RandomUtilsTest, TheFirstMatchingItemAfterARandomPositionIsChosen) {
  struct Case {
    std::string Fitting;
    double Draw;
    char Chosen;  // 0: nothing
  };
  // A draw on a border belongs to the earlier item: with "bd", 0.5 still gives b and 0.51 gives d.
  // If nothing fits, the result is a zero character, but the draw has been used all the same.
  for (const Case& c : std::vector<Case>{{"bd", 0.1, 'b'},
                                         {"bd", 0.5, 'b'},
                                         {"bd", 0.51, 'd'},
                                         {"abcd", 0.25, 'a'},
                                         {"abcd", _almostOne, 'd'},
                                         {"a", 0.9, 'a'},  // never an unusable element
                                         {"", 0.3, 0}}) {
    Random::Script({c.Draw});
    std::string checked;
    char chosen = RandomUtils::GetRandomItem(std::string("abcd"), [&](char item) {
      checked += item;
      return c.Fitting.find(item) != std::string::npos;
    });
    EXPECT_EQ(chosen, c.Chosen) << c.Fitting << c.Draw;
    // The condition is asked from the front, at most once for each item, and the search may end
    // early.
    EXPECT_TRUE(std::string("abcd").starts_with(checked));
    EXPECT_EQ(Random::Scripted(), 0u);
  }
  Random::Script({0.6});
  EXPECT_EQ(RandomUtils::GetRandomItem(std::string()), 0);
  EXPECT_EQ(RandomUtils::GetRandomItem(std::string(), [](char) { return true; }), 0);
  EXPECT_EQ(Random::Scripted(), 1u);  // nothing to choose, so no random number was used
  // The draw left over from above is used here: 0.6 of four items is 2.4, which lies in the third.
  EXPECT_EQ(RandomUtils::GetRandomItem(std::string("abcd")), 'c');
}

TEST(RandomUtilsTest, WeightsDetermineTheChances) {
  struct Case {
    std::vector<float> Weights;
    double Draw;
    int32_t Index;
    char Item;
  };
  // The weights add up to 4. A draw of 0.2 gives 0.8, inside the first share; 0.25 gives exactly
  // 1, which is already past it, and the zero weight is skipped. Index 0 is also the answer when
  // nothing can be chosen, so only the item tells the two apart. The fourth letter has no weight
  // and isn't chosen.
  for (const Case& c : std::vector<Case>{{{1, 0, 3}, 0.2, 0, 'a'},
                                         {{1, 0, 3}, 0.25, 2, 'c'},
                                         {{1, 0, 3}, _almostOne, 0, 0},  // after rounding, nothing is left to choose
                                         {{0, 0, 0}, 0.5, 0, 0},
                                         {{}, 0.5, 0, 0}}) {
    Random::Script({c.Draw, c.Draw});
    EXPECT_EQ(RandomUtils::GetRandomIndexFromWeights(c.Weights), c.Index);
    EXPECT_EQ(RandomUtils::GetRandomItemFromWeightedList(std::string("abcd"), c.Weights), c.Item);
    EXPECT_EQ(Random::Scripted(), 0u);
  }
  const std::string list = "abc";
  // The last weight has no item and must not count. Without a, the usable weights are 1 and 2, so
  // 0.3 of 3 is 0.9 and falls to b; without b, the same 0.9 falls to a. With both excluded, c
  // remains.
  const std::vector<float> weights{1, 1, 2, 9};
  Random::Script({0.3, 0.3, 0.3});
  EXPECT_EQ(RandomUtils::GetRandomItemFromWeightedList(list, weights, {false, true, true}), 'b');
  EXPECT_EQ(RandomUtils::GetRandomItemFromWeightedList(list, weights, [](char item) { return item != 'b'; }), 'a');
  EXPECT_EQ(RandomUtils::GetRandomItemFromWeightedList(list, weights, {false, true, true},
                                                       [](char item) { return item != 'b'; }),
            'c');
}

TEST(RandomUtilsTest, ARandomPositionInABoxIsDrawnForEachAxis) {
  // The second vector is half the size of the box: 0 gives 1 - 1 = 0, 0.5 gives the centre 2, and
  // 0.75 gives 3 + 0.5 * 4 = 5.
  Random::Script({0, 0.5, 0.75});
  EXPECT_EQ(RandomUtils::RandomInsideBounds({{1, 2, 3}, {1, 1, 4}}), (Engine::Vector3{0, 2, 5}));
}

TEST(GameObjectUtilsTest, FunctionsForATreeReachInactiveObjectsToo) {
  Engine::Application app;
  auto& top = Engine::SceneObject::Create("top");
  auto& hidden = Engine::SceneObject::Create("hidden", top);
  auto& below = Engine::SceneObject::Create("below", hidden);
  hidden.SetActive(false);
  Morvent::GameObjectUtils::SetLayerRecursive(top, 7);
  EXPECT_EQ(below.Layer, 7);
  // Setting a layer by name starts at the given object and goes downwards, so the parent keeps its
  // 7.
  Morvent::GameObjectUtils::SetLayerRecursive(hidden, "UI");
  EXPECT_EQ(below.Layer, Engine::Scenes::Layer("UI"));
  EXPECT_EQ(top.Layer, 7);

  auto& first = Morvent::GameObjectUtils::AddRequiredComponent<Engine::BoxCollider>(below);
  EXPECT_EQ(&Morvent::GameObjectUtils::AddRequiredComponent<Engine::BoxCollider>(below), &first);
  below.Add<Engine::BoxCollider>();
  auto& second = top.Add<Engine::BoxCollider>();
  // The entry already in the list must survive, as results are appended. The object with two
  // colliders contributes just its first one.
  std::vector<Engine::BoxCollider*> found{nullptr};
  Morvent::GameObjectUtils::FindObjectsOfTypeIncludeDisabled(found);
  EXPECT_EQ(found, (std::vector<Engine::BoxCollider*>{nullptr, &second, &first}));
}

}  // namespace
