#pragma once

#include "source/Game/Queue/BaseQueueCommand.h"
#include "source/Game/Scenes/QuibStateManager.h"

namespace Quib {

// ---- Where the player is

class AtGameStateConstraint : public IExecutionConstraint {  // its scenes are there
 public:
  explicit AtGameStateConstraint(GameState state) : _state(state) {}
  bool Check() const override { Engine::NotBuilt("AtGameStateConstraint::Check"); }

 private:
  GameState _state;
};
struct AtHomeScreenStateConstraint : IExecutionConstraint {  // nothing else is shown
  static const std::shared_ptr<const AtHomeScreenStateConstraint>& Instance() {
    static const auto instance = std::make_shared<const AtHomeScreenStateConstraint>();
    return instance;
  }
  bool Check() const override { Engine::NotBuilt("AtHomeScreenStateConstraint::Check"); }
};

class UiStatesConstraint : public IExecutionConstraint {
 public:
  explicit UiStatesConstraint(std::vector<std::string> states) : _states(std::move(states)) {}

 protected:
  std::vector<std::string> _states;
};
struct AtOneOfTheseUiStatesConstraint : UiStatesConstraint {
  using UiStatesConstraint::UiStatesConstraint;
  bool Check() const override { Engine::NotBuilt("AtOneOfTheseUiStatesConstraint::Check"); }
};
struct NotAtOneOfTheseUiStatesConstraint : UiStatesConstraint {
  using UiStatesConstraint::UiStatesConstraint;
  bool Check() const override { Engine::NotBuilt("NotAtOneOfTheseUiStatesConstraint::Check"); }
};
struct NotInUIStatesConstraint : UiStatesConstraint {  // and one screen alone is shown
  using UiStatesConstraint::UiStatesConstraint;
  bool Check() const override { Engine::NotBuilt("NotInUIStatesConstraint::Check"); }
};
struct NotAtVadovGameState : IExecutionConstraint {
  bool Check() const override { Engine::NotBuilt("NotAtVadovGameState::Check"); }
};

// ---- The tutorial

struct TutorialFinishedConstraint : IExecutionConstraint {
  bool Check() const override { Engine::NotBuilt("TutorialFinishedConstraint::Check"); }
};
struct NotInContextualTutorialConstraint : IExecutionConstraint {
  bool Check() const override { Engine::NotBuilt("NotInContextualTutorialConstraint::Check"); }
};
struct LevelUpEnabledConstraint : IExecutionConstraint {
  bool Check() const override { Engine::NotBuilt("LevelUpEnabledConstraint::Check"); }
};
struct ManualClaimEnabledConstraint : IExecutionConstraint {
  bool Check() const override { Engine::NotBuilt("ManualClaimEnabledConstraint::Check"); }
};

}  // namespace Quib
