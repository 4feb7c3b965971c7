#pragma once

namespace Quib {

// The UI states of this feature that code names.
struct ArenaStates {
  static constexpr const char* ARENA_TOURNAMENT_HUB = "ARENA_TOURNAMENT_HUB";
  static constexpr const char* ARENA_TOURNAMENT_INFO_POPUP = "ARENA_TOURNAMENT_INFO_POPUP";
  static constexpr const char* ARENA_TOURNAMENT_LOG_INFO_POPUP = "ARENA_TOURNAMENT_LOG_INFO_POPUP";
  static constexpr const char* ARENA_TOURNAMENT_LOBBY = "ARENA_TOURNAMENT_LOBBY";
  static constexpr const char* ARENA_TOURNAMENT_GENERAL_INFO = "ARENA_TOURNAMENT_GENERAL_INFO";
  static constexpr const char* ARENA_TOURNAMENT_MATCHMAKING = "ARENA_TOURNAMENT_MATCHMAKING";
  static constexpr const char* ARENA_TOURNAMENT_LOG = "ARENA_TOURNAMENT_LOG";
  static constexpr const char* ARENA_TOURNAMENT_BATTLE_POPUP = "ARENA_TOURNAMENT_BATTLE_POPUP";
  static constexpr const char* END_MATCH_ARENA = "END_MATCH_ARENA";
};

}  // namespace Quib
