#pragma once

namespace Quib {

// The UI states of this feature that code names.
struct CampaignStates {
  static constexpr const char* GAME_MODES = "GAME_MODES";
  static constexpr const char* CHAPTERS = "CHAPTERS";
  static constexpr const char* DAILY_CHALLENGES = "DAILY_CHALLENGES";
  static constexpr const char* AUTO_WIN_MESSAGE_POPUP = "AUTO_WIN_MESSAGE_POPUP";
  static constexpr const char* MULTIPLE_AUTO_WIN_POPUP = "MULTIPLE_AUTO_WIN_POPUP";
  static constexpr const char* END_MATCH_DAILY_CHALLENGES = "END_MATCH_DAILY_CHALLENGES";
};

}  // namespace Quib
