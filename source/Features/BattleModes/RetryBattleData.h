#pragma once

#include <map>
#include <optional>
#include <string>

#include "engine/core/Type.h"
#include "protocol/battle_retry.h"

namespace Quib {

ENUM(ERetryBattleState, NoBattleAvailable = 0, BattleAvailableNoRetries = 1, BattleAvailable = 2);

// A battle that was interrupted, and whether the player may resume it.
struct RetryBattleData {
  ERetryBattleState BattleState = ERetryBattleState::NoBattleAvailable;
  Client::TEBattleType BattleType = {};
  std::map<std::string, std::string> BattleData;  // identifies the battle

  std::optional<std::string> BattleId() const { return TryGetBattleData("battleId"); }
  std::optional<std::string> EventId() const { return TryGetBattleData("eventId"); }
  std::optional<std::string> TournamentId() const { return TryGetBattleData("tournamentId"); }
  std::optional<std::string> EnemyAllianceId() const { return TryGetBattleData("enemyAlliance"); }
  std::optional<std::string> NodeId() const { return TryGetBattleData("nodeId"); }

 private:
  std::optional<std::string> TryGetBattleData(const std::string& key) const {
    auto found = BattleData.find(key);
    return found == BattleData.end() ? std::nullopt : std::optional(found->second);
  }
};

}  // namespace Quib
