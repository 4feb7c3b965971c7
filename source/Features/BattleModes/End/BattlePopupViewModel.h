#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

struct EndMatchMessage;

// A popup over a battle. It opens only while somebody fights, and goes when the battle has ended.
class BattlePopupViewModel : public ViewModel {
 public:
  static void Open(const std::string& state);
  void HandleCreation() override;

 protected:
  static void Close();

 private:
  void HandleEndMatch(const EndMatchMessage&) { Close(); }
  DESCRIBED(BattlePopupViewModel)
};

}  // namespace Quib
