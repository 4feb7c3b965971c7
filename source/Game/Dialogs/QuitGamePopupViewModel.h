#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// Asks whether the player wants to leave the game. On Android it then waits in the background.
class QuitGamePopupViewModel : public ViewModel {
 public:
  static void HandleQuitGameRequest();  // leaves the game without a question
  void OnQuitGamePressed();
  DESCRIBED(QuitGamePopupViewModel)
};

}  // namespace Quib
