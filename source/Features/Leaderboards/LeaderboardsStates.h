#pragma once

namespace Quib {

// The UI states of this feature that code names.
struct LeaderboardsStates {
  static constexpr const char* LEADERBOARDS = "LEADERBOARDS";
  static constexpr const char* LEADERBOARDS_DEMOTION = "LEADERBOARDS_DEMOTION";
  static constexpr const char* LEADERBOARDS_INFO = "LEADERBOARDS_INFO";
  static constexpr const char* LEADERBOARDS_INDIVIDUAL_CONTRIBUTION = "LEADERBOARDS_INDIVIDUAL_CONTRIBUTION";
  static constexpr const char* LEADERBOARDS_INFO_EVENTS = "LEADERBOARDS_INFO_EVENTS";
  static constexpr const char* LEADERBOARDS_INFO_MILESTONES = "LEADERBOARDS_INFO_MILESTONES";
};

}  // namespace Quib
