#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Gadgets/GadgetDescriptions.h"

namespace Quib {

// A menu above a list of gadgets. Of those on the screen one is open at a time.
class GadgetMenuViewModel : public ViewModel {
 public:
  PropertyBinding<bool> ShowDropdownElements;            // it is open
  PropertyBinding<std::string> SelectedDropdownElement;  // the key of what is chosen

  void OnShow() override { SetDropdownState(false); }

 protected:
  void SetDropdownState(bool isOpen);
  void Choose(const char* key);

 private:
  static Engine::Ref<GadgetMenuViewModel> _open;
  DESCRIBED(GadgetMenuViewModel)
};

// The order in which they come. The list keeps it: the menu begins with the level each time.
class GadgetSortingViewModel : public GadgetMenuViewModel {
 public:
  PropertyBinding<bool> ShowLimitedEditionSortOption;
  static Engine::Event<EGadgetSortType> OnSortSelected;

  void OnShow() override;
  void DropdownSortingClick() { SetDropdownState(!ShowDropdownElements); }
  void OnSortByLevelClick() { SetSorting(EGadgetSortType::Level); }
  void OnSortByRarityClick() { SetSorting(EGadgetSortType::Rarity); }
  void OnSortByNewestClick() { SetSorting(EGadgetSortType::New); }
  void OnSortByAttackClick() { SetSorting(EGadgetSortType::Attack); }
  void OnSortByDefenseClick() { SetSorting(EGadgetSortType::Defense); }
  void OnSortByHealthClick() { SetSorting(EGadgetSortType::Health); }
  void OnSortByPiercingClick() { SetSorting(EGadgetSortType::Piercing); }
  void OnSortByCriticalDamageClick() { SetSorting(EGadgetSortType::CriticalDamage); }
  void OnSortByCriticalDefenseClick() { SetSorting(EGadgetSortType::CriticalDefense); }
  void OnSortByTenacityClick() { SetSorting(EGadgetSortType::Tenacity); }
  void OnSortByDebuffResistanceClick() { SetSorting(EGadgetSortType::DebuffResistance); }
  void OnSortByLimitedEditionClick() { SetSorting(EGadgetSortType::LimitedEdition); }

 private:
  void SetSorting(EGadgetSortType type);
  DESCRIBED(GadgetSortingViewModel)
};

// How rare they are. The menu begins with all of them each time.
class GadgetRarityFilterViewModel : public GadgetMenuViewModel {
 public:
  static Engine::Event<const std::string&> OnFilterChange;  // a rarity's id; "": all

  void OnShow() override;
  void DropdownFilterClick() { SetDropdownState(!ShowDropdownElements); }
  void CommonFilterClick();
  void RareFilterClick();
  void EpicFilterClick();
  void AllFilterClick();

 private:
  void SelectRarityFilterElement(const char* key, const std::string& rarityId);
  DESCRIBED(GadgetRarityFilterViewModel)
};

}  // namespace Quib
