#include "source/Features/Gadgets/Recycle/GadgetsRecycleViewModel.h"

#include <numeric>

#include "engine/render/Texture.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Gadgets/GadgetsStates.h"
#include "source/Features/Gadgets/GadgetsUIHelper.h"
#include "source/Features/Gadgets/Inventory/GadgetChoice.h"
#include "source/Features/Gadgets/Lists/GadgetMenus.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIGadgetRarity.h"
#include "source/Game/Dialogs/ActionDialogHelper.h"
#include "source/Game/Inventory/Items/PlayerItemGadget.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::UIManager;

DESCRIBE(GadgetsRecycleViewModel, ViewModel, GadgetsBinding, GadgetSetListBinding, AllGadgetsCount,
         CurrentTotalGadgetsCount, AllSetsButtonFeedback, NoGadgetsMessage, SelectedGadgetsLabel, SelectAllButtonText,
         ScrapsObtainedPrediction, ScrapMaterial, SelectAllButtonInteraction, ClearSelectedButtonInteraction,
         RecycleButtonInteraction, TriggerRecycleAnimation, SetGridToAllGadgets, SelectAllGadgets, ClearSelection,
         RecycleSelectedGadgets, OnCollectAnimationExit, _maxCollectSeconds);
DESCRIBE(GadgetsRecycleItemViewModel, GadgetItemViewModel, SelectedToRecycle, SelectedColor, SelectGadget,
         _selectedColor);

// ---- Lifecycle

void GadgetsRecycleViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  _choice = Owner().Find<GadgetChoice>();
  _choice->OnChanged.Add(Engine::Bind<&GadgetsRecycleViewModel::Refresh>(this));
  GadgetSortingViewModel::OnSortSelected.Add(Engine::Bind<&GadgetsRecycleViewModel::HandleSort>(this));
  GadgetRarityFilterViewModel::OnFilterChange.Add(Engine::Bind<&GadgetsRecycleViewModel::HandleRarity>(this));
  The<GadgetService>()->OnGadgetsRecycle.Add(Engine::Bind<&GadgetsRecycleViewModel::HandleRecycled>(this));
  The<GadgetService>()->OnGadgetListLoaded.Add(Engine::Bind<&GadgetsRecycleViewModel::HandleList>(this));
  UIManager::Instance().OnBeforeViewStateChange.Add(
      Engine::Bind<&GadgetsRecycleViewModel::HandleViewStateChange>(this));
}

void GadgetsRecycleViewModel::OnShow() {
  ViewModel::OnShow();
  _sortType = EGadgetSortType::Level;
  _rarityId = "";
  _topBar = GadgetsUIHelper::HoldTopBar(false);
  ShowList({});
  Refresh();
}

void GadgetsRecycleViewModel::HandleList() {  // as GadgetsInventoryViewModel does
  if (IsShown()) _topBar = GadgetsUIHelper::HoldTopBar(false);
}

void GadgetsRecycleViewModel::OnHide() {
  The<GadgetService>()->RequestUpdateGadgets();  // the player may spend the scrap at once
  _topBar = nullptr;
  ShowList({});
  ViewModel::OnHide();
}

void GadgetsRecycleViewModel::HandleViewStateChange(const std::string& former, const std::string&, int32_t,
                                                    const Engine::Any&) {
  const auto gadgets = The<GadgetService>();
  if (former != GadgetsStates::GADGETS_RECYCLE || !gadgets) return;
  if (gadgets->CountSuperfluous() < 1) return;
  UIManager::Instance().ChangeState(GadgetsStates::GADGETS_INVENTORY_FULL_POPUP);
}

// ---- The listed gadgets

void GadgetsRecycleViewModel::SetGridToAllGadgets() { _choice->PickSet(""); }

void GadgetsRecycleViewModel::HandleSort(EGadgetSortType type) {
  if (!IsShown()) return;
  _sortType = type;
  ShowList(_listed);
}
void GadgetsRecycleViewModel::HandleRarity(const std::string& rarityId) {
  if (!IsShown()) return;
  _rarityId = rarityId;
  _choice->PickSet("");
  Refresh();
}

void GadgetsRecycleViewModel::Refresh() {
  if (!IsShown()) return;
  const auto gadgets = The<GadgetService>()->GetUnequippedAndNonFavoriteGadgetsByRarity(_rarityId);
  const auto sets = GadgetsUIHelper::GetGadgetSetList(gadgets, true);
  const std::string set = _choice->Set;
  if (!set.empty() && std::ranges::find(sets, set, &GadgetSetItemContext::GadgetSetId) == sets.end()) {
    _choice->PickSet("");  // the last gadget of that set has been recycled
  }
  const auto scrap = The<GadgetService>()->ScrapMaterialCached;
  ScrapMaterial = scrap ? The<GameItemFacade>()->GetGameItemById(scrap->ItemId) : nullptr;
  AllGadgetsCount = int32_t(gadgets.size());
  AllSetsButtonFeedback = _choice->Set.Value().empty();
  GadgetSetListBinding = sets;
  const auto listed = GadgetsUIHelper::GetGadgetsBySetId(gadgets, _choice->Set);
  if (listed != _listed) ShowList(listed);
}

void GadgetsRecycleViewModel::ShowList(GadgetService::Gadgets gadgets) {
  _listed = std::move(gadgets);
  auto sorted = _listed;
  The<GadgetService>()->SortGadgets(sorted, _sortType, true);
  GadgetsBinding = RecyclerContext{.Elements = std::move(sorted)};
  CurrentTotalGadgetsCount = int32_t(_listed.size());
  ClearSelection();
}

// ---- The selected gadgets

void GadgetsRecycleViewModel::Toggle(const PlayerItemGadget& gadget) {
  if (_selected.erase(gadget.PlayerItemId) == 0) _selected.insert(gadget.PlayerItemId);
  ShowSelection();
}
void GadgetsRecycleViewModel::SelectAllGadgets() {
  for (const auto& gadget : _listed) _selected.insert(gadget->PlayerItemId);
  _choice->Gadget = "";
  ShowSelection();
}
void GadgetsRecycleViewModel::ClearSelection() {
  _selected.clear();
  _choice->Gadget = "";
  ShowSelection();
}

GadgetService::Gadgets GadgetsRecycleViewModel::Selected() const {
  GadgetService::Gadgets selected;
  std::ranges::copy_if(_listed, std::back_inserter(selected),
                       [this](const auto& gadget) { return IsSelected(gadget->PlayerItemId); });
  return selected;
}

// The amount of scrap for gadgets that were just recycled stays until it is collected.
void GadgetsRecycleViewModel::ShowSelection() {
  const auto selected = Selected();
  SelectedGadgetsLabel = Localized("lbn_selection", selected.size(), _listed.size());
  SelectAllButtonText = Localized("btn_select_all", _listed.size());
  SelectAllButtonInteraction = selected.size() < _listed.size();
  ClearSelectedButtonInteraction = RecycleButtonInteraction = !selected.empty();
  NoGadgetsMessage = _listed.empty() && !TriggerRecycleAnimation;
  if (!TriggerRecycleAnimation) {
    ScrapsObtainedPrediction =
        std::accumulate(selected.begin(), selected.end(), 0, [](int32_t sum, const GadgetService::Gadget& gadget) {
          return sum + The<GadgetService>()->GetScrapConversionAmount(*gadget);
        });
  }
  OnSelectionChanged.Raise();
}

// ---- Recycling

void GadgetsRecycleViewModel::RecycleSelectedGadgets() {
  const auto gadgets = The<GadgetService>();
  const auto selected = Selected();
  const auto recycle = [selected] { The<GadgetService>()->ConvertToScrap(selected); };
  const bool mustConfirm = std::ranges::any_of(selected, [&](const GadgetService::Gadget& gadget) {
    const auto rarity = gadgets->GetGadgetRarityById(gadget->GadgetRarityId);
    return rarity && rarity->NeedsScrapConversionConfirmation();
  });
  if (!mustConfirm) return recycle();
  ActionDialogHelper::ShowDialog(recycle, EActionDialogueType::ConfirmOrCancel, "recycle_rarity_popup_title",
                                 "recycle_rarity_popup_message", true, 1);
}

void GadgetsRecycleViewModel::HandleRecycled(const GadgetService::Gadgets&) {
  if (IsShown() && ScrapsObtainedPrediction > 0) StartRoutine(Collect());
}

Engine::Routine GadgetsRecycleViewModel::Collect() {
  const auto lock = UIManagerUtils::Lock();
  TriggerRecycleAnimation = true;
  const double end = Engine::Time::Now() + _maxCollectSeconds;
  co_await Engine::Until([this, end] { return !TriggerRecycleAnimation || Engine::Time::Now() >= end; });
  TriggerRecycleAnimation = false;
  ShowSelection();
}

// ---- GadgetsRecycleItemViewModel

void GadgetsRecycleItemViewModel::HandleCreation() {
  GadgetItemViewModel::HandleCreation();
  _screen = Owner().FindAbove<GadgetsRecycleViewModel>();
  _screen->OnSelectionChanged.Add(Engine::Bind<&GadgetsRecycleItemViewModel::ShowSelection>(this));
}

void GadgetsRecycleItemViewModel::SetData(const Engine::Any& data) {
  GadgetItemViewModel::SetData(data);
  _shown = data.TryShare<PlayerItemGadget>();
  ShowSelection();
}

void GadgetsRecycleItemViewModel::ShowSelection() {
  SelectedToRecycle = _shown && _screen->IsSelected(_shown->PlayerItemId);
  SelectedColor = SelectedToRecycle ? _selectedColor : Engine::Color{1, 1, 1, 1};
}

void GadgetsRecycleItemViewModel::SelectGadget() {
  if (!_shown) return;
  GadgetItemViewModel::SelectGadget();
  _screen->Toggle(*_shown);
}

}  // namespace Quib
