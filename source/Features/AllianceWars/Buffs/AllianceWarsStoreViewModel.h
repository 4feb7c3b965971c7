#pragma once

#include "source/Features/AllianceWars/Models/EAllianceWarsStoreTab.h"
#include "source/Game/Screens/Tabs.h"

namespace Quib {

class BuffPool;
class StoreProductViewData;
struct InventoryItemsMessage;

// The war's store: buffs that the members pay for together with war coins, and offers.
class AllianceWarsStoreViewModel : public TabControllerViewModel {
 public:
  PropertyBinding<std::vector<std::shared_ptr<BuffPool>>> WarBuffs;
  PropertyBinding<std::vector<std::shared_ptr<StoreProductViewData>>> Offers;
  PropertyBinding<std::string> StoreTitle, StoreSubtitle;  // keys
  PropertyBinding<int32_t> ContentActivator;               // 0: buffs, 1: offers
  PropertyBinding<bool> AttackBuffsTab, OffersTab;

  void HandleCreation() override;
  void SetData(const Engine::Any& data) override;  // an EAllianceWarsStoreTab; anything else: the last tab
  void OnShow() override;
  void OnHide() override;
  using TabControllerViewModel::GetContext;
  Engine::Any GetContext(int32_t) override { return {}; }
  void ActivateTabs(int32_t tabId) override;
  void OnAttackTabPressed() { ActivateTabs(int32_t(EAllianceWarsStoreTab::Attack)); }
  void OnOffersTabPressed() { ActivateTabs(int32_t(EAllianceWarsStoreTab::Offers)); }
  void CloseWarStore();

 private:
  static constexpr int32_t BUFFER_ITEMS_INDEX = 0, OFFER_ITEMS_INDEX = 1;
  void ShowBuffs();
  void ShowOffers();
  void RefreshOffers();
  void HandleItems(const InventoryItemsMessage& message);

  EAllianceWarsStoreTab _tab = EAllianceWarsStoreTab::Attack;
  Engine::RoutineHandle _refresh;
  SharedGuard _topBar;
  DESCRIBED(AllianceWarsStoreViewModel)
};

}  // namespace Quib
