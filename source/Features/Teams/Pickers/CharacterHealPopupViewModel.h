#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

class GICharacterAttributeData;

// The characters of the team for the endurance tower, each with a button to heal it.
class CharacterHealPopupViewModel : public ViewModel {
 public:
  PropertyBinding<std::vector<std::shared_ptr<GICharacterAttributeData>>> CharacterRows;

  void OnShow() override;
  void OnHide() override;
  void ClosePopup();
  DESCRIBED(CharacterHealPopupViewModel)
};

}  // namespace Quib
