#pragma once

#include "source/Common/Util/LatestResponse.h"
#include "source/Features/Arena/Info/ArenaInfoRewardItemViewModel.h"
#include "source/Features/Arena/Info/ArenaInfoTab.h"
#include "source/Features/Leaderboards/LeaderboardLeaguePalleteLoader.h"

namespace Quib {

class LeaderboardLeagueInfo;
struct LeaderboardRankingInfo;

// The rewards of each rank in a tournament, which may differ by league.
class ArenaInfoTabRewards : public ArenaInfoTab {
 public:
  PropertyBinding<std::vector<ArenaInfoRewardContext>> RewardItems;  // the first rank first
  PropertyBinding<bool> ShowRewardsLoadingWheel, UsesRewardsPerLeague;
  PropertyBinding<bool> EnablePreviousLeagueButton, EnableNextLeagueButton, EnableMyLeagueButton, EnableTopLeagueButton;
  PropertyBinding<bool> EnableLeaderboardPalette;
  PropertyBinding<Engine::Ref<UIPaletteAsset>> LeaderboardPalette;
  PropertyBinding<std::string> LeagueTitle, LeagueNumber;

  int32_t GetTabId() const override { return int32_t(EArenaInfoPopupTab::Rewards); }
  void OnTabUnselected() override;
  void OnDismiss() override;

  void LoadMyLeague();
  void LoadTopLeague();
  void LoadNextLeague();
  void LoadPreviousLeague();

 protected:
  void ShowTournament(const std::shared_ptr<ArenaTournamentInfo>& tournament) override;

 private:
  void LoadLeague(const std::string& leagueId);
  void ShowLeague(const LeaderboardRankingInfo& ranking);
  void LoadPalette();
  void LoadRewards(const std::vector<RankedReward>& rewards);
  void ShowRewards(const std::vector<RankedReward>& rewards);

  std::shared_ptr<ArenaTournamentInfo> _arenaTournamentInfo;
  int32_t _myRank = 0;  // 0: there is no ranking yet, or the player isn't in it
  std::string _leaderboardId;
  std::shared_ptr<LeaderboardLeagueInfo> _selectedLeague;  // null: the rewards are the same for all
  bool _isMyLeague = false;
  LatestResponse _ranking, _contents;
  LeaderboardLeaguePalleteLoader _leaderboardPalleteLoader;
  DESCRIBED(ArenaInfoTabRewards)
};

}  // namespace Quib
