#include "source/Features/Alliance/Events/JoinedAllianceActivitiesViewModel.h"

#include "engine/scene/SceneObject.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Alliance/AllianceMessages.h"
#include "source/Features/Alliance/PlayerItemAllianceEvent.h"
#include "source/Features/Leaderboards/EventLeaderboardFacade.h"
#include "source/Features/LiveOps/LiveOpsMessages.h"
#include "source/Game/Catalogue/Models/GILiveOpsEvents.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Self = JoinedAllianceActivitiesViewModel;

DESCRIBE(JoinedAllianceActivitiesViewModel, InitializableViewModel, ListElements);
DESCRIBE(AllianceEventActivityManagerViewModel, InitializableViewModel, ElementHeight, _checkInViewModel,
         _othersViewModel, _checkInCardPreferredHeight, _othersPreferredHeight);

void JoinedAllianceActivitiesViewModel::Initialize() {
  ListenWhileShown<&Self::OnLiveOpsEventsUpdated, &Self::HandleAlliance>(this);
}

void JoinedAllianceActivitiesViewModel::OnShow() {
  InitializableViewModel::OnShow();
  The<AllianceCheckInFacade>()->OnEventsUpdated.Add(Engine::Bind<&Self::OnGetAllianceCheckInEvents>(this));
  The<EventLeaderboardFacade>()->OnEventListHasChanged().Add(Engine::Bind<&Self::RetrieveAllianceActivities>(this));
  RetrieveAllianceActivities();
}
void JoinedAllianceActivitiesViewModel::OnHide() {
  The<AllianceCheckInFacade>()->OnEventsUpdated.Remove(Engine::Bind<&Self::OnGetAllianceCheckInEvents>(this));
  The<EventLeaderboardFacade>()->OnEventListHasChanged().Remove(Engine::Bind<&Self::RetrieveAllianceActivities>(this));
  InitializableViewModel::OnHide();
}

static std::shared_ptr<PlayerItemAllianceEvent> Crate() {
  const auto crates = The<AllianceFacade>()->GetPlayerAllianceEvents();
  return crates.empty() ? nullptr : crates[0];
}
static int64_t ChangeOf(const std::shared_ptr<PlayerItemAllianceEvent>& crate) {
  return crate ? crate->GetDateToChangeState() : 0;
}

// The crate is listed before the first leaderboard whose priority number is higher than its own.
void JoinedAllianceActivitiesViewModel::RetrieveAllianceActivities() {
  _activities.clear();
  auto crate = Crate();
  _crateChange = ChangeOf(crate);
  const auto catalogued = crate ? crate->GetGameItem<GIAllianceEvent>() : nullptr;
  EventLeaderboardFacade::Leaderboards leaderboards;
  The<EventLeaderboardFacade>()->GetEventLeaderboards(leaderboards, false, true);
  for (const auto& leaderboard : leaderboards) {
    if (!leaderboard->IsAllianceEvent) continue;
    if (crate && catalogued && catalogued->Priority() < leaderboard->Priority) {
      _activities.emplace_back(std::exchange(crate, nullptr));
    }
    _activities.emplace_back(leaderboard);
  }
  if (crate) _activities.emplace_back(crate);
  _checkInEvents = The<AllianceCheckInFacade>()->GetCheckInEvents(false);
  UpdateListElements();
}

void JoinedAllianceActivitiesViewModel::UpdateListElements() {
  Engine::ValueList elements(_checkInEvents.begin(), _checkInEvents.end());
  elements.insert(elements.end(), _activities.begin(), _activities.end());
  ListElements = std::move(elements);
}

void JoinedAllianceActivitiesViewModel::OnLiveOpsEventsUpdated(const LiveOpsEventsUpdatedMessage& message) {
  if (message.HasFlag(EUpdateEventFlag::Alliance)) RetrieveAllianceActivities();
}
// If only the crate's state changes, no LiveOpsEventsUpdatedMessage is raised.
void JoinedAllianceActivitiesViewModel::HandleAlliance(const AllianceUpdatedMessage&) {
  if (ChangeOf(Crate()) != _crateChange) RetrieveAllianceActivities();
}
void JoinedAllianceActivitiesViewModel::OnGetAllianceCheckInEvents(const AllianceCheckInFacade::Events& events) {
  _checkInEvents = events;
  UpdateListElements();
}

// ---- One activity

void AllianceEventActivityManagerViewModel::SetData(const Engine::Any& data) {
  InitializableViewModel::SetData(data);
  _data = data;
}

void AllianceEventActivityManagerViewModel::OnShow() {
  InitializableViewModel::OnShow();
  const bool isCheckIn = _data.As<AllianceCheckInEventInfo>() != nullptr;
  ShowViewModelAndHideOthers(isCheckIn ? _checkInViewModel : _othersViewModel);
  ElementHeight = isCheckIn ? _checkInCardPreferredHeight : _othersPreferredHeight;
}
void AllianceEventActivityManagerViewModel::OnHide() {
  for (const auto& viewModel : {_checkInViewModel, _othersViewModel}) HideViewModel(viewModel);
  InitializableViewModel::OnHide();
}

void AllianceEventActivityManagerViewModel::ShowViewModelAndHideOthers(const Engine::Ref<ViewModel>& shown) {
  if (shown) {
    shown->SetData(_data);
    shown->Owner().SetActive(true);
    shown->OnShow();
  }
  for (const auto& other : {_checkInViewModel, _othersViewModel}) {
    if (other != shown) HideViewModel(other);
  }
}
void AllianceEventActivityManagerViewModel::HideViewModel(const Engine::Ref<ViewModel>& viewModel) {
  if (!viewModel || !viewModel->IsShown()) return;
  viewModel->Owner().SetActive(false);
  viewModel->OnHide();
}

}  // namespace Quib
