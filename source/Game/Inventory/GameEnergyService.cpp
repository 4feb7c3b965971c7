#include "source/Game/Inventory/GameEnergyService.h"

#include "framework/Messaging/MessageRouter.h"
#include "protocol/endpoints/economy.h"
#include "protocol/player_characters.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Catalogue/Models/GIGameEnergy.h"
#include "source/Game/Inventory/EnergyUpdateManager.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"
#include "source/Game/Services/ClientServices.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/InitializeInventoryFacade.h"

namespace Quib {

using Morvent::MessageRouter;

static const ClientServices::Entry<GameEnergyService> _entry(44);
static const InitializeInventoryFacade::Step _start(10, [] {
  const Engine::Ref<GameEnergyService> energies = ServiceLookup();
  energies->Start();
});

GameEnergyService::GameEnergyService(ClientServices& parent, Engine::Ref<InventoryService> inventoryService,
                                     Engine::Ref<GameItemService> gameItemService)
    : IClientSubService(parent),
      _inventoryService(std::move(inventoryService)),
      _gameItemService(std::move(gameItemService)) {}
GameEnergyService::~GameEnergyService() = default;

void GameEnergyService::Start() {
  MessageRouter::AddListener<InventoryItemsMessage>(Engine::Bind<&GameEnergyService::HandleItems>(this));
  const auto notify = [] { MessageRouter::RaiseMessage(EnergyCacheReadyMessage{}); };
  _gameItemService->OnGameEnergyUpdated.Add(Engine::Bind(this, notify));
  notify();
}

void GameEnergyService::Dispose() {
  MessageRouter::RemoveListener<InventoryItemsMessage>(Engine::Bind<&GameEnergyService::HandleItems>(this));
  IClientSubService::Dispose();
}

// ---- Data from the server

void GameEnergyService::RequestUpdatedPlayerEnergy() {
  Call<Client::ListPlayerEnergy>({.Group = EServiceErrorGroup::GameEnergy},
                                 Engine::Bind<&GameEnergyService::StoreEnergies>(this));
}

void GameEnergyService::StoreEnergies(const Client::TPlayerEnergy& response) {
  for (const Client::TPlayerEnergyEntry& entry : response.PlayerEnergies) {
    auto item = std::dynamic_pointer_cast<PlayerItemGameEnergy>(_inventoryService->GetItemByItemId(entry.ItemId));
    if (!item) continue;
    item->Copy(PlayerItemGameEnergy(entry));
    StartOrReset(std::move(item));
  }
  UpdateNotifications();
}

void GameEnergyService::HandleItems(const InventoryItemsMessage& message) {
  bool hasEnergy = false;
  for (const auto& item : message.Items) {
    auto energy = std::dynamic_pointer_cast<PlayerItemGameEnergy>(item);
    if (!energy) continue;
    hasEnergy = true;
    StartOrReset(std::move(energy));
  }
  if (hasEnergy) UpdateNotifications();
}

void GameEnergyService::StartOrReset(std::shared_ptr<PlayerItemGameEnergy> playerItem) {
  auto energy = playerItem->GetGameItem<GIGameEnergy>();
  if (!energy) return;
  auto& manager = _managers[energy->Id()];
  if (!manager) {
    manager = Engine::MakeOwned<EnergyUpdateManager>(std::move(energy),
                                                     Glidan::ServiceFactory::Instance().Resolve<GlobalTimeFacade>());
  }
  manager->Reset(std::move(playerItem));
}

// ---- Lookups

EnergyUpdateManager* GameEnergyService::Find(const std::string& energyId) const {
  const auto found = _managers.find(energyId);
  return found == _managers.end() ? nullptr : found->second.get();
}

int32_t GameEnergyService::GetEnergyAmount(const std::string& energyId) const {
  const auto* manager = Find(energyId);
  return manager ? manager->PlayerItem().Quantity : 0;
}
int32_t GameEnergyService::GetEnergyCap(const std::string& energyId) const {
  const auto* manager = Find(energyId);
  return manager ? manager->Energy().RechargeCap() : 0;
}
std::string GameEnergyService::GetEnergyName(const std::string& energyId) const {
  const auto* manager = Find(energyId);
  return manager ? manager->Energy().Name() : "";
}
int64_t GameEnergyService::GetLastEnergyUpdateTime(const std::string& energyId) const {
  const auto* manager = Find(energyId);
  return manager ? manager->PlayerItem().LastUpdate : 0;
}
float GameEnergyService::GetEnergyRewardInterval(const std::string& energyId) const {
  const auto* manager = Find(energyId);
  return manager ? float(manager->Energy().RechargePeriod()) : 0;
}
std::optional<int64_t> GameEnergyService::GetFillTimestamp(const std::string& energyId) const {
  const auto* manager = Find(energyId);
  return manager ? manager->FillTimestamp() : std::nullopt;
}
void GameEnergyService::AddListenerToEnergyUpdate(const std::string& energyId,
                                                  const Engine::Callback<void()>& callback) {
  if (auto* manager = Find(energyId)) manager->OnEnergyUpdateCallback.Add(callback);
}
void GameEnergyService::RemoveListenerToEnergyUpdate(const std::string& energyId,
                                                     const Engine::Callback<void()>& callback) {
  if (auto* manager = Find(energyId)) manager->OnEnergyUpdateCallback.Remove(callback);
}

}  // namespace Quib
