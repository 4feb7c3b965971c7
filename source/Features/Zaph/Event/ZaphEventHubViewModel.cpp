#include "source/Features/Zaph/Event/ZaphEventHubViewModel.h"

#include "source/Features/Zaph/Event/ZaphTopBar.h"
#include "source/Features/Zaph/ZaphEventFacade.h"
#include "source/Features/Zaph/ZaphEventInfo.h"
#include "source/Game/Services/Collaborator.h"
#include "source/Game/Services/GlobalTimeFacade.h"

namespace Quib {

DESCRIBE(ZaphEventHubViewModel, InitializableViewModel, EventList, ScrollRectData, IsEmpty);

static constexpr size_t MAX_ENERGY_ITEMS = 2;

// The facade's list is newer than one that the way back has kept.
void ZaphEventHubViewModel::OnShow() {
  InitializableViewModel::OnShow();
  const auto events = The<ZaphEventFacade>();
  events->OnZaphEventListUpdated.Add(Engine::Bind<&ZaphEventHubViewModel::HandleList>(this));
  events->OnZaphEventStateUpdated.Add(Engine::Bind<&ZaphEventHubViewModel::HandleEvent>(this));
  ShowEvents();
  ScrollRectData = Quib::ScrollRectData{0, EScrollRectOrientation::Horizontal};
}

void ZaphEventHubViewModel::OnHide() {
  const auto events = The<ZaphEventFacade>();
  events->OnZaphEventListUpdated.Remove(Engine::Bind<&ZaphEventHubViewModel::HandleList>(this));
  events->OnZaphEventStateUpdated.Remove(Engine::Bind<&ZaphEventHubViewModel::HandleEvent>(this));
  _nextChange.Clear();
  _bar = nullptr;
  EventList = {};
  InitializableViewModel::OnHide();
}

void ZaphEventHubViewModel::ShowEvents() {
  if (!IsShown()) return;
  const Events events = InOrder(The<ZaphEventFacade>()->GetCachedEvents(), The<GlobalTimeFacade>()->ServerTime());
  IsEmpty = events.empty();
  _bar = HoldZaphTopBar(events, MAX_ENERGY_ITEMS);
  EventList = {};  // each card draws itself anew
  EventList = events;
  int64_t change = 0;
  for (const auto& event : events) {
    const int64_t next = event->State == ELiveOpsEventState::Preview ? event->StartDate : event->EndDate;
    if (next > 0 && (change == 0 || next < change)) change = next;
  }
  if (change > 0) _nextChange.Set(change);
}

void ZaphEventHubViewModel::AskForNews() {
  The<ZaphEventFacade>()->GetZaphEvents(Engine::Bind<&ZaphEventHubViewModel::HandleList>(this), true);
}

ZaphEventHubViewModel::Events ZaphEventHubViewModel::InOrder(Events events, int64_t serverTime) {
  std::erase_if(events,
                [&](const auto& event) { return event->GetZaphEventState(serverTime) == EZaphEventState::Ended; });
  std::ranges::stable_sort(events, {}, [](const auto& event) {
    return std::tuple(-int32_t(event->State), event->IsComingSoon, event->StartDate);
  });
  return events;
}

}  // namespace Quib
