#pragma once

#include "source/Features/Teams/CharacterSelectionInfo.h"
#include "source/Features/Teams/Slots/SelectionCharacterViewModel.h"

namespace Quib {

class CharacterDataInfo;

// A character in the list from which a slot of the team is filled: whether the character can be chosen, and how many
// synergies it would bring.
class SelectableCharacterButtonViewModel : public SelectionCharacterViewModel {
 public:
  PropertyBinding<std::string> CharacterName;
  PropertyBinding<ECharacterSelectionState> SelectionState;
  PropertyBinding<bool> IsAvailable, IsLocked, IsFavorite;
  PropertyBinding<bool> IsSelected,
      ShowSelectedCheckMark;  // IsSelected: in the team; ShowSelectedCheckMark: in another slot than the opened one
  PropertyBinding<bool> IsLastSelectedCharacter;  // the character is in the opened slot
  PropertyBinding<int32_t> Synergy;               // how many synergies the character would receive and give
  PropertyBinding<bool> ShowSynergyBackground, ShowSynergyIcon, ShowNormalBackground;

  void OnSceneStart() override;
  void HandleSelectionUpdated() override;
  void SelectCharacter();
  void OnCharacterButtonHold();

 private:
  void UpdateFavoriteFlag();
  void UpdateSynergyValue(CharacterDataInfo& character);
  void ShowSelectionInfoTooltip(const std::shared_ptr<CharacterDataInfo>& character);
  bool ShowIfLent() const;  // a character that the stage lends can't be chosen, so its details are shown
  DESCRIBED(SelectableCharacterButtonViewModel)
};

// Whether the stage recommends the character.
class RecommendableCharacterViewModel : public SelectionCharacterViewModel {
 public:
  PropertyBinding<bool> IsRecommended, IsBest;
  void HandleSelectionUpdated() override;
  DESCRIBED(RecommendableCharacterViewModel)
};

}  // namespace Quib
