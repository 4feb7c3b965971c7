#pragma once

#include "source/Common/FSM/FSM.h"
#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// A view model with situations, each a state of a small machine. Derived classes build the states once and choose
// between them, before the base's part of being given data or shown.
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
