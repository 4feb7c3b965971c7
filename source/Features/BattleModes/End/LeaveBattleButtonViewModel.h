#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"

namespace Quib {

class EndMatchFacade;
class EndMatchSystem;

// The button that leads from an end screen back to where the team selection was opened. It works once the server has
// answered.
class LeaveBattleButtonViewModel : public InitializableViewModel {
 public:
  PropertyBinding<bool> IsInteractable;

  void Initialize() override;
  void OnShow() override;
  void LeaveBattle();

 protected:
  Engine::Ref<EndMatchSystem> _endMatchSystem;
  Engine::Ref<EndMatchFacade> _endMatchFacade;

 private:
  void OnEndMatch() { IsInteractable = true; }
  DESCRIBED(LeaveBattleButtonViewModel)
};

}  // namespace Quib
