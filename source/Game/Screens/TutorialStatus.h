#pragma once

namespace Quib {

// What screens ask about the tutorial; the feature itself answers.
struct TutorialStatus {
  static bool IsCompleted();         // also while there is no tutorial; not while a step of a later one is played
  static bool IsOnRailsCompleted();  // the first tutorial; the later ones don't matter
  static bool IsStepActive();        // a step is being played
  static bool IsPlayingIntro();
  static bool AllowsManualClaim();  // of a character
  static bool AllowsLevelUp();
};

}  // namespace Quib
