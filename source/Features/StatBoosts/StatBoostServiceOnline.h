#pragma once

#include "source/Features/StatBoosts/StatBoostPlayerInfo.h"
#include "source/Game/Services/IClientSubService.h"

namespace Quib {

class GIItemDropEntity;

// What groups of characters can be strengthened for, and the player's side of it.
class StatBoostServiceOnline : public IClientSubService {
 public:
  using IClientSubService::IClientSubService;
  using Config = std::shared_ptr<StatBoostConfig>;
  using PlayerInfo = std::shared_ptr<StatBoostPlayerInfo>;

  Engine::Event<> OnUpdateConfig, OnUpdatePlayerInfo;
  bool IsRequestingUpgrade = false;

  Config GetConfig() const {  // null until it has come
    Engine::NotBuilt("StatBoostServiceOnline::GetConfig");
  }
  PlayerInfo GetPlayerInfo() const { Engine::NotBuilt("StatBoostServiceOnline::GetPlayerInfo"); }
  int32_t UpgradeRequestQueueCount() const {  // without the one under way
    Engine::NotBuilt("StatBoostServiceOnline::UpgradeRequestQueueCount");
  }
  void RequestGet(Engine::Callback<void(const Config&, const PlayerInfo&)> /*received*/,
                  FailureListener /*failed*/ = {}) {
    Engine::NotBuilt("StatBoostServiceOnline::RequestGet");
  }
  void RequestRefund(const std::string& /*tabId*/,
                     Engine::Callback<void(const std::vector<std::shared_ptr<GIItemDropEntity>>&)> /*refunded*/,
                     FailureListener /*failed*/ = {}) {
    Engine::NotBuilt("StatBoostServiceOnline::RequestRefund");
  }
  // The player sees it at once; the server is asked for one after the other.
  void Upgrade(const std::vector<RecipeIngredient>& /*upgradeIngredients*/, const std::string& /*groupId*/,
               const std::string& /*categoryId*/, int16_t /*currentLevel*/, int16_t /*targetLevel*/) {
    Engine::NotBuilt("StatBoostServiceOnline::Upgrade");
  }
  void UpdateGroupsLockState(const std::vector<std::string>& /*unlockGroups*/) {
    Engine::NotBuilt("StatBoostServiceOnline::UpdateGroupsLockState");
  }
};

}  // namespace Quib
