#include "source/Features/StatBoosts/StatBoostNotificationBadgeController.h"

#include <sstream>

#include "source/Common/Storage/PlayerPrefsPersistenceService.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"
#include "source/Game/TopBar/TopBarPreviewFacade.h"

namespace Quib {

StatBoostNotificationBadgeController::StatBoostNotificationBadgeController(EStatBoostTabType tabType,
                                                                           Engine::Ref<InventoryFacade> inventoryFacade)
    : _tabType(tabType), _inventoryFacade(std::move(inventoryFacade)) {
  Restore();
}

// ---- What the player has seen, stored as "group|category&level&category&level|group|…"

EPersistentDataKey StatBoostNotificationBadgeController::Key() const {
  return _tabType == EStatBoostTabType::StatBoostV1Arena ? EPersistentDataKey::StatBoostBadgeData
                                                         : EPersistentDataKey::StatBoostBadgeDataV2;
}

void StatBoostNotificationBadgeController::Restore() {
  const auto parts = PlayerPrefsPersistenceService::GetStringArray(Key(), '|');
  for (size_t i = 0; i + 1 < parts.size(); i += 2) _state[parts[i]] = ReadLevels(parts[i + 1]);
}

// Damaged entries count as never seen.
StatBoostNotificationBadgeController::SeenLevels StatBoostNotificationBadgeController::ReadLevels(
    const std::string& text) {
  SeenLevels levels;
  std::istringstream parts(text);
  for (std::string category, level; std::getline(parts, category, '&') && std::getline(parts, level, '&');) {
    levels[category] = int16_t(Engine::Any(level).ToInt(-1));
  }
  return levels;
}

void StatBoostNotificationBadgeController::PersistBadgeState() const {
  std::string text;
  for (const auto& [groupId, levels] : _state) {
    std::string categories;
    for (const auto& [categoryId, level] : levels) {
      categories += (categories.empty() ? "" : "&") + categoryId + "&" + std::to_string(level);
    }
    text += (text.empty() ? "" : "|") + groupId + "|" + categories;
  }
  if (!text.empty()) PlayerPrefsPersistenceService::SetString(Key(), text);
}

void StatBoostNotificationBadgeController::OnConfigUpdated(std::shared_ptr<const StatBoostConfig> config) {
  _config = std::move(config);
  for (const auto& group : _config->Groups) {
    SeenLevels& seen = _state[group->Identifier];
    for (const auto& [categoryId, levels] : group->BoostsMap) seen.emplace(categoryId, -1);
  }
}

// ---- What is new

bool StatBoostNotificationBadgeController::CanUpgradeBoost(const std::vector<RecipeIngredient>& ingredients) const {
  const Engine::Ref<TopBarPreviewFacade> bar = ServiceLookup();
  const bool isFirst = _tabType == EStatBoostTabType::StatBoostV1Arena;
  if (!isFirst && _tabType != EStatBoostTabType::StatBoostV2AllianceWars) return false;
  using Tokens = InventoryFacade::TokenFilter;
  const auto cube = isFirst ? Tokens::STAT_BOOST_V1_ARENA_MATERIAL_ID : Tokens::STAT_BOOST_V2_ALLIANCE_WARS_MATERIAL_ID;
  const int32_t amount = isFirst ? bar->StatBoostV1BoostCube() : bar->StatBoostV2SpecialBoostCube();
  return std::ranges::any_of(ingredients, [&](const RecipeIngredient& ingredient) {
    return ingredient.ItemId == cube && _inventoryFacade->GetItem(cube) && amount >= ingredient.Amount;
  });
}

bool StatBoostNotificationBadgeController::CanRise(const StatBoostGroupConfig& group, const std::string& categoryId,
                                                   int16_t level) const {
  const auto* next = group.GetLevel(categoryId, level + 1);
  return next && CanUpgradeBoost(next->Cost);
}

void StatBoostNotificationBadgeController::CopyPlayerInfoState(const StatBoostPlayerInfo& playerInfo) {
  if (!_config) return;
  for (const auto& group : _config->Groups) {
    if (!group->IsUnlocked) continue;
    for (const auto& [categoryId, levels] : group->BoostsMap) {
      const int16_t level = playerInfo.GetLevel(group->Identifier, categoryId);
      if (CanRise(*group, categoryId, level)) _state[group->Identifier][categoryId] = level;
    }
  }
}

bool StatBoostNotificationBadgeController::GetNotificationValue(const StatBoostPlayerInfo& playerInfo) const {
  if (!_config) return false;
  return std::ranges::any_of(_config->Groups, [&](const auto& group) {
    return group->IsUnlocked && std::ranges::any_of(_state.at(group->Identifier), [&](const auto& seen) {
             const int16_t level = playerInfo.GetLevel(group->Identifier, seen.first);
             return seen.second < level && CanRise(*group, seen.first, level);
           });
  });
}

}  // namespace Quib
