#pragma once

#include <algorithm>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "source/Features/Leaderboards/LeaderboardCompetitorInfo.h"
#include "source/Features/Leaderboards/LeaderboardLeagueInfo.h"

namespace Quib {

class GIReward;
enum class PlayerFeatureType : int32_t;

// When rewards are paid out: then, and whole intervals before and after it. Server time in milliseconds.
struct LeaderboardPayoutSchedule {
  int64_t PayoutTime = 0, PayoutInterval = 0;  // no interval: never
};

// A leaderboard through whose leagues players climb and fall.
struct LeaderboardConfig {
  using Leagues = std::vector<std::shared_ptr<LeaderboardLeagueInfo>>;
  std::string LeaderboardId;
  std::string CurrencyId;                                 // what counts there: trophies, masks
  std::string RelatedFeatureId;                           // the item that opens it to the player
  PlayerFeatureType FeatureType = PlayerFeatureType(-1);  // which that is; -1: he doesn't have it
  LeaderboardPayoutSchedule PayoutSchedule;
  Leagues LeaderboardLeagueInfos;                // the lowest first
  std::map<std::string, std::string> LocKeyMap;  // by role: "TITLE", "DESCRIPTION"

  std::string KeyOf(const std::string& role) const {  // "": it has none
    const auto key = LocKeyMap.find(role);
    return key == LocKeyMap.end() ? "" : key->second;
  }
};

// The leagues of a leaderboard, as the server tells them anew.
struct LeaderboardLeagues {
  int64_t LastLeagueInfoUpdate = 0;  // when the server has last brought them up to date
  LeaderboardConfig::Leagues LeaderboardLeaguesInfo;
};

// The players of a league, by their places.
struct LeaderboardRankingInfo {
  std::vector<LeaderboardCompetitorInfo> Players;
  int32_t CurrentPlayerIndex = -1;   // among them; -1: this isn't the player's league
  int32_t LeagueIndex = 0;           // from 0, the lowest league
  int64_t LastLeagueDataUpdate = 0;  // when the server has last brought its leagues up to date

  bool IsCurrentPlayerLeague() const { return CurrentPlayerIndex >= 0; }
  const LeaderboardCompetitorInfo* CurrentPlayer() const {  // none: not his league
    return size_t(CurrentPlayerIndex) < Players.size() ? &Players[size_t(CurrentPlayerIndex)] : nullptr;
  }
};

ENUM(ELeaderboardRewardType, Promotion = 0, EndOfSeason = 1, Range = 2);

struct LeaderboardReward {
  std::shared_ptr<GIReward> Reward;
  ELeaderboardRewardType LeaderboardRewardType = ELeaderboardRewardType::Range;
  std::string LeaderboardTypeLocKey;
  int32_t TopPosition = 0, BottomPosition = 0;  // of a range: who gets it at each payout; -1: all from the top one on
};

// What there is to win in a league.
struct LeaderboardRewardsInfo {
  std::vector<LeaderboardReward> Rewards;                             // promotion, end of season, then the ranges
  const LeaderboardReward* Find(ELeaderboardRewardType type) const {  // the first; none: there is none
    const auto reward = std::ranges::find(Rewards, type, &LeaderboardReward::LeaderboardRewardType);
    return reward == Rewards.end() ? nullptr : &*reward;
  }
};

// Where the player stands, and how high he has ever been: leagues from 0, the lowest.
struct PromotionLeagueInfo {
  int32_t MaxLeagueIndex = 0, CurrentLeagueIndex = 0;
  std::string ToString() const;  // for logs
};
struct CheckPromotionResponse {
  PromotionLeagueInfo Current, Previous;  // previous: as of the last check
  std::string ToString() const;           // for logs
};

}  // namespace Quib
