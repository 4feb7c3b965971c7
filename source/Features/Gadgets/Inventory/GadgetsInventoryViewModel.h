#pragma once

#include "source/Common/Bindings/Lists/RecyclerContext.h"
#include "source/Common/Util/SharedGuard.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/Gadgets/Lists/GadgetSetItemViewModel.h"

namespace Quib {

class GadgetChoice;

// The list of the player's gadgets for the selected character. The player first selects a set, then a gadget. The
// selection is cleared each time that the screen opens.
class GadgetsInventoryViewModel : public ViewModel {
 public:
  PropertyBinding<RecyclerContext> PlayerGadgets;
  PropertyBinding<std::vector<GadgetSetItemContext>> GadgetSetList;
  PropertyBinding<int32_t> CenteredGadgetSet;  // the index of the selected set in the bar
  PropertyBinding<int32_t> AllButtonAmount;
  PropertyBinding<bool> AllButtonFeedback;  // the gadgets of all sets are listed
  PropertyBinding<bool> ShowEquippedGadgets, ShowFullGadgetSetPanel, ShowNoGadgetsMessage;
  PropertyBinding<bool> SortAscending;  // the best first; applies the next time that the list is sorted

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
  void HandleList();
  void HandleSort(EGadgetSortType type);
  void HandleLevelUp(const GadgetService::Gadget&);
  void Refresh();
  void ShowList(GadgetService::Gadgets gadgets);

  Engine::Ref<GadgetChoice> _choice;
  EGadgetSortType _sortType = EGadgetSortType::Level;
  bool _isUnsorted = false;
  GadgetService::Gadgets _listed;  // the list before it was sorted, to notice changes
  SharedGuard _topBar;
  DESCRIBED(GadgetsInventoryViewModel)
};

// Asks the player to recycle gadgets, because there are too many. If all are worn or marked, the player can only
// continue.
class GadgetsInventoryFullPopupViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> MinAmountToRecycle;
  PropertyBinding<bool> HasNothingToRecycle;
  void OnShow() override;
  void OpenRecycleScreen();
  DESCRIBED(GadgetsInventoryFullPopupViewModel)
};

}  // namespace Quib
