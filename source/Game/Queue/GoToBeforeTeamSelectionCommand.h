#pragma once

#include <string>

#include "source/Game/Queue/BaseQueueCommand.h"

namespace Quib {

// After a battle: back to the screen where its team was chosen.
class GoToBeforeTeamSelectionCommand : public BaseQueueCommand {
 public:
  GoToBeforeTeamSelectionCommand();
  bool IsValid() override;
  void Execute() override;
};

// Also goes there, but enters another state first. If that is a popup, it stays open over the screen.
class GoToBeforeTeamSelectionAndChangeStateCommand : public GoToBeforeTeamSelectionCommand {
 public:
  explicit GoToBeforeTeamSelectionAndChangeStateCommand(std::string targetState)
      : _targetState(std::move(targetState)) {}
  void Execute() override;

 private:
  std::string _targetState;
};

}  // namespace Quib
