#pragma once

#include "source/Features/Teams/CharacterSelectionInfo.h"
#include "source/Features/Teams/Slots/SelectionCharacterViewModel.h"

namespace Quib {

// A character in the list from which a place of the team is filled: whether he can be chosen, and what he would do for
// the others.
class SelectableCharacterButtonViewModel : public SelectionCharacterViewModel {
 public:
  PropertyBinding<std::string> CharacterName;
  PropertyBinding<ECharacterSelectionState> SelectionState;
  PropertyBinding<bool> IsAvailable, IsLocked, IsFavorite;
  PropertyBinding<bool> IsSelected,
      ShowSelectedCheckMark;                      // he is in the team; in another place than the one in question
  PropertyBinding<bool> IsLastSelectedCharacter;  // he stands in that place
  PropertyBinding<int32_t> Synergy;               // that he would receive and give
  PropertyBinding<bool> ShowSynergyBackground, ShowSynergyIcon, ShowNormalBackground;

  void OnSceneStart() override;
  void HandleDestruction() override;
  void HandleSelectionUpdated() override;
  void SelectCharacter();
  void OnCharacterButtonHold();

 private:
  void UpdateFavoriteFlag();
  void UpdateSynergyValue(CharacterDataInfo& character);
  void ShowSelectionInfoTooltip(const std::shared_ptr<CharacterDataInfo>& character);
  bool ShowIfLent() const;  // whom the stage brings along can't be chosen, only looked at
  DESCRIBED(SelectableCharacterButtonViewModel)
};

// Whether the stage recommends him.
class RecommendableCharacterViewModel : public SelectionCharacterViewModel {
 public:
  PropertyBinding<bool> IsRecommended, IsBest;
  void HandleSelectionUpdated() override;
  DESCRIBED(RecommendableCharacterViewModel)
};

}  // namespace Quib
