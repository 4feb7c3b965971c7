#pragma once

namespace Quib {

// What screens ask about the tutorial; the feature itself answers.
struct TutorialStatus {
  static bool IsCompleted();   // also while there is no tutorial
  static bool IsStepActive();  // one is being played
  static bool IsPlayingIntro();
};

}  // namespace Quib
