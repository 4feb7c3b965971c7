#include "source/Features/Store/StoreBadges.h"

#include <algorithm>

#include "source/Features/LiveOps/LiveOpsEventFacade.h"
#include "source/Features/Store/PlayerItemStore.h"
#include "source/Features/Store/StoreFacade.h"
#include "source/Features/Store/StoreProduct.h"
#include "source/Game/Badges/HomeScreenNotificationBadgeNode.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "source/Game/Catalogue/Models/GIBaseProduct.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/Items/PlayerItemLiveOpsEvent.h"
#include "source/Game/Services/GlobalTimeFacade.h"

namespace Quib {

static const NotificationBadgeManager::Entry<ShopNotificationBadgeNode, HomeScreenNotificationBadgeNode> _entry(1);

// ---- The shop

ShopNotificationBadgeNode::ShopNotificationBadgeNode(Engine::Ref<StoreFacade> storeFacade,
                                                     Engine::Ref<InventoryFacade> inventoryFacade,
                                                     Engine::Ref<LiveOpsEventFacade> liveOpsEventFacade,
                                                     Engine::Ref<GlobalTimeFacade> globalTimeFacade)
    : SeenBadgesNode(EPersistentDataKey::StoreBadgeData),
      _sources{std::move(storeFacade), std::move(inventoryFacade), std::move(liveOpsEventFacade),
               std::move(globalTimeFacade)} {
  _isFilter = true;
  if (!_sources.Store || !_sources.Events) return;
  AddChild(Engine::MakeOwned<StaticStoreNotificationBadge>(_sources));
  for (const auto& store : _sources.Inventory->GetItemsByType<PlayerItemStore>(EPlayerItemType::Store)) AddStore(store);
}

bool ShopNotificationBadgeNode::FilterOutStore(const PlayerItemStore& store) {
  return store.StoreIdentifier == EStoreIdentifier::AllianceWars ||
         store.StoreIdentifier == EStoreIdentifier::HiddenStore;
}

void ShopNotificationBadgeNode::AddStore(const std::shared_ptr<PlayerItemStore>& store) {
  const std::string& id = store->PlayerItemId;
  if (id == StoreFacade::StaticReatomizerStoreId || FilterOutStore(*store) || HasChild(id)) return;
  AddChild(Engine::MakeOwned<StoreNotificationBadgeNode>(store, _sources, this));
}

void ShopNotificationBadgeNode::UpdateNode(const InventoryItemsMessage& changes) {
  if (!_sources.Store || !_sources.Events) return;
  RemoveChildren([this](const auto& child) {
    return !child.NodeId().empty() && !_sources.Inventory->GetItemByPlayerItemId(child.NodeId());
  });
  for (const auto& item : changes.Items) {
    if (auto store = std::dynamic_pointer_cast<PlayerItemStore>(item)) AddStore(store);
  }
}

StaticStoreNotificationBadge::StaticStoreNotificationBadge(const StoreBadgeSources& sources) : _sources(sources) {
  UpdateNode({});
}

// The products are paid with the player's tokens, so their badges are created again when the tokens have changed.
void StaticStoreNotificationBadge::UpdateNode(const InventoryItemsMessage& changes) {
  const bool hasOtherTokens =
      std::ranges::any_of(changes.Items, [](const auto& item) { return item->Type == EPlayerItemType::Token; });
  if (!GetChildren().empty() && !hasOtherTokens) return;
  RemoveChildren([](const auto&) { return true; });
  const auto store = _sources.Inventory->GetItemByPlayerItemId<PlayerItemStore>(StoreFacade::StaticReatomizerStoreId);
  if (store) AddChild(Engine::MakeOwned<StoreNotificationBadgeNode>(store, _sources, nullptr));
}

// ---- A store

StoreNotificationBadgeNode::StoreNotificationBadgeNode(std::shared_ptr<PlayerItemStore> store,
                                                       const StoreBadgeSources& sources, const SeenBadgesNode* seen)
    : NotificationBadgeNode(store->PlayerItemId), _store(std::move(store)), _sources(sources), _seen(seen) {
  FollowProducts();
}

void StoreNotificationBadgeNode::UpdateNode(const InventoryItemsMessage& changes) {
  if (!changes.Items.empty() || !changes.RemovedItemIds.empty()) FollowProducts();
}

void StoreNotificationBadgeNode::FollowProducts() {
  std::vector<std::shared_ptr<GIBaseProduct>> products;
  for (const auto& offer : _sources.Store->GetActiveStoreProducts(*_store)) {
    if (auto product = offer->BaseProduct()) products.push_back(std::move(product));
  }
  RemoveChildren([&](const auto& child) {
    return std::ranges::none_of(products, [&](const auto& product) { return product->Id() == child.NodeId(); });
  });
  for (const auto& product : products) {
    if (product->IsBadged() && !HasChild(product->Id())) {
      AddChild(Engine::MakeOwned<ProductNotificationBadgeNode>(product, _sources, _seen));
    }
  }
}

// ---- A product

ProductNotificationBadgeNode::ProductNotificationBadgeNode(std::shared_ptr<GIBaseProduct> product,
                                                           const StoreBadgeSources& sources, const SeenBadgesNode* seen)
    : NotificationBadgeNode(product->Id(), seen != nullptr), _product(std::move(product)), _sources(sources) {
  Active = !seen || !seen->WasSeen(NodeId());
  UpdateNode({});
}

void ProductNotificationBadgeNode::UpdateNode(const InventoryItemsMessage&) {
  const auto offer = _sources.Store->GetStoreProductByGIProduct(*_product);
  if (!offer) return;
  // The event has entered another phase, in which the badge appears again.
  if (!Active && ExpireTime > 0 && ExpireTime <= _sources.Time->ServerTime()) Active = true;
  if (const auto event = _sources.Events->GetPlayerEventForStoreProduct(*offer)) {
    ExpireTime = event->GetDateToChangeState();
  }
  _ownValue = _product->IsBadged() &&
              (_product->IsForMoney() || (_product->IsForItems() && _sources.Store->CanPurchaseProduct(*offer) &&
                                          _sources.Events->GetRemainingPurchases(*offer) != 0));
}

}  // namespace Quib
