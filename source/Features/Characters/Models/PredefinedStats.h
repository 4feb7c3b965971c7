#pragma once

#include <optional>

#include "source/Battle/BattleInstanceData.h"

namespace Quib {

namespace Client {
struct TPredefinedStats;
}
class LocalizationService;

// The limits that a stage sets for the player's characters, and the texts about them.
class PredefinedStats {
 public:
  class MinMaxStat {
   public:
    std::optional<int32_t> Min, Max;  // no value: no limit on that side

    MinMaxStat() = default;
    MinMaxStat(int32_t min, int32_t max);  // a value below 0: no limit
    int32_t Clamp(int32_t value) const;
    using Writer = std::string (*)(int32_t value);
    std::string GetDescriptionText(LocalizationService& localization, std::string_view nameKey, Writer write) const;
  };
  using BoostRange = std::pair<Battle::CustomFloat, Battle::CustomFloat>;

  MinMaxStat Level, Quality, Evolution, Promotion;
  std::map<Battle::EStatBoostType, BoostRange> StatBoostMap;
  std::string BoostsDescriptionLocKey;

  PredefinedStats() = default;  // no limits
  explicit PredefinedStats(const Client::TPredefinedStats& record);
  // The highest allowed values; 0: no limit. Boosts are in ten-thousandths.
  PredefinedStats(int32_t maxLevel, int32_t maxQuality, int32_t maxEvolution, int32_t maxPromotion,
                  const std::map<int32_t, int32_t>& maxStatBoostMap);

  std::string GetDescription(LocalizationService& localization, bool multiline) const;  // lists all limits
  std::string StatsAsDescription(LocalizationService& localization) const;  // a sentence with the upper limits
  std::string StatBoostsAsDescription(LocalizationService& localization) const;
};

}  // namespace Quib
