#include "source/Features/AllianceWars/Buffs/AllianceWarsStoreViewModel.h"

#include <algorithm>

#include "framework/Frames/EventProxy.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/AllianceWars/AllianceWarsAnalyticsController.h"
#include "source/Features/AllianceWars/AllianceWarsConstants.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/Models/AllianceBuffCache.h"
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"
#include "source/Features/Store/PlayerItemStore.h"
#include "source/Features/Store/Shop/StoreGroupViewModel.h"
#include "source/Features/Store/ShopFacade.h"
#include "source/Features/Store/StoreProductViewData.h"
#include "source/Game/Inventory/InventoryItemsMessage.h"
#include "source/Game/Services/ServiceLookup.h"
#include "source/Game/TopBar/TopBarPreviewFacade.h"

namespace Quib {

DESCRIBE(AllianceWarsStoreViewModel, TabControllerViewModel, WarBuffs, Offers, StoreTitle, StoreSubtitle,
         ContentActivator, AttackBuffsTab, OffersTab, OnAttackTabPressed, OnOffersTabPressed, CloseWarStore);

using Texts = AllianceWarsConstants;
using Tab = EAllianceWarsStoreTab;

void AllianceWarsStoreViewModel::HandleCreation() {
  TabControllerViewModel::HandleCreation();
  ListenWhileShown<&AllianceWarsStoreViewModel::HandleItems>(this);
}

void AllianceWarsStoreViewModel::SetData(const Engine::Any& data) {
  if (const auto* tab = data.As<Tab>()) _tab = *tab;
}

void AllianceWarsStoreViewModel::OnShow() {
  TabControllerViewModel::OnShow();
  The<StoreFacade>()->CheckPurchaseServiceInitialization();
  _topBar = The<TopBarPreviewFacade>()->Hold({ECurrencyType::Gem}, {{The<AllianceWarsFacade>()->GetCurrencyId(), {}}});
  ActivateTabs(int32_t(_tab));
}
void AllianceWarsStoreViewModel::OnHide() {
  TabControllerViewModel::OnHide();
  StopRoutine(_refresh);
  _topBar = nullptr;
}

void AllianceWarsStoreViewModel::ActivateTabs(int32_t tabId) {
  _tab = Tab(tabId);
  AttackBuffsTab = _tab == Tab::Attack;
  OffersTab = _tab == Tab::Offers;
  TabControllerViewModel::ActivateTabs(tabId);
  OffersTab ? ShowOffers() : ShowBuffs();
}

void AllianceWarsStoreViewModel::ShowBuffs() {
  ContentActivator = BUFFER_ITEMS_INDEX;
  StoreTitle = Texts::STORE_ALLIANCE_ATTACK_BUFFS_TITLE;
  StoreSubtitle = Texts::STORE_ALLIANCE_ATTACK_BUFFS_SUBTITLE;
  Offers.Clear();
  const auto war = The<AllianceWarsFacade>()->GetCurrentEventData();
  auto buffs = war ? war->GetPlayerBuffCache()->GetAttackBuffs() : AllianceBuffCache::Pools();
  std::ranges::stable_sort(buffs, {}, [](const auto& pool) { return pool->BuffMap->Weight; });
  AllianceWarsAnalyticsController::Instance().TrackStoreBuffDonationUI(buffs);
  WarBuffs = std::move(buffs);
}

void AllianceWarsStoreViewModel::ShowOffers() {
  ContentActivator = OFFER_ITEMS_INDEX;
  StoreTitle = Texts::STORE_ALLIANCE_OFFERS_TITLE;
  StoreSubtitle = Texts::STORE_ALLIANCE_OFFERS_SUBTITLE;
  WarBuffs.Clear();
  The<ShopFacade>()->SelectStore(EStoreIdentifier::AllianceWars);
  RefreshOffers();
}

void AllianceWarsStoreViewModel::RefreshOffers() {
  std::vector<StoreFacade::Card> offers;
  The<StoreFacade>()->GetStoreProductsNonAlloc(EStoreIdentifier::AllianceWars, offers);
  std::vector<std::string> products;
  for (const auto& offer : offers) products.push_back(offer->ProductId);
  AllianceWarsAnalyticsController::Instance().TrackStoreOffersUI(products);
  Offers = std::move(offers);
}

// Several changes in one frame refresh the offers once.
void AllianceWarsStoreViewModel::HandleItems(const InventoryItemsMessage& message) {
  if (!OffersTab || _refresh.IsRunning() || !StoreGroupViewModel::ChangesCards(message)) return;
  const auto refresh = [this] {
    if (OffersTab) RefreshOffers();
  };
  _refresh = Morvent::EventProxy::InvokeNextFrame(Engine::Bind(this, refresh), this);
}

void AllianceWarsStoreViewModel::CloseWarStore() { The<AllianceWarsFacade>()->GoToAllianceWarsHome(); }

}  // namespace Quib
