#include "source/Features/Leaderboards/Events/EventLeaderboardTabs.h"

#include "framework/UI/UIManager.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Leaderboards/EventLeaderboardFacade.h"
#include "source/Features/Leaderboards/Events/EventClock.h"
#include "source/Features/Leaderboards/LeaderboardFacade.h"
#include "source/Features/Leaderboards/LeaderboardMessages.h"
#include "source/Features/Leaderboards/LeaderboardsStates.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(EventLeaderboardTabGroupViewModel, ViewModel, EventLeaderboardTabs);
DESCRIBE(EventLeaderboardTabItemViewModel, InitializableViewModel, TabTitle, RibbonTimer, TabActive, RibbonActive,
         TabNotification, OnClick);

using Group = EventLeaderboardTabGroupViewModel;
using Item = EventLeaderboardTabItemViewModel;
using Texts = InGameNotificationUtils;
using Morvent::UIManager;
using enum EEventLeaderboardState;

// ---- All tabs

void EventLeaderboardTabGroupViewModel::OnShow() {
  ViewModel::OnShow();
  UpdateLeaderboardsList();
  The<EventLeaderboardFacade>()->OnEventListHasChanged().Add(Engine::Bind<&Group::UpdateLeaderboardsList>(this));
  The<LeaderboardFacade>()->LeaderboardReadyCallback.Add(Engine::Bind<&Group::UpdateLeaderboardsList>(this));
}
void EventLeaderboardTabGroupViewModel::OnHide() {
  The<EventLeaderboardFacade>()->OnEventListHasChanged().Remove(Engine::Bind<&Group::UpdateLeaderboardsList>(this));
  The<LeaderboardFacade>()->LeaderboardReadyCallback.Remove(Engine::Bind<&Group::UpdateLeaderboardsList>(this));
  ViewModel::OnHide();
}
void EventLeaderboardTabGroupViewModel::ResetData(const Engine::Any&) {
  const auto hasEnded = [](const auto& info) { return !info->IsCompetitive() && info->State == Ended; };
  if (std::ranges::any_of(EventLeaderboardTabs.Value(), hasEnded)) UpdateLeaderboardsList();
}

void EventLeaderboardTabGroupViewModel::UpdateLeaderboardsList() {
  EventLeaderboardFacade::Leaderboards all;
  The<EventLeaderboardFacade>()->GetEventLeaderboards(all, /*includeCompetitiveLeaderboards=*/true,
                                                      /*includeZaphRelatedLeaderboard=*/false);
  EventLeaderboardTabs = all;
}

// ---- One tab

void EventLeaderboardTabItemViewModel::Initialize() { ListenWhileShown<&Item::HandleTab>(this); }

void EventLeaderboardTabItemViewModel::SetData(const Engine::Any& data) {
  ViewModelOf::SetData(data);
  UpdateActive();
}

void EventLeaderboardTabItemViewModel::OnShow() {
  ViewModelOf::OnShow();
  UIManager::Instance().OnAfterViewStateChange.Add(Engine::Bind<&Item::HandleState>(this));
  TabNotification = Texts::Badge();
  RibbonActive = false;
  if (!_data) return;
  TabTitle = Localized(_data->Config ? _data->Config->NameLocKey : _data->InstanceId);
  if (_data->IsCompetitive()) return The<LeaderboardFacade>()->CheckEndOfSeason(_data->CompetitiveLeaderboardId);
  ShowState();
  if (!TabActive || std::exchange(_hasReportedSelection, true)) return;
  Morvent::MessageRouter::RaiseMessage(EventLeaderboardTabMessage{_data});
}
void EventLeaderboardTabItemViewModel::OnHide() {
  _hasReportedSelection = false;
  _clock.Clear();
  Engine::Routines::Stop(_clearsBadge);
  UIManager::Instance().OnAfterViewStateChange.Remove(Engine::Bind<&Item::HandleState>(this));
  ViewModelOf::OnHide();
}

// The open leaderboard is the context of the current UI state. Without such a context the league is open.
void EventLeaderboardTabItemViewModel::UpdateActive() {
  if (!_data) return;
  const EventLeaderboardInfo* open = nullptr;
  for (const auto& [state, context] : UIManager::Instance().CurrentStateContextMap()) {
    if (!open) open = context.As<EventLeaderboardInfo>();
  }
  TabActive = open ? open->InstanceId == _data->InstanceId : _data->IsCompetitive();
}

void EventLeaderboardTabItemViewModel::OnClick() {
  if (!_data) return;
  UIManager::Instance().ForceState(LeaderboardsStates::LEADERBOARDS, _data);
  Morvent::MessageRouter::RaiseMessage(EventLeaderboardTabMessage{_data});
}
void EventLeaderboardTabItemViewModel::HandleTab(const EventLeaderboardTabMessage& message) {
  if (!_data || !message.Info) return;
  TabActive = message.Info->InstanceId == _data->InstanceId;
  if (TabActive && _data->State == Started) DismissBadge();
}

// ---- The tab's ribbon and badge

void EventLeaderboardTabItemViewModel::ShowState() {
  const int64_t end = EventClock::EndOfState(*_data);
  if (end > 0) _clock.Set(end);
  RibbonActive = end > 0 && _data->State == Started;
  if (RibbonActive) {
    TabNotification = Texts::FormatSingle(_data->BadgeActive);
  } else if (end > 0 && _data->State == Claim) {
    _data->BadgeActive = true;
    TabNotification = Texts::FormatClaimable(1);
  } else if (end == 0 || _data->State != Preview) {
    DismissBadge();
  }
}

void EventLeaderboardTabItemViewModel::HandleLateFrame() {
  if (_data && _data->Claimed && _data->BadgeActive) DismissBadge();
}
void EventLeaderboardTabItemViewModel::DismissBadge() {
  _data->BadgeActive = false;
  if (!TabNotification->empty() && !_clearsBadge.IsRunning()) _clearsBadge = StartRoutine(ClearBadge());
}
Engine::Routine EventLeaderboardTabItemViewModel::ClearBadge() {
  co_await Engine::Seconds(1.3f);
  TabNotification = Texts::Badge();
}

}  // namespace Quib
