// What changes the player's items: the server's answers, and what the game does at once by itself.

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

void InventoryService::Tell(Items items, std::vector<std::string> removedItemIds, bool isReloaded) {
  InventoryItemsMessage message{isReloaded, std::move(items), std::move(removedItemIds)};
  InventoryListeners.Raise(message);
}

// ---- What a call has changed

void InventoryService::TakeChanges(const ParsedServiceResponse& reply) {
  const bool hasChanges =
      reply.ModifiedPlayerModels().IsSet() || reply.ModifiedSharedModels().IsSet() || reply.RemovedItemsIds().IsSet();
  if (!hasChanges && reply.RequestItemDrops().empty()) return;
  OnceCatalogueIsReady(Engine::Bind(this, [this, reply] { OnItemsTold.Raise(CacheUpdate(reply)); }));
  if (hasChanges) CheckOrder(reply);
}

// What was asked for only after the newest answer had come is newer: the server's machines differ in their time.
bool InventoryService::IsOvertaken(const ParsedServiceResponse& reply) const {
  return reply.ServerTime > 0 && reply.ServerTime < _newestAnswer.ServerTime && reply.AskedAt <= _newestAnswer.CameAt;
}

// An urgent call may overtake others, so that an older answer comes last. What it tells may be outdated, so all is read
// anew: once for all that were under way.
bool InventoryService::CheckOrder(const ParsedServiceResponse& reply) {
  if (reply.ServerTime <= 0) return true;  // a server without a clock
  if (reply.AskedAt > _readAnewSince) _readAnewSince = 0;
  if (!IsOvertaken(reply)) {
    _newestAnswer = {reply.ServerTime, reply.CameAt};
    return true;
  }
  if (_readAnewSince == 0) {
    _readAnewSince = reply.CameAt;
    // Where calls don't wait for each other, answers may overtake each other time and again.
    const bool isQueued = QuibPlatformFacade::Instance().RequestQueueMode() == ERequestQueueMode::Restricted;
    if (isQueued || Engine::Time::Real() - _readAt >= 10) {
      ReadAnew();
    } else if (!_nextReading.IsRunning()) {
      ReadAnewLater();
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

void InventoryService::TakeNewGadgets() {
  if (_newGadgets.empty()) return;
  Items gadgets;
  for (const auto& gadget : std::exchange(_newGadgets, {})) {
    if (_gadgetService->HasGadgetDrop(*gadget)) gadgets.push_back(_gadgetService->CreatePlayerGadgetFrom(*gadget));
  }
  CacheUpdate(gadgets, {});
  _gadgetService->OnPlayerReceiveGadgets.Raise();
  OnRequestDropProcessFinished.Raise();
}

// What goes by amounts: a server may say that there is none left by listing it no more. What was only foretold has no
// type yet.
static bool HasAmount(EPlayerItemType type) {
  using enum EPlayerItemType;
  return type == CharacterPiece || type == Currency || type == Material || type == Potion || type == Token ||
         type == Unkown;
}

// The player stays until the alliance itself says that he is out: what the server tells of it may falter.
bool InventoryService::StaysInAlliance(const PlayerItem& removed) const {
  return removed.Type == EPlayerItemType::Alliance && GetItemsByType(EPlayerItemType::Alliance).empty() &&
         !_nextListReplacesAll && KeepsAlliance();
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
      item->Quantity = 0;  // counters hear of it as of any other amount
    } else {
      continue;
    }
    changed.push_back(item);
  }
  std::ranges::move(removed, std::back_inserter(_removedItems));
  if (sendMessage && (!changed.empty() || !removedItemIds.empty())) Tell(changed, removedItemIds);
  return changed;
}

// ---- What the game does by itself

void InventoryService::UpdatePlayerItem(const Item& playerItem) {
  _items.Put(playerItem);
  Tell({playerItem});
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
  Tell({item});
}

// ---- Features: whoever has the unlocker has the feature

void InventoryService::CachePlayerFeatures(const SortedMap<TGameFeature, bool>& featureMap) {
  CacheUpdate(FeatureItemService::UnlockersOf(featureMap), {});
}

void InventoryService::AddFeature(const std::string& featureId, EPlayerItemType playerItemType) {
  CacheUpdate({std::make_shared<PlayerItem>(featureId, featureId, playerItemType, 1)}, {});
}

}  // namespace Quib
