#pragma once

namespace Quib {

// The UI states of this feature that code names.
struct GiftGrabStates {
  static constexpr const char* GIFT_GRAB = "GIFT_GRAB";
  static constexpr const char* GIFT_GRAB_INTRO_POPUP = "GIFT_GRAB_INTRO_POPUP";
  static constexpr const char* GIFT_GRAB_PRIZE = "GIFT_GRAB_PRIZE";
  static constexpr const char* GIFT_GRAB_SUMMARY = "GIFT_GRAB_SUMMARY";
  static constexpr const char* GIFT_GRAB_BUST = "GIFT_GRAB_BUST";
  static constexpr const char* GIFT_GRAB_FIRST_LOGIN_POPUP = "GIFT_GRAB_LOGIN_POPUP";
  static constexpr const char* GIFT_GRAB_INFO_POPUP = "GIFT_GRAB_INFO_POPUP";
};

}  // namespace Quib
