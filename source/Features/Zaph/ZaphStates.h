#pragma once

namespace Quib {

// The UI states of this feature that code names.
struct ZaphStates {
  static constexpr const char* ZAPH_EVENT_HUB = "ZAPH_EVENT_HUB";
  static constexpr const char* ZAPH_EVENT = "ZAPH_EVENT";
  static constexpr const char* ZAPH_EVENT_INFO_POPUP = "ZAPH_EVENT_INFO_POPUP";
  static constexpr const char* ZAPH_EVENT_BATTLE_INFO_POPUP = "ZAPH_EVENT_BATTLE_INFO_POPUP";
  static constexpr const char* ZAPH_ACHIEVEMENTS = "ZAPH_ACHIEVEMENTS";
  static constexpr const char* END_MATCH_ZAPH = "END_MATCH_ZAPH";
};

}  // namespace Quib
