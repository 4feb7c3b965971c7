#include "source/Features/Leaderboards/Events/EventLeaderboardViewModel.h"

#include "framework/Frames/EventProxy.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Downloads/DownloadableAssetHelper.h"
#include "source/Features/Leaderboards/EventLeaderboardFacade.h"
#include "source/Features/Leaderboards/LeaderboardFacade.h"
#include "source/Features/Leaderboards/LeaderboardsStates.h"
#include "source/Features/Leaderboards/Leagues/CompetitiveLeaderboardViewModel.h"
#include "source/Features/Leaderboards/Leagues/LeaderboardCompetitorsViewModel.h"
#include "source/Features/Rewards/RewardInfoList.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Screens/BackButtonFacade.h"
#include "source/Game/Screens/ScreenMessages.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(EventLeaderboardViewModel, ViewModel, ShowEventLeaderboard, ShowEventLeaderboardsBottomButtons,
         EventLeaderboardTitle, EventLeaderboardDescription, EventLeaderboardShortDescription,
         EventLeaderboardTitleRibbonColor, EventLeaderboardTimer, EnableEventLeaderboardTimer, ScoreRules, ScoreIcon,
         EventBackground, EventLeaderboardPalette, IsLoadingEventLeaderboardAssets, EventLeaderboardPlayerTier,
         EventLeaderboardRank, EventLeaderboardPlayerTierColor, TierRewardDrops, TierRewards, EnableRankUpButtonBinding,
         EnableTopRankButtonBinding, EnableRankDownButtonBinding, EnableMyRankButtonBinding, MyRankButtonInteractable,
         MyRankButtonLocKey, MoveEventCardUpTrigger, MoveEventCardDownTrigger, MilestoneProgressionText,
         MilestoneButtonText, MilestoneAchievedText, MilestoneProgression, IsEventLeaderboardClaimable,
         IsEventLeaderboardClaimed, EventLeaderboardClaimedText, FlagText, FlagColor, IsZaphRelated, AllianceName,
         AllianceScore, AlliancePosition, PlayerBattleScore, PlayerAchievementScore, FlagSourceAndPaletteIds,
         LayoutGroupPadding, OnEventClaimRewardsButtonClick, OnEventInfoButtonClick, OnEventMilestonesButtonClick,
         OnEventMyRankClick, OnEventTopRankClick, OnEventNextRankClick, OnEventPreviousRankClick, _leagues,
         _competitors, RewardCentralizer, _participatingColor, _notParticipatingColor);

using Self = EventLeaderboardViewModel;
using Morvent::UIManager;

// ---- The event

void EventLeaderboardViewModel::SetData(const Engine::Any& data) { SetUp(data.TryShare<EventLeaderboardInfo>()); }
void EventLeaderboardViewModel::ResetData(const Engine::Any& data) {
  SetData(data);
  HandleListChanged();  // going back may lead to an event that no longer exists
}

void EventLeaderboardViewModel::OnShow() {
  ViewModel::OnShow();
  const auto events = The<EventLeaderboardFacade>();
  events->OnCompetitorsUpdated.Add(Engine::Bind<&Self::HandleCompetitorsUpdated>(this));
  events->OnEventListHasChanged().Add(Engine::Bind<&Self::HandleListChanged>(this));
  events->OnAfterEventClaimed.Add(Engine::Bind<&Self::Refresh>(this));
  HandleListChanged();
}
void EventLeaderboardViewModel::OnHide() {
  const auto events = The<EventLeaderboardFacade>();
  events->OnCompetitorsUpdated.Remove(Engine::Bind<&Self::HandleCompetitorsUpdated>(this));
  events->OnEventListHasChanged().Remove(Engine::Bind<&Self::HandleListChanged>(this));
  events->OnAfterEventClaimed.Remove(Engine::Bind<&Self::Refresh>(this));
  SetUp(nullptr);
  ViewModel::OnHide();
}

void EventLeaderboardViewModel::SetUp(std::shared_ptr<EventLeaderboardInfo> event) {
  _event = event && !event->IsCompetitive() ? std::move(event) : nullptr;
  HidePage();
  _latestTier.Forget();
  _clock.Clear();
  DownloadableAssetHelper::DownloadAndFillRawImage(_event ? Config().ScoreIcon : "", this, ScoreIcon);
  if (!_event) {
    _look.Dispose();
    _lookPath.clear();
    return;
  }
  Morvent::MessageRouter::RaiseMessage(RegionSelectedMessage{.RegionId = "event",
                                                             .TopEventBgColor = Config().TopBgColorHex,
                                                             .CenterEventBgColor = Config().CenterBgColorHex,
                                                             .BottomEventBgColor = Config().BottomBgColorHex});
  if (_competitors) _competitors->ClearState();
  SelectTier(_event->Competitor.Tier - 1, true);
}
void EventLeaderboardViewModel::Refresh() {
  if (_event) SetUp(_event);
}

void EventLeaderboardViewModel::HidePage() {
  ShowEventLeaderboard = ShowEventLeaderboardsBottomButtons = EnableEventLeaderboardTimer = false;
}

// ---- The competitors

void EventLeaderboardViewModel::SelectTier(int32_t tierIndex, bool isGettingPlayerInfo) {
  HidePage();
  if (_leagues) _leagues->OnBeforeSelectLeague();
  if (!_competitors) return ShowTier(0);
  const auto show = [this](const std::string&, int32_t tier, const Competitors& competitors) {
    ShowTier(tier);
    _competitors->ShowEventLeaderboardCompetitors(competitors, _event->IsAllianceEvent, tier);
    if (_event->State <= EEventLeaderboardState::Started) return;
    // These texts invite the player to win points.
    _competitors->EmptyDescription = _competitors->LowPopulatedDescription = "";
  };
  The<EventLeaderboardFacade>()->GetLeaderboardTierCompetitors(_event->InstanceId, tierIndex, isGettingPlayerInfo,
                                                               _latestTier.MakeCallback(show));
}

void EventLeaderboardViewModel::HandleCompetitorsUpdated(const Competitors& competitors) {
  if (!_event) return;
  const EventLeaderboardCompetitor& player = _event->Competitor;
  const bool isThere =
      std::ranges::find(competitors, player.Position, &EventLeaderboardCompetitor::Position) != competitors.end();
  if (RewardCentralizer && std::pair(player.Score, player.Position) != _shownPlace) return ShowTier(_tierIndex);
  if (isThere) ShowMilestones();
}

// ---- The end

void EventLeaderboardViewModel::HandleTimeUp() {
  if (!_event) return;
  _clock.Clear();
  EventClock::EndOfState(*_event);
  _event->State == EEventLeaderboardState::Ended && !_event->IsZaphRelated() ? Leave() : Refresh();
}

void EventLeaderboardViewModel::HandleListChanged() {
  if (!_event) return;
  Engine::Callback<void()> follow;
  if (!The<EventLeaderboardFacade>()->GetEventLeaderboardInfo(_event->InstanceId)) {
    follow = Engine::Bind<&Self::Leave>(this);
  } else if (ShowEventLeaderboard) {  // its dates may have moved
    _clock.Show(*_event);
    if (std::pair(_event->StartDate, _event->State) != _shownRun) follow = Engine::Bind<&Self::HandleTimeUp>(this);
  }
  // In the next frame, so that the tabs receive the change before the screen moves on.
  if (follow) Morvent::EventProxy::InvokeNextFrame(follow, this);
}

// The popup may be open over any screen, so it only closes. The leaderboards' screen changes to the leagues.
void EventLeaderboardViewModel::Leave() {
  if (!_event) return;
  if (!_competitors) return UIManager::Instance().DisableLayer(1);
  The<BackButtonFacade>()->RemoveLastStateEntry();  // it would lead back here
  const std::string leagues = The<LeaderboardFacade>()->GetLeaderboardId(PlayerFeatureType::Leaderboards);
  UIManager::Instance().ForceState(LeaderboardsStates::LEADERBOARDS,
                                   The<EventLeaderboardFacade>()->GetCompetitiveLeaderboard(leagues));
}

// ---- Commands

void EventLeaderboardViewModel::OnEventClaimRewardsButtonClick() {
  if (_event) The<EventLeaderboardFacade>()->StartClaim(_event);
}
void EventLeaderboardViewModel::OnEventInfoButtonClick() {
  if (_event) UIManager::Instance().ChangeState(LeaderboardsStates::LEADERBOARDS_INFO_EVENTS, _event);
}
void EventLeaderboardViewModel::OnEventMilestonesButtonClick() {
  if (_event) UIManager::Instance().ChangeState(LeaderboardsStates::LEADERBOARDS_INFO_MILESTONES, _event);
}

void EventLeaderboardViewModel::SwitchToTier(const EventLeaderboardTier* tier, bool isUp, bool isPlayers) {
  if (!tier) return;
  auto& trigger = isUp ? MoveEventCardUpTrigger : MoveEventCardDownTrigger;
  trigger = false;  // otherwise it fires only once
  trigger = true;
  if (_competitors) _competitors->ClearState();
  SelectTier(tier->TierIndex, isPlayers);
}
void EventLeaderboardViewModel::OnEventMyRankClick() {
  if (!_event) return;
  if (RewardCentralizer) return RewardCentralizer->MoveToHighlightPosition();
  const EventLeaderboardTier* mine = PlayerTier();
  SwitchToTier(mine, mine && mine->TierIndex < _tierIndex, true);
}
void EventLeaderboardViewModel::OnEventTopRankClick() {
  if (!_event) return;
  if (RewardCentralizer) return RewardCentralizer->MoveToInitialPosition();
  SwitchToTier(Config().FindTier(0), true, false);
}
void EventLeaderboardViewModel::OnEventNextRankClick() {
  if (_event) SwitchToTier(Config().FindTier(_tierIndex - 1), true, false);
}
void EventLeaderboardViewModel::OnEventPreviousRankClick() {
  if (_event) SwitchToTier(Config().FindTier(_tierIndex + 1), false, false);
}

}  // namespace Quib
