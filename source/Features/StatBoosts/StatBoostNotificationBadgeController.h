#pragma once

#include "source/Features/StatBoosts/StatBoostPlayerInfo.h"

namespace Quib {

class InventoryFacade;
enum class EPersistentDataKey : int32_t;

// Checks whether a tab has something new for the player: an upgrade that the player can pay and hasn't seen yet.
class StatBoostNotificationBadgeController {
 public:
  StatBoostNotificationBadgeController(EStatBoostTabType tabType, Engine::Ref<InventoryFacade> inventoryFacade);

  void OnConfigUpdated(std::shared_ptr<const StatBoostConfig> config);
  void CopyPlayerInfoState(const StatBoostPlayerInfo& playerInfo);  // what can be bought now counts as seen
  bool GetNotificationValue(const StatBoostPlayerInfo& playerInfo) const;
  void PersistBadgeState() const;
  bool CanUpgradeBoost(const std::vector<RecipeIngredient>& ingredients) const;  // counts only the tab's own cubes

 private:
  using SeenLevels = Engine::OrderedMap<std::string, int16_t>;  // by category; -1: never

  EPersistentDataKey Key() const;
  void Restore();
  static SeenLevels ReadLevels(const std::string& text);
  bool CanRise(const StatBoostGroupConfig& group, const std::string& categoryId, int16_t level) const;

  EStatBoostTabType _tabType;
  Engine::Ref<InventoryFacade> _inventoryFacade;
  std::shared_ptr<const StatBoostConfig> _config;      // null until the configuration has come
  Engine::OrderedMap<std::string, SeenLevels> _state;  // by group
};

}  // namespace Quib
