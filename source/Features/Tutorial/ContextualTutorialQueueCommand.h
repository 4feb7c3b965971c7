#pragma once

#include "source/Features/Tutorial/TutorialStepEntry.h"
#include "source/Game/Queue/BaseQueueCommand.h"

namespace Quib {

// Begins a contextual tutorial as soon as the player is at the screen that it explains. Its context is the step's name.
class ContextualTutorialQueueCommand : public BaseQueueCommand {
 public:
  explicit ContextualTutorialQueueCommand(std::shared_ptr<const Quib::TutorialStepEntry> tutorialStepEntry);
  std::string ToString() override;
  bool IsValid() override;
  bool CanExecute() override;
  void Execute() override;
  bool ContainsContext(const Engine::Any& queueCommandContext) const override;

  const std::shared_ptr<const Quib::TutorialStepEntry> TutorialStepEntry;

 private:
  std::string _uiState;
};

}  // namespace Quib
