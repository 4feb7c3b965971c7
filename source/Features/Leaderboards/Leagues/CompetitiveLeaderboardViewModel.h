#pragma once

#include "source/Common/Assets/FibonacciBackoff.h"
#include "source/Common/Util/LatestResponse.h"
#include "source/Common/Util/SharedGuard.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Leaderboards/LeaderboardLeaguePalleteLoader.h"
#include "source/Features/Leaderboards/Leagues/LeaderboardRewardsItemViewModel.h"
#include "source/Game/Badges/InGameNotificationUtils.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

class EventLeaderboardInfo;
class GIModel;
class LeaderboardCompetitorsViewModel;

ENUM(ELeaderboardViewModelType, Base = 0, InfoPopup = 1);
// The shown league, compared with the player's.
ENUM(ELeaderboardsUIState, SuperiorLeague = 0, MyLeague = 1, InferiorLeague = 2);

// The league that the popup explains.
struct CompetitiveLeaderboardInfoContext {
  std::string LeaderboardId, SelectedLeagueId;
  std::shared_ptr<LeaderboardLeagueInfo> SelectedLeaderboardInfo;
  bool IsPlayerLeagueSelected = false, IsTopLeagueSelected = false;
  ELeaderboardsUIState CurrentLeaderboardsUIState = ELeaderboardsUIState::MyLeague;
};

// A leaderboard with leagues, one league at a time: its players, its rewards and the next payout, and the player's
// distance to the next league. It is part of the leaderboards' screen, and of the popup that lists all rewards of a
// league.
class CompetitiveLeaderboardViewModel : public ViewModel {
 public:
  PropertyBinding<bool> ShowCompetitiveLeaderboard, IsArenaLeaderboard;

  // ---- The league
  PropertyBinding<Engine::Ref<UIPaletteAsset>> LeaderboardPallete;
  PropertyBinding<Engine::Ref<Engine::Texture>> Background;
  PropertyBinding<std::string> LeagueBannerName, LeagueNumber, LeagueName, NextLeagueName;
  PropertyBinding<std::string> DescriptionText, InfoHeaderText;  // of the popup
  PropertyBinding<bool> IsSuperiorOrMyLeague, IsMaxLeague, ShowRankRangeLabel, ShowPromotionLabel;
  PropertyBinding<bool> IsLoadingBadgeData, IsLoadingRewards, IsLoadingLeagueAsset;

  // ---- The player's distance to the league
  PropertyBinding<std::shared_ptr<GIModel>> RewardEloItem;  // the points that count there: trophies or masks
  PropertyBinding<std::string> TrophyProgressionText;
  PropertyBinding<float> TrophyProgression;
  PropertyBinding<bool> IsProgressBarFillVisible;
  PropertyBinding<int32_t> LeagueMinTrophies;

  // ---- The league's rewards
  PropertyBinding<bool> ShowRewardsBinding, ShowEndOfSeasonRewards, ShowRewardTimer, ShowRewardIsComming;
  PropertyBinding<std::string> RewardsLabelText, NextPayoutTime, NextEndOfSeasonPayoutTime;
  PropertyBinding<std::vector<LeaderboardRewardItemContext>> RewardGroupsListBinding;  // of the popup

  // ---- Buttons
  PropertyBinding<bool> ShowButtonsBinding, EnableUpButtonBinding, EnableDownButtonBinding,
      EnableTopLeagueButtonBinding, EnableMyLeagueButtonBinding;
  PropertyBinding<std::string> StoreButtonText;
  PropertyBinding<InGameNotificationUtils::Badge> LeagueStoreBadgeValue;
  PropertyBinding<bool> MoveCardUpTrigger, MoveCardDownTrigger, LeaguesListChangeTrigger;

  void SetData(const Engine::Any& data) override;  // an EventLeaderboardInfo, or the popup's context
  void ResetData(const Engine::Any& data) override;
  void OnShow() override;
  void OnHide() override;
  void HandleFrame() override;

  // ---- Called by the leaderboards' screen
  void SetLeaderboardId(const std::string& leaderboardId);
  void OnBeforeSelectLeague();        // clears what belongs to the previous league
  void HideCompetitiveLeaderboard();  // an event is shown instead

  // ---- Commands
  void LoadNextLeague();
  void LoadPreviousLeague();
  void LoadTopLeague();
  void LoadMyLeague();
  void OnInfoButtonClick();
  void GoToBattle();
  void GoToLeagueStore();
  void CloseInfoPopup();

 private:
  using Ranking = std::shared_ptr<const LeaderboardRankingInfo>;

  void Open(const EventLeaderboardInfo* info);  // null: nothing is shown
  void OpenPopup(const CompetitiveLeaderboardInfoContext& context);
  void HandleOpened();
  void HandleLeaderboards();
  void Forget();
  void HoldBar();
  bool IsOf(PlayerFeatureType feature) const;

  void LoadLeague(const std::string& leagueId);  // "": the player's league
  void SwitchToLeague(const std::string& leagueId, bool isUp);
  void ApplyRanking(const Ranking& ranking);
  void HandleRefused();
  void RetryLater();
  Engine::Routine Retry();
  void Select(std::shared_ptr<LeaderboardLeagueInfo> league, bool isPlayers);

  void ShowLeague();
  void ShowPointsToLeague();
  void ShowProgress(int32_t trophies, int32_t threshold);
  void LoadLook();
  void ShowPayout();
  void ShowSeason();
  void HandleSeasonEnd();

  void RequestRewards();
  void ShowRewards(const LeaderboardRewardsInfo& rewards);
  void ShowGroups(const LeaderboardRewardsInfo& rewards);
  const LeaderboardReward* FindRange(const LeaderboardRewardsInfo& rewards) const;
  LeaderboardRewardItemContext CardOf(const LeaderboardReward& reward) const;

  ELeaderboardViewModelType _viewModelType = ELeaderboardViewModelType::Base;
  Engine::Ref<LeaderboardCompetitorsViewModel> _competitors;  // null in the popup
  Engine::Ref<LeaderboardRewardsItemViewModel> _rewards;
  Engine::Ref<LeaderboardRewardsItemViewModel> _topRewards;  // shows a card only if the season's end pays, too

  std::string _leaderboardId;
  std::shared_ptr<LeaderboardLeagueInfo> _league;  // null: none yet
  bool _isPlayerLeague = false;                    // the shown league is the player's
  bool _isCompetitive = false;                     // false: an event is shown in place of leagues
  bool _hasData = false;                           // a leaderboard has been chosen
  bool _isClaimPeriod = false;                     // the last payout may not have arrived yet
  ELeaderboardsUIState _place = ELeaderboardsUIState::MyLeague;
  Ranking _lastRanking;  // shown again if the next ranking is refused
  LatestResponse _latestRanking, _latestRewards;
  FibonacciBackoff _secondsToNextTry;
  Engine::RoutineHandle _retryRoutine;
  LeaderboardLeaguePalleteLoader _look;
  ServerCountdown _payout{NextPayoutTime, Engine::Bind<&CompetitiveLeaderboardViewModel::ShowPayout>(this)};
  ServerCountdown _season{NextEndOfSeasonPayoutTime,
                          Engine::Bind<&CompetitiveLeaderboardViewModel::HandleSeasonEnd>(this)};
  SharedGuard _bar;
  DESCRIBED(CompetitiveLeaderboardViewModel)
};

}  // namespace Quib
