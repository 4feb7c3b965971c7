// Stat boosts. They are bought level by level for groups of characters, and refunded a whole tab at a time.

#include "app/samples/server/StatBoosts.h"

#include <algorithm>

#include "app/samples/server/Inventory.h"
#include "protocol/stat_boost_operations.h"

namespace Quib::Samples {

using namespace Client;
using enum TECustomErrorType;

// Groups without authored levels get those of the first group.
static TStatBoostConfig Read() {
  auto config = Authored<TStatBoostConfig>("stat_boosts");
  const auto levels = config.Groups.begin()->second.CategoryLevels;
  for (auto& [id, group] : config.Groups) {
    if (group.CategoryLevels.empty()) group.CategoryLevels = levels;
  }
  return config;
}
static const TStatBoostConfig& AuthoredBoosts() {
  static const TStatBoostConfig authored = Read();
  return authored;
}

static PlayerStatBoosts& BoostsOf(ServerCall& call) {
  auto& boosts = call.Player().Of<PlayerStatBoosts>();
  if (call.IsNewDay(boosts.Day)) boosts.Refunds.clear();
  return boosts;
}

static void GetState(const TStatBoostGetRequest& request, TStatBoostGetResponse& response, ServerCall& call) {
  const PlayerStatBoosts& boosts = BoostsOf(call);
  for (const auto& [group, levels] : boosts.Levels) response.PlayerInfo[group] = levels;
  response.RefundCounterByTab = boosts.Refunds;
  response.NextRefundCounterReset = call.NextMidnight();
  if (request.RetrieveConfigs) response.Config = AuthoredBoosts();
}
static const Endpoint _state("/statboost/get", &GetState);

// ---- Buying

template <class V>
static const V& Find(const SortedMap<std::string, V>& all, const std::string& id) {
  const auto found = all.find(id);
  if (found == all.end()) ServerCall::Refuse(ERROR_STAT_BOOST_MISSING_PARAMETERS, id);
  return found->second;
}
static const std::vector<TStatBoostLevel>& LevelsOf(const std::string& groupId, const std::string& categoryId) {
  return Find<std::vector<TStatBoostLevel>>(Find<TStatBoostGroup>(AuthoredBoosts().Groups, groupId).CategoryLevels,
                                            categoryId);
}
// Returns the data of a level. A player may have more levels than exist now; those give nothing.
static const TStatBoostLevel& LevelAt(const std::string& groupId, const std::string& categoryId, int32_t level) {
  const auto& levels = LevelsOf(groupId, categoryId);
  return size_t(level) > levels.size() ? TStatBoostLevel::None() : levels[size_t(level) - 1];
}

static void Upgrade(const TStatBoostUpgradeRequest& request, ServerCall& call) {
  const auto& levels = LevelsOf(request.GroupId, request.CategoryId);
  int16_t& level = BoostsOf(call).Levels[request.GroupId][request.CategoryId];
  if (request.LevelFrom != level || request.LevelTo <= level)
    ServerCall::Refuse(ERROR_STAT_BOOST_TO_LEVEL_LOWER_THAN_EXPECTED);
  if (size_t(request.LevelTo) > levels.size()) ServerCall::Refuse(ERROR_STAT_BOOST_UPGRADE);
  std::vector<TRecipeIngredient> price;
  for (int16_t step = level; step < request.LevelTo; ++step) {
    for (const auto& [itemId, amount] : levels[size_t(step)].Requirements) {
      TRecipeIngredient& part = price.emplace_back();
      part.ItemId = itemId;
      part.Amount = amount;
    }
  }
  Pay(call, price);
  level = request.LevelTo;
}
static const Endpoint _upgrade("/statboost/upgrade", &Upgrade);

// ---- Refunds

static bool IsIn(const std::string& tabId, const std::string& categoryId) {
  return Find<TStatBoostCategory>(AuthoredBoosts().Categories, categoryId).StatBoostTab == tabId;
}
static bool HasAny(const PlayerStatBoosts& boosts, const std::string& tabId) {
  return std::ranges::any_of(boosts.Levels, [&](const auto& group) {
    return std::ranges::any_of(group.second, [&](const auto& one) { return one.second > 0 && IsIn(tabId, one.first); });
  });
}

static void Refund(const TStatBoostRefundRequest& request, TStatBoostRefundResponse& response, ServerCall& call) {
  const auto& prices =
      Find<TStatBoostTab>(AuthoredBoosts().Tabs, request.TabId).RefundCostCurve->PaymentItems.Entries();
  PlayerStatBoosts& boosts = BoostsOf(call);
  if (prices.empty() || !HasAny(boosts, request.TabId)) ServerCall::Refuse(ERROR_STAT_BOOST_REFUND);
  int32_t& refunds = boosts.Refunds[request.TabId];
  const auto& price = prices[std::min(size_t(refunds), prices.size() - 1)].second.at(0);
  Take(call, price.ItemIdentifier, price.ItemAmount);
  ++refunds;
  std::map<std::string, int32_t> given;
  for (auto& [groupId, levels] : boosts.Levels) {
    for (auto& [categoryId, level] : levels) {
      if (!IsIn(request.TabId, categoryId)) continue;
      for (; level > 0; --level) {
        for (const auto& [itemId, amount] : LevelAt(groupId, categoryId, level).Requirements) {
          given[itemId] += amount;
        }
      }
    }
    response.UpdatedPlayerInfo[groupId] = levels;
  }
  for (const auto& [itemId, amount] : given) {
    Give(call, itemId, amount);
    TItemDrop& drop = response.RefundedItems.emplace_back();
    drop.ItemId = itemId;
    drop.Amount = amount;
  }
}
static const Endpoint _refund("/statboost/refund", &Refund);

// ---- In battles

std::map<int32_t, int32_t> StatBoostsOf(ServerPlayer& player, const std::string& characterId) {
  std::map<int32_t, int32_t> boosts;
  auto add = [&](const SortedMap<int32_t, int32_t>& amounts) {
    for (const auto& [stat, amount] : amounts) boosts[stat] += amount;
  };
  auto hasCharacter = [&](const std::string& groupId) {
    const std::vector<std::string>& characters = Find<TStatBoostGroup>(AuthoredBoosts().Groups, groupId).CharacterIds;
    return std::ranges::count(characters, characterId) > 0;
  };
  const auto& all = player.Of<PlayerStatBoosts>().Levels;
  // The boosts for all characters don't apply to a group whose own boosts have all been refunded.
  const auto isReached = [&](const auto& group) {
    const auto levels = all.find(group.first);
    return hasCharacter(group.first) &&
           (levels == all.end() || levels->second.empty() ||
            std::ranges::any_of(levels->second, [](const auto& one) { return one.second > 0; }));
  };
  const bool hasThoseForAll = std::ranges::any_of(AuthoredBoosts().Groups, isReached);
  for (const auto& [groupId, categories] : all) {
    for (const auto& [categoryId, level] : categories) {
      if (level < 1) continue;
      const TStatBoostLevel& reached = LevelAt(groupId, categoryId, level);
      if (hasCharacter(groupId)) add(reached.StatBoosts);
      if (!hasThoseForAll) continue;
      for (const auto& boost : reached.SecondaryBoosts) add(boost.SecondaryBoosts);
    }
  }
  return boosts;
}

}  // namespace Quib::Samples
