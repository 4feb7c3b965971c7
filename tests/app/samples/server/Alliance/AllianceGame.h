#pragma once

#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Game/Services/Collaborator.h"
#include "tests/support/AskingGame.h"

namespace Quib {

// A player at home who taps through the screens of alliances.
struct AllianceGame : AskingGame {
  // Until what the last tap has asked for is there, and stands still.
  void Rest() {
    Wait();
    UntilAnswered();
    // An answer may lead to another request.
    App->FramesUntil([] { return !Shows("BLOCKER") && !Shows("BLOCKER_LOADING"); });
    Wait();
  }
  static std::string Own() { return The<AllianceFacade>()->GetCurrentAllianceId(); }  // "": the player is in none
};

}  // namespace Quib
