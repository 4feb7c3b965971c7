#include "source/Features/Gadgets/Lists/GadgetMenus.h"

#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/Gadgets/GadgetsConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(GadgetMenuViewModel, ViewModel, ShowDropdownElements, SelectedDropdownElement);
DESCRIBE(GadgetSortingViewModel, GadgetMenuViewModel, ShowLimitedEditionSortOption, DropdownSortingClick,
         OnSortByLevelClick, OnSortByRarityClick, OnSortByNewestClick, OnSortByAttackClick, OnSortByDefenseClick,
         OnSortByHealthClick, OnSortByPiercingClick, OnSortByCriticalDamageClick, OnSortByCriticalDefenseClick,
         OnSortByTenacityClick, OnSortByDebuffResistanceClick, OnSortByLimitedEditionClick);
DESCRIBE(GadgetRarityFilterViewModel, GadgetMenuViewModel, DropdownFilterClick, CommonFilterClick, RareFilterClick,
         EpicFilterClick, AllFilterClick);

Engine::Ref<GadgetMenuViewModel> GadgetMenuViewModel::_open;
Engine::Event<EGadgetSortType> GadgetSortingViewModel::OnSortSelected;
Engine::Event<const std::string&> GadgetRarityFilterViewModel::OnFilterChange;

void GadgetMenuViewModel::SetDropdownState(bool isOpen) {
  if (isOpen && _open && &*_open != this) _open->ShowDropdownElements = false;
  if (isOpen) _open = *this;
  ShowDropdownElements = isOpen;
}
void GadgetMenuViewModel::Choose(const char* key) {
  SelectedDropdownElement = key;
  SetDropdownState(false);
}

// ---- By order

static const char* KeyOf(EGadgetSortType type) { return GadgetsConstants::GadgetSortTypeLocKeys.at(size_t(type)); }

void GadgetSortingViewModel::OnShow() {
  GadgetMenuViewModel::OnShow();
  SelectedDropdownElement = KeyOf(EGadgetSortType::Level);
  ShowLimitedEditionSortOption = The<GadgetService>()->PlayerHasGadgetsWithBaseSet();
}
void GadgetSortingViewModel::SetSorting(EGadgetSortType type) {
  Choose(KeyOf(type));
  OnSortSelected.Raise(type);
}

// ---- By rarity

static constexpr const char* _all = "rarity_filter_all";

void GadgetRarityFilterViewModel::OnShow() {
  GadgetMenuViewModel::OnShow();
  SelectedDropdownElement = _all;
}
void GadgetRarityFilterViewModel::SelectRarityFilterElement(const char* key, const std::string& rarityId) {
  Choose(key);
  OnFilterChange.Raise(rarityId);
}
void GadgetRarityFilterViewModel::CommonFilterClick() {
  SelectRarityFilterElement("rarity_filter_common", GadgetsConstants::RARITY_COMMON_ID);
}
void GadgetRarityFilterViewModel::RareFilterClick() {
  SelectRarityFilterElement("rarity_filter_rare", GadgetsConstants::RARITY_RARE_ID);
}
void GadgetRarityFilterViewModel::EpicFilterClick() {
  SelectRarityFilterElement("rarity_filter_epic", GadgetsConstants::RARITY_EPIC_ID);
}
void GadgetRarityFilterViewModel::AllFilterClick() { SelectRarityFilterElement(_all, ""); }

}  // namespace Quib
