#pragma once

namespace Quib {

// The UI states of this feature that code names.
struct ProfileStates {
  static constexpr const char* MANUAL_CONNECT_ARE_YOU_SURE = "MANUAL_CONNECT_ARE_YOU_SURE";
  static constexpr const char* ACCOUNT_BIND_ERROR = "ACCOUNT_BIND_ERROR";
  static constexpr const char* CONNECT_GAMECENTER = "CONNECT_GAMECENTER";
  static constexpr const char* CONNECT_GOOGLEPLAY = "CONNECT_GOOGLEPLAY";
  static constexpr const char* CONFLICT_RESOLUTION_POPUP = "CONFLICT_RESOLUTION_POPUP";
  static constexpr const char* CONFLICT_DOUBLE_CHECK_POPUP = "CONFLICT_DOUBLE_CHECK_POPUP";
  static constexpr const char* REMOVE_SOCIAL_CONNECTION = "REMOVE_SOCIAL_CONNECTION";
  static constexpr const char* PLAYER_PROFILE = "PLAYER_PROFILE";
  static constexpr const char* EDIT_PLAYER_NAME = "EDIT_PLAYER_NAME";
  static constexpr const char* DELETE_ACCOUNT_POPUP = "DELETE_ACCOUNT_POPUP";
  static constexpr const char* CPRA_POPUP = "CPRA_POPUP";
};

}  // namespace Quib
