#pragma once

#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/ServiceCallGame.h"

namespace Quib {

// A player at home who uses the alliance screens by taps.
struct AllianceGame : ServiceCallGame {
  // Waits until the result of the last tap has arrived and the screen has stopped moving.
  void Rest() {
    Wait();
    WaitForResponses();
    // A response may cause another request.
    App->FramesUntil([] { return !Shows("BLOCKER") && !Shows("BLOCKER_LOADING"); });
    Wait();
  }
  static std::string Own() { return The<AllianceFacade>()->GetCurrentAllianceId(); }  // "": the player has no alliance
};

}  // namespace Quib
