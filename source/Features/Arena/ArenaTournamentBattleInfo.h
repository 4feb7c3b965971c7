#pragma once

#include <unordered_map>

#include "engine/core/Any.h"

namespace Quib {

// How far the player's pool is.
ENUM(EDuelState, Waiting = 0, BattlesReady = 1, Claimable = 2);

struct ArenaTournamentBattleDetail {
  std::string AttackerId, DefenderId;
  bool HasValidScore = false;
  int32_t Score = 0;  // the attacker's
  int64_t Timestamp = 0;
  std::string BattleHistoryUrl;  // of its script
};

// The player's pool of a tournament, and who has fought whom in it. Times are milliseconds.
class ArenaTournamentBattleInfo : public Engine::Object {
 public:
  using Details = std::vector<ArenaTournamentBattleDetail>;
  using DetailsByAttacker = Engine::OrderedMap<std::string, Details>;

  std::string TournamentId, PoolId;
  EDuelState DuelState = EDuelState::Waiting;
  int32_t PlayersParticipating = 0;
  int64_t SprintStartTimestamp = 0;
  DetailsByAttacker DetailsDictionary;                            // as the server tells them
  DetailsByAttacker LocalStoredDetailsDictionary;                 // fought, but the server doesn't know it yet
  std::vector<std::string> UsedAttackers;                         // characters that may not attack again
  std::unordered_map<int32_t, int32_t> PossibleMaskScoresByRank;  // masks won or lost

  bool HasDetails() const { return !DetailsDictionary.empty(); }
  void Update(const ArenaTournamentBattleInfo& newer);  // all but the game's own details
  void UpdateDetails(const DetailsByAttacker& newer);
  Details GetBattlesOf(const std::string& attackerId) const;            // also battles that only the game knows of
  int64_t GetOnGoingTournamentDuration(int64_t sprintDuration) const {  // when the battles end
    return SprintStartTimestamp + sprintDuration;
  }
  int64_t GetClaimableTournamentDuration(int64_t sprintDuration, int64_t sprintClaimDuration) const {
    return SprintStartTimestamp + sprintDuration + sprintClaimDuration;  // until when rewards can be claimed
  }

  // Fill the list anew with the battles that count.
  void FindAttackedBattlesNonAlloc(const std::string& targetPlayerId, Details& attackedBattles) const;
  void FindDefendedBattlesNonAlloc(const std::string& targetPlayerId, Details& defendedBattles) const {
    FindDefendedBattlesNonAlloc(targetPlayerId, DetailsDictionary, defendedBattles);
  }
  static void FindDefendedBattlesNonAlloc(const std::string& targetPlayerId, const DetailsByAttacker& details,
                                          Details& defendedBattles);
};

}  // namespace Quib
