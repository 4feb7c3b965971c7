#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Features/Collection/CollectionSortingOptions.h"

namespace Quib {

struct RosterFilterToggleMessage;

// The menu in which the player chooses the order of the characters.
class CollectionSorterViewModel : public InitializableViewModel {
 public:
  PropertyBinding<std::string> SelectedFilter;  // the chosen order, in the player's language
  PropertyBinding<bool> DropDownIsActive, IsPromotionFeatureUnlocked;

  void Initialize() override;
  void OnShow() override;
  void OnHide() override;
  void ToggleMenu() { DropDownIsActive = !DropDownIsActive; }
  void HideMenu() { DropDownIsActive = false; }
  void SortByDefault();
  void SortByPower();
  void SortByRank();
  void SortByLevelUp();
  void SortByTuneUp();
  void SortByRarity();
  void SortByName();
  void SortByMaxPower();
  void SortByRankUpProgress();
  void SortByCharacterPromotion();

 private:
  void SortCollection(bool force);
  void SortByCriteria(ESortingCriteria criteria, bool force = false);
  void HandleFavorite() { SortCollection(true); }
  void HandleFilters(const RosterFilterToggleMessage& message);
  DESCRIBED(CollectionSorterViewModel)
};

}  // namespace Quib
