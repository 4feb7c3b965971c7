#pragma once

#include "source/Game/Badges/SeenBadgesNode.h"

// A product with a mark has a badge in its store until the player has seen it, as long as the player may buy it.
namespace Quib {

class GIBaseProduct;
class GlobalTimeFacade;
class InventoryFacade;
class LiveOpsEventFacade;
class PlayerItemStore;
class StoreFacade;

// The facades that the badges of the store use.
struct StoreBadgeSources {
  Engine::Ref<StoreFacade> Store;
  Engine::Ref<InventoryFacade> Inventory;
  Engine::Ref<LiveOpsEventFacade> Events;
  Engine::Ref<GlobalTimeFacade> Time;
};

class ShopNotificationBadgeNode : public SeenBadgesNode {
 public:
  ShopNotificationBadgeNode(Engine::Ref<StoreFacade> storeFacade, Engine::Ref<InventoryFacade> inventoryFacade,
                            Engine::Ref<LiveOpsEventFacade> liveOpsEventFacade,
                            Engine::Ref<GlobalTimeFacade> globalTimeFacade);
  void UpdateNode(const InventoryItemsMessage& changes) override;
  static bool FilterOutStore(const PlayerItemStore& store);  // true: the store has no tab in the shop

 private:
  void AddStore(const std::shared_ptr<PlayerItemStore>& store);
  StoreBadgeSources _sources;
};

class StoreNotificationBadgeNode : public NotificationBadgeNode {
 public:
  // seen: none for a store whose badges stay after the player has seen the products.
  StoreNotificationBadgeNode(std::shared_ptr<PlayerItemStore> store, const StoreBadgeSources& sources,
                             const SeenBadgesNode* seen);
  void UpdateNode(const InventoryItemsMessage& changes) override;

 private:
  void FollowProducts();

  std::shared_ptr<PlayerItemStore> _store;
  const StoreBadgeSources& _sources;
  const SeenBadgesNode* _seen;
};

// The badge of the store that the player always has.
class StaticStoreNotificationBadge : public NotificationBadgeNode {
 public:
  explicit StaticStoreNotificationBadge(const StoreBadgeSources& sources);
  void UpdateNode(const InventoryItemsMessage& changes) override;

 private:
  const StoreBadgeSources& _sources;
};

class ProductNotificationBadgeNode : public NotificationBadgeNode {
 public:
  ProductNotificationBadgeNode(std::shared_ptr<GIBaseProduct> product, const StoreBadgeSources& sources,
                               const SeenBadgesNode* seen);
  void UpdateNode(const InventoryItemsMessage& changes) override;

 private:
  std::shared_ptr<GIBaseProduct> _product;
  const StoreBadgeSources& _sources;
};

}  // namespace Quib
