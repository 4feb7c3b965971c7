#include "source/Features/Zaph/Event/ZaphEventHubViewModel.h"

#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Zaph/Event/ZaphTopBar.h"
#include "source/Features/Zaph/ZaphEventFacade.h"
#include "source/Features/Zaph/ZaphEventInfo.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(ZaphEventHubViewModel, InitializableViewModel, EventList, ScrollRectData, IsEmpty);

static constexpr size_t MAX_ENERGY_ITEMS = 2;
static constexpr int64_t _minute = 60'000;

void ZaphEventHubViewModel::Initialize() { ListenWhileShown<&ZaphEventHubViewModel::HandleEnergies>(this); }

// Takes the events from the facade, because the context may be an old list if the player comes back to this screen.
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
  const int64_t now = The<GlobalTimeFacade>()->ServerTime();
  const Events events = InOrder(The<ZaphEventFacade>()->GetCachedEvents(), now);
  IsEmpty = events.empty();
  _bar = HoldZaphTopBar(events, MAX_ENERGY_ITEMS);
  EventList = {};  // cleared first, so that all cards are drawn again
  EventList = events;
  int64_t change = INT64_MAX;
  for (const auto& event : events) {
    const int64_t next = event->State == ELiveOpsEventState::Preview ? event->StartDate : event->EndDate;
    // If the event should have begun or ended already, sends another request in a minute.
    if (next > 0) change = std::min(change, next > now ? next : now + _minute);
  }
  if (change < INT64_MAX) _nextChange.Set(change);
}

void ZaphEventHubViewModel::RequestUpdate() {
  // Set before the request, so that it is repeated even if there is no response.
  _nextChange.Set(The<GlobalTimeFacade>()->ServerTime() + _minute);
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
