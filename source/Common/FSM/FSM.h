#pragma once

#include <concepts>
#include <memory>
#include <typeindex>
#include <vector>

#include "engine/core/Any.h"

namespace Quib {

// One state of a screen. Code that builds a state machine creates its states. They are compared by address.
struct IState {
  virtual ~IState() = default;
  virtual void Enter() = 0;
  virtual void Exit() = 0;
};

struct IRequirement {
  virtual ~IRequirement() = default;
  virtual bool IsMet() = 0;
};

// A transition from one state to another, which is possible when all its requirements are met.
class FSMTransition {
 public:
  std::shared_ptr<IState> OriginState, TargetState;

  FSMTransition(std::shared_ptr<IState> originState, std::shared_ptr<IState> targetState,
                const std::vector<std::shared_ptr<IRequirement>>& requirements = {});

  void AddRequirement(std::shared_ptr<IRequirement> requirement);  // one of each class, else throws DuplicateKeyError
  template <std::derived_from<IRequirement> T>
  std::shared_ptr<T> GetRequirement() const {  // of exactly this class
    auto found = _requirements.find(std::type_index(typeid(T)));
    return found == _requirements.end() ? nullptr : std::static_pointer_cast<T>(found->second);
  }
  bool IsReadyToTransit() const;

 private:
  Engine::OrderedMap<std::type_index, std::shared_ptr<IRequirement>> _requirements;
};

// The small state machine behind a screen: switched by hand, or polled with Update.
class FSM {
 public:
  using Transitions = std::vector<std::shared_ptr<FSMTransition>>;

  std::shared_ptr<IState> CurrentState;  // setting it calls neither Enter nor Exit

  void ChangeStateTo(std::shared_ptr<IState> newState);
  void AddTransition(std::shared_ptr<FSMTransition> transition);  // takes effect after the next change of state
  const Transitions& GetCurrentStateTransitions() const { return _currentStateTransitions; }
  void Update();  // takes the first open transition that leaves the current state

 private:
  Transitions _transitions, _currentStateTransitions;
};

// Messages: the screen with this state begins to wait for something, or has stopped waiting.
struct WaitingStateStarted {
  std::shared_ptr<IState> State;
};
struct WaitingStateFinished {
  std::shared_ptr<IState> State;
};

}  // namespace Quib
