#include "source/Features/Leaderboards/Leagues/CompetitiveLeaderboardViewModel.h"

#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Arena/ArenaStates.h"
#include "source/Features/Home/UIStateResolver.h"
#include "source/Features/Leaderboards/EventLeaderboardFacade.h"
#include "source/Features/Leaderboards/EventLeaderboardInfo.h"
#include "source/Features/Leaderboards/LeaderboardFacade.h"
#include "source/Features/Leaderboards/LeaderboardMessages.h"
#include "source/Features/Leaderboards/LeaderboardsStates.h"
#include "source/Features/Leaderboards/Leagues/LeaderboardCompetitorsViewModel.h"
#include "source/Features/Store/PlayerItemStore.h"
#include "source/Features/Store/StoreBadges.h"
#include "source/Features/Store/StoreFacade.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Catalogue/Models/GIModel.h"
#include "source/Game/Catalogue/Models/GIReward.h"
#include "source/Game/Catalogue/Models/RewardDrop.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Inventory/EStoreElement.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/TopBar/TopBarPreviewFacade.h"

namespace Quib {

DESCRIBE(CompetitiveLeaderboardViewModel, ViewModel, ShowCompetitiveLeaderboard, IsArenaLeaderboard, LeaderboardPallete,
         Background, LeagueBannerName, LeagueNumber, LeagueName, NextLeagueName, DescriptionText, InfoHeaderText,
         IsSuperiorOrMyLeague, IsMaxLeague, ShowRankRangeLabel, ShowPromotionLabel, IsLoadingBadgeData,
         IsLoadingRewards, IsLoadingLeagueAsset, RewardEloItem, TrophyProgressionText, TrophyProgression,
         IsProgressBarFillVisible, LeagueMinTrophies, ShowRewardsBinding, ShowEndOfSeasonRewards, ShowRewardTimer,
         ShowRewardIsComming, RewardsLabelText, NextPayoutTime, NextEndOfSeasonPayoutTime, RewardGroupsListBinding,
         ShowButtonsBinding, EnableUpButtonBinding, EnableDownButtonBinding, EnableTopLeagueButtonBinding,
         EnableMyLeagueButtonBinding, StoreButtonText, LeagueStoreBadgeValue, MoveCardUpTrigger, MoveCardDownTrigger,
         LeaguesListChangeTrigger, LoadNextLeague, LoadPreviousLeague, LoadTopLeague, LoadMyLeague, OnInfoButtonClick,
         GoToBattle, GoToLeagueStore, CloseInfoPopup, _viewModelType, _competitors, _rewards, _topRewards);

using Self = CompetitiveLeaderboardViewModel;
using State = UIStateConstants;
using Morvent::UIManager;

// A text whose key ends in the league's name.
static std::string TextOf(const std::string& pattern, const LeaderboardLeagueInfo& league) {
  return Localized(StringUtils::TryFormat(pattern, league.LeagueNameLocalizationKey));
}

// ---- What is shown

void CompetitiveLeaderboardViewModel::SetData(const Engine::Any& data) {
  if (const auto* popup = data.As<CompetitiveLeaderboardInfoContext>()) return OpenPopup(*popup);
  Open(data.As<EventLeaderboardInfo>());
}
void CompetitiveLeaderboardViewModel::ResetData(const Engine::Any& data) {
  const auto* info = data.As<EventLeaderboardInfo>();
  if (!info) return;
  Open(info);
  HoldBar();
}

void CompetitiveLeaderboardViewModel::Open(const EventLeaderboardInfo* info) {
  _hasData = info != nullptr;
  _isCompetitive = info && info->IsCompetitive();
  Forget();
  ShowCompetitiveLeaderboard = _isCompetitive;
  if (!_isCompetitive) return;
  SetLeaderboardId(info->CompetitiveLeaderboardId);
  HandleOpened();
  LoadLeague("");
}

void CompetitiveLeaderboardViewModel::Forget() {  // also ignores responses that are on their way
  _latestRanking.Forget();
  _latestRewards.Forget();
  Engine::Routines::Stop(_retryRoutine);
  _secondsToNextTry.Reset();
  _payout.Clear();
  _season.Clear();
  _lastRanking = nullptr;
  _league = nullptr;
}

void CompetitiveLeaderboardViewModel::OpenPopup(const CompetitiveLeaderboardInfoContext& context) {
  _hasData = _isCompetitive = true;
  SetLeaderboardId(context.LeaderboardId);
  HandleOpened();
  Select(context.SelectedLeaderboardInfo, context.IsPlayerLeagueSelected);
}

void CompetitiveLeaderboardViewModel::HandleOpened() {
  const auto leagues = The<LeaderboardFacade>();
  Morvent::MessageRouter::RaiseMessage(LeaderboardSelectedMessage{leagues->GetLeaderboardFeature(_leaderboardId)});
  if (_competitors) _competitors->ClearState();
  RewardEloItem = leagues->GetRewardEloItemByLeaderboardId(_leaderboardId);
  const auto store = The<StoreFacade>()->GetStoreByIdentifier(IsArenaLeaderboard ? EStoreIdentifier::GenericStore4
                                                                                 : EStoreIdentifier::GenericStore5);
  LeagueStoreBadgeValue =
      store ? InGameNotificationUtils::Format(
                  NotificationBadgeManager::Instance().GetNotificationValue<StoreNotificationBadgeNode>(
                      store->PlayerItemId))
            : InGameNotificationUtils::Badge();
}

void CompetitiveLeaderboardViewModel::SetLeaderboardId(const std::string& leaderboardId) {
  _leaderboardId = leaderboardId;
  IsArenaLeaderboard = IsOf(PlayerFeatureType::ArenaTournaments);
  StoreButtonText = IsArenaLeaderboard ? "leaderboard_arena_store_button" : "leaderboard_league_button";
}
bool CompetitiveLeaderboardViewModel::IsOf(PlayerFeatureType feature) const {
  return !_leaderboardId.empty() && _leaderboardId == The<LeaderboardFacade>()->GetLeaderboardId(feature);
}

void CompetitiveLeaderboardViewModel::OnShow() {
  ViewModel::OnShow();
  The<LeaderboardFacade>()->LeaderboardReadyCallback.Add(Engine::Bind<&Self::HandleLeaderboards>(this));
  _hasData ? HoldBar() : HandleLeaderboards();
}
// A link that opens the screen names no leaderboard, and perhaps none is known yet.
void CompetitiveLeaderboardViewModel::HandleLeaderboards() {
  if (_hasData) return;
  const std::string leaderboard = _leaderboardId.empty()
                                      ? The<LeaderboardFacade>()->GetLeaderboardId(PlayerFeatureType::Leaderboards)
                                      : _leaderboardId;
  Open(The<EventLeaderboardFacade>()->GetCompetitiveLeaderboard(leaderboard).get());
  HoldBar();
}
void CompetitiveLeaderboardViewModel::OnHide() {
  The<LeaderboardFacade>()->LeaderboardReadyCallback.Remove(Engine::Bind<&Self::HandleLeaderboards>(this));
  _hasData = false;
  Forget();
  _look.Dispose();
  _bar = nullptr;
  InfoHeaderText = "";
  ViewModel::OnHide();
}

void CompetitiveLeaderboardViewModel::HoldBar() {
  TopBarPreviewFacade::Currencies places;
  if (_isCompetitive && IsOf(PlayerFeatureType::Leaderboards)) places = {ECurrencyType::Trophy};
  if (_isCompetitive && IsArenaLeaderboard) places = {ECurrencyType::Mask};
  _bar = The<TopBarPreviewFacade>()->Hold(places);
}

void CompetitiveLeaderboardViewModel::HideCompetitiveLeaderboard() {
  _isCompetitive = false;
  Forget();
  ShowCompetitiveLeaderboard = IsLoadingBadgeData = IsLoadingRewards = ShowRewardIsComming = false;
  ShowRewardsBinding = true;
  RewardEloItem = nullptr;  // otherwise the rows would show it beside an event's points
}

// ---- Changing the league

void CompetitiveLeaderboardViewModel::OnBeforeSelectLeague() {
  if (_competitors) _competitors->OnBeforeSelectLeague();
  for (const auto& card : {_rewards, _topRewards}) {
    if (card) card->OnBeforeSelectLeague();
  }
  _look.Dispose();
  _latestRewards.Forget();
  Engine::Routines::Stop(_retryRoutine);
  ShowRewardsBinding = ShowButtonsBinding = ShowRewardTimer = ShowEndOfSeasonRewards = false;
  IsLoadingBadgeData = IsLoadingRewards = true;
  TrophyProgressionText = LeagueName = NextLeagueName = InfoHeaderText = "";
  TrophyProgression = 0;
}

void CompetitiveLeaderboardViewModel::LoadLeague(const std::string& leagueId) {
  OnBeforeSelectLeague();
  const auto callback = _latestRanking.MakeCallback([this](const Ranking& ranking) { ApplyRanking(ranking); },
                                                    [this] { HandleRefused(); });
  The<LeaderboardFacade>()->GetLeagueRankInfo(_leaderboardId, leagueId, callback, callback);
}

void CompetitiveLeaderboardViewModel::ApplyRanking(const Ranking& ranking) {
  const auto leagues = The<LeaderboardFacade>();
  const auto league = leagues->GetLeagueByIndex(_leaderboardId, ranking->LeagueIndex);
  if (!league) {
    leagues->GetAllLeagues(_leaderboardId, [](const auto&) {});  // so that the leagues are known at the next attempt
    return HandleRefused();
  }
  _lastRanking = ranking;
  if (_competitors) _competitors->ShowCompetitiveCompetitors(ranking->Players);
  Select(league, ranking->IsCurrentPlayerLeague());
}

// Goes back to the league that was shown before.
void CompetitiveLeaderboardViewModel::HandleRefused() {
  const Ranking last = std::exchange(_lastRanking, nullptr);
  last ? ApplyRanking(last) : RetryLater();
}

// The player sees a message for each refusal, so the pauses grow.
void CompetitiveLeaderboardViewModel::RetryLater() {
  Engine::Routines::Stop(_retryRoutine);
  _retryRoutine = StartRoutine(Retry());
}
Engine::Routine CompetitiveLeaderboardViewModel::Retry() {
  co_await Engine::RealSeconds(float(_secondsToNextTry.CurrentWaitingTime()));
  _secondsToNextTry.IncrementWaitingTime();
  const bool lacksRanking = !_lastRanking && _viewModelType == ELeaderboardViewModelType::Base;
  !_league || lacksRanking ? LoadLeague("") : RequestRewards();
}

void CompetitiveLeaderboardViewModel::Select(std::shared_ptr<LeaderboardLeagueInfo> league, bool isPlayers) {
  _league = std::move(league);
  _isPlayerLeague = isPlayers;
  if (!_league) return;
  ShowLeague();
  ShowSeason();
  LoadLook();
  RequestRewards();
}

void CompetitiveLeaderboardViewModel::SwitchToLeague(const std::string& leagueId, bool isUp) {
  if (leagueId.empty()) return;
  for (auto* trigger : {&LeaguesListChangeTrigger, isUp ? &MoveCardUpTrigger : &MoveCardDownTrigger}) {
    *trigger = false;  // otherwise it fires only once
    *trigger = true;
  }
  LoadLeague(leagueId);
}
void CompetitiveLeaderboardViewModel::LoadNextLeague() {
  if (_league) SwitchToLeague(_league->NextLeagueId, true);
}
void CompetitiveLeaderboardViewModel::LoadPreviousLeague() {
  if (_league) SwitchToLeague(_league->PreviousLeagueId, false);
}
void CompetitiveLeaderboardViewModel::LoadTopLeague() {
  SwitchToLeague(The<LeaderboardFacade>()->GetTopLeague(_leaderboardId), true);
}
void CompetitiveLeaderboardViewModel::LoadMyLeague() {
  SwitchToLeague(The<LeaderboardFacade>()->GetPlayerLeagueId(_leaderboardId),
                 _place == ELeaderboardsUIState::InferiorLeague);
}

// ---- The league

void CompetitiveLeaderboardViewModel::ShowLeague() {
  const auto leagues = The<LeaderboardFacade>();
  ShowButtonsBinding = ShowCompetitiveLeaderboard = true;
  IsMaxLeague = _league->NextLeagueId.empty();
  EnableUpButtonBinding = !IsMaxLeague;
  EnableDownButtonBinding = !_league->PreviousLeagueId.empty();
  EnableMyLeagueButtonBinding = !_isPlayerLeague;
  EnableTopLeagueButtonBinding = _league->LeagueId != leagues->GetTopLeague(_leaderboardId);

  LeagueName = _league->LeagueNameLocalizationKey;
  LeagueBannerName = TextOf("leaderboard_banner_{0}", *_league);
  LeagueNumber = TextOf("leaderboard_banner_number_{0}", *_league);
  if (_viewModelType == ELeaderboardViewModelType::InfoPopup) {
    InfoHeaderText = Localized("leaderboard_panel_payout", TextOf("leaderboard_panel_top_bar_{0}", *_league));
    DescriptionText = Localized(leagues->GetLeaderboardDescriptionKey(_leaderboardId));
  }
  ShowPointsToLeague();
  ShowPayout();
}

// Shows how many points are missing to this league, or from the player's league to the next one.
void CompetitiveLeaderboardViewModel::ShowPointsToLeague() {
  const auto leagues = The<LeaderboardFacade>();
  const auto* player = leagues->GetCompetitorInfo(_leaderboardId);
  const int32_t trophies = player ? player->Score : 0;
  const auto next = leagues->GetNextLeague(_leaderboardId, _league->LeagueId);
  const auto& aim = _isPlayerLeague && next ? *next : *_league;
  using enum ELeaderboardsUIState;
  _place = _isPlayerLeague ? MyLeague : _league->MinRankTrophies < trophies ? InferiorLeague : SuperiorLeague;

  IsSuperiorOrMyLeague = _place != InferiorLeague;
  ShowPromotionLabel = _place == SuperiorLeague && !leagues->HasPlayerBeenPromotedTo(_leaderboardId, _league->LeagueId);
  ShowRankRangeLabel = !ShowPromotionLabel;
  LeagueMinTrophies = aim.MinRankTrophies;
  if (_place == MyLeague) RewardsLabelText = "leaderboard_panel_main_ribbon_end_of_season";
  if (_place == SuperiorLeague) RewardsLabelText = "league_info_promotion_preview";
  if (_place == SuperiorLeague || (_isPlayerLeague && next)) {
    NextLeagueName = TextOf("leaderboard_panel_{0}", aim);
    ShowProgress(trophies, aim.MinRankTrophies);
  }
  if (_isPlayerLeague) leagues->CheckUpdateEloCurrency(_leaderboardId);
}

void CompetitiveLeaderboardViewModel::ShowProgress(int32_t trophies, int32_t threshold) {
  static constexpr float minimum = 0.05f;  // a shorter bar would lose its round ends
  const float progress = std::clamp(float(trophies) / std::max(float(threshold), 0.00001f), 0.0f, 1.0f);
  TrophyProgressionText =
      StringUtils::ToUnitPresentationCommaOnly(trophies) + "/" + StringUtils::ToUnitPresentationCommaOnly(threshold);
  IsProgressBarFillVisible = progress > minimum;
  TrophyProgression = std::max(progress, minimum);
}

void CompetitiveLeaderboardViewModel::LoadLook() {
  IsLoadingLeagueAsset = true;
  const auto show = [this](const LeaderboardLeagueAssets& assets, const std::string&) {
    IsLoadingLeagueAsset = IsLoadingBadgeData = false;
    Background = assets.Pallete ? assets.Pallete->BGTexture : nullptr;
    LeaderboardPallete = assets.Pallete;
  };
  LeaderboardFacade::LoadLeaderboardLeagueAssets(_look, _league, Engine::Bind(this, show));
}

// ---- The next payout

void CompetitiveLeaderboardViewModel::HandleFrame() {
  if (!_league || !_isCompetitive) return;
  const auto payout = The<LeaderboardFacade>()->GetPayoutTime(_leaderboardId);
  if (payout && payout->IsClaimPeriod != _isClaimPeriod) ShowPayout();
}

// For a while after each payout the rewards may not have arrived yet.
void CompetitiveLeaderboardViewModel::ShowPayout() {
  const auto payout = The<LeaderboardFacade>()->GetPayoutTime(_leaderboardId);
  _isClaimPeriod = payout && payout->IsClaimPeriod;
  if (payout) _payout.Set(The<GlobalTimeFacade>()->ServerTime() + payout->MillisecondsLeft);
  ShowRewardTimer = payout && !_isClaimPeriod;
  ShowRewardIsComming = _isPlayerLeague && _isClaimPeriod;
  if (_isPlayerLeague) IsSuperiorOrMyLeague = !_isClaimPeriod && !IsMaxLeague;
}

void CompetitiveLeaderboardViewModel::ShowSeason() {
  const int64_t end = The<LeaderboardFacade>()->GetSeasonEnd(_leaderboardId);
  end > 0 ? _season.Set(end) : _season.Clear();
}
// The server may need a while until it knows of the next season.
void CompetitiveLeaderboardViewModel::HandleSeasonEnd() {
  const auto leagues = The<LeaderboardFacade>();
  leagues->CheckEndOfSeason(_leaderboardId);
  const bool isNextKnown =
      The<LeaderboardFacade>()->GetSeasonEnd(_leaderboardId) > The<GlobalTimeFacade>()->ServerTime();
  if (isNextKnown && _viewModelType == ELeaderboardViewModelType::Base) return LoadLeague("");
  ShowSeason();
}

// ---- The league's rewards

void CompetitiveLeaderboardViewModel::RequestRewards() {
  IsLoadingRewards = true;
  const auto show = [this](const LeaderboardFacade::Rewards& rewards) {
    IsLoadingRewards = false;
    _viewModelType == ELeaderboardViewModelType::Base ? ShowRewards(*rewards) : ShowGroups(*rewards);
    ShowRewardsBinding = true;
  };
  const auto handleFailure = [this] {
    IsLoadingRewards = false;
    RetryLater();
  };
  const auto callback = _latestRewards.MakeCallback(show, handleFailure);
  The<LeaderboardFacade>()->GetRewards(_leaderboardId, _league->LeagueId, callback, callback);
}

void CompetitiveLeaderboardViewModel::ShowRewards(const LeaderboardRewardsInfo& rewards) {
  const auto leagues = The<LeaderboardFacade>();
  const auto* atSeasonEnd = _isPlayerLeague && The<LeaderboardFacade>()->GetSeasonEnd(_leaderboardId) > 0
                                ? rewards.Find(ELeaderboardRewardType::EndOfSeason)
                                : nullptr;
  const bool isReached = _isPlayerLeague || leagues->HasPlayerBeenPromotedTo(_leaderboardId, _league->LeagueId);
  const auto* reward = isReached ? FindRange(rewards) : rewards.Find(ELeaderboardRewardType::Promotion);
  ShowEndOfSeasonRewards = atSeasonEnd != nullptr;
  const auto& card = atSeasonEnd ? _topRewards : _rewards;
  if (card && reward) card->SetData(CardOf(*reward));
  if (_rewards && atSeasonEnd) _rewards->SetData(CardOf(*atSeasonEnd));
}

// Returns the range with the player's place; in a league that the player has been in before, the highest range.
const LeaderboardReward* CompetitiveLeaderboardViewModel::FindRange(const LeaderboardRewardsInfo& rewards) const {
  const auto leagues = The<LeaderboardFacade>();
  const LeaderboardReward* highest = nullptr;
  for (const LeaderboardReward& range : rewards.Rewards) {
    if (range.LeaderboardRewardType != ELeaderboardRewardType::Range) continue;
    if (leagues->IsPlayerInsideRange(_leaderboardId, range, _isPlayerLeague)) return &range;
    if (!highest || range.TopPosition < highest->TopPosition) highest = &range;
  }
  return _isPlayerLeague ? nullptr : highest;
}

LeaderboardRewardItemContext CompetitiveLeaderboardViewModel::CardOf(const LeaderboardReward& reward) const {
  return {reward, _isPlayerLeague, _league->LeagueId, _leaderboardId};
}

void CompetitiveLeaderboardViewModel::ShowGroups(const LeaderboardRewardsInfo& rewards) {
  std::vector<LeaderboardRewardItemContext> groups;
  for (const LeaderboardReward& reward : rewards.Rewards) groups.push_back(CardOf(reward));
  RewardGroupsListBinding = groups;
}

// ---- Buttons

void CompetitiveLeaderboardViewModel::OnInfoButtonClick() {
  if (!_league) return;
  UIManager::Instance().ChangeState(
      LeaderboardsStates::LEADERBOARDS_INFO,
      CompetitiveLeaderboardInfoContext{_leaderboardId, _league->LeagueId, _league, _isPlayerLeague,
                                        !EnableTopLeagueButtonBinding, _place});
}
void CompetitiveLeaderboardViewModel::CloseInfoPopup() { ClosePopup(*this); }

void CompetitiveLeaderboardViewModel::GoToBattle() {
  if (IsOf(PlayerFeatureType::Leaderboards)) UIManager::Instance().ChangeState(State::PRIZE_BATTLE);
  if (IsArenaLeaderboard) UIManager::Instance().ChangeState(ArenaStates::ARENA_TOURNAMENT_HUB);
}
void CompetitiveLeaderboardViewModel::GoToLeagueStore() {
  if (IsOf(PlayerFeatureType::Leaderboards)) UIStateResolver::GoToStore(EStoreIdentifier::GenericStore5);
  if (IsArenaLeaderboard) UIStateResolver::GoToStore(EStoreIdentifier::GenericStore4);
}

}  // namespace Quib
