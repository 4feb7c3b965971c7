#pragma once

#include <memory>
#include <vector>

#include "source/Features/Arena/ArenaTournamentBattleInfo.h"

namespace Quib {

namespace Client {
enum class TEArenaEventState : int32_t;
struct ArenaEvaluateResult;
struct TArenaBattle;
struct TArenaEventStatus;
struct TArenaLeaderboard;
struct TArenaTournamentLiveOpsEvent;
}  // namespace Client
class ArenaTournamentInfo;
class ArenaTournamentLeaderboard;
struct ArenaTournamentProgress;

// Makes tournaments and their parts from the server's records.
struct ArenaTournamentThriftParser {
  // With its configuration.
  static std::shared_ptr<ArenaTournamentInfo> Parse(const Client::ArenaEvaluateResult& result);
  static void ReadDates(const Client::TArenaTournamentLiveOpsEvent& event, ArenaTournamentProgress& progress);
  // Null: the state is unknown.
  static std::shared_ptr<ArenaTournamentBattleInfo> Parse(const Client::TArenaEventStatus& status);
  static std::optional<EDuelState> Parse(Client::TEArenaEventState state);
  static ArenaTournamentBattleInfo::DetailsByAttacker Parse(const std::vector<Client::TArenaBattle>& battles);
  static std::shared_ptr<ArenaTournamentLeaderboard> Parse(const Client::TArenaLeaderboard& leaderboard);
};

}  // namespace Quib
