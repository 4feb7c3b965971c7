#pragma once

#include "app/samples/server/Answer.h"
#include "protocol/leagues.h"

namespace Quib::Samples {

struct EventPoints {  // per player
  std::map<std::string, int32_t> ByEvent;
  std::set<std::string> Claimed;
};

// Adds points of the player to all running events, or only to the leaderboard of that Zaph event.
void AddEventPoints(Visit& visit, int32_t points, const std::string& zaphEventId = "");
// Adds the points that some events give for a reward.
void AddPointsOfReward(Visit& visit, const std::string& rewardId);
// Returns the id of the player's league.
std::string OwnLeague(Visit& visit, const std::string& leaderboardId);
// Sends the player by mail the rewards for his league positions since the last call.
void SendLeaguePayouts(Visit& visit);
// Returns the reward for a position, counted from 1; null: nothing.
const Client::TReward* RewardAt(const std::vector<Client::TLeaderboardRewardsRange>& ranges, int32_t place);

}  // namespace Quib::Samples
