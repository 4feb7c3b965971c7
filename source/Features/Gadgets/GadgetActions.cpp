// What the player can do with gadgets, and what it costs.

#include <set>

#include "source/Features/Gadgets/GadgetChange.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Game/Catalogue/Models/GIGadgetRarity.h"
#include "source/Game/Inventory/InventoryService.h"

namespace Quib {

using Client::TEGadgetChangeType;
using Client::TPlayerGadgetChange;

// ---- Costs

// Returns null if there is no price for this level.
static const GIQuantifiedGameItemReference* FirstAt(const GIPaymentItemCurve& curve, int32_t level) {
  const auto price = curve.PaymentItems.find(level);
  return price == curve.PaymentItems.end() || price->second.empty() ? nullptr : &price->second[0];
}

std::optional<GIQuantifiedGameItemReference> GadgetService::GetCostToUnequip(const PlayerItemGadget& gadget) const {
  const auto rarity = GetGadgetRarityById(gadget.GadgetRarityId);
  const auto* cost = rarity ? FirstAt(rarity->UnequipCostCurve(), gadget.Level) : nullptr;
  return cost ? std::optional(*cost) : std::nullopt;
}
int32_t GadgetService::GetScrapConversionAmount(const PlayerItemGadget& gadget) const {
  const auto rarity = GetGadgetRarityById(gadget.GadgetRarityId);
  const auto* scrap = rarity ? FirstAt(rarity->ScrapConversionCurve(), gadget.Level) : nullptr;
  return scrap ? scrap->Amount : 0;
}
GadgetService::Payment GadgetService::CostToUnequip(const Gadgets& gadgets) const {
  Payment price;
  for (const Gadget& gadget : gadgets) {
    const auto cost = GetCostToUnequip(*gadget);
    if (cost && !gadget->EquippedByCharacter.empty()) price[cost->ItemId] += cost->Amount;
  }
  return price;
}
// Orders the items by the last level that costs them.
std::optional<GadgetService::Payment> GadgetService::CostToLevelUp(const PlayerItemGadget& gadget,
                                                                   int32_t newLevel) const {
  const auto rarity = GetGadgetRarityById(gadget.GadgetRarityId);
  if (!rarity || newLevel <= gadget.Level || newLevel > rarity->MaxLevel()) return std::nullopt;
  Payment price;
  for (int32_t level = gadget.Level + 1; level <= newLevel; ++level) {
    const auto items = rarity->LevelUpCurve().PaymentItems.find(level);
    if (items == rarity->LevelUpCurve().PaymentItems.end()) return std::nullopt;
    for (const auto& item : items->second) {
      const int32_t sum = price[item.ItemId] + item.Amount;
      price.erase(item.ItemId);
      price[item.ItemId] = sum;
    }
  }
  return price;
}
bool GadgetService::CanLevelUp(const Gadget& gadget) const {
  const auto price = gadget ? CostToLevelUp(*gadget, gadget->Level + 1) : std::nullopt;
  return price && CanPay(*price);
}

bool GadgetService::CanPay(const Payment& price) const {
  return std::ranges::all_of(price, [&](const auto& part) {
    const auto item = _inventoryService->GetItemByItemId(part.first);
    return part.second <= (item ? item->Quantity : 0);
  });
}
void GadgetService::Pay(const Payment& price, int32_t sign) {
  for (const auto& [itemId, amount] : price) _inventoryService->AddItem(itemId, -int64_t(amount) * sign);
}

// ---- Equipping

void GadgetService::PutOn(int32_t slotIndex, const Gadget& gadget, const std::string& characterId) {
  TPlayerGadgetChange change;
  change.GadgetChangeType = TEGadgetChangeType::EQUIPPED_BY_CHARACTER;
  change.EquippedByCharacter = characterId;
  change.EquippedSlot = slotIndex;
  Change(gadget, std::move(change));
  OnGadgetEquipped.Raise(slotIndex, characterId, gadget);
}
void GadgetService::TakeOff(int32_t slotIndex, const Gadget& gadget) {
  const std::string wearer = gadget->EquippedByCharacter;
  TPlayerGadgetChange change;
  change.GadgetChangeType = TEGadgetChangeType::UNEQUIPPED_BY_CHARACTER;
  change.EquippedByCharacter = "";
  change.UnequippedByCharacter = wearer;
  change.EquippedSlot = -1;
  Change(gadget, std::move(change), CostToUnequip({gadget}));
  OnGadgetUnequipped.Raise(slotIndex, wearer, gadget);
}

void GadgetService::Equip(int32_t slotIndex, const std::string& gadgetId, const std::string& characterId) {
  const Gadget gadget = GetPlayerGadget(gadgetId);
  if (!gadget || !gadget->EquippedByCharacter.empty()) return;
  PutOn(slotIndex, gadget, characterId);
  SendWhenFull();
}

void GadgetService::Unequip(int32_t slotIndex, const std::string& gadgetId) {
  const Gadget gadget = GetPlayerGadget(gadgetId);
  if (!gadget || gadget->EquippedByCharacter.empty() || !CanPay(CostToUnequip({gadget}))) return;
  TakeOff(slotIndex, gadget);
  SendWhenFull();
}

void GadgetService::Switch(int32_t slotIndex, const std::string& gadgetToUnequipId,
                           const std::string& gadgetToEquipId) {
  const Gadget worn = GetPlayerGadget(gadgetToUnequipId), next = GetPlayerGadget(gadgetToEquipId);
  if (!worn || !next || worn->EquippedByCharacter.empty()) return;
  const std::string character = worn->EquippedByCharacter;
  if (next->EquippedByCharacter == character || !CanPay(CostToUnequip({worn, next}))) return;
  if (!next->EquippedByCharacter.empty()) TakeOff(slotIndex, next);
  TakeOff(slotIndex, worn);
  PutOn(slotIndex, next, character);
  SendWhenFull();
}

// ---- Levelling up

void GadgetService::LevelUp(const std::string& gadgetId, int32_t newLevel, Done onSuccess, Done onError) {
  const Gadget gadget = GetPlayerGadget(gadgetId);
  if (!gadget) return;
  const bool isPending = std::ranges::any_of(_changes, [&](const GadgetChange& change) {
    return change.Record.GadgetId == gadgetId && change.Record.NewLevel.IsSet();
  });
  if (isPending) return;  // the player has tapped twice
  const auto price = CostToLevelUp(*gadget, newLevel);
  if (!price || !CanPay(*price)) return;
  TPlayerGadgetChange change;
  change.GadgetChangeType = TEGadgetChangeType::LEVEL_UP;
  change.OldLevel = gadget->Level;
  change.NewLevel = newLevel;
  Change(gadget, std::move(change), *price);
  auto handleSuccess = [this, gadget, onSuccess] {
    onSuccess();
    OnGadgetLevelUp.Raise(gadget);
  };
  RequestUpdateGadgets(Engine::Bind(this, std::move(handleSuccess)), std::move(onError));
}

// ---- Marks

void GadgetService::SetFavorite(const std::string& gadgetId, bool isFavorite) {
  const Gadget gadget = GetPlayerGadget(gadgetId);
  if (!gadget || gadget->IsFavorite == isFavorite) return;
  TPlayerGadgetChange change;
  change.GadgetChangeType = TEGadgetChangeType::FAVORITE;
  change.Favorite = isFavorite;
  Change(gadget, std::move(change));
  SendWhenFull();
  (isFavorite ? OnAddFavorite : OnRemoveFavorite).Raise(gadget);
}
void GadgetService::AddFavorite(const std::string& gadgetId) { SetFavorite(gadgetId, true); }
void GadgetService::RemoveFavorite(const std::string& gadgetId) { SetFavorite(gadgetId, false); }

void GadgetService::MarkGadgetAsViewed(const std::string& gadgetId) {
  const Gadget gadget = GetPlayerGadget(gadgetId);
  if (!gadget || !gadget->IsNew) return;
  TPlayerGadgetChange change;
  change.GadgetChangeType = TEGadgetChangeType::NEW;
  change.NewFlag = false;
  Change(gadget, std::move(change));
  SendWhenFull();
}

// ---- Recycling: all of them, or none

void GadgetService::ConvertToScrap(const Gadgets& gadgets) {
  std::set<std::string> ids;
  const bool canAll = std::ranges::all_of(gadgets, [&](const Gadget& gadget) {
    return GetPlayerGadget(gadget->PlayerItemId) == gadget && gadget->EquippedByCharacter.empty() &&
           ids.insert(gadget->PlayerItemId).second;
  });
  if (!canAll || gadgets.empty()) return;
  Payment received;
  for (const Gadget& gadget : gadgets) {
    Payment scrap;
    if (ScrapMaterialCached) scrap[ScrapMaterialCached->ItemId] = -GetScrapConversionAmount(*gadget);
    TPlayerGadgetChange change;
    change.GadgetId = gadget->PlayerItemId;
    change.GadgetChangeType = TEGadgetChangeType::RECYCLE;
    change.Recycled = true;
    for (const auto& [itemId, amount] : scrap) received[itemId] += amount;
    _changes.push_back({std::move(change), *gadget, std::move(scrap), 0});
  }
  Pay(received);
  _inventoryService->UpdateClientSidePlayerItemList({}, {ids.begin(), ids.end()});
  SendWhenFull();
  OnGadgetsRecycle.Raise(gadgets);
}

}  // namespace Quib
