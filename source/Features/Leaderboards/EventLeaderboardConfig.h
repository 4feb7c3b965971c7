#pragma once

#include <algorithm>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "source/Features/Leaderboards/LeaderboardCompetitorInfo.h"

namespace Quib {

namespace Client {
struct TLeaderboardEventCompetitorInformation;
struct TLeaderboardEventConfig;
}  // namespace Client
class GIReward;

// A row of an event's standing: a player, or an alliance.
struct EventLeaderboardCompetitor : LeaderboardCompetitorInfo {
  bool IsAlliance = false, Claimed = false;  // the competitor has claimed the reward
  int32_t League = 0, Tier = 1;              // the tier by its number, from 1

  EventLeaderboardCompetitor() { Position = NoPosition; }
  explicit EventLeaderboardCompetitor(const Client::TLeaderboardEventCompetitorInformation& record);
  static constexpr int32_t NoPosition = -1;  // the position of a competitor without points
};

// The reward for some of a tier's places. Places count from 1 and run on through all tiers of the league.
struct EventLeaderboardRewardRange {
  int32_t InitialBound = 0, FinalBound = 0;  // FinalBound -1: all places from the first one on
  std::shared_ptr<GIReward> Rewards;

  bool Contains(int32_t position) const {
    return InitialBound <= position && (FinalBound < 0 || position <= FinalBound);
  }
};
struct EventLeaderboardTier {
  std::string TierLocKey, BackgroundColor;
  int32_t TierPriority = 1, TierIndex = 0;  // its number, from 1, and its place in the league, from 0
  int32_t LowerBound = 0, UpperBound = 0;   // its first and its last position, from 0
  std::vector<EventLeaderboardRewardRange> RewardInfoMap;

  const EventLeaderboardRewardRange* FindRange(int32_t position) const {  // none: that position gets no reward
    const auto range =
        std::ranges::find_if(RewardInfoMap, [position](const auto& range) { return range.Contains(position); });
    return range == RewardInfoMap.end() ? nullptr : &*range;
  }
};
struct EventLeaderboardLeague {
  int32_t Size = 0;
  std::string AssetObjectId, NameLocKey, RibbonColor;
  std::vector<EventLeaderboardTier> Tiers;  // from the top
};

// The reward of every competitor who reaches a score.
struct EventLeaderboardMilestone {
  int32_t MilestoneScore = 0;
  std::string TitleLocKey, RewardBanner;  // RewardBanner: the path of a picture; "": there is none
  std::shared_ptr<GIReward> Rewards;
};

// A line of the list that explains what brings points.
struct EventLeaderboardScore {
  std::string LocalizationKey, ScoreText;
};

// What all runs of an event have in common.
struct EventLeaderboardConfig {
  std::string Id, Name;
  std::string NameLocKey, DescriptionLocKey, ShortDescriptionLocKey;
  std::string TopBgColorHex, CenterBgColorHex, BottomBgColorHex;
  std::string ScoreIcon;  // the path of the picture for its points
  int32_t ViewSize = 0;   // the most rows to request at once
  bool IsAllianceBased = false;
  std::vector<EventLeaderboardMilestone> Milestones;  // the lowest comes first
  std::vector<EventLeaderboardLeague> Leagues;
  std::vector<EventLeaderboardScore> ScoringRules;
  std::map<std::string, int32_t> RewardScoreMap;  // the points that a reward brings, by its id

  EventLeaderboardConfig() = default;
  explicit EventLeaderboardConfig(const Client::TLeaderboardEventConfig& record);
  const EventLeaderboardLeague* DefaultLeague() const { return Leagues.empty() ? nullptr : &Leagues[0]; }
  Engine::Color RibbonColorOf(int32_t league) const;              // magenta: it has none
  const EventLeaderboardTier* FindTier(int32_t tierIndex) const;  // in the default league; none: it has no such tier
  // Returns the next milestone to reach; null if all are reached.
  const EventLeaderboardMilestone* GetCurrentMilestone(int32_t score) const;
};

}  // namespace Quib
