#include "source/Game/Inventory/InventoryService.h"

#include "engine/core/Error.h"

namespace Quib {

InventoryService::InventoryService(ClientServices& parent, Engine::Ref<FeatureItemService>)
    : IClientSubService(parent) {}

void InventoryService::Initialize() { Engine::NotBuilt("InventoryService::Initialize"); }
void InventoryService::AfterInitialize() { Engine::NotBuilt("InventoryService::AfterInitialize"); }
InventoryService::Item InventoryService::GetItemByItemId(std::string_view) const {
  Engine::NotBuilt("InventoryService::GetItemByItemId");
}
InventoryService::Item InventoryService::GetItemByPlayerItemId(std::string_view) const {
  Engine::NotBuilt("InventoryService::GetItemByPlayerItemId");
}
InventoryService::Items InventoryService::GetItemsByItemId(const std::unordered_set<std::string>&) const {
  Engine::NotBuilt("InventoryService::GetItemsByItemId");
}
const InventoryService::Items& InventoryService::GetItemsByType(EPlayerItemType) const {
  Engine::NotBuilt("InventoryService::GetItemsByType");
}
InventoryItemsMessage InventoryService::GetAllItems() const { Engine::NotBuilt("InventoryService::GetAllItems"); }
InventoryService::Items InventoryService::GetRemovedItemsByType(EPlayerItemType) const {
  Engine::NotBuilt("InventoryService::GetRemovedItemsByType");
}
void InventoryService::RefreshRemovePlayerItemList(const PlayerItem&) {
  Engine::NotBuilt("InventoryService::RefreshRemovePlayerItemList");
}
void InventoryService::UpdateSharedModels(Done) { Engine::NotBuilt("InventoryService::UpdateSharedModels"); }
void InventoryService::UpdatePlayerModels(Done) { Engine::NotBuilt("InventoryService::UpdatePlayerModels"); }
void InventoryService::ForceRequestPlayerModels(Done) {
  Engine::NotBuilt("InventoryService::ForceRequestPlayerModels");
}
void InventoryService::UpdateCrates(Engine::Callback<void(const Items&)>, Done) {
  Engine::NotBuilt("InventoryService::UpdateCrates");
}
void InventoryService::UpdateTrophies(Engine::Callback<void(const Items&)>) {
  Engine::NotBuilt("InventoryService::UpdateTrophies");
}
void InventoryService::RefreshCrateSlots() { Engine::NotBuilt("InventoryService::RefreshCrateSlots"); }
void InventoryService::UpdatePaymentCounters() { Engine::NotBuilt("InventoryService::UpdatePaymentCounters"); }
void InventoryService::RequestLiveOpsEventsUpdate(Done) {
  Engine::NotBuilt("InventoryService::RequestLiveOpsEventsUpdate");
}
void InventoryService::CleanUp() { Engine::NotBuilt("InventoryService::CleanUp"); }
void InventoryService::ClearCachedData() { Engine::NotBuilt("InventoryService::ClearCachedData"); }
InventoryService::Items InventoryService::CacheUpdate(const Client::ParsedServiceResponse&, bool, bool) {
  Engine::NotBuilt("InventoryService::CacheUpdate");
}
InventoryService::Items InventoryService::CacheUpdate(const Items&, const std::vector<std::string>&, bool) {
  Engine::NotBuilt("InventoryService::CacheUpdate");
}
void InventoryService::UpdatePlayerItem(const Item&) { Engine::NotBuilt("InventoryService::UpdatePlayerItem"); }
void InventoryService::UpdateClientSidePlayerItemList(const Items&, const std::vector<std::string>&) {
  Engine::NotBuilt("InventoryService::UpdateClientSidePlayerItemList");
}
int32_t InventoryService::ConsumeItem(std::string_view, int32_t) { Engine::NotBuilt("InventoryService::ConsumeItem"); }
int32_t InventoryService::AddItem(std::string_view, int32_t) { Engine::NotBuilt("InventoryService::AddItem"); }
void InventoryService::SetItemAmount(std::string_view, int32_t) { Engine::NotBuilt("InventoryService::SetItemAmount"); }
void InventoryService::AddFeature(const std::string&, EPlayerItemType) {
  Engine::NotBuilt("InventoryService::AddFeature");
}
void InventoryService::CachePlayerFeatures(const Client::SortedMap<Client::TGameFeature, bool>&) {
  Engine::NotBuilt("InventoryService::CachePlayerFeatures");
}
InventoryService::Quantities InventoryService::AddPredictedItems(const Drops&) {
  Engine::NotBuilt("InventoryService::AddPredictedItems");
}
void InventoryService::AddPredictedXp(const GIItemDropEntity&) { Engine::NotBuilt("InventoryService::AddPredictedXp"); }
void InventoryService::RemovePredictedItems(const Drops&) {
  Engine::NotBuilt("InventoryService::RemovePredictedItems");
}
void InventoryService::SyncPredictedPlayerItems() { Engine::NotBuilt("InventoryService::SyncPredictedPlayerItems"); }
void InventoryService::RequestUpgradePlayerLevel(const std::string&) {
  Engine::NotBuilt("InventoryService::RequestUpgradePlayerLevel");
}
void InventoryService::RequestUpgradeCharacterLevel(const std::string&, const std::string&) {
  Engine::NotBuilt("InventoryService::RequestUpgradeCharacterLevel");
}
void InventoryService::RequestConsumePotions(const std::string&, const std::string&,
                                             const std::vector<std::shared_ptr<GIPotion>>&,
                                             Engine::Callback<void(bool isDone)>) {
  Engine::NotBuilt("InventoryService::RequestConsumePotions");
}
void InventoryService::RequestUnlockCharacter(const std::string&, const std::string&) {
  Engine::NotBuilt("InventoryService::RequestUnlockCharacter");
}
void InventoryService::RequestAssignCrate(const std::string&, const std::string&, const std::vector<std::string>&) {
  Engine::NotBuilt("InventoryService::RequestAssignCrate");
}
void InventoryService::RequestDiscardCrate(const std::string&) {
  Engine::NotBuilt("InventoryService::RequestDiscardCrate");
}
void InventoryService::RequestOpenCrate(const std::string&, const std::string&, Engine::Callback<void(const Drops&)>,
                                        Done) {
  Engine::NotBuilt("InventoryService::RequestOpenCrate");
}
void InventoryService::RequestInstantOpenCrate(const std::string&, const std::string&,
                                               Engine::Callback<void(const Drops&)>, Done) {
  Engine::NotBuilt("InventoryService::RequestInstantOpenCrate");
}

}  // namespace Quib
