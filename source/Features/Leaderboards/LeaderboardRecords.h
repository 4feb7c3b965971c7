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

// When rewards are paid out: at PayoutTime, and any number of intervals before and after it. Server time in
// milliseconds.
struct LeaderboardPayoutSchedule {
  int64_t PayoutTime = 0, PayoutInterval = 0;  // interval 0: nothing is ever paid out
};

// A leaderboard through whose leagues players climb and fall.
struct LeaderboardConfig {
  using Leagues = std::vector<std::shared_ptr<LeaderboardLeagueInfo>>;
  std::string LeaderboardId;
  std::string CurrencyId;        // the item that counts there: trophies, masks
  std::string RelatedFeatureId;  // the item that opens it to the player
  // The feature that this item opens; -1: unknown, also as long as the player lacks the item.
  PlayerFeatureType FeatureType = PlayerFeatureType(-1);
  LeaderboardPayoutSchedule PayoutSchedule;
  Leagues LeaderboardLeagueInfos;                // the lowest first
  std::map<std::string, std::string> LocKeyMap;  // by role: "TITLE", "DESCRIPTION"

  std::string KeyOf(const std::string& role) const {  // "": the leaderboard has no text for that role
    const auto key = LocKeyMap.find(role);
    return key == LocKeyMap.end() ? "" : key->second;
  }
};

// The leagues of a leaderboard, as the server has sent them last.
struct LeaderboardLeagues {
  int64_t LastLeagueInfoUpdate = 0;  // when the server has last updated them
  LeaderboardConfig::Leagues LeaderboardLeaguesInfo;
};

// The players of a league, by their places.
struct LeaderboardRankingInfo {
  std::vector<LeaderboardCompetitorInfo> Players;
  int32_t CurrentPlayerIndex = -1;   // the player's index in Players; -1: this isn't the player's league
  int32_t LeagueIndex = 0;           // from 0, the lowest league
  int64_t LastLeagueDataUpdate = 0;  // when the server has last updated its leagues

  bool IsCurrentPlayerLeague() const { return CurrentPlayerIndex >= 0; }
  const LeaderboardCompetitorInfo* CurrentPlayer() const {  // none: this isn't the player's league
    return size_t(CurrentPlayerIndex) < Players.size() ? &Players[size_t(CurrentPlayerIndex)] : nullptr;
  }
};

ENUM(ELeaderboardRewardType, Promotion = 0, EndOfSeason = 1, Range = 2);

struct LeaderboardReward {
  std::shared_ptr<GIReward> Reward;
  ELeaderboardRewardType LeaderboardRewardType = ELeaderboardRewardType::Range;
  std::string LeaderboardTypeLocKey;
  // The places that get it at each payout, for a reward of type Range; -1: all from TopPosition on.
  int32_t TopPosition = 0, BottomPosition = 0;
};

// The rewards of a league.
struct LeaderboardRewardsInfo {
  std::vector<LeaderboardReward> Rewards;                             // promotion, end of season, then the ranges
  const LeaderboardReward* Find(ELeaderboardRewardType type) const {  // the first of that type; none: there is none
    const auto reward = std::ranges::find(Rewards, type, &LeaderboardReward::LeaderboardRewardType);
    return reward == Rewards.end() ? nullptr : &*reward;
  }
};

// The player's current league, and the highest that the player has ever reached. Leagues count from 0, the lowest.
struct PromotionLeagueInfo {
  int32_t MaxLeagueIndex = 0, CurrentLeagueIndex = 0;
  std::string ToString() const;  // for logs
};
struct CheckPromotionResponse {
  PromotionLeagueInfo Current, Previous;  // Previous: as of the last check
  std::string ToString() const;           // for logs
};

}  // namespace Quib
