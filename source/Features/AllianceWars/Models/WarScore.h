#pragma once

#include <cstdint>
#include <string>

namespace Quib {

namespace Client {
struct TWarCurrentInvasion;
struct TWarScore;
}  // namespace Client

struct WarScore {
  int32_t Wins = 0, TotalAttempts = 0;
  int64_t LastWinTimeStamp = 0;  // server time in milliseconds

  WarScore() = default;
  explicit WarScore(const Client::TWarScore& record);
  bool IsAheadOf(const WarScore& other) const;  // with as many wins the earlier last win decides
};

// The invasion's side that isn't the player's alliance.
template <class Invasion>
const std::string& EnemyIn(const Invasion& record, const std::string& playerAllianceId) {
  return record.AllianceA == playerAllianceId ? record.AllianceB : record.AllianceA;
}

// The current or final score of an invasion.
struct AllianceWarsInvasionResult {
  int32_t InvasionNumber = 0;  // from 1
  std::string PlayerAllianceId, EnemyAllianceId;
  WarScore PlayerScore, EnemyScore;

  AllianceWarsInvasionResult(const Client::TWarCurrentInvasion& record, const std::string& playerAllianceId);
};

}  // namespace Quib
