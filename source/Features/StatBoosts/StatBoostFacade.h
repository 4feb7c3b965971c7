#pragma once

#include "source/Features/StatBoosts/StatBoostServiceOnline.h"

namespace Quib {

// The boosts for groups of characters, as screens ask for them.
class StatBoostFacade : public Engine::Object {
 public:
  using Drops = std::vector<std::shared_ptr<GIItemDropEntity>>;

  Engine::Event<> OnConfigUpdated, OnPlayerInfoUpdated, OnStatBoostTabRefundCostUpdated;
  std::shared_ptr<StatBoostConfig> GetConfig() const {  // null until it has come
    Engine::NotBuilt("StatBoostFacade::GetConfig");
  }
  std::shared_ptr<StatBoostPlayerInfo> GetPlayerInfo() const { Engine::NotBuilt("StatBoostFacade::GetPlayerInfo"); }
  void GetStatBoostConfig() {  // loads both anew
    Engine::NotBuilt("StatBoostFacade::GetStatBoostConfig");
  }
  void Upgrade(const std::vector<RecipeIngredient>& /*upgradeIngredients*/, const std::string& /*groupId*/,
               const std::string& /*categoryId*/, int16_t /*currentLevel*/, int16_t /*targetLevel*/) {
    Engine::NotBuilt("StatBoostFacade::Upgrade");
  }
  Battle::StatBoosts GetCharacterBoosts(const std::string& /*characterId*/) const {
    Engine::NotBuilt("StatBoostFacade::GetCharacterBoosts");
  }
  bool GlobalBoostsEnabled() const { Engine::NotBuilt("StatBoostFacade::GlobalBoostsEnabled"); }

  // ---- Refunds
  bool IsRefundEnabledForTab(EStatBoostTabType /*tabType*/) const {
    Engine::NotBuilt("StatBoostFacade::IsRefundEnabledForTab");
  }
  bool CanRefundTab(EStatBoostTabType /*tabType*/) const { Engine::NotBuilt("StatBoostFacade::CanRefundTab"); }
  std::optional<GIQuantifiedGameItemReference> GetTabRefundCost(EStatBoostTabType /*tabType*/) const {
    Engine::NotBuilt("StatBoostFacade::GetTabRefundCost");
  }
  void RefundBoostCubes(const std::string& /*tabId*/, Engine::Callback<void(const Drops&)> /*onSuccess*/) {
    Engine::NotBuilt("StatBoostFacade::RefundBoostCubes");
  }
  void ClearPlayerBoostsForTab(EStatBoostTabType /*tabType*/) {
    Engine::NotBuilt("StatBoostFacade::ClearPlayerBoostsForTab");
  }

  // ---- Badges
  int32_t GetBadgeNotificationValue(EStatBoostTabType /*tabType*/) const {
    Engine::NotBuilt("StatBoostFacade::GetBadgeNotificationValue");
  }
  void MarkNotificationBadgeAsSeen(EStatBoostTabType /*tabType*/) {
    Engine::NotBuilt("StatBoostFacade::MarkNotificationBadgeAsSeen");
  }

 protected:
  StatBoostFacade() = default;
};

}  // namespace Quib
