#pragma once

#include "app/samples/server/Endpoint.h"
#include "protocol/leagues.h"

namespace Quib::Samples {

struct EventPoints {  // per player
  std::map<std::string, int32_t> ByEvent;
  std::set<std::string> Claimed;
};

// Adds points of the player to all running events except those of Zaph, or only to the leaderboard of that Zaph event.
void AddEventPoints(ServerCall& call, int32_t points, const std::string& zaphEventId = "");
// Adds the points that some events give for a reward.
void AddPointsOfReward(ServerCall& call, const std::string& rewardId);
// Returns the id of the player's league.
std::string OwnLeague(ServerCall& call, const std::string& leaderboardId);
// For each leaderboard with a payout since the last call, sends the player by mail the reward for their current
// position.
void SendLeaguePayouts(ServerCall& call);
// Returns the reward for a position, counted from 1; null: nothing.
const Client::TReward* RewardAt(const std::vector<Client::TLeaderboardRewardsRange>& ranges, int32_t place);

}  // namespace Quib::Samples
