#pragma once

#include "tests/support/PlayedModes.h"

namespace Quib {

// A player who leaves battles by the buttons on the screen.
struct TappedEnds : PlayedModes {
  // Taps these buttons by turns until the battle is left, and goes home.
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
    for (int32_t i = 0; isOut && i < 10; ++i) {
      if (GoHome(300)) return true;
      for (const char* later : {"CRATES_POPUP", "BANK_MANAGER_POPUP"}) {  // a won crate asks for its place
        if (Shows(later)) Morvent::UIManager::Instance().DisableLayer(1);
      }
    }
    return false;
  }
};

}  // namespace Quib
