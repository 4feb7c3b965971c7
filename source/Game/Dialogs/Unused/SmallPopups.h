#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

class NotEnoughActionPointsViewModel : public ViewModel {
 public:
  void OnOkClick();
  DESCRIBED(NotEnoughActionPointsViewModel)
};

class NotificationViewModel : public ViewModel {  // shows the text that is passed with its state
 public:
  PropertyBinding<std::string> NotificationText;

  void SetData(const Engine::Any& data) override;
  void OnShow() override;

 private:
  std::string _data;
  DESCRIBED(NotificationViewModel)
};

}  // namespace Quib
