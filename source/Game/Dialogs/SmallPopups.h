#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

class NotEnoughActionPointsViewModel : public ViewModel {
 public:
  void OnOkClick();
  DESCRIBED(NotEnoughActionPointsViewModel)
};

class NotificationViewModel : public ViewModel {  // shows the text that its state brings
 public:
  PropertyBinding<std::string> NotificationText;

  void SetData(const Engine::Any& data) override;
  void OnShow() override;

 private:
  std::string _data;
  DESCRIBED(NotificationViewModel)
};

// Asks whether the player wants to leave the game. On Android it then waits in the background.
class QuitGamePopupViewModel : public ViewModel {
 public:
  static void HandleQuitGameRequest();  // leaves the game without a question
  void OnQuitGamePressed();
  DESCRIBED(QuitGamePopupViewModel)
};

}  // namespace Quib
