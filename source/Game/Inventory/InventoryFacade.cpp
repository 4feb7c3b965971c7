#include "source/Game/Inventory/InventoryFacade.h"

#include "engine/core/Error.h"

namespace Quib {

InventoryFacade::InventoryFacade(Engine::Ref<InventoryService> inventoryService,
                                 Engine::Ref<GameItemFacade> gameItemFacade,
                                 Engine::Ref<FeatureItemService> featureItemService)
    : _inventoryService(std::move(inventoryService)),
      _gameItemFacade(std::move(gameItemFacade)),
      _featureItemService(std::move(featureItemService)) {}

int32_t InventoryFacade::CurrencyFilter::GetCurrencyAmountById(std::string_view) const {
  Engine::NotBuilt("CurrencyFilter::GetCurrencyAmountById");
}
void InventoryFacade::CurrencyFilter::Update(const Items&) { Engine::NotBuilt("CurrencyFilter::Update"); }
void InventoryFacade::TokenFilter::Update(const Items&) { Engine::NotBuilt("TokenFilter::Update"); }
void InventoryFacade::PlayerExperienceFilter::Update(const Items&) {
  Engine::NotBuilt("PlayerExperienceFilter::Update");
}

void InventoryFacade::Initialize() { Engine::NotBuilt("InventoryFacade::Initialize"); }
void InventoryFacade::Dispose() { Engine::NotBuilt("InventoryFacade::Dispose"); }
InventoryFacade::Item InventoryFacade::GetItem(std::string_view) const { Engine::NotBuilt("InventoryFacade::GetItem"); }
InventoryFacade::Items InventoryFacade::GetItems(const std::unordered_set<std::string>&) const {
  Engine::NotBuilt("InventoryFacade::GetItems");
}
InventoryFacade::Item InventoryFacade::GetItemByPlayerItemId(std::string_view) const {
  Engine::NotBuilt("InventoryFacade::GetItemByPlayerItemId");
}
const InventoryFacade::Items& InventoryFacade::GetItemsByType(EPlayerItemType) const {
  Engine::NotBuilt("InventoryFacade::GetItemsByType");
}
InventoryFacade::Items InventoryFacade::GetAllItems() const { Engine::NotBuilt("InventoryFacade::GetAllItems"); }
int32_t InventoryFacade::GetItemQuantity(const std::string&) const {
  Engine::NotBuilt("InventoryFacade::GetItemQuantity");
}
InventoryFacade::Item InventoryFacade::GetRemovedItemsByType(EPlayerItemType) const {
  Engine::NotBuilt("InventoryFacade::GetRemovedItemsByType");
}
void InventoryFacade::RefreshRemovePlayerItemList(const PlayerItem&) {
  Engine::NotBuilt("InventoryFacade::RefreshRemovePlayerItemList");
}
bool InventoryFacade::IsPlayerFeatureAvailable(PlayerFeatureType) const {
  Engine::NotBuilt("InventoryFacade::IsPlayerFeatureAvailable");
}
PlayerFeatureType InventoryFacade::GetFeatureTypeFromPlayerItemType(EPlayerItemType) const {
  Engine::NotBuilt("InventoryFacade::GetFeatureTypeFromPlayerItemType");
}
bool InventoryFacade::HasFtueCompletedItem() const { Engine::NotBuilt("InventoryFacade::HasFtueCompletedItem"); }
std::string InventoryFacade::GetFormattedAmount(int32_t, const std::shared_ptr<GIBaseItem>&) const {
  Engine::NotBuilt("InventoryFacade::GetFormattedAmount");
}
bool InventoryFacade::PlayerLevelUp(const PlayerItem&) { Engine::NotBuilt("InventoryFacade::PlayerLevelUp"); }
void InventoryFacade::ExecuteLevelUp(const GIRecipeUpgradePlayerLevel&) {
  Engine::NotBuilt("InventoryFacade::ExecuteLevelUp");
}
void InventoryFacade::CheckAutoClaimedItems(const Items&) {
  Engine::NotBuilt("InventoryFacade::CheckAutoClaimedItems");
}
void InventoryFacade::CheckCharacterLevelUp(Items&) { Engine::NotBuilt("InventoryFacade::CheckCharacterLevelUp"); }
bool InventoryFacade::UnlockCharacter(const CharacterDataInfo&) {
  Engine::NotBuilt("InventoryFacade::UnlockCharacter");
}
void InventoryFacade::PlayNewCharacterUnlockedAnimation(const std::string&) {
  Engine::NotBuilt("InventoryFacade::PlayNewCharacterUnlockedAnimation");
}
void InventoryFacade::UpgradeCharacterLevel(const std::string&, const std::string&) {
  Engine::NotBuilt("InventoryFacade::UpgradeCharacterLevel");
}
void InventoryFacade::ConsumePotions(const std::string&, const std::string&,
                                     const std::vector<std::shared_ptr<GIPotion>>&,
                                     Engine::Callback<void(bool isDone)>) {
  Engine::NotBuilt("InventoryFacade::ConsumePotions");
}
void InventoryFacade::RequestAssignCrate(const CrateDataInfo&, const std::shared_ptr<PlayerItemBank>&,
                                         const std::vector<std::shared_ptr<PlayerCharacterAttributeData>>&) {
  Engine::NotBuilt("InventoryFacade::RequestAssignCrate");
}
void InventoryFacade::RequestDiscardCrate(const std::string&) {
  Engine::NotBuilt("InventoryFacade::RequestDiscardCrate");
}
void InventoryFacade::RequestOpenCrate(const std::shared_ptr<PlayerItemBank>&, const std::shared_ptr<PlayerItemCrate>&,
                                       const std::string&, Done, Done) {
  Engine::NotBuilt("InventoryFacade::RequestOpenCrate");
}
void InventoryFacade::RequestInstantOpenCrate(const std::shared_ptr<PlayerItemBank>&,
                                              const std::shared_ptr<PlayerItemCrate>&, const std::string&, Done, Done) {
  Engine::NotBuilt("InventoryFacade::RequestInstantOpenCrate");
}
void InventoryFacade::ConsumeTicket(const GIRecipeOpenGacha&) { Engine::NotBuilt("InventoryFacade::ConsumeTicket"); }
void InventoryFacade::UndoConsumeTicket(const GIRecipeOpenGacha&) {
  Engine::NotBuilt("InventoryFacade::UndoConsumeTicket");
}
void InventoryFacade::RefreshItemByUniqueId(const std::string&, Engine::Callback<void(const Items&)>) {
  Engine::NotBuilt("InventoryFacade::RefreshItemByUniqueId");
}
void InventoryFacade::RequestLiveOpsEventsUpdate(Done) {
  Engine::NotBuilt("InventoryFacade::RequestLiveOpsEventsUpdate");
}
void InventoryFacade::UpdateSharedModels(Done) { Engine::NotBuilt("InventoryFacade::UpdateSharedModels"); }
void InventoryFacade::UpdatePlayerModels(Done) { Engine::NotBuilt("InventoryFacade::UpdatePlayerModels"); }
void InventoryFacade::ClearCachedData() { Engine::NotBuilt("InventoryFacade::ClearCachedData"); }

}  // namespace Quib
