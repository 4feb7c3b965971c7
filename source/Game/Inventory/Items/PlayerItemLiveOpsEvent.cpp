#include "source/Game/Inventory/Items/PlayerItemLiveOpsEvent.h"

#include "protocol/player_models.h"
#include "source/Game/Catalogue/Models/GILiveOpsEvents.h"
#include "source/Game/Catalogue/ThriftEnumConversion.h"

namespace Quib {

using namespace Client;

PlayerItemLiveOpsEvent::PlayerItemLiveOpsEvent(const std::string& eventId, ELiveOpsEventState state)
    : PlayerItemOf(eventId, eventId, EPlayerItemType::LiveOpsEvent, -1), _originalState(state) {}

PlayerItemLiveOpsEvent::PlayerItemLiveOpsEvent(const TPlayerLiveOpsEvent& record)
    : PlayerItemLiveOpsEvent(record.LiveopsEventId, ThriftEnumConversion::ToELiveOpsEventState(record.State)) {
  ReadDates(record);
}

int64_t PlayerItemLiveOpsEvent::GetDateToChangeState() const {
  auto event = GetGameItem<GILiveOpsEvent>();
  if (!event) return -1;
  switch (GetCurrentState()) {
    case ELiveOpsEventState::Preview:
      return StartDate;
    case ELiveOpsEventState::Started:
      return event->HasDuration() ? StartedDate + event->Duration() : EndDate;
    default:
      return -1;
  }
}

int32_t PlayerItemLiveOpsEvent::CompareTo(const PlayerItemLiveOpsEvent& other) const {
  // Events that are no longer in the catalogue come last. If they compared equal to all others, no list could be
  // sorted.
  const auto place = [](const PlayerItemLiveOpsEvent& item) {
    auto event = item.GetGameItem<GILiveOpsEvent>();
    const int64_t date = item.GetDateToChangeState();
    return std::tuple(!event, event ? event->Priority() : 0, date < 0 ? INT64_MAX : date, item.ItemId);
  };
  const auto order = place(*this) <=> place(other);
  return (order > 0) - (order < 0);
}

}  // namespace Quib
