#include "source/Features/Arena/Lobby/ArenaTournamentLobbyViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Common/Downloads/DownloadableAssetHelper.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Arena/ArenaInfoPopupContext.h"
#include "source/Features/Arena/ArenaStates.h"
#include "source/Features/Arena/ArenaTournamentFacade.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Leaderboards/LeaderboardFacade.h"
#include "source/Features/Rewards/RewardsStates.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Screens/BackButtonFacade.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(ArenaTournamentLobbyViewModel, BaseArenaTournamentViewModel, ViewState, TournamentState,
         IsLoadingDynamicContent, TitleLocKey, Description, IsSpecialEvent, ScoringRules, PointsImagePath, ShowTimer,
         BattleButtonInteractive, Timer, TimerLabel, BottomShortMessage, SegmentBarLabel,
         TotalAttackedAndDefendedBattles, ActivateBattleLogButton, ActivateBattleLogNotification, Competitors,
         DefensiveTeam, DefensiveTeamPower, RewardsTitle, EnableRewardElo, RewardEloItem, RewardEloAmount,
         RewardEloTextColor, HasMilestones, MilestonesTitle, MilestoneScore, MilestoneBarPercent, OnBattleButtonPressed,
         OnBattleLogButtonPressed, OnClaimButtonPressed, OnMasksClick, OnInfoButtonPressed, OnMilestoneButtonPressed,
         OnRewardButtonPressed, _eloRewardPositiveColor, _eloRewardNegativeColor);

using Self = ArenaTournamentLobbyViewModel;
using View = ETournamentLobbyViewState;
using Morvent::UIManager;

static View ViewStateOf(ETournamentState state) {
  switch (state) {
    case ETournamentState::BattlesReady:
      return View::ReadyToBattle;
    case ETournamentState::WaitingForBattleReady:
      return View::SearchingForOpponents;
    case ETournamentState::Claimable:
      return View::Claimable;
    case ETournamentState::Claimed:
      return View::Claimed;
    case ETournamentState::BattlesDone:
      return View::PlayerBattlesDone;
    default:
      return View::InvalidViewState;
  }
}

// ---- Showing and hiding

void ArenaTournamentLobbyViewModel::OnShow() {
  BaseArenaTournamentViewModel::OnShow();
  if (!_tournament) return The<BackButtonFacade>()->GoBack();  // a link opens the lobby without a tournament
  const auto arena = The<ArenaTournamentFacade>();
  arena->OnTournamentUpdated().Add(Engine::Bind<&Self::OnTournamentUpdated>(this));
  arena->OnTournamentListChanged().Add(Engine::Bind<&Self::HandleTournamentChanged>(this));
  arena->OnBattleDefended().Add(Engine::Bind<&Self::OnBattleDefended>(this));
  UIManager::Instance().OnAfterViewStateChange.Add(Engine::Bind<&Self::OnAfterViewStateChange>(this));

  UpdateTournamentState();
  UpdateFixedContent();
  const bool isPlaying = ViewStateOf(_tournamentState) != View::InvalidViewState;
  IsLoadingDynamicContent = isPlaying && !_tournament->HasLeaderboard();
  if (!IsLoadingDynamicContent) UpdateDynamicContent();
  const bool isDecided =
      _tournamentState == ETournamentState::Claimable || _tournamentState == ETournamentState::Claimed;
  if (IsLoadingDynamicContent || (isPlaying && !isDecided)) {
    arena->RequestLeaderboard(_tournament->Id);  // the response arrives in OnTournamentUpdated
  }
  arena->TryPopMilestoneRewards(_tournament);
}

void ArenaTournamentLobbyViewModel::OnHide() {
  BaseArenaTournamentViewModel::OnHide();
  if (!_tournament) return;
  const auto arena = The<ArenaTournamentFacade>();
  StopListening();
  arena->OnBattleDefended().Remove(Engine::Bind<&Self::OnBattleDefended>(this));
  UIManager::Instance().OnAfterViewStateChange.Remove(Engine::Bind<&Self::OnAfterViewStateChange>(this));
  arena->MarkThisEventAsSeen(*_tournament);

  _clock.Clear();
  _taggedCharacterIds.clear();
  The<CharacterHighlightedTagManager>()->ClearHighlightedTags(*this);
  ScoringRules.Clear();
  DefensiveTeam.Clear();
  Competitors.Clear();
  DownloadableAssetHelper::DownloadAndFillRawImage("", this, PointsImagePath);
}

// ---- Updates

void ArenaTournamentLobbyViewModel::OnTournamentUpdated(const Tournament& tournament, ETournamentUpdateType) {
  if (tournament->Id == _tournament->Id) HandleTournamentChanged();
}
void ArenaTournamentLobbyViewModel::HandleTournamentChanged() {
  if (!IsLoadingDynamicContent && ViewState == View::Claimed) return;  // later changes belong to the next run
  const ETournamentState state = The<ArenaTournamentFacade>()->GetState(*_tournament);
  // While a page loads, ViewState is still the last tournament's.
  const bool isAnnouncedByClock = !IsLoadingDynamicContent && ViewState == View::Claimable;
  const bool isOver = ViewStateOf(state) == View::InvalidViewState && !isAnnouncedByClock;
  if (_tournament->HasLeaderboard() || isOver) UpdateDynamicContent();
}
void ArenaTournamentLobbyViewModel::StopListening() {
  const auto arena = The<ArenaTournamentFacade>();
  arena->OnTournamentUpdated().Remove(Engine::Bind<&Self::OnTournamentUpdated>(this));
  arena->OnTournamentListChanged().Remove(Engine::Bind<&Self::HandleTournamentChanged>(this));
}
void ArenaTournamentLobbyViewModel::OnBattleDefended(const Tournament& tournament) {
  if (tournament->Id == _tournament->Id) ActivateBattleLogNotification = tournament->HasBattleLogChanged;
}

// Handles only the closing of a popup over the lobby.
void ArenaTournamentLobbyViewModel::OnAfterViewStateChange(const std::string& previous, const std::string&,
                                                           int32_t layer, const Engine::Any&) {
  if (layer == 0 || !UIManagerUtils::IsAtStateOnly(ArenaStates::ARENA_TOURNAMENT_LOBBY)) return;
  const auto arena = The<ArenaTournamentFacade>();
  if (arena->TryPopMilestoneRewards(_tournament)) return;
  const bool hasSeenRewards = previous == RewardsStates::REWARD_SYSTEM_POPUP;
  if (hasSeenRewards && arena->GetState(*_tournament) == ETournamentState::Claimed) RefreshTournaments();
}

void ArenaTournamentLobbyViewModel::RefreshTournaments() { The<ArenaTournamentFacade>()->LeaveToHub(_tournament); }

// ---- The tournament

void ArenaTournamentLobbyViewModel::UpdateFixedContent() {
  TournamentState = _tournamentState;
  TitleLocKey = _tournament->TitleLocKey();
  Description = _tournament->DescriptionLocKey();
  IsSpecialEvent = _tournament->IsSpecial;
  auto rules = _tournament->ScoringRules;
  std::erase(rules, nullptr);
  ScoringRules = std::move(rules);
  DownloadableAssetHelper::DownloadAndFillRawImage(_tournament->ScorePointsIconUrl, this, PointsImagePath);
  LoadArt();
}

void ArenaTournamentLobbyViewModel::UpdateDynamicContent() {
  UpdateTournamentState();
  IsLoadingDynamicContent = false;
  ViewState = ViewStateOf(_tournamentState);
  if (ViewState == View::InvalidViewState)
    return ShowTournamentOver("arena_lobby_invalid_view_state_popup_title",
                              "arena_lobby_invalid_view_state_popup_desc");
  CountBattles();
  SegmentBarLabel = Localized("arena_lobby_segment_bar_title", BattlesDone.Value(), BattlesCount.Value());
  TotalAttackedAndDefendedBattles = _tournament->GetNumberOfAttackedAndDefendedBattles();
  ActivateBattleLogButton = _tournament->HasAnyLogAvailable();
  ActivateBattleLogNotification = _tournament->HasBattleLogChanged;
  UpdateCompetitors();
  UpdateDefenders();
  SetupMilestones(_tournament->PlayerScore());
  LoadLeague(Engine::Bind(this, [this] {
    SetupPlayerRankRewards();
    UpdateMasksOnCurrentRank();
  }));
  SetupEnd();
}

// ---- The players of the pool, and the player's defenders

void ArenaTournamentLobbyViewModel::UpdateCompetitors() {
  std::vector<TournamentLobbyCompetitorContext> rows;
  for (const auto& competitor : _tournament->Leaderboard->Competitors()) {
    rows.push_back({competitor, int32_t(rows.size()) + 1, competitor->TotalBattlesDone,
                    _tournament->MaxBattlesPerPlayer(), competitor->IsCurrentPlayer(), _tournament->Id});
  }
  Competitors = std::move(rows);
}

void ArenaTournamentLobbyViewModel::UpdateDefenders() {
  const auto own = _tournament->Leaderboard->GetCompetitorById(AccountSystem::Instance().Owner());
  if (!own) return;
  std::vector<std::shared_ptr<CharacterDataInfo>> team;
  int32_t power = 0;
  _taggedCharacterIds.clear();
  for (const Arena::Character& defender : own->Defenders) {
    const auto character = The<CharacterFacade>()->GetCharacterByGameItemId(defender.Id);
    if (!character) continue;  // a newer catalogue has this character
    team.push_back(character);
    _taggedCharacterIds.push_back(defender.Id);
    power += character->GetAttributes()->Power();
  }
  DefensiveTeamPower = power;
  DefensiveTeam = std::move(team);
  The<CharacterHighlightedTagManager>()->SetHighlightedTags(*this, _tournament->HighlightedTags);
}

// ---- The rewards

void ArenaTournamentLobbyViewModel::SetupPlayerRankRewards() {
  const int32_t rank = _tournament->GetPlayerRankNumber();
  RewardsTitle = Localized("arena_lobby_rank_title", rank);
  _tournamentState == ETournamentState::Claimed ? ClearRewards() : LoadRewards(rank, /*enableSpecial=*/true);
}

void ArenaTournamentLobbyViewModel::UpdateMasksOnCurrentRank() {
  const ArenaMasksCountInfo masks = _tournament->GetArenaMaskCountInfoByRank(_tournament->GetPlayerRankNumber());
  EnableRewardElo = masks.ShowMasks;
  if (!masks.ShowMasks) return;
  RewardEloAmount = masks.GetMaskCountText();
  RewardEloItem = The<LeaderboardFacade>()->GetRewardEloItemByFeature(PlayerFeatureType::ArenaTournaments);
  RewardEloTextColor = masks.MaskCount < 0 ? _eloRewardNegativeColor : _eloRewardPositiveColor;
}

// The next milestone that the player hasn't reached, or the last one.
void ArenaTournamentLobbyViewModel::SetupMilestones(int64_t playerScore) {
  const auto& milestones = _tournament->Milestones;  // sorted by score
  HasMilestones = !milestones.empty();
  if (milestones.empty()) return;
  const auto next = std::ranges::find_if_not(
      milestones, [&](const auto& milestone) { return _tournament->HasAchievedMilestone(milestone); });
  const bool hasAll = next == milestones.end();
  const size_t index = hasAll ? milestones.size() - 1 : size_t(next - milestones.begin());
  const int64_t from = hasAll || index == 0 ? 0 : milestones[index - 1].MinScore, to = milestones[index].MinScore;
  const int64_t shown = std::min(playerScore, to);
  MilestonesTitle = Localized("arena_lobby_milestone_title", int32_t(index) + 1);
  MilestoneScore = StringUtils::ToUnitPresentationCommaOnly(shown) + "/" + StringUtils::ToUnitPresentationCommaOnly(to);
  MilestoneBarPercent = to > from ? float(shown - from) / float(to - from) : 1;
}

// ---- The time that is left

void ArenaTournamentLobbyViewModel::SetupEnd() {
  ShowTimer = ViewState != View::SearchingForOpponents && ViewState != View::Claimed;
  if (ShowTimer) {
    TimerLabel = Localized("arena_info_timer_ends_in");
    return SetupTimer();
  }
  _clock.Clear();
  BottomShortMessage = ViewState == View::Claimed
                           ? Localized("arena_lobby_claimed_description")
                           : Localized("arena_lobby_searching_for_opponents",
                                       _tournament->BattleInfo->PlayersParticipating, _tournament->PoolSize);
}

// When the time to claim is over, the countdown isn't cleared: an update may arrive just before the countdown ends, and
// only its end notifies the player.
void ArenaTournamentLobbyViewModel::SetupTimer() {
  const int64_t end = _tournament->GetNextStateTime();
  BattleButtonInteractive = end > The<GlobalTimeFacade>()->ServerTime();
  if (BattleButtonInteractive) {
    _clock.Set(end);
  } else if (ViewState != View::Claimable) {
    _clock.Clear();
  }
}

// The facade requests the next state by itself. Only the end of the time to claim is announced to the player.
void ArenaTournamentLobbyViewModel::HandleTimeOver() {
  ViewState == View::Claimable ? ShowTournamentOver("arena_timeout_popup_title", "arena_timeout_popup_desc")
                               : SetupTimer();
}

void ArenaTournamentLobbyViewModel::ShowTournamentOver(const std::string& title, const std::string& text) {
  StopListening();  // otherwise a later update would show the message again
  The<ArenaTournamentFacade>()->ShowTournamentOver(_tournament, title, text);
}

// ---- Commands

void ArenaTournamentLobbyViewModel::OnBattleButtonPressed() {
  UIManager::Instance().ChangeState(ArenaStates::ARENA_TOURNAMENT_MATCHMAKING, _tournament);
}
void ArenaTournamentLobbyViewModel::OnBattleLogButtonPressed() {
  UIManager::Instance().ChangeState(ArenaStates::ARENA_TOURNAMENT_LOG, _tournament);
}
void ArenaTournamentLobbyViewModel::OnClaimButtonPressed() {
  The<ArenaTournamentFacade>()->RequestClaimTournamentRewards(_tournament);
}
void ArenaTournamentLobbyViewModel::OnMasksClick() { The<ArenaTournamentFacade>()->OpenMaskInfoPopup(); }

void ArenaTournamentLobbyViewModel::OnInfoButtonPressed() {
  OpenArenaInfoPopup(The<ArenaTournamentFacade>()->GetTotemTargetTabForTournament(*_tournament));
}
void ArenaTournamentLobbyViewModel::OnMilestoneButtonPressed() { OpenArenaInfoPopup(EArenaInfoPopupTab::Milestones); }
void ArenaTournamentLobbyViewModel::OnRewardButtonPressed() { OpenArenaInfoPopup(EArenaInfoPopupTab::Rewards); }

}  // namespace Quib
