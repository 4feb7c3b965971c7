#include "source/Features/Gadgets/Inventory/GadgetsInventoryViewModel.h"

#include "source/Common/Localization/Localized.h"
#include "source/Features/Gadgets/GadgetsUIHelper.h"
#include "source/Features/Gadgets/Inventory/GadgetChoice.h"
#include "source/Features/Gadgets/Lists/GadgetMenus.h"
#include "source/Features/Gadgets/SetIfChanged.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Inventory/Items/PlayerItemGadget.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(GadgetsInventoryViewModel, ViewModel, PlayerGadgets, GadgetSetList, CenteredGadgetSet, AllButtonAmount,
         AllButtonFeedback, ShowEquippedGadgets, ShowFullGadgetSetPanel, ShowNoGadgetsMessage, SortAscending,
         SetGadgetListWithAll, SelectAllGadgetSetsOnFullPanel, ToggleGadgetSetPanel, ToggleShowEquippedGadgets,
         ToggleSortAscending, OnRecycleButtonClick);
DESCRIBE(GadgetsInventoryFullPopupViewModel, ViewModel, MinAmountToRecycle, HasNothingToRecycle, OpenRecycleScreen);

// ---- Lifecycle

void GadgetsInventoryViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  _choice = Owner().Find<GadgetChoice>();
  _choice->OnChanged.Add(Engine::Bind<&GadgetsInventoryViewModel::Refresh>(this));
  GadgetSortingViewModel::OnSortSelected.Add(Engine::Bind<&GadgetsInventoryViewModel::HandleSort>(this));
  The<GadgetService>()->OnGadgetLevelUp.Add(Engine::Bind<&GadgetsInventoryViewModel::HandleLevelUp>(this));
  The<GadgetService>()->OnGadgetListLoaded.Add(Engine::Bind<&GadgetsInventoryViewModel::HandleList>(this));
}

void GadgetsInventoryViewModel::OnShow() {
  ViewModel::OnShow();
  _sortType = EGadgetSortType::Level;
  SortAscending = true;
  ShowEquippedGadgets = false;
  _choice->ChooseSet(true);
  Refresh();
  _topBar = GadgetsUIHelper::HoldTopBar();
}

// The top bar shows the material that recycling gives. It is known once the gadgets are loaded, and a link may open
// this screen before.
void GadgetsInventoryViewModel::HandleList() {
  if (IsShown()) _topBar = GadgetsUIHelper::HoldTopBar();
}

void GadgetsInventoryViewModel::OnHide() {
  The<GadgetService>()->RequestUpdateGadgets();
  _topBar = nullptr;
  _listed.clear();
  PlayerGadgets = RecyclerContext();
  ViewModel::OnHide();
}

// ---- The player's choices

void GadgetsInventoryViewModel::ToggleGadgetSetPanel() { _choice->ChooseSet(!_choice->IsChoosingSet); }
void GadgetsInventoryViewModel::SetGadgetListWithAll() { _choice->PickSet(""); }

void GadgetsInventoryViewModel::ToggleShowEquippedGadgets() {
  ShowEquippedGadgets = !ShowEquippedGadgets;
  const auto worn = _choice->Left();  // selected, so that the player can find it in the list
  if (ShowEquippedGadgets && worn && _choice->Gadget.Value().empty()) _choice->PickGadget(worn);
  Refresh();
}

// The new direction applies only the next time that the list is sorted.
void GadgetsInventoryViewModel::ToggleSortAscending() { SortAscending = !SortAscending; }

void GadgetsInventoryViewModel::HandleSort(EGadgetSortType type) {
  _sortType = type;
  _isUnsorted = true;
  if (IsShown()) Refresh();
}
void GadgetsInventoryViewModel::HandleLevelUp(const GadgetService::Gadget&) {
  _isUnsorted |= _sortType == EGadgetSortType::Level;
}

void GadgetsInventoryViewModel::OnRecycleButtonClick() { GadgetsUIHelper::OpenRecycleScreen(); }

// ---- The list

void GadgetsInventoryViewModel::Refresh() {
  ShowFullGadgetSetPanel = _choice->IsChoosingSet;
  const auto gadgets = The<GadgetService>();
  const auto shown = ShowEquippedGadgets ? gadgets->GetPlayerGadgets() : gadgets->GetUnequippedGadgets();
  AllButtonAmount = int32_t(shown.size());
  AllButtonFeedback = _choice->Set.Value().empty();
  const auto sets = GadgetsUIHelper::GetGadgetSetList(shown, false);
  const auto listed = std::ranges::find(sets, _choice->Set.Value(), &GadgetSetItemContext::GadgetSetId);
  SetIfChanged(GadgetSetList, sets);
  if (listed != sets.end()) SetIfChanged(CenteredGadgetSet, int32_t(listed - sets.begin()));
  ShowList(GadgetsUIHelper::GetGadgetsBySetId(shown, _choice->Set));
}

// A gadget that is no longer listed is deselected.
void GadgetsInventoryViewModel::ShowList(GadgetService::Gadgets gadgets) {
  ShowNoGadgetsMessage = gadgets.empty() && !ShowFullGadgetSetPanel;
  if (std::ranges::find(gadgets, _choice->Gadget.Value(), &PlayerItemGadget::PlayerItemId) == gadgets.end()) {
    SetIfChanged(_choice->Gadget, "");
  }
  if (!std::exchange(_isUnsorted, false) && gadgets == _listed) return;
  _listed = gadgets;
  The<GadgetService>()->SortGadgets(gadgets, _sortType, SortAscending);
  PlayerGadgets = RecyclerContext{.Elements = std::move(gadgets)};
}

// ---- Too many

void GadgetsInventoryFullPopupViewModel::OnShow() {
  ViewModel::OnShow();
  const auto gadgets = The<GadgetService>();
  const int32_t superfluous = gadgets->CountSuperfluous();
  if (superfluous < 1) return ClosePopup(*this);
  MinAmountToRecycle = Localized("full_inventory_min_amount", superfluous);
  HasNothingToRecycle = gadgets->GetUnequippedAndNonFavoriteGadgets().empty();
}
void GadgetsInventoryFullPopupViewModel::OpenRecycleScreen() { GadgetsUIHelper::OpenRecycleScreen(); }

}  // namespace Quib
