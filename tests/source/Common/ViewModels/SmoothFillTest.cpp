#include "source/Common/ViewModels/SmoothFill.h"

#include "tests/support/TestScene.h"

namespace Quib {
namespace {

struct SmoothFillTest : testing::Test, TestScene {
  PropertyBinding<float> Bar;
  std::unique_ptr<SmoothFill> Fill;

  SmoothFillTest() {
    Load("");
    Fill = std::make_unique<SmoothFill>(Bar);
  }
  std::vector<float> Steps(int32_t frames) {
    std::vector<float> steps;
    for (float last = Bar; frames > 0; --frames) {
      App->Frame(0.25f);
      steps.push_back(Bar - std::exchange(last, Bar.Value()));
    }
    return steps;
  }
};

TEST_F(SmoothFillTest, ABarMovesSlowerAndSlowerUpAndDown) {
  Fill->Set(0.5f);
  for (const float target : {1.0f, 0.0f}) {
    const float side = target > Bar ? 1 : -1;
    Fill->GoTo(target, 1);
    float last = 1;
    for (const float step : Steps(12)) {
      EXPECT_GT(step * side, 0);
      EXPECT_LT(step * side, std::exchange(last, step * side));
    }
    Steps(20);
    EXPECT_EQ(Bar, target);
  }
}

TEST_F(SmoothFillTest, ABarNeverOvershootsAndFollowsTheLastTarget) {
  Fill->GoTo(1, 100);
  Steps(2);
  EXPECT_EQ(Bar, 1.0f);
  Fill->GoTo(0, 1);
  Steps(2);
  Fill->GoTo(0.8f, 1);
  Steps(40);
  EXPECT_EQ(Bar, 0.8f);
  Fill->GoTo(0, 1);
  Fill->Set(0.3f);
  Steps(4);
  EXPECT_EQ(Bar, 0.3f);
}

}  // namespace
}  // namespace Quib
