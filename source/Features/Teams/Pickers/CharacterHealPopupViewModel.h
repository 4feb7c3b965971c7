#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

class GICharacterAttributeData;

// The team of the endurance tower, whom the player may heal one by one.
class CharacterHealPopupViewModel : public ViewModel {
 public:
  PropertyBinding<std::vector<std::shared_ptr<GICharacterAttributeData>>> CharacterRows;

  void OnShow() override;
  void OnHide() override;
  void ClosePopup();
  DESCRIBED(CharacterHealPopupViewModel)
};

}  // namespace Quib
