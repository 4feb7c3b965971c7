// The developers' screen for drawing a mission's rewards.
#include "engine/ui/Pointer.h"
#include "source/Features/Missions/Tiers/MissionRewardsPrototype.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

struct MissionRewardsTest : StartedGame {
  static float ShareOfAll() {
    float sum = 0;
    const auto graphic = Engine::Scenes::FindAll<MissionRewardsPrototypeGraphic>().at(0);
    for (const auto* slider : graphic->Owner().FindAllBelow<Engine::Slider>()) sum += slider->Value();
    return sum;
  }
};

TEST_F(MissionRewardsTest, TheScreenShowsTheFrequencyOfEachAmount) {
  Start();
  ASSERT_TRUE(GoHome());
  Engine::Input::PressKey("[");
  Wait();
  Tap("MISSION_REWARDS_PROTOTYPE");
  Wait();
  Engine::Input::PressKey("[");
  Wait();
  Tap("Roll 1,000 times");
  Wait();
  EXPECT_NEAR(ShareOfAll(), 1, 0.001);
  EXPECT_FALSE(CanRead("100.00%"));
  for (const char* button : {"Roll once", "First roll again", "Explain a claim", "Claim"}) Tap(button);
  Tap("Clear");
  Wait();
  EXPECT_EQ(ShareOfAll(), 0);
  Tap("Back");
  EXPECT_TRUE(GoHome());
}

}  // namespace
}  // namespace Quib
