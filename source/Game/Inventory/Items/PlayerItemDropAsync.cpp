#include "source/Game/Inventory/Items/PlayerItemDropAsync.h"

#include "protocol/item_drops.h"
#include "source/Common/Util/TextHash.h"
#include "source/Game/Inventory/IGadgetService.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

PlayerItemDropAsync::PlayerItemDropAsync(std::string playerItemId, std::string itemId, int32_t quantity,
                                         Engine::Ref<InventoryService> inventoryService)
    : GIItemDropEntity(std::move(itemId), quantity),
      PlayerItemId(std::move(playerItemId)),
      _inventoryService(std::move(inventoryService)) {
  IsReady = GetPlayerItem() != nullptr;
  if (IsReady || !_inventoryService) return;
  _inventoryService->OnRequestDropProcessFinished.Add(
      Engine::Bind<&PlayerItemDropAsync::OnRequestDropProcessFinished>(this));
}

std::shared_ptr<PlayerItem> PlayerItemDropAsync::GetPlayerItem() const {
  return _inventoryService ? _inventoryService->GetItemByPlayerItemId(PlayerItemId) : nullptr;
}

void PlayerItemDropAsync::GetPlayerItemAsync(const Callback& callback) {
  if (IsReady) {
    callback(GetPlayerItem());
  } else if (std::ranges::find(_onRequestDropIsReady, callback) == _onRequestDropIsReady.end()) {
    _onRequestDropIsReady.push_back(callback);
  }
}

void PlayerItemDropAsync::OnRequestDropProcessFinished() {
  auto item = GetPlayerItem();
  if (!item) return;  // the gadgets came from another response
  IsReady = true;
  ItemId = item->ItemId;  // when the drop was made, its kind may have been unknown
  HashId = TextHash(ItemId);
  _inventoryService->OnRequestDropProcessFinished.Remove(
      Engine::Bind<&PlayerItemDropAsync::OnRequestDropProcessFinished>(this));
  for (const Callback& callback : std::exchange(_onRequestDropIsReady, {})) callback(item);
}

void PlayerItemDropAsync::ParseRequestDrops(const std::vector<Client::TRequestItemDrop>& requestItemDrops,
                                            List& itemDrops) {
  if (requestItemDrops.empty()) return;
  const Engine::Ref<InventoryService> inventoryService = ServiceLookup();
  const Engine::Ref<IGadgetService> gadgetService = ServiceLookup();
  for (const Client::TRequestItemDrop& drop : requestItemDrops) {
    if (drop.PlayerGadget.IsSet()) {
      const Client::TPlayerGadget& gadget = drop.PlayerGadget;
      itemDrops.push_back(std::make_shared<PlayerItemDropAsync>(
          gadget.PlayerGadgetId,
          gadgetService ? gadgetService->GetGadgetDropItemId(gadget.GadgetRarityId, gadget.GadgetSetId) : "", 1,
          inventoryService));
    } else if (drop.DuplicatedPromotionDrops.IsSet()) {
      itemDrops.push_back(std::make_shared<DuplicatedPromotionDrop>(*drop.DuplicatedPromotionDrops));
    } else {
      itemDrops.push_back(std::make_shared<GIItemDropEntity>(*drop.ItemDrop));
    }
  }
}

}  // namespace Quib
