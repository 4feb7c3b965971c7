#pragma once

namespace Quib {

// The UI states of this feature that code names.
struct AllianceStates {
  static constexpr const char* ALLIANCE_EDIT_POPUP = "ALLIANCE_EDIT_POPUP";
  static constexpr const char* ALLIANCES_CONTENT = "ALLIANCES_CONTENT";
  static constexpr const char* ALLIANCE_REQUEST_TO_JOIN = "ALLIANCE_REQUEST_TO_JOIN";
  static constexpr const char* TOP_ALLIANCES_POPUP = "TOP_ALLIANCES_POPUP";
  static constexpr const char* ALLIANCE_POPUP_REQUEST_LIST = "ALLIANCE_POPUP_REQUEST_LIST";
  static constexpr const char* ALLIANCE_POPUP_REQUEST_CONFIRMATION = "ALLIANCE_POPUP_REQUEST_CONFIRMATION";
  static constexpr const char* ALLIANCE_CHECK_IN_POPUP = "ALLIANCE_CHECK_IN_POPUP";
  static constexpr const char* ALLIANCE_WARS_CHAT_POPUP = "ALLIANCE_WARS_CHAT_POPUP";  // the alliance's chat, at war
};

}  // namespace Quib
