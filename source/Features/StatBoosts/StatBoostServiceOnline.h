#pragma once

#include <deque>

#include "source/Features/StatBoosts/StatBoostPlayerInfo.h"
#include "source/Game/Inventory/UndoableCommandInvoker.h"
#include "source/Game/Services/IClientSubService.h"

namespace Quib {

namespace Client {
struct TStatBoostGetResponse;
struct TStatBoostUpgradeResponse;
}  // namespace Client
class GIItemDropEntity;
class InventoryService;
class PlayerItem;

// The configuration of the boosts, and the player's levels. Only one call is sent at a time: an upgrade names the level
// from which it starts, so it needs the result of the last one; all other calls wait until no upgrade is left.
class StatBoostServiceOnline : public IClientSubService {
 public:
  using Config = std::shared_ptr<StatBoostConfig>;
  using PlayerInfo = std::shared_ptr<StatBoostPlayerInfo>;
  using Drops = std::vector<std::shared_ptr<GIItemDropEntity>>;

  StatBoostServiceOnline(ClientServices& parent, Engine::Ref<InventoryService> inventoryService);
  void Initialize() override { Status = EStatus::Ready; }

  Engine::Event<> OnUpdateConfig, OnUpdatePlayerInfo;
  Engine::Event<> OnOutdated;      // the player's levels have to be loaded again
  Engine::Event<> OnAllConfirmed;  // no upgrade is left to be sent
  bool IsRequestingUpgrade = false;

  const Config& GetConfig() const { return _config; }  // null until the configuration has arrived
  const PlayerInfo& GetPlayerInfo() const { return _playerInfo; }
  // Counts the upgrades that wait, without the one that has been sent.
  int32_t UpgradeRequestQueueCount() const { return int32_t(_upgrades.size()); }
  void RequestGet(Engine::Callback<void(const Config&, const PlayerInfo&)> received, FailureListener failed = {});
  void RequestRefund(const std::string& tabId, Engine::Callback<void(const Drops&)> refunded,
                     FailureListener failed = {});
  // Takes effect at once. The upgrades are sent to the server one after the other.
  void Upgrade(const std::vector<RecipeIngredient>& upgradeIngredients, const std::string& groupId,
               const std::string& categoryId, int16_t currentLevel, int16_t targetLevel);
  void UpdateGroupsLockState(const std::vector<std::string>& unlockGroups);

 private:
  struct UpgradeRequestData;
  using Request = std::shared_ptr<UpgradeRequestData>;
  using Items = std::vector<std::shared_ptr<PlayerItem>>;
  using Reply = Client::TypedParsedServiceResponse<Client::TStatBoostUpgradeResponse>;

  void ApplyState(const Client::TStatBoostGetResponse& response);
  bool TryConsumeItems(UpgradeRequestData& upgrade);
  void DeductPendingCosts(const Items& items);
  void ShowUpgrade(const UpgradeRequestData& upgrade);
  void ShowWaiting();
  void Undo(const UpgradeRequestData& upgrade);

  void SendNext();
  void TryRequestNextUpgrade();
  void Confirm(const Request& upgrade, const Reply& reply);
  void HandleFailure(const Request& upgrade);
  void UndoWaiting();
  void EndUpgrade();

  Config _config;
  PlayerInfo _playerInfo;
  std::deque<Request> _upgrades;     // not sent yet
  UndoableCommandInvoker _undoList;  // all purchases that the server hasn't confirmed
  std::deque<Engine::Callback<void()>> _otherCalls;
  bool _isOtherCallPending = false;
  Engine::Ref<InventoryService> _inventoryService;
};

}  // namespace Quib
