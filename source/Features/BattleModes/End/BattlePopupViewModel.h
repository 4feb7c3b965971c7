#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

struct EndMatchMessage;

// Base of popups over a battle. They open only during the battle, and close when it ends.
class BattlePopupViewModel : public ViewModel {
 public:
  static void Open(const std::string& state);
  void HandleCreation() override;

 protected:
  void Close();

 private:
  void HandleEndMatch(const EndMatchMessage&) { Close(); }
  DESCRIBED(BattlePopupViewModel)
};

}  // namespace Quib
