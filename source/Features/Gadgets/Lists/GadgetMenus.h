#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Gadgets/GadgetDescriptions.h"

namespace Quib {

// A menu above a list of gadgets. Only one menu on the screen is open at a time.
class GadgetMenuViewModel : public ViewModel {
 public:
  PropertyBinding<bool> ShowDropdownElements;            // the menu is open
  PropertyBinding<std::string> SelectedDropdownElement;  // the key of the selected entry

  void OnShow() override { SetDropdownState(false); }

 protected:
  void SetDropdownState(bool isOpen);
  void Choose(const char* key);

 private:
  static Engine::Ref<GadgetMenuViewModel> _open;
  DESCRIBED(GadgetMenuViewModel)
};

// The order of the gadgets. It starts with the level each time that the menu is shown.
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

// The rarity of the listed gadgets. The menu starts with all rarities each time that it is shown.
class GadgetRarityFilterViewModel : public GadgetMenuViewModel {
 public:
  static Engine::Event<const std::string&> OnFilterChange;  // a rarity's id; empty: all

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
