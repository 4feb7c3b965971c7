#pragma once

#include <concepts>
#include <memory>
#include <typeindex>
#include <vector>

#include "engine/core/Any.h"

namespace Quib {

// One situation of a screen. Whoever builds a machine makes its states; they are told apart by identity.
struct IState {
  virtual ~IState() = default;
  virtual void Enter() = 0;
  virtual void Exit() = 0;
};

struct IRequirement {
  virtual ~IRequirement() = default;
  virtual bool IsMet() = 0;
};

// A way from one state to another, open when all its requirements are met.
class FSMTransition {
 public:
  std::shared_ptr<IState> OriginState, TargetState;

  FSMTransition(std::shared_ptr<IState> originState, std::shared_ptr<IState> targetState,
                const std::vector<std::shared_ptr<IRequirement>>& requirements = {});

  void AddRequirement(std::shared_ptr<IRequirement> requirement);  // one of each class, else DuplicateKeyError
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

  std::shared_ptr<IState> CurrentState;  // a write leaves and enters nothing

  void ChangeStateTo(std::shared_ptr<IState> newState);
  void AddTransition(std::shared_ptr<FSMTransition> transition);  // counts from the next change of state on
  const Transitions& GetCurrentStateTransitions() const { return _currentStateTransitions; }
  void Update();  // takes the first open transition that leaves the current state

 private:
  Transitions _transitions, _currentStateTransitions;
};

// Messages that tell: the screen with this state waits for something, or no longer does.
struct WaitingStateStarted {
  std::shared_ptr<IState> State;
};
struct WaitingStateFinished {
  std::shared_ptr<IState> State;
};

}  // namespace Quib
