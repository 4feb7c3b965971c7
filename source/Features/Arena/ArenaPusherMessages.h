#pragma once

#include "source/Features/Arena/ArenaTournamentBattleInfo.h"
#include "source/Features/Arena/ArenaTournamentLeaderboard.h"
#include "source/Game/Realtime/AbstractPusherService.h"

namespace Quib {

// The messages of the arena's channels. Those of a pool don't name the tournament, which is known from the channel.
struct ArenaBattleDefendedData {  // an opponent has attacked the player's team
  std::string BattleId, TournamentId;
};
struct ArenaBattleStateData {
  std::string TournamentId;
  EDuelState DuelState = EDuelState::Waiting;
  int32_t CompetitorsCount = 0;
};
struct ArenaLeaderboardPusherData {
  int32_t Version = 0;
  ArenaTournamentLeaderboard::CompetitorList Competitors;
  std::string TournamentId;
};

struct ArenaPusherBattleDefendedParser : PusherMessageParser<ArenaBattleDefendedData> {
  ArenaBattleDefendedData ParseMessage(const std::string& data) const override;
};
struct ArenaPusherBattleStateParser : PusherMessageParser<ArenaBattleStateData> {
  ArenaBattleStateData ParseMessage(const std::string& data) const override;
};
struct ArenaPusherLeaderboardParser : PusherMessageParser<ArenaLeaderboardPusherData> {
  ArenaLeaderboardPusherData ParseMessage(const std::string& data) const override;
};

}  // namespace Quib
