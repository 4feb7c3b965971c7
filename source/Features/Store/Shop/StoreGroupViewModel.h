#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Features/Store/Shop/StoreTabGroupViewModel.h"
#include "source/Features/Store/StoreFacade.h"
#include "source/Features/Store/StoreViewData.h"
#include "source/Game/Services/ServerAlarm.h"

namespace Quib {

class GIModel;
class StoreCardGroupViewModel;
struct InventoryItemsMessage;
struct StoreContextUpdate;

// The shop: a tab for each store, and the cards of the open store. Both are updated when the player's items change.
class StoreGroupViewModel : public InitializableViewModel {
 public:
  // ---- Only for the store whose offers rotate
  PropertyBinding<bool> IsRotationStore, HasEmptyOriginalProducts;
  PropertyBinding<bool> CanRefresh, RefreshCostIsMaterial;
  PropertyBinding<int32_t> RefreshCostAmount;
  PropertyBinding<std::shared_ptr<GIModel>> RefreshCostSprite;

  void Initialize() override;
  void SetData(const Engine::Any& data) override;
  void ResetData(const Engine::Any& data) override { SetData(data); }
  void OnShow() override;
  void OnTransition() override;
  void HandleFrame() override;
  void OnHide() override;
  void RefreshRotationStore();
  void SelectStore(const std::string& storeId);
  // Returns whether these changes concern the cards of any store.
  static bool ChangesCards(const InventoryItemsMessage& message);

 private:
  using Refresh = EDataRefreshType;

  Engine::Routine Load();
  std::string WantedStoreId() const;
  void UpdateTabsAndCards(const std::string& storeId, Refresh leastOfTabs, Refresh leastOfCards, bool resetsScroll);
  void SetupTabs(const std::string& storeId, Refresh least);
  void SetupCards(Refresh least, bool resetsScroll);
  void UpdateCards(const std::vector<StoreFacade::Card>& newer);  // newer data of the same products
  void Open(const std::string& storeId);
  void FollowOffers();
  void SetupRefreshButton();

  void HandleTab(const StoreViewData& tab) { SelectStore(tab.StoreId); }
  void HandleStore(const StoreContextUpdate& update);
  void HandleItems(const InventoryItemsMessage& message);
  void HandleRotation();
  void HandleState(const std::string&, const std::string&, int32_t, const Engine::Any&);

  Engine::Ref<StoreTabGroupViewModel> _tabGroup;
  Engine::Ref<StoreCardGroupViewModel> _cardGroup;
  std::optional<EStoreIdentifier> _wanted;  // the store for which the shop was opened
  std::string _selectedStoreId;
  StoreTabGroupViewModel::Tabs _tabs;
  std::vector<StoreFacade::Card> _cards;
  bool _isOpening = false;  // ignores the message that the shop raises itself
  bool _isOutdated = false;
  ServerAlarm _offerEnds{Engine::Bind(this, [this] { _isOutdated = true; })};
  Engine::RoutineHandle _loading;
  DESCRIBED(StoreGroupViewModel)
};

}  // namespace Quib
