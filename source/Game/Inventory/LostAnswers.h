#pragma once

#include "client/QuibPlatformFacade.h"
#include "engine/core/Routine.h"
#include "source/Game/Services/IClientSubService.h"

namespace Quib {

class GIItemDropEntity;
class InventoryService;
class PlayerItem;
struct LostAnswerError;

// What has become of calls that are sent once and whose answers are lost: the player's items, read anew, tell whether
// the server has acted.
class LostAnswers : public IClientSubService {
 public:
  LostAnswers(ClientServices& parent, Engine::Ref<InventoryService> inventoryService);
  void Initialize() override { Status = EStatus::Ready; }

  // The player waits for what he has asked for: if what he has doesn't show whether it has come, he is told to look.
  void Tell(const LostAnswerError& error);
  // What the player has more, by the latest reading, than before that answer was lost. Nothing: the server has
  // answered, or hasn't given anything.
  std::vector<std::shared_ptr<GIItemDropEntity>> Brought(const Client::ErrorResponse& error) const;

 private:
  using Amounts = std::map<std::string, int32_t>;  // by the catalogue's id
  using Action = Client::QuibServiceFacade::RequestQueueUpdateAction;

  void HandleQueue(const Engine::Ref<Client::Request>& request, Client::ERequestQueueMode, Action action);
  void BeginAnew();
  void TakeItems(const std::vector<std::shared_ptr<PlayerItem>>& told);
  bool IsRefill(const std::string& itemId, int32_t change) const;
  Amounts Changes() const;
  size_t CountCrates() const;  // the player's own

  Amounts _told;    // as the server has told them last: the game foretells what it claims and pays
  Amounts _before;  // when the latest answer was lost
  size_t _cratesBefore = 0;
  Engine::RoutineHandle _nextReading;
  Engine::Ref<InventoryService> _inventoryService;
};

}  // namespace Quib
