#pragma once

#include <array>

namespace Quib {

// Constants that several gadget screens share.
struct GadgetsConstants {
  static constexpr const char* RARITY_ATLAS = "Assets/UI/Atlas/Gadget_Slot.spriteatlas";  // the frames of the rarities
  static constexpr const char* PRIMARY_STAT_ARCHETYPE_ATLAS =
      "Assets/UI/Atlas/Vadov.spriteatlas";  // the icons, by the stats' names

  static constexpr const char* DARK_GREY_LABEL = "<color=#585655>{0}</color>";   // stats, effects not reached
  static constexpr const char* LIGHT_GREY_LABEL = "<color=#949393>{0}</color>";  // what is still to come
  static constexpr const char* GREEN_LABEL = "<color=#0ba927>{0}</color>";       // effects reached, improvements
  static constexpr const char* SET_BONUS_MARGIN_LABEL = "<margin-left=45px>{0}";

  static constexpr const char *RARITY_COMMON_ID = "ad796b83-11a8-48c5-983a-ce357d0e2c9e",
                              *RARITY_RARE_ID = "513542b6-d9db-4465-b8dd-abcae6b0e161",
                              *RARITY_EPIC_ID = "dfd96c26-5739-4e50-b990-b2f7900ef86f";
  static constexpr size_t GADGETS_SLOTS_SIZE = 4;  // slots of a character

  // The keys of the stats' names, by EStatBoostType.
  static constexpr std::array StatsLocKeys{"sort_attack",       "sort_defense",           "sort_health",
                                           "sort_speed",        "sort_piercing",          "sort_crit_damage",
                                           "sort_crit_defense", "sort_debuff_resistance", "sort_tenacity"};
  // "": only a later version of the game knows the stat.
  static constexpr const char* StatLocKey(size_t stat) { return stat < StatsLocKeys.size() ? StatsLocKeys[stat] : ""; }
  // The keys of the orders' names, by EGadgetSortType.
  static constexpr std::array GadgetSortTypeLocKeys{"sort_level",
                                                    "sort_rarity",
                                                    "sort_new",
                                                    "sort_attack",
                                                    "sort_defense",
                                                    "sort_health",
                                                    "sort_piercing",
                                                    "sort_crit_damage",
                                                    "sort_crit_defense",
                                                    "sort_tenacity",
                                                    "sort_debuff_resistance",
                                                    "sort_limited_edition"};
};

}  // namespace Quib
