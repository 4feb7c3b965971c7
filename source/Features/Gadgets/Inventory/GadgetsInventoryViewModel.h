#pragma once

#include "source/Common/Bindings/Lists/RecyclerContext.h"
#include "source/Common/Util/Held.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/Gadgets/Lists/GadgetSetItemViewModel.h"

namespace Quib {

class GadgetChoice;

// All gadgets of the player, for the selected character to wear: first he says of which set, then he picks one. Nothing
// is remembered for the next time.
class GadgetsInventoryViewModel : public ViewModel {
 public:
  PropertyBinding<RecyclerContext> PlayerGadgets;
  PropertyBinding<std::vector<GadgetSetItemContext>> GadgetSetList;
  PropertyBinding<int32_t> CenteredGadgetSet;  // the place in the bar of the one that is listed
  PropertyBinding<int32_t> AllButtonAmount;
  PropertyBinding<bool> AllButtonFeedback;  // no set alone is listed
  PropertyBinding<bool> ShowEquippedGadgets, ShowFullGadgetSetPanel, ShowNoGadgetsMessage;
  PropertyBinding<bool> SortAscending;  // the best first; from the next order on

  void HandleCreation() override;
  void OnShow() override;
  void OnHide() override;
  void SetGadgetListWithAll();
  void SelectAllGadgetSetsOnFullPanel() { SetGadgetListWithAll(); }
  void ToggleGadgetSetPanel();
  void ToggleShowEquippedGadgets();
  void ToggleSortAscending();
  void OnRecycleButtonClick();

 private:
  void HandleSort(EGadgetSortType type);
  void HandleLevelUp(const GadgetService::Gadget&);
  void Refresh();
  void ShowList(GadgetService::Gadgets gadgets);

  Engine::Ref<GadgetChoice> _choice;
  EGadgetSortType _sortType = EGadgetSortType::Level;
  bool _isUnsorted = false;
  GadgetService::Gadgets _listed;  // before they were sorted
  Held _topBar;
  DESCRIBED(GadgetsInventoryViewModel)
};

// Asks him to recycle some, since he holds too many.
class GadgetsInventoryFullPopupViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> MinAmountToRecycle;
  void OnShow() override;
  void OpenRecycleScreen();
  DESCRIBED(GadgetsInventoryFullPopupViewModel)
};

}  // namespace Quib
