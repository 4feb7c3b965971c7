#include "engine/core/Random.h"

#include <gtest/gtest.h>

#include <cmath>
#include <set>

using namespace Engine;

TEST(Random, ScriptedRandomNumbersComeFirst) {
  Random::Script({0.5, 0, 1, 0.25, 0.999999});
  EXPECT_EQ(Random::Unit(), 0.5);
  EXPECT_EQ(Random::Range(3, 10), 3);
  EXPECT_EQ(Random::Range(3, 10), 9);
  EXPECT_EQ(Random::Range(0.0f, 2.0f), 0.5f);
  EXPECT_EQ(Random::Scripted(), 1u);
  EXPECT_EQ(Random::Range(-2, 1), 0);
  EXPECT_EQ(Random::Scripted(), 0u);
  EXPECT_EQ(Random::Range(5, 5), 5);
}

TEST(Random, RandomNumbersCoverTheWholeRange) {
  std::set<int32_t> seen;
  for (int i = 0; i < 2000; ++i) {
    seen.insert(Random::Range(-2, 3));
    double unit = Random::Unit();
    ASSERT_TRUE(unit >= 0 && unit < 1);
  }
  EXPECT_EQ(seen, (std::set<int32_t>{-2, -1, 0, 1, 2}));
  Random::Range(INT32_MIN, INT32_MAX);
}

TEST(Random, NoiseIsSmoothAndVaried) {
  float low = 1, high = 0;
  for (float x = -50; x < 50; x += 0.01f) {
    float here = Random::Noise(x, 0.3f);
    ASSERT_TRUE(here >= 0 && here <= 1);
    ASSERT_LT(std::abs(here - Random::Noise(x + 0.01f, 0.3f)), 0.05f) << x;
    low = std::min(low, here), high = std::max(high, here);
  }
  EXPECT_LT(low, 0.3f);
  EXPECT_GT(high, 0.7f);
}
