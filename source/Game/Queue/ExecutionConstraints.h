#pragma once

#include "source/Game/Queue/BaseQueueCommand.h"
#include "source/Game/Scenes/QuibStateManager.h"

namespace Quib {

// A constraint that needs no arguments is shared by all commands.
template <class T>
struct SharedConstraint : IExecutionConstraint {
  static const std::shared_ptr<const T>& Instance() {
    static const auto instance = std::make_shared<const T>();
    return instance;
  }
};

// ---- Where the player is

class AtGameStateConstraint : public IExecutionConstraint {  // and its scenes are loaded
 public:
  explicit AtGameStateConstraint(GameState state) : _state(state) {}
  bool Check() const override;

 private:
  GameState _state;
};
struct AtHomeScreenStateConstraint : SharedConstraint<AtHomeScreenStateConstraint> {  // and nothing else is shown
  bool Check() const override;
};

class UiStatesConstraint : public IExecutionConstraint {
 public:
  explicit UiStatesConstraint(std::vector<std::string> states) : _states(std::move(states)) {}

 protected:
  std::vector<std::string> _states;
};
struct AtOneOfTheseUiStatesConstraint : UiStatesConstraint {  // alone, in any letter case
  using UiStatesConstraint::UiStatesConstraint;
  bool Check() const override;
};
struct NotAtOneOfTheseUiStatesConstraint : UiStatesConstraint {
  using UiStatesConstraint::UiStatesConstraint;
  bool Check() const override;
};
struct NotInUIStatesConstraint : UiStatesConstraint {  // and one screen alone is shown
  using UiStatesConstraint::UiStatesConstraint;
  bool Check() const override;
  static const std::shared_ptr<const NotInUIStatesConstraint>& ForInterstitials();  // where one would interrupt
};
struct NotAtVadovGameState : SharedConstraint<NotAtVadovGameState> {
  bool Check() const override;
};

// ---- The tutorial

struct TutorialFinishedConstraint : SharedConstraint<TutorialFinishedConstraint> {
  bool Check() const override;
};
struct NotInContextualTutorialConstraint : SharedConstraint<NotInContextualTutorialConstraint> {
  bool Check() const override;
};

}  // namespace Quib
