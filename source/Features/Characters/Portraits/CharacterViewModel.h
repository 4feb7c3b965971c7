#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Characters/Portraits/PortraitNumbers.h"

namespace Quib {

// The card of one of the player's characters.
class CharacterViewModel : public ViewModel, public PortraitNumbers {
 public:
  PropertyBinding<bool> Unlocked;
  PropertyBinding<std::string> GameItemName;  // the key of the character's name

  void SetData(const Engine::Any& data) override;  // the id of the player's item; an unknown id changes nothing
  void ResetData(const Engine::Any& data) override;
  void GoToStats();

 protected:
  std::shared_ptr<CharacterDataInfo> _characterDataInfo;  // null: the card is empty
  DESCRIBED(CharacterViewModel)
};

}  // namespace Quib
