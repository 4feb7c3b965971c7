#pragma once

#include <array>

namespace Quib {

struct GadgetsConstants {
  static constexpr const char* RARITY_ATLAS = "Assets/UI/Atlas/Gadget_Slot.spriteatlas";  // their frames
  static constexpr const char* PRIMARY_STAT_ARCHETYPE_ATLAS =
      "Assets/UI/Atlas/Vadov.spriteatlas";  // by the stats' names
  // Lines about what a set gives, as the player's character has it or not.
  static constexpr const char* LOCKED_BONUS = "<color=#585655>{0}</color>";
  static constexpr const char* PREVIEWED_BONUS = "<color=#949393>{0}</color>";
  static constexpr const char* ACTIVE_BONUS = "<color=#0ba927>{0}</color>";
  static constexpr const char* BONUS_MARGIN = "<margin-left=45px>{0}";
  // The keys of the stats' names, by EStatBoostType.
  static constexpr std::array StatsLocKeys{"sort_attack",       "sort_defense",           "sort_health",
                                           "sort_speed",        "sort_piercing",          "sort_crit_damage",
                                           "sort_crit_defense", "sort_debuff_resistance", "sort_tenacity"};
};

}  // namespace Quib
