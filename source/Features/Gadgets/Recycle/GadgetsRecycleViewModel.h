#pragma once

#include <set>

#include "source/Common/Bindings/Lists/RecyclerContext.h"
#include "source/Common/Util/SharedGuard.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/Gadgets/Lists/GadgetItemViewModel.h"
#include "source/Features/Gadgets/Lists/GadgetSetItemViewModel.h"
#include "source/Game/Catalogue/Models/GIModel.h"

namespace Quib {

// Turns gadgets into scrap. Gadgets that a character wears or that the player has marked aren't listed. The selection
// is cleared whenever the list changes.
class GadgetsRecycleViewModel : public ViewModel {
 public:
  PropertyBinding<RecyclerContext> GadgetsBinding;
  PropertyBinding<std::vector<GadgetSetItemContext>> GadgetSetListBinding;
  PropertyBinding<int32_t> AllGadgetsCount;           // of all sets
  PropertyBinding<int32_t> CurrentTotalGadgetsCount;  // in the current list
  PropertyBinding<bool> AllSetsButtonFeedback, NoGadgetsMessage;
  PropertyBinding<std::string> SelectedGadgetsLabel, SelectAllButtonText;
  PropertyBinding<int32_t> ScrapsObtainedPrediction;
  PropertyBinding<std::shared_ptr<GIBaseItem>> ScrapMaterial;  // the material that recycling gives
  PropertyBinding<bool> SelectAllButtonInteraction, ClearSelectedButtonInteraction, RecycleButtonInteraction;
  PropertyBinding<bool> TriggerRecycleAnimation;  // until the player has collected the scrap
  Engine::Event<> OnSelectionChanged;

  bool IsSelected(const std::string& gadgetId) const { return _selected.contains(gadgetId); }
  void Toggle(const PlayerItemGadget& gadget);

  void HandleCreation() override;
  void OnShow() override;
  void OnHide() override;
  void SetGridToAllGadgets();
  void SelectAllGadgets();
  void ClearSelection();
  void RecycleSelectedGadgets();
  void OnCollectAnimationExit() { TriggerRecycleAnimation = false; }

 private:
  void HandleList();
  void HandleSort(EGadgetSortType type);
  void HandleRarity(const std::string& rarityId);
  void HandleViewStateChange(const std::string& former, const std::string& next, int32_t layer, const Engine::Any&);
  void Refresh();
  void ShowList(GadgetService::Gadgets gadgets);
  GadgetService::Gadgets Selected() const;
  void ShowSelection();
  void HandleRecycled(const GadgetService::Gadgets&);
  Engine::Routine Collect();

  Engine::Ref<GadgetChoice> _choice;
  EGadgetSortType _sortType = EGadgetSortType::Level;
  std::string _rarityId;  // empty: any
  GadgetService::Gadgets _listed;
  std::set<std::string> _selected;
  SharedGuard _topBar;
  float _maxCollectSeconds = 2;  // the longest wait for the clip to end
  DESCRIBED(GadgetsRecycleViewModel)
};

// A gadget in the list. A tap selects or deselects it, and describes it.
class GadgetsRecycleItemViewModel : public GadgetItemViewModel {
 public:
  PropertyBinding<bool> SelectedToRecycle;
  PropertyBinding<Engine::Color> SelectedColor;

  void HandleCreation() override;
  void SetData(const Engine::Any& data) override;  // a PlayerItemGadget
  void SelectGadget();

 private:
  void ShowSelection();

  std::shared_ptr<PlayerItemGadget> _shown;
  Engine::Ref<GadgetsRecycleViewModel> _screen;
  Engine::Color _selectedColor{0.5f, 0.5f, 0.5f, 1};
  DESCRIBED(GadgetsRecycleItemViewModel)
};

}  // namespace Quib
