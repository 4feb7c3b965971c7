// Rewards that the player gets at once, before the server has given them.

#include "engine/files/Crypto.h"
#include "framework/Messaging/MessageRouter.h"
#include "protocol/profile_requests.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Catalogue/Models/GICharacterPromotion.h"
#include "source/Game/Catalogue/Models/GIGadgetDrop.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"
#include "source/Game/Inventory/LevelUpMessage.h"

namespace Quib {

// Marks the id of an item that the server doesn't know yet. The server's record replaces the prediction.
static constexpr std::string_view _clientSide = "client_side_";
static bool IsPredicted(const PlayerItem& item) { return item.PlayerItemId.starts_with(_clientSide); }

// False for promotions and gadgets, because only the server knows which one the player gets.
static bool CanBePredicted(const GameItemService& catalogue, const std::string& itemId) {
  auto model = catalogue.GetModelById(itemId);
  return !dynamic_cast<const GICharacterPromotion*>(model.get()) && !dynamic_cast<const GIGadgetDrop*>(model.get());
}

static void Add(PlayerItem& item, int64_t amount) {
  item.Quantity = int32_t(std::clamp<int64_t>(item.Quantity + amount, 0, INT32_MAX));
}

InventoryService::Quantities InventoryService::AddPredictedItems(const Drops& items) {
  Quantities predicted;
  Items changed;
  for (const auto& drop : items) {
    if (drop->ItemId == ExperienceFilter->AccountExpId) {
      AddPredictedXp(*drop);
    } else if (CanBePredicted(*_gameItemService, drop->ItemId)) {
      Item item = GetItemByItemId(drop->ItemId);
      if (!item) {
        item = std::make_shared<PlayerItem>(std::string(_clientSide) + Engine::Uuid(), drop->ItemId,
                                            EPlayerItemType::Unkown, 0);
        _items.Put(item);
      }
      Add(*item, drop->Amount);
      predicted[drop->ItemId] = item->Quantity;
      if (std::ranges::find(changed, item) == changed.end()) changed.push_back(std::move(item));
    }
  }
  if (!changed.empty()) NotifyListeners(std::move(changed));
  return predicted;
}

void InventoryService::RemovePredictedItems(const Drops& items) {
  Items changed;
  for (const auto& drop : items) {
    if (drop->ItemId == ExperienceFilter->AccountExpId) {
      AddPredictedXp(GIItemDropEntity(drop->ItemId, -drop->Amount));
    } else if (Item item = GetItemByItemId(drop->ItemId); item && CanBePredicted(*_gameItemService, drop->ItemId)) {
      Add(*item, -int64_t(drop->Amount));
      if (std::ranges::find(changed, item) == changed.end()) changed.push_back(std::move(item));
    }
  }
  std::vector<std::string> removed;
  std::erase_if(changed, [&removed](const Item& item) {
    const bool isGone = IsPredicted(*item) && item->Quantity == 0;
    if (isGone) removed.push_back(item->PlayerItemId);
    return isGone;
  });
  CacheUpdate(changed, removed);
}

void InventoryService::AddPredictedXp(const GIItemDropEntity& itemDropEntity) {
  Client::TPlayerAccountProgression progress;
  progress.Id = itemDropEntity.ItemId;
  progress.Level = int16_t(ExperienceFilter->Level);
  progress.CurrentLevelExperience = ExperienceFilter->CurrentLevelXp + itemDropEntity.Amount;
  progress.TotalExperience = ExperienceFilter->TotalXp + itemDropEntity.Amount;
  auto experience = std::make_shared<PlayerItemExperience>(progress);
  experience->Quantity = itemDropEntity.Amount;
  _hasPredictedXp = true;
  ExperienceFilter->Update({experience});
  Morvent::MessageRouter::RaiseMessage(LevelUpMessage{experience, {}, {}});
}

void InventoryService::SyncPredictedPlayerItems() {
  std::vector<std::string> predicted;
  for (const Item& item : GetItemsByType(EPlayerItemType::Unkown)) {
    if (IsPredicted(*item)) predicted.push_back(item->ItemId);
  }
  if (_hasPredictedXp) predicted.push_back(ExperienceFilter->AccountExpId);
  if (predicted.empty()) return;
  RefreshItemByUniqueId(std::move(predicted),
                        Engine::Bind(this, [this](const Items& items) { _hasPredictedXp &= items.empty(); }));
}

}  // namespace Quib
