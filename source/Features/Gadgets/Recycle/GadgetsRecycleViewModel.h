#pragma once

#include <set>

#include "source/Common/Bindings/Lists/RecyclerContext.h"
#include "source/Common/Util/Held.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/Gadgets/Lists/GadgetItemViewModel.h"
#include "source/Features/Gadgets/Lists/GadgetSetItemViewModel.h"
#include "source/Game/Catalogue/Models/GIModel.h"

namespace Quib {

// Turns gadgets into scrap: those that nobody wears and that the player hasn't marked. Whatever changes in the list, he
// chooses anew.
class GadgetsRecycleViewModel : public ViewModel {
 public:
  PropertyBinding<RecyclerContext> GadgetsBinding;
  PropertyBinding<std::vector<GadgetSetItemContext>> GadgetSetListBinding;
  PropertyBinding<int32_t> AllGadgetsCount;           // of any set
  PropertyBinding<int32_t> CurrentTotalGadgetsCount;  // listed
  PropertyBinding<bool> AllSetsButtonFeedback, NoGadgetsMessage;
  PropertyBinding<std::string> SelectedGadgetsLabel, SelectAllButtonText;
  PropertyBinding<int32_t> ScrapsObtainedPrediction;
  PropertyBinding<std::shared_ptr<GIBaseItem>> ScrapMaterial;  // what he gets
  PropertyBinding<bool> SelectAllButtonInteraction, ClearSelectedButtonInteraction, RecycleButtonInteraction;
  PropertyBinding<bool> TriggerRecycleAnimation;  // until he has collected the scrap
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
  std::string _rarityId;  // "": any
  GadgetService::Gadgets _listed;
  std::set<std::string> _selected;
  Held _topBar;
  float _mostCollectSeconds = 2;  // whatever becomes of the clip
  DESCRIBED(GadgetsRecycleViewModel)
};

// A tap selects it, or no more, and tells what it is.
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
