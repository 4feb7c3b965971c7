#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// Tells why a character must keep the gadgets that he wears.
class GadgetsBlockSystemPopupViewModel : public ViewModel {
 public:
  PropertyBinding<std::vector<std::string>> BlockReasons;  // features that need him as he is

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
