#pragma once

#include "client/QuibPlatformFacade.h"
#include "engine/core/Routine.h"
#include "source/Game/Services/IClientSubService.h"

namespace Quib {

class GIItemDropEntity;
class InventoryService;
class PlayerItem;
struct LostResponseError;

// Handles calls that are sent only once and whose responses are lost: reloads the player's items to find out whether
// the server has processed the call.
class LostResponses : public IClientSubService {
 public:
  LostResponses(ClientServices& parent, Engine::Ref<InventoryService> inventoryService);
  void Initialize() override { Status = EStatus::Ready; }

  // Reloads the items. If they don't show whether the call succeeded, a message asks the player to check.
  void ReloadAndReport(const LostResponseError& error);
  // What the player has gained, as of the last reload, since that response was lost. Empty if the server can't have
  // processed the call, or has given nothing.
  std::vector<std::shared_ptr<GIItemDropEntity>> GainsSince(const Client::ErrorResponse& error) const;

 private:
  using Amounts = std::map<std::string, int32_t>;  // by the catalogue's id
  using Action = Client::QuibServiceFacade::RequestQueueUpdateAction;

  void HandleQueue(const Engine::Ref<Client::Request>& request, Client::ERequestQueueMode, Action action);
  void RememberAmounts();
  void ApplyItems(const std::vector<std::shared_ptr<PlayerItem>>& reported);
  bool IsRefill(const std::string& itemId, int32_t change) const;
  Amounts Changes() const;
  size_t CountCrates() const;  // only the player's own

  Amounts _reported;  // as last reported by the server; the inventory also contains predictions
  Amounts _before;    // at the last lost response
  size_t _cratesBefore = 0;
  Engine::RoutineHandle _nextReload;
  Engine::Ref<InventoryService> _inventoryService;
};

}  // namespace Quib
