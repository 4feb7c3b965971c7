#pragma once

#include "source/Common/Util/PendingCalls.h"
#include "source/Features/StatBoosts/StatBoostNotificationBadgeController.h"
#include "source/Features/StatBoosts/StatBoostServiceOnline.h"
#include "source/Game/Services/ServerAlarm.h"

namespace Quib {

class CharacterFacade;
class GlobalTimeFacade;
struct FeatureUnlockedMessage;

// The boosts for groups of characters, for screens.
class StatBoostFacade : public Engine::Object {
 public:
  using Drops = StatBoostServiceOnline::Drops;

  StatBoostFacade(Engine::Ref<StatBoostServiceOnline> service, Engine::Ref<InventoryFacade> inventoryFacade,
                  Engine::Ref<CharacterFacade> characterFacade, Engine::Ref<GlobalTimeFacade> globalTimeFacade);

  Engine::Event<> OnConfigUpdated, OnPlayerInfoUpdated, OnStatBoostTabRefundCostUpdated;
  std::shared_ptr<StatBoostConfig> GetConfig() const { return _service->GetConfig(); }  // null until it has arrived
  std::shared_ptr<StatBoostPlayerInfo> GetPlayerInfo() const { return _service->GetPlayerInfo(); }
  void GetStatBoostConfig();  // loads the configuration and the player's boosts again
  void Upgrade(const std::vector<RecipeIngredient>& upgradeIngredients, const std::string& groupId,
               const std::string& categoryId, int16_t currentLevel, int16_t targetLevel);
  Battle::StatBoosts GetCharacterBoosts(const std::string& characterId) const;
  bool GlobalBoostsEnabled() const { return GetConfig() && GetConfig()->HasGlobalBoosts(); }

  // ---- Refunds

  bool IsRefundEnabledForTab(EStatBoostTabType tabType) const;
  bool CanRefundTab(EStatBoostTabType tabType) const;
  std::optional<GIQuantifiedGameItemReference> GetTabRefundCost(EStatBoostTabType tabType) const;
  void RefundBoostCubes(const std::string& tabId, Engine::Callback<void(const Drops&)> onSuccess);
  void ClearPlayerBoostsForTab(EStatBoostTabType tabType);

  // ---- Badges

  int32_t GetBadgeNotificationValue(EStatBoostTabType tabType) const;
  void MarkNotificationBadgeAsSeen(EStatBoostTabType tabType);

 private:
  void HandleFeatureUnlock(const FeatureUnlockedMessage& message);
  bool IsAvailable(EStatBoostTabType tabType) const;
  void HandleState(const std::shared_ptr<StatBoostConfig>& config,
                   const std::shared_ptr<StatBoostPlayerInfo>& playerInfo);
  void HandleFailure();
  void UpdateGroupsLockState();
  void NotifyConfigUpdated();
  void NotifyPlayerInfoUpdated();
  void PersistBadges();

  Engine::Ref<StatBoostServiceOnline> _service;
  Engine::Ref<InventoryFacade> _inventoryFacade;
  Engine::Ref<CharacterFacade> _characterFacade;
  Engine::Ref<GlobalTimeFacade> _globalTimeFacade;
  std::map<EStatBoostTabType, StatBoostNotificationBadgeController> _badges;
  ServerAlarm _refresh{Engine::Bind<&StatBoostFacade::GetStatBoostConfig>(this)};
  bool _isRequestingConfig = false;
  PendingCalls _refunds;  // by tab
};

}  // namespace Quib
