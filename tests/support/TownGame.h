#pragma once

#include "tests/support/ClockedGame.h"
#include "tests/support/Town.h"

namespace Quib {

// A player at home, one hour after midnight.
struct TownGame : ClockedGame {
  void StartAtHome() {
    ASSERT_TRUE(Begin(Midnight + Hour));
    Wait(1);
  }
  // Expects that the sign of the house opens this state, and that the button there leads home again.
  void ExpectSignLeadsTo(const std::string& house, const std::string& sign, const std::string& state,
                         const std::string& back = "Back") {
    Town::GoTo(house);
    ASSERT_TRUE(CanTap(sign)) << Texts();
    Tap(sign);
    EXPECT_TRUE(App->FramesUntil([&] { return CanSee(state); })) << house;
    Wait(1);
    Tap(back);
    EXPECT_TRUE(App->FramesUntil(&IsHome)) << house;
    Wait(1);
  }
};

}  // namespace Quib
