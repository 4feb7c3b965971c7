#pragma once

namespace Quib {

// The UI states of this feature that code names.
struct RewardsStates {
  static constexpr const char* INFO_REWARDS_POPUP = "INFO_REWARDS_POPUP";
  static constexpr const char* INFO_REWARDS_SUMMARY = "INFO_REWARDS_SUMMARY";
  static constexpr const char* PROMOTION_REWARD_DUPLICATE_UPGRADE = "PROMOTION_REWARD_DUPLICATE_UPGRADE";
  static constexpr const char* REWARD_SYSTEM_POPUP = "REWARD_SYSTEM_POPUP";
  static constexpr const char* INFO_REWARD_SYSTEM_SUMMARY = "INFO_REWARD_SYSTEM_SUMMARY";
};

}  // namespace Quib
