#pragma once

#include <array>

namespace Quib {

struct GadgetsConstants {
  // The keys of the stats' names, by EStatBoostType.
  static constexpr std::array StatsLocKeys{"sort_attack",       "sort_defense",           "sort_health",
                                           "sort_speed",        "sort_piercing",          "sort_crit_damage",
                                           "sort_crit_defense", "sort_debuff_resistance", "sort_tenacity"};
};

}  // namespace Quib
