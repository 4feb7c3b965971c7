#pragma once

#include <memory>

#include "engine/core/Object.h"

namespace Quib {

struct TutorialStepEntry;

class ITutorialFacade {
 public:
  virtual ~ITutorialFacade() = default;
  virtual bool IsTutorialCompleted() const = 0;  // the first tutorial; and no step of another is being played
};

// What the rest of the game asks about the tutorial.
class TutorialFacade : public Engine::Object, public ITutorialFacade {
 public:
  // Switches of the developers' screen, which move nothing in this game.
  static bool DisableOnRailsTutorial() { return false; }
  static void SetDisableOnRailsTutorial(bool) {}
  static bool DisableContextualTutorials() { return false; }
  static void SetDisableContextualTutorials(bool) {}

  bool IsTutorialCompleted() const override;
  bool OnRailsTutorialCompleted() const;  // the first tutorial, whatever is played now
  bool IsPlayingIntro() const;
  bool HasActiveGroup() const;
  bool HasActiveStep() const { return CurrentStepEntry() != nullptr; }
  std::shared_ptr<const TutorialStepEntry> CurrentStepEntry() const;  // null between steps
  void StartContextualTutorialStep(std::shared_ptr<const TutorialStepEntry> entry);

  bool ManualClaimEnabled = false, LevelUpEnabled = false;  // the popups for them may come during a tutorial
};

}  // namespace Quib
