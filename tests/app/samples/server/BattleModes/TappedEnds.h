#pragma once

#include "tests/support/PlayedModes.h"

namespace Quib {

// A player who leaves his battles by the buttons that he sees.
struct TappedEnds : PlayedModes {
  // Presses what leads on, as often as it takes.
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
      for (const char* later : {"CRATES_POPUP", "BANK_MANAGER_POPUP"}) {  // nobody has built what would close them
        if (Shows(later)) Morvent::UIManager::Instance().DisableLayer(1);
      }
    }
    return false;
  }
};

}  // namespace Quib
