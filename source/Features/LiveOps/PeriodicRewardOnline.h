#pragma once

#include <map>
#include <set>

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

// Has the server give what the player gets once a while, as long as he holds less of it than he may.
class PeriodicRewardOnline : public IPeriodicReward {
 public:
  using Reward = std::shared_ptr<GIPeriodicReward>;

  PeriodicRewardOnline(ClientServices& parent, Engine::Ref<GameItemService> gameItemService,
                       Engine::Ref<InventoryService> inventoryService);
  void Initialize() override;
  void AfterInitialize() override;
  void CheckAndClaim(const Reward& reward);  // at once, or when the player holds less of the reward

 private:
  bool ClaimPeriodicReward(const Reward& reward);  // false: the player holds enough of it, or nothing
  void ExecutePeriodicReward(const Reward& reward);
  void HandleFailure(const Reward& reward);
  void TakeReward(const Client::TScheduledPeriodicReward& told);
  void Schedule(const Reward& reward, int64_t lastUpdate);
  void HandleInventory(const InventoryItemsMessage&);

  std::shared_ptr<PlayerScheduledPeriodicReward> GetScheduled(const std::string& rewardId) const;  // null: never had it

  std::set<Reward> _observedItems;                            // that wait for a change of his inventory
  std::map<std::string, Engine::Owned<ServerAlarm>> _alarms;  // by reward
  Engine::Ref<GameItemService> _gameItemService;
  Engine::Ref<InventoryService> _inventoryService;
};

}  // namespace Quib
