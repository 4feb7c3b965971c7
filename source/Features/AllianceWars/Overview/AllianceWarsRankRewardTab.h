#pragma once

#include "source/Common/Util/LatestResponse.h"
#include "source/Features/AllianceWars/Overview/EAllianceOverviewTabs.h"
#include "source/Features/AllianceWars/WarRankingItems.h"
#include "source/Features/Rewards/RewardInfoList.h"
#include "source/Game/Screens/Tabs.h"

namespace Quib {

class WarOverallScoreStateInfo;

// The ranking of a war's alliances, the results of its invasions, and the rewards of each rank on each map.
class AllianceWarsRankRewardTab : public TabElementViewModel {
 public:
  using Flag = AllianceFlagSourceAndPaletteAssetIds;

  PropertyBinding<bool> IsElistment, IsLoadingScore, IsLoadingRewards;
  PropertyBinding<std::vector<std::shared_ptr<WarAllianceRankingItemInfo>>> RankingInfo;

  // ---- An invasion with its two pairings
  PropertyBinding<std::string> CurrentInvasionTitle;  // a key
  PropertyBinding<int32_t> InvasionNumber;
  PropertyBinding<bool> HasPairings;  // false: the invasion has not begun
  PropertyBinding<std::string> Alliance1Name, Alliance2Name, Alliance3Name, Alliance4Name;
  PropertyBinding<Flag> Alliance1Pallete, Alliance2Pallete, Alliance3Pallete, Alliance4Pallete;
  PropertyBinding<int32_t> Alliance1Wins, Alliance2Wins, Alliance3Wins, Alliance4Wins;
  PropertyBinding<bool> Alliance1WinningByTime, Alliance2WinningByTime, Alliance3WinningByTime, Alliance4WinningByTime;
  PropertyBinding<bool> ShowNextInvasionButton, ShowPreviousInvasionButton, ShowTimer;

  // ---- A map with its rewards
  PropertyBinding<bool> ShowNextWarMapRewardsButton, ShowPreviousWarMapRewardsButton;
  PropertyBinding<std::string> MapTitleKey, MapIcon;
  // In this order: the map is larger than the player's own, smaller, or the same.
  PropertyBinding<bool> LockIconVisible, IsGrayedOut, ShowMapIconGlow;
  PropertyBinding<RewardInfoList::Items> Rank1Rewards, Rank2Rewards, Rank3Rewards, Rank4Rewards;
  PropertyBinding<bool> Rank1IsCurrentRank, Rank2IsCurrentRank, Rank3IsCurrentRank, Rank4IsCurrentRank;

  int32_t GetTabId() const override { return int32_t(EAllianceOverviewTabs::Rewards); }
  void OnTabSelected(const Engine::Any&) override;
  void OnTabUnselected() override;
  void OnNextInvasionButtonClick() { ShowInvasion(InvasionNumber + 1); }
  void OnPreviousInvasionButtonClick() { ShowInvasion(InvasionNumber - 1); }
  void OnNextRewardsButtonClick() { ShowMap(_map + 1); }
  void OnPreviousRewardsButtonClick() { ShowMap(_map - 1); }

 private:
  void ApplyScore(const Engine::Any& score);
  void ShowInvasion(int32_t number);
  void ShowMap(int32_t index);
  void HandleRewards();

  LatestResponse _latestResponse;
  std::shared_ptr<WarOverallScoreStateInfo> _score;
  int32_t _map = 0;
  DESCRIBED(AllianceWarsRankRewardTab)
};

}  // namespace Quib
