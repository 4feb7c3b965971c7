#pragma once

#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Game/Services/Collaborator.h"
#include "tests/support/AskingGame.h"

namespace Quib {

// A player at home who taps his way through the screens of alliances.
struct AllianceGame : AskingGame {
  // What the last tap has asked for is there, and stands still.
  void Rest() {
    Wait();
    UntilAnswered();
    App->FramesUntil([] { return !Shows("BLOCKER") && !Shows("BLOCKER_LOADING"); });  // it may ask once more
    Wait();
  }
  static std::string Own() { return The<AllianceFacade>()->GetCurrentAllianceId(); }  // "": he is in none
};

}  // namespace Quib
