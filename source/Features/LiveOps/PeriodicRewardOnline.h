#pragma once

#include <map>
#include <set>

#include "source/Common/Assets/FibonacciBackoff.h"
#include "source/Game/Services/IPeriodicReward.h"
#include "source/Game/Services/ServerAlarm.h"

namespace Quib {

namespace Client {
struct TScheduledPeriodicReward;
}
class GameItemService;
class GIPeriodicReward;
class InventoryService;
class PlayerScheduledPeriodicReward;
struct InventoryItemsMessage;

// Requests rewards that the player gets at regular times, as long as the player has less of them than the cap.
class PeriodicRewardOnline : public IPeriodicReward {
 public:
  using Reward = std::shared_ptr<GIPeriodicReward>;

  PeriodicRewardOnline(ClientServices& parent, Engine::Ref<GameItemService> gameItemService,
                       Engine::Ref<InventoryService> inventoryService);
  void Initialize() override;
  void AfterInitialize() override;
  void CheckAndClaim(const Reward& reward);  // now, or as soon as the player has less than the cap

 private:
  // Returns false if the player has reached the cap. Items that the player has never had count as 0.
  bool ClaimPeriodicReward(const Reward& reward);
  void ExecutePeriodicReward(const Reward& reward);
  void HandleFailure(const Reward& reward);
  void ApplyReward(const Client::TScheduledPeriodicReward& record);
  void Schedule(const Reward& reward, int64_t lastUpdate);
  void ClaimAt(const Reward& reward, int64_t due);  // server time, in milliseconds
  void HandleInventory(const InventoryItemsMessage&);

  // Returns null if the player has never had it.
  std::shared_ptr<PlayerScheduledPeriodicReward> GetScheduled(const std::string& rewardId) const;

  std::set<Reward> _observedItems;  // rewards that wait until the player has less than the cap
  std::map<std::string, Engine::Owned<ServerAlarm>> _alarms;  // by reward
  std::map<std::string, FibonacciBackoff> _minutesToNextTry;  // by reward; none: its last claim hasn't failed
  Engine::Ref<GameItemService> _gameItemService;
  Engine::Ref<InventoryService> _inventoryService;
};

}  // namespace Quib
