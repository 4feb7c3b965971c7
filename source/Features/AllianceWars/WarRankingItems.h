#pragma once

#include "source/Features/Alliance/AllianceRecords.h"
#include "source/Features/Leaderboards/LeaderboardCompetitorInfo.h"

namespace Quib {

// The rows of a war's rankings.
class WarAllianceRankingItemInfo : public BaseAllianceLeaderboardItemInfo {
 public:
  int32_t InvasionsWon = 0, BattlesWon = 0;
};
class WarPlayerRankingItemInfo : public LeaderboardCompetitorInfo {  // ranked by war coins
 public:
  int32_t BattlesWon = 0, WarCoins = 0, SuccessfulDefenses = 0, TotalAttempts = 0;
};

}  // namespace Quib
