#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

class GIPotion;

// An experience potion: what it gives, and how many the player has.
class CharacterLevelUpViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> Requirement2Number, Requirement2Text;

  void OnShow() override;
  void UpgradeLevel();  // raises a message that the potion is to be used

 private:
  std::shared_ptr<GIPotion> _potion;
  DESCRIBED(CharacterLevelUpViewModel)
};

}  // namespace Quib
