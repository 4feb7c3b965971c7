#include "source/Features/Home/TopBar/TopLeaderboardEventsViewModel.h"

#include <algorithm>

#include "framework/UI/UIManager.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Leaderboards/EventLeaderboardFacade.h"
#include "source/Features/Leaderboards/LeaderboardFacade.h"
#include "source/Features/Leaderboards/LeaderboardMessages.h"
#include "source/Features/Leaderboards/LeaderboardsStates.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Screens/TutorialStatus.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(TopLeaderboardEventsViewModel, InitializableViewModel, EventTimer, PlayerLeague, Enabled, NewEventGlow,
         GotLeagueInfo, ButtonState, Notification, SetupButton, OnClick);

using Self = TopLeaderboardEventsViewModel;
using State = EEventLeaderboardState;
using Texts = InGameNotificationUtils;

void TopLeaderboardEventsViewModel::Initialize() {
  const Engine::Callback<void()> setUp = Engine::Bind<&Self::SetupButton>(this);
  const auto events = The<EventLeaderboardFacade>();
  events->OnEventListHasChanged().Add(setUp);
  events->OnAfterEventClaimed.Add(setUp);
  const auto leaderboards = The<LeaderboardFacade>();
  leaderboards->LeaderboardReadyCallback.Add(setUp);
  leaderboards->OnPlayerLeaderboardGet.Add(setUp);
  Morvent::UIManager::Instance().OnAfterViewStateChange.Add(Engine::Bind<&Self::HandleState>(this));
  ListenWhileShown<&Self::HandleTab, &Self::HandleUnlocked>(this);
}

void TopLeaderboardEventsViewModel::OnShow() {
  InitializableViewModel::OnShow();
  SetupButton();
}

void TopLeaderboardEventsViewModel::OnHide() {
  _countdown.Clear();
  _claimEnd.Clear();
  InitializableViewModel::OnHide();
}

// The tutorial hides the button until it is over, or waits for the player on another screen.
Engine::Routine TopLeaderboardEventsViewModel::SetupAfterLesson() {
  co_await Engine::Until(&TutorialStatus::IsCompleted);
  SetupButton();
}

// Unclaimed rewards come first, then events that the player hasn't seen yet.
TopLeaderboardEventsViewModel::Info TopLeaderboardEventsViewModel::Choose() {
  EventLeaderboardFacade::Leaderboards all;
  const auto events = The<EventLeaderboardFacade>();
  const int32_t leagues = events->GetEventLeaderboards(all, true, false);
  const int64_t now = The<GlobalTimeFacade>()->ServerTime();
  all.erase(all.begin(), all.begin() + leagues);
  for (const Info& event : all) event->GetRemainingTimeAndRefreshState(now);
  if (!all.empty() && all[0]->State == State::Claim) return all[0];
  if (!all.empty() && (all[0]->State == State::Preview || all[0]->State == State::Started)) {
    const auto isNew = std::ranges::find_if(all, [](const Info& event) { return event->BadgeActive; });
    return isNew == all.end() ? all[0] : *isNew;
  }
  return events->GetCompetitiveLeaderboard(The<LeaderboardFacade>()->GetLeaderboardId(PlayerFeatureType::Leaderboards));
}

void TopLeaderboardEventsViewModel::SetupButton() {
  if (!IsShown()) return;
  const bool isInTutorial = !TutorialStatus::IsCompleted();
  if (isInTutorial && !_lesson.IsRunning()) _lesson = StartRoutine(SetupAfterLesson());
  const bool isOpen =
      !isInTutorial && The<InventoryFacade>()->IsPlayerFeatureAvailable(PlayerFeatureType::CompetitivePlay);
  const auto leaderboards = The<LeaderboardFacade>();
  _shown = isOpen ? Choose() : nullptr;
  if (_shown && _shown->IsCompetitive() && !leaderboards->Initialized) _shown = nullptr;
  _countdown.Clear();
  _claimEnd.Clear();
  Notification = Texts::Badge();
  ButtonState = EButtonStates::Active;
  NewEventGlow = false;
  Enabled = _shown != nullptr;
  if (!_shown) return;

  ShowLeague();
  ShowEvent();
  if (!leaderboards->HasSeasonRewards(leaderboards->GetLeaderboardId(PlayerFeatureType::ArenaTournaments))) return;
  Notification = Texts::FormatClaimable(1);
  ButtonState = EButtonStates::Claim;
}

void TopLeaderboardEventsViewModel::ShowEvent() {
  EventTimer = "";
  if (_shown->IsCompetitive()) return;
  const int64_t now = The<GlobalTimeFacade>()->ServerTime();
  const float seconds = _shown->GetRemainingTimeAndRefreshState(now);
  if (_shown->State == State::Claim) {
    _claimEnd.Set(_shown->EndDate);
    ButtonState = EButtonStates::Claim;
    Notification = Texts::FormatClaimable(1);
    return;
  }
  _countdown.Set(now + int64_t(double(seconds) * 1000));
  if (_shown->State != State::Preview && _shown->State != State::Started) return;
  ButtonState = EButtonStates::NewEvent;
  NewEventGlow = _shown->BadgeActive;
  Notification = Texts::FormatSingle(_shown->BadgeActive);
}

void TopLeaderboardEventsViewModel::ShowLeague() {
  const auto leaderboards = The<LeaderboardFacade>();
  const auto league =
      leaderboards->GetPlayerLeagueInfo(leaderboards->GetLeaderboardId(PlayerFeatureType::Leaderboards));
  if (!_shown->IsCompetitive() || !league) return;  // the player's league is unknown until the ranking is loaded
  GotLeagueInfo = true;
  PlayerLeague = Localized(league->LeagueNameLocalizationKey);
}

void TopLeaderboardEventsViewModel::OnClick() {
  if (_shown) Morvent::UIManager::Instance().ChangeState(LeaderboardsStates::LEADERBOARDS, _shown);
}

}  // namespace Quib
