#pragma once

#include <unordered_map>

#include "engine/core/Any.h"

namespace Quib {

// The state of the player's pool.
ENUM(EDuelState, Waiting = 0, BattlesReady = 1, Claimable = 2);

struct ArenaTournamentBattleDetail {
  std::string AttackerId, DefenderId;
  bool HasValidScore = false;
  int32_t Score = 0;  // of the attacker
  int64_t Timestamp = 0;
  std::string BattleHistoryUrl;  // where the record of the battle is
};

// The player's pool of a tournament and the battles in it. Times are in milliseconds.
class ArenaTournamentBattleInfo : public Engine::Object {
 public:
  using Details = std::vector<ArenaTournamentBattleDetail>;
  using DetailsByAttacker = Engine::OrderedMap<std::string, Details>;

  std::string TournamentId, PoolId;
  EDuelState DuelState = EDuelState::Waiting;
  int32_t PlayersParticipating = 0;
  int64_t SprintStartTimestamp = 0;
  DetailsByAttacker DetailsDictionary;             // the server's battles
  DetailsByAttacker LocalStoredDetailsDictionary;  // finished battles that the server's responses still lack
  std::vector<std::string> UsedAttackers;          // characters that may not attack again
  std::unordered_map<int32_t, int32_t> PossibleMaskScoresByRank;  // masks won or lost, by rank

  bool HasDetails() const { return !DetailsDictionary.empty(); }
  void Update(const ArenaTournamentBattleInfo& newer);  // takes all but LocalStoredDetailsDictionary
  void UpdateDetails(const DetailsByAttacker& newer);
  Details GetBattlesOf(const std::string& attackerId) const;            // including those that only the client knows
  int64_t GetOnGoingTournamentDuration(int64_t sprintDuration) const {  // the end of the battles
    return SprintStartTimestamp + sprintDuration;
  }
  int64_t GetClaimableTournamentDuration(int64_t sprintDuration, int64_t sprintClaimDuration) const {
    return SprintStartTimestamp + sprintDuration + sprintClaimDuration;  // the end of the time to claim rewards
  }

  // Replace the list's content with the battles that count.
  void FindAttackedBattlesNonAlloc(const std::string& targetPlayerId, Details& attackedBattles) const;
  void FindDefendedBattlesNonAlloc(const std::string& targetPlayerId, Details& defendedBattles) const {
    FindDefendedBattlesNonAlloc(targetPlayerId, DetailsDictionary, defendedBattles);
  }
  static void FindDefendedBattlesNonAlloc(const std::string& targetPlayerId, const DetailsByAttacker& details,
                                          Details& defendedBattles);
};

}  // namespace Quib
