#pragma once

#include "tests/support/PlayedModes.h"

namespace Quib {

// A player who leaves battles by tapping buttons.
struct TappedEnds : PlayedModes {
  // Taps these buttons in turn until the battle is closed, and goes home.
  bool TapOut(std::vector<std::string> buttons = {"Continue"}) {
    const bool isOut = App->FramesUntil(
        [frame = size_t(0), buttons]() mutable {
          const std::string& button = buttons[++frame / 5 % buttons.size()];
          if (frame % 5 == 0 && CanTap(button)) Touch(button);
          return State() != GameState::Pranking;
        },
        5000);
    if (State() == GameState::AllianceWars) Locator().Resolve<QuibStateManager>()->RequestStateChange(GameState::Home);
    App->FramesUntil([] { return !Shows("LOADING_01"); });
    return isOut && GoHome();
  }
};

}  // namespace Quib
