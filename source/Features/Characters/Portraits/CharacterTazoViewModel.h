#pragma once

#include "source/Common/FSM/FSMButtonViewModel.h"
#include "source/Features/Characters/Portraits/PortraitNumbers.h"

namespace Quib {

class NavigationConfigurerViewModel;

// A character among several to choose from.
struct CharacterEntry {
  std::shared_ptr<CharacterDataInfo> Character;
  bool IsBest = false;
};

// The disc that stands for a character in lists: one of the player's collection, or somebody of whom only his numbers
// are known, as an enemy.
class CharacterTazoViewModel : public FSMButtonViewModel, public PortraitNumbers {
 public:
  PropertyBinding<bool> Unlocked;  // shown as owned: the player's, or an enemy
  PropertyBinding<bool> Flagged;
  PropertyBinding<std::string> GameItemName, OwnedAndNeededAmountString;

  void SetData(const Engine::Any& data) override;  // a CharacterDataInfo, CharacterEntry or GICharacterAttributeData
  void OnShow() override;
  void OnHide() override;
  virtual void ShowCharacterStatsScreen();
  void FindCharacter();  // where his pieces can be had

 protected:
  std::shared_ptr<CharacterDataInfo> _characterDataInfo;  // null: nobody is shown

 private:
  void Refresh();

  std::shared_ptr<GICharacterAttributeData> _attributes;  // null: as far as the character has come in the collection
  DESCRIBED(CharacterTazoViewModel)
};

// Leads to his screen only while the player lacks him.
class TappableCharacterTazoViewModel : public CharacterTazoViewModel {
 public:
  void OnClick();
  DESCRIBED(TappableCharacterTazoViewModel)
};

}  // namespace Quib
