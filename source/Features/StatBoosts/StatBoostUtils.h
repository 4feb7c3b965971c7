#pragma once

#include "source/Features/StatBoosts/StatBoostItem.h"

namespace Quib {

// Texts that several of the boosts' screens show.
struct StatBoostConstants {
  static constexpr const char *STAT_BOOST_RESET_SUMMARY_TITLE = "stat_boost_reset_summary_title",
                              *STAT_BOOST_V2_RESET_SUMMARY_TITLE = "stat_boost_v2_reset_summary_title",
                              *STAT_BOOST_RESET_POPUP_TITLE = "stat_boost_reset_popup_title",
                              *STAT_BOOST_RESET_POPUP_DESCRIPTION = "stat_boost_reset_popup_description",
                              *STAT_BOOST_RESET_BTN = "stat_boost_reset_btn", *BT_CANCEL = "bt_cancel",
                              *STAT_BOOST_ARENA_SLOT_LOCKED_TITLE = "stat_boost_slot_locked_loc_key",
                              *STAT_BOOST_ARENA_SLOT_LOCKED_MESSAGE = "stat_boost_slot_label_loc_key",
                              *STAT_BOOST_ALLIANCE_WARS_SLOT_LOCKED_TITLE = "stat_boost_v2_slot_locked_loc_key",
                              *STAT_BOOST_ALLIANCE_WARS_SLOT_LOCKED_MESSAGE = "stat_boost_v2_slot_label_loc_key";
  static constexpr const char* SUM_LABEL_FORMAT = "<color=#A80ADD>{0}%</color> + <color=#F38D00>{1}%</color> = {2}%";
  static constexpr const char* PERCENT_FORMAT_1 = "P1";
  // Shown in place of a locked group's icons.
  static constexpr const char* LOCKED_REGION_GROUP_TAG = "group_region_locked";
};

// The open item of the boosts' screens, and conversions of their data.
struct StatBoostUtils {
  // Returns the open tab, or the group or boost that is open in it.
  static StatBoostItem GetOpenItem();
  static bool IsPanel(std::string_view state);  // returns whether the state is a panel beside the tab's table
  // Opens the panel, or closes it if it already shows this item.
  static void Toggle(const char* panelState, const StatBoostItem& item);

  static const char* GetTabUIState(EStatBoostTabType tabType);  // "": no such tab
  static Battle::EStatBoostType GetStatBoostTypeByTab(int32_t index, EStatBoostTabType tabType);
  static Battle::CustomFloat GetFirstElementValue(const Battle::StatBoosts& boosts);  // 0: there are none
  static std::string ToPercent(Battle::CustomFloat share);                            // 0.05 -> "5"
};

}  // namespace Quib
