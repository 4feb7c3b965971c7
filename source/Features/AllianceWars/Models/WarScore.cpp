#include "source/Features/AllianceWars/Models/WarScore.h"

#include "protocol/war_state.h"

namespace Quib {

WarScore::WarScore(const Client::TWarScore& record)
    : Wins(record.Wins), TotalAttempts(record.TotalAttempts), LastWinTimeStamp(record.LastWinTimestamp) {}

bool WarScore::IsAheadOf(const WarScore& other) const {
  return Wins != other.Wins ? Wins > other.Wins : LastWinTimeStamp < other.LastWinTimeStamp;
}

AllianceWarsInvasionResult::AllianceWarsInvasionResult(const Client::TWarCurrentInvasion& record,
                                                       const std::string& playerAllianceId)
    : InvasionNumber(record.Invasion),
      PlayerAllianceId(playerAllianceId),
      EnemyAllianceId(EnemyIn(record, playerAllianceId)),
      PlayerScore(record.ScoreA),
      EnemyScore(record.ScoreB) {
  if (record.AllianceA != playerAllianceId) std::swap(PlayerScore, EnemyScore);
}

}  // namespace Quib
