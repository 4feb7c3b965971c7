#pragma once

#include <string>

namespace Quib {

// What the rest of the game needs from the tutorial, and reports to it. Written in source/Features/Tutorial/Stage/,
// because only that feature knows the answers, but code in source/Game/ needs them, too.
struct TutorialStatus {
  static bool IsCompleted();         // also without a tutorial, or if a later one has stepped aside for the player
  static bool IsOnRailsCompleted();  // the first tutorial; the later ones don't matter
  static bool IsStepActive();        // a step is being played, and hasn't stepped aside
  static bool HasStep();             // also one that has stepped aside
  static bool IsPlayingIntro();
  static bool AllowsManualClaim();  // of a character
  static bool AllowsLevelUp();
  static bool AllowsNewCrate();
  static bool IsTaught(const std::string& stageId);  // whether a lesson explains this stage again

  // Later tutorials begin after a certain number of won stages or raids.
  static void CountWonStage();
  static void CountRaid();
};

}  // namespace Quib
