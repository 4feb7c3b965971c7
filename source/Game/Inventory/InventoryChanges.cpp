// Changes of the player's items, by the server's responses and by the game itself.

#include "client/QuibPlatformFacade.h"
#include "engine/core/Time.h"
#include "protocol/feature_switches.h"
#include "protocol/game_models.h"
#include "protocol/item_drops.h"
#include "protocol/player_gadgets.h"
#include "protocol/player_models.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Inventory/IGadgetService.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Inventory/PlayerList.h"

namespace Quib {

using namespace Client;

void InventoryService::NotifyListeners(Items items, std::vector<std::string> removedItemIds, bool isReloaded) {
  InventoryItemsMessage message{isReloaded, std::move(items), std::move(removedItemIds)};
  InventoryListeners.Raise(message);
}

// ---- Changes in responses

void InventoryService::ApplyChanges(const ParsedServiceResponse& reply) {
  const bool hasChanges =
      reply.ModifiedPlayerModels().IsSet() || reply.ModifiedSharedModels().IsSet() || reply.RemovedItemsIds().IsSet();
  if (!hasChanges && reply.RequestItemDrops().empty()) return;
  RunWhenCatalogueIsReady(Engine::Bind(this, [this, reply] { OnItemsReported.Raise(CacheUpdate(reply)); }));
  if (hasChanges) CheckOrder(reply);
}

// True if the reply is older than the newest one. The server's machines have different clocks, so a reply also counts
// as newer if its request was sent after the newest reply had arrived.
bool InventoryService::IsOutdated(const ParsedServiceResponse& reply) const {
  return reply.ServerTime > 0 && reply.ServerTime < _newestReply.ServerTime && reply.SentAt <= _newestReply.ReceivedAt;
}

// Returns false for a reply that is older than one received before, as urgent calls may overtake others. Its contents
// may be outdated, so the inventory is reloaded, once for all calls that were under way.
bool InventoryService::CheckOrder(const ParsedServiceResponse& reply) {
  if (reply.ServerTime <= 0) return true;  // the server sends no time
  if (reply.SentAt > _reloadCoversUntil) _reloadCoversUntil = 0;
  if (!IsOutdated(reply)) {
    _newestReply = {reply.ServerTime, reply.ReceivedAt};
    return true;
  }
  if (_reloadCoversUntil == 0) {
    _reloadCoversUntil = reply.ReceivedAt;
    // If calls don't wait for each other, replies may overtake each other again and again.
    const bool isQueued = QuibPlatformFacade::Instance().RequestQueueMode() == ERequestQueueMode::Restricted;
    if (isQueued || Engine::Time::Real() - _readAt >= 10) {
      Reload();
    } else if (!_nextReload.IsRunning()) {
      ReloadLater();
    }
  }
  return false;
}

static std::vector<std::string> IdsOf(const SortedSet<std::string>& ids) { return {ids.begin(), ids.end()}; }

InventoryService::Items InventoryService::CacheUpdate(const ParsedServiceResponse& response, bool sendMessage,
                                                      bool itemDropsAlreadyCached) {
  UpdateTutorial(*response.ModifiedPlayerModels());
  Items items = PlayerList::Read(*response.ModifiedSharedModels(), *_gameItemService);
  std::ranges::move(PlayerList::Read(*response.ModifiedPlayerModels(), *_gameItemService), std::back_inserter(items));
  if (!itemDropsAlreadyCached) return CacheUpdateForItemDropsOnly(response, std::move(items), sendMessage);
  return CacheUpdate(items, IdsOf(response.RemovedItemsIds()), sendMessage);
}

InventoryService::Items InventoryService::CacheUpdateForItemDropsOnly(const ParsedServiceResponse& response,
                                                                      Items items, bool sendMessage) {
  const std::vector<TRequestItemDrop>& drops = response.RequestItemDrops();
  bool hasGadgets = false;
  for (const TRequestItemDrop& drop : drops) {
    if (!_gadgetService || !drop.PlayerGadget.IsSet()) continue;
    if (_gadgetService->HasGadgetDrop(drop.PlayerGadget)) {
      items.push_back(_gadgetService->CreatePlayerGadgetFrom(drop.PlayerGadget));
      hasGadgets = true;
    } else {
      _newGadgets.push_back(std::make_shared<const TPlayerGadget>(*drop.PlayerGadget));
      _gadgetService->MarkListOutdated();
    }
  }
  items = CacheUpdate(items, IdsOf(response.RemovedItemsIds()), sendMessage);
  if (hasGadgets) _gadgetService->OnPlayerReceiveGadgets.Raise();
  if (!drops.empty()) {
    OnRequestDrops.Raise(drops);
    if (_newGadgets.empty()) OnRequestDropProcessFinished.Raise();
  }
  return items;
}

void InventoryService::AddNewGadgets() {
  if (_newGadgets.empty()) return;
  Items gadgets;
  for (const auto& gadget : std::exchange(_newGadgets, {})) {
    if (_gadgetService->HasGadgetDrop(*gadget)) gadgets.push_back(_gadgetService->CreatePlayerGadgetFrom(*gadget));
  }
  CacheUpdate(gadgets, {});
  _gadgetService->OnPlayerReceiveGadgets.Raise();
  OnRequestDropProcessFinished.Raise();
}

// Types of which the player has an amount. The server may leave out such an item when none is left. Predicted items
// don't have a type yet.
static bool HasAmount(EPlayerItemType type) {
  using enum EPlayerItemType;
  return type == CharacterPiece || type == Currency || type == Material || type == Potion || type == Token ||
         type == Unkown;
}

// Keeps the player's alliance until the alliance itself confirms that the player has left, because the server's lists
// aren't reliable there.
bool InventoryService::StaysInAlliance(const PlayerItem& removed) const {
  return removed.Type == EPlayerItemType::Alliance && GetItemsByType(EPlayerItemType::Alliance).empty() &&
         !_nextListReplacesAll && ShouldKeepAlliance();
}

InventoryService::Items InventoryService::CacheUpdate(const Items& receivedItems,
                                                      const std::vector<std::string>& removedItemIds,
                                                      bool sendMessage) {
  Items removed;
  for (const std::string& id : removedItemIds) {
    if (Item item = _items.Remove(id)) removed.push_back(std::move(item));
  }
  Items changed;
  changed.reserve(receivedItems.size());
  for (const Item& received : receivedItems) changed.push_back(_items.Merge(received));
  for (const Item& item : removed) {
    if (StaysInAlliance(*item)) {
      _items.Put(item);
    } else if (HasAmount(item->Type) && !GetItemByItemId(item->ItemId)) {
      item->Quantity = 0;  // listeners get the item with its new amount, 0
    } else {
      continue;
    }
    changed.push_back(item);
  }
  std::ranges::move(removed, std::back_inserter(_removedItems));
  if (sendMessage && (!changed.empty() || !removedItemIds.empty())) NotifyListeners(changed, removedItemIds);
  return changed;
}

// ---- Changes by the game itself

void InventoryService::UpdatePlayerItem(const Item& playerItem) {
  _items.Put(playerItem);
  NotifyListeners({playerItem});
}

void InventoryService::UpdateClientSidePlayerItemList(const Items& items,
                                                      const std::vector<std::string>& removedItemIds) {
  CacheUpdate(items, removedItemIds);
}

int32_t InventoryService::ConsumeItem(std::string_view itemId, int32_t quantity) {
  return AddItem(itemId, -int64_t(quantity));
}

int32_t InventoryService::AddItem(std::string_view itemId, int64_t quantity) {
  Item item = GetItemByItemId(itemId);
  if (!item) return 0;
  SetItemAmount(itemId, item->Quantity + quantity);
  return item->Quantity;
}

void InventoryService::SetItemAmount(std::string_view itemId, int64_t quantity) {
  Item item = GetItemByItemId(itemId);
  if (!item) return;
  item->Quantity = int32_t(std::clamp<int64_t>(quantity, 0, INT32_MAX));
  NotifyListeners({item});
}

// ---- Features: the player has those whose unlockers they own

void InventoryService::CachePlayerFeatures(const SortedMap<TGameFeature, bool>& featureMap) {
  CacheUpdate(FeatureItemService::UnlockersOf(featureMap), {});
}

void InventoryService::AddFeature(const std::string& featureId, EPlayerItemType playerItemType) {
  CacheUpdate({std::make_shared<PlayerItem>(featureId, featureId, playerItemType, 1)}, {});
}

}  // namespace Quib
