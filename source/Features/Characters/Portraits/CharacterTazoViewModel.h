#pragma once

#include "source/Common/FSM/FSMButtonViewModel.h"
#include "source/Features/Characters/Portraits/PortraitNumbers.h"

namespace Quib {

// A character in a list from which the player chooses.
struct CharacterEntry {
  std::shared_ptr<CharacterDataInfo> Character;
  bool IsBest = false;
};

// The disc that stands for a character in lists. It shows a character of the player's collection, or one of which only
// the strength is known, such as an enemy.
class CharacterTazoViewModel : public FSMButtonViewModel, public PortraitNumbers {
 public:
  PropertyBinding<bool> Unlocked;  // the player owns the character, or it is an enemy
  PropertyBinding<bool> Flagged;
  PropertyBinding<std::string> GameItemName, OwnedAndNeededAmountString;

  void SetData(const Engine::Any& data) override;  // a CharacterDataInfo, CharacterEntry or GICharacterAttributeData
  void OnShow() override;
  void OnHide() override;
  virtual void ShowCharacterStatsScreen();
  void FindCharacter();  // opens the screen where the character's pieces are available

 protected:
  std::shared_ptr<CharacterDataInfo> _characterDataInfo;  // null: the disc is empty

 private:
  void Refresh();

  std::shared_ptr<GICharacterAttributeData> _attributes;  // null: the progress in the player's collection counts
  DESCRIBED(CharacterTazoViewModel)
};

}  // namespace Quib
