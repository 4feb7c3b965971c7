#pragma once

#include "source/Common/FSM/FSM.h"
#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// A view model with a small state machine. Derived classes create the states in InitializeStates, and choose one in
// UpdateState. Both run before the base's SetData and OnShow.
class FSMViewModel : public ViewModel {
 public:
  void OnShow() override;
  void SetData(const Engine::Any& data) override;
  virtual void InitializeStates() {}
  virtual void UpdateState() {}

 protected:
  void CheckStateInitialization();
  void ChangeStateTo(std::shared_ptr<IState> state) { _fsm.ChangeStateTo(std::move(state)); }
  bool IsCurrentState(const std::shared_ptr<IState>& state) const { return state && state == _fsm.CurrentState; }

  FSM _fsm;

 private:
  bool _isInitialized = false;
  DESCRIBED(FSMViewModel)
};

}  // namespace Quib
