#pragma once

#include "app/samples/server/Answer.h"
#include "protocol/leagues.h"

namespace Quib::Samples {

struct EventPoints {  // of a player
  std::map<std::string, int32_t> ByEvent;
  std::set<std::string> Claimed;
};

// Adds points of the player to all running events, or only to the leaderboard of that Zaph event.
void AddEventPoints(Visit& visit, int32_t points, const std::string& zaphEventId = "");
// Some events count a reward, too.
void AddPointsOfReward(Visit& visit, const std::string& rewardId);
// The id of the league in which the player is.
std::string OwnLeague(Visit& visit, const std::string& leaderboardId);
// Sends the player by mail what his places in the leagues have won since the last call.
void SendLeaguePayouts(Visit& visit);
// What a place, counted from 1, wins; null: nothing.
const Client::TReward* RewardAt(const std::vector<Client::TLeaderboardRewardsRange>& ranges, int32_t place);

}  // namespace Quib::Samples
