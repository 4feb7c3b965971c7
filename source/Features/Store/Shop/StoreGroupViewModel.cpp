#include "source/Features/Store/Shop/StoreGroupViewModel.h"

#include "framework/UI/UIContext.h"
#include "framework/UI/UIManager.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Characters/CharacterPromotionFacade.h"
#include "source/Features/Store/PlayerItemStore.h"
#include "source/Features/Store/Shop/StoreCardGroupViewModel.h"
#include "source/Features/Store/ShopFacade.h"
#include "source/Features/Store/StoreMessages.h"
#include "source/Features/Store/StoreProductViewData.h"
#include "source/Game/Catalogue/Models/GIResources.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryItemsMessage.h"
#include "source/Game/Inventory/Items/PlayerItemLiveOpsEvent.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(StoreGroupViewModel, InitializableViewModel, IsRotationStore, HasEmptyOriginalProducts, CanRefresh,
         RefreshCostIsMaterial, RefreshCostAmount, RefreshCostSprite, RefreshRotationStore, _tabGroup, _cardGroup);

using Morvent::UIManager;
using enum EDataRefreshType;

// ---- Lifecycle

void StoreGroupViewModel::Initialize() {
  ListenWhileShown<&StoreGroupViewModel::HandleItems, &StoreGroupViewModel::HandleStore>(this);
  UIManager::Instance().OnAfterViewStateChange.Add(Engine::Bind<&StoreGroupViewModel::HandleState>(this));
  The<CharacterPromotionFacade>()->OnRotationStoreConfigUpdate.Add(
      Engine::Bind<&StoreGroupViewModel::HandleRotation>(this));
}

// The context may name the store to open. If the player doesn't have that store, the first one opens.
void StoreGroupViewModel::SetData(const Engine::Any& data) {
  InitializableViewModel::SetData(data);
  _wanted.reset();
  const auto* context = data.As<Morvent::UIContext>();
  if (!context) return;
  const auto name = context->find("context");
  if (name != context->end()) _wanted = Engine::EnumValue<EStoreIdentifier>(name->second);
}

void StoreGroupViewModel::OnShow() {
  InitializableViewModel::OnShow();
  The<StoreFacade>()->CheckPurchaseServiceInitialization();
  _selectedStoreId.clear();
  _loading = StartRoutine(Load());
  SetupRefreshButton();
}

Engine::Routine StoreGroupViewModel::Load() {
  static constexpr float DEFAULT_STORE_LOAD_DELAY = 0.1f;
  SetupTabs(WantedStoreId(), Instant);
  _wanted.reset();
  co_await Engine::Seconds(DEFAULT_STORE_LOAD_DELAY);  // the shop appears first, and its cards a moment later
  UpdateTabsAndCards(_selectedStoreId, Instant, Instant, false);
}

void StoreGroupViewModel::OnTransition() {
  const std::string storeId = WantedStoreId();
  const bool isWanted = std::exchange(_wanted, std::nullopt).has_value();
  // The cards have to be drawn again, so that the offer is marked.
  const Refresh leastOfCards = The<ShopFacade>()->HasUniqueEventId() ? Instant : None;
  UpdateTabsAndCards(storeId, None, leastOfCards, isWanted);
}

std::string StoreGroupViewModel::WantedStoreId() const {
  return _wanted ? The<ShopFacade>()->GetStorePlayerItemId(*_wanted) : _selectedStoreId;
}

void StoreGroupViewModel::OnHide() {
  StopRoutine(_loading);
  _offerEnds.Clear();
  _tabs.clear();
  _cards.clear();
  _isOutdated = false;
  InitializableViewModel::OnHide();
}

// ---- Tabs and cards

// The strongest change that the difference between both lists needs.
template <class T>
static EDataRefreshType GetRefreshType(const std::vector<std::shared_ptr<T>>& current,
                                       const std::vector<std::shared_ptr<T>>& updated) {
  if (current.size() != updated.size()) return FadeOut;
  EDataRefreshType strongest = None;
  for (size_t i = 0; i < current.size(); ++i) {
    strongest = std::max(strongest, current[i]->CompareWith(updated[i].get()));
  }
  return strongest;
}

void StoreGroupViewModel::UpdateTabsAndCards(const std::string& storeId, Refresh leastOfTabs, Refresh leastOfCards,
                                             bool resetsScroll) {
  SetupTabs(storeId, leastOfTabs);
  SetupCards(leastOfCards, resetsScroll);
}

void StoreGroupViewModel::SetupTabs(const std::string& storeId, Refresh least) {
  StoreTabGroupViewModel::Tabs tabs;
  The<StoreFacade>()->GetStoreTabList(tabs);
  const bool isThere = std::ranges::any_of(tabs, [&](const auto& tab) { return tab->StoreId == storeId; });
  Open(isThere || tabs.empty() ? storeId : tabs[0]->StoreId);
  const Refresh refresh = std::max(least, _tabs.empty() ? Instant : GetRefreshType(_tabs, tabs));
  if (refresh != None) {
    _tabs = std::move(tabs);
    for (const auto& tab : _tabs) tab->StoreClicked.Add(Engine::Bind<&StoreGroupViewModel::HandleTab>(this));
    _tabGroup->SetStoreTabs(_tabs, refresh == FadeOut);
  }
  _tabGroup->ToggleStoreTab(_selectedStoreId);
}

void StoreGroupViewModel::Open(const std::string& storeId) {
  const bool isNew = std::exchange(_selectedStoreId, std::string(storeId)) != storeId;
  const auto store = The<InventoryFacade>()->GetItemByPlayerItemId<PlayerItemStore>(_selectedStoreId);
  IsRotationStore = store && store->StoreIdentifier == EStoreIdentifier::PromotionRotation;
  HasEmptyOriginalProducts = !store || store->OriginalProducts().empty();
  if (!isNew) return;
  _isOpening = true;
  The<ShopFacade>()->SetCurrentStore(store);  // analytics events name the current store
  _isOpening = false;
  The<StoreFacade>()->NotifyStoreIsOpening(_selectedStoreId);
}

// Newer cards of the same offers don't count as shown again, because each appearance is counted.
static void KeepOnScreen(const std::vector<StoreFacade::Card>& before, const std::vector<StoreFacade::Card>& now) {
  for (const auto& card : now) {
    card->IsOnScreen = std::ranges::any_of(before, [&](const auto& previous) {
      return previous->IsOnScreen && previous->CompareWith(card.get()) != FadeOut;
    });
  }
}

void StoreGroupViewModel::SetupCards(Refresh least, bool resetsScroll) {
  std::vector<StoreFacade::Card> cards;
  The<StoreFacade>()->GetStoreProductList(_selectedStoreId, cards);
  const bool isNew = _cards.empty() || The<StoreFacade>()->IsPromotionStore(_selectedStoreId);
  const Refresh refresh = std::max(least, isNew ? Instant : GetRefreshType(_cards, cards));
  if (refresh == None) return UpdateCards(cards);
  KeepOnScreen(_cards, cards);
  _cards = std::move(cards);
  _cardGroup->SetStoreCards(_cards, The<ShopFacade>()->GetAndForgetUniqueEventId(), refresh == FadeOut, resetsScroll);
  FollowOffers();
}

// After each purchase or reward the prices and the player's items may change. The cards' objects stay, so that nothing
// flickers.
void StoreGroupViewModel::UpdateCards(const std::vector<StoreFacade::Card>& newer) {
  for (size_t i = 0; i < _cards.size(); ++i) _cards[i]->CopyFrom(*newer[i], true);
}

// When an offer's time is over, nothing changes in the player's items, so a timer has to update the cards.
void StoreGroupViewModel::FollowOffers() {
  int32_t soonest = INT32_MAX;
  for (const auto& card : _cards) {
    if (card->DisplayTimer && card->GetOfferRemainingTimeFunc) {
      soonest = std::min(soonest, card->GetOfferRemainingTimeFunc());
    }
  }
  _offerEnds.Clear();
  if (soonest != INT32_MAX) _offerEnds.Set(The<GlobalTimeFacade>()->ServerTime() + int64_t{1000} * (soonest + 1));
}

void StoreGroupViewModel::SelectStore(const std::string& storeId) {
  if (storeId != _selectedStoreId) UpdateTabsAndCards(storeId, None, FadeOut, true);
}

// ---- Changes while the shop is open

// A link may select another store while the shop is already open: then the UI state doesn't change, and only this
// message announces it.
void StoreGroupViewModel::HandleStore(const StoreContextUpdate& update) {
  if (!update.CurrentStore || _isOpening || _loading.IsRunning()) return;
  const std::string storeId = update.CurrentStore->PlayerItemId;
  if (storeId != _selectedStoreId || The<ShopFacade>()->HasUniqueEventId()) {
    UpdateTabsAndCards(storeId, None, FadeOut, true);
  }
}

static bool ConcernsShop(const PlayerItem& item) {
  static constexpr EPlayerItemType types[] = {EPlayerItemType::Store,    EPlayerItemType::PaymentCounter,
                                              EPlayerItemType::Currency, EPlayerItemType::CharacterPiece,
                                              EPlayerItemType::Material, EPlayerItemType::Potion,
                                              EPlayerItemType::Token,    EPlayerItemType::LiveOpsEvent};
  return std::ranges::find(types, item.Type) != std::end(types);
}

bool StoreGroupViewModel::ChangesCards(const InventoryItemsMessage& message) {
  return message.InventoryReloaded ||
         std::ranges::any_of(message.Items, [](const auto& item) { return ConcernsShop(*item); });
}
void StoreGroupViewModel::HandleItems(const InventoryItemsMessage& message) { _isOutdated |= ChangesCards(message); }

// Several changes in one frame are drawn only once.
void StoreGroupViewModel::HandleFrame() {
  if (!IsShown() || _loading.IsRunning() || !std::exchange(_isOutdated, false)) return;
  UpdateTabsAndCards(_selectedStoreId, None, None, false);
}

void StoreGroupViewModel::HandleState(const std::string&, const std::string&, int32_t, const Engine::Any&) {
  if (IsShown() && UIManagerUtils::IsAtUIState(UIStateConstants::SHOP_GENERIC)) {
    The<StoreFacade>()->OverrideTopCurrenciesIfPromotions(_selectedStoreId);
  }
}

// ---- Offers that rotate

void StoreGroupViewModel::HandleRotation() {
  if (!IsShown()) return;
  UpdateTabsAndCards(_selectedStoreId, Instant, Instant, false);
  SetupRefreshButton();
}

void StoreGroupViewModel::SetupRefreshButton() {
  const auto promotions = The<CharacterPromotionFacade>();
  const auto cost = promotions->GetCanRefresh() ? promotions->GetRefreshCost() : nullptr;
  CanRefresh = promotions->GetCanRefresh();
  RefreshCostIsMaterial = std::dynamic_pointer_cast<GIMaterial>(cost) != nullptr;
  RefreshCostSprite = cost;
  RefreshCostAmount = cost ? promotions->GetCurrentPriceToRefresh() : 0;
}

void StoreGroupViewModel::RefreshRotationStore() { The<CharacterPromotionFacade>()->RequestOffersRefresh(); }

}  // namespace Quib
