#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// Explains why a character must keep its gadgets.
class GadgetsBlockSystemPopupViewModel : public ViewModel {
 public:
  PropertyBinding<std::vector<std::string>> BlockReasons;  // the features in which the character fights or defends

  void SetData(const Engine::Any& data) override;  // the character's id
  void OnShow() override;
  void ClosePopup();

 private:
  std::string _characterId;
  DESCRIBED(GadgetsBlockSystemPopupViewModel)
};

class GadgetBlockReasonViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> BlockedFeature;
  void SetData(const Engine::Any& data) override;
  DESCRIBED(GadgetBlockReasonViewModel)
};

}  // namespace Quib
