#pragma once

namespace Quib {

// The UI states of this feature that code names.
struct InfoPopupsStates {
  static constexpr const char* GENERIC_INFO_POPUP_STORE = "GENERIC_INFO_POPUP_STORE";
  static constexpr const char* GENERIC_INFO_POPUP_CRATE = "GENERIC_INFO_POPUP_CRATE";
  static constexpr const char* GENERIC_INFO_POPUP_BANK_CRATE = "GENERIC_INFO_POPUP_BANK_CRATE";
  static constexpr const char* GENERIC_INFO_POPUP_MATCHMAKING_CRATE = "GENERIC_INFO_POPUP_MATCHMAKING_CRATE";
  static constexpr const char* GENERIC_INFO_POPUP_GACHA_WHEEL = "GENERIC_INFO_POPUP_GACHA_WHEEL";
  static constexpr const char* GENERIC_INFO_POPUP_ALLIANCE_CRATE = "GENERIC_INFO_POPUP_ALLIANCE_CRATE";
  static constexpr const char* GENERIC_INFO_POPUP_SOLO_STAR_CRATE = "GENERIC_INFO_POPUP_SOLO_STAR_CRATE";
  static constexpr const char* BRAWL_RESTRICTIONS_INFO_POPUP = "BRAWL_RESTRICTIONS_INFO_POPUP";
};

}  // namespace Quib
