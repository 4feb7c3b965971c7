#pragma once

#include <map>
#include <optional>

#include "source/Game/Inventory/GameEnergyNotificationManager.h"
#include "source/Game/Services/IClientSubService.h"

namespace Quib {

namespace Client {
struct TPlayerEnergy;
}
class EnergyUpdateManager;
class GameItemService;
class InventoryService;
class PlayerItemGameEnergy;
struct InventoryItemsMessage;

// The energies that battles cost. Knows the current amount of each, though the server reports it only now and then.
class GameEnergyService : public IClientSubService {
 public:
  GameEnergyService(ClientServices& parent, Engine::Ref<InventoryService> inventoryService,
                    Engine::Ref<GameItemService> gameItemService);
  ~GameEnergyService() override;
  void Initialize() override { Status = EStatus::Ready; }
  void Start();  // once the server's time is known
  void Dispose() override;
  void RequestUpdatedPlayerEnergy();
  void UpdateNotifications() { _notifications.Update(*this); }  // after a change of the events that use energies

  // ---- By the energy's id in the catalogue; 0 or "" if the player doesn't have it

  int32_t GetEnergyAmount(const std::string& energyId) const;
  int32_t GetEnergyCap(const std::string& energyId) const;                     // the energy refills up to this
  std::string GetEnergyName(const std::string& energyId) const;                // as in the catalogue
  int64_t GetLastEnergyUpdateTime(const std::string& energyId) const;          // Unix milliseconds
  float GetEnergyRewardInterval(const std::string& energyId) const;            // milliseconds
  std::optional<int64_t> GetFillTimestamp(const std::string& energyId) const;  // see EnergyUpdateManager
  void AddListenerToEnergyUpdate(const std::string& energyId, const Engine::Callback<void()>& callback);
  void RemoveListenerToEnergyUpdate(const std::string& energyId, const Engine::Callback<void()>& callback);

 private:
  void StoreEnergies(const Client::TPlayerEnergy& response);
  void HandleItems(const InventoryItemsMessage& message);
  void StartOrReset(std::shared_ptr<PlayerItemGameEnergy> playerItem);
  EnergyUpdateManager* Find(const std::string& energyId) const;  // null: the player doesn't have it

  Engine::Ref<InventoryService> _inventoryService;
  Engine::Ref<GameItemService> _gameItemService;
  std::map<std::string, Engine::Owned<EnergyUpdateManager>> _managers;
  GameEnergyNotificationManager _notifications;
};

}  // namespace Quib
