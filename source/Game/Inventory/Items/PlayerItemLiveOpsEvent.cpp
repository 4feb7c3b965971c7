#include "source/Game/Inventory/Items/PlayerItemLiveOpsEvent.h"

#include "protocol/player_models.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Catalogue/Models/GILiveOpsEvents.h"
#include "source/Game/Catalogue/Models/GIStoreOfferEvent.h"
#include "source/Game/Catalogue/ThriftEnumConversion.h"
#include "source/Game/Inventory/Items/PlayerItemAllianceEvent.h"
#include "source/Game/Inventory/PlayerList.h"

namespace Quib {

using namespace Client;

static const PlayerList::Entry _events[] = {
    PlayerList::From<&TListPlayerModelsResponse::PlayerLiveOpsEventListResponse,
                     &TListPlayerLiveOpsEventResponse::PlayerLiveOpsEventList, PlayerItemLiveOpsEvent>(),
    PlayerList::From<&TListPlayerModelsResponse::PlayerAllianceCrateLiveOpsEventListResponse,
                     &TListPlayerAllianceCrateLiveOpsEventResponse::PlayerAllianceCrateLiveOpsEventList,
                     PlayerItemAllianceEvent>(),
};

PlayerItemLiveOpsEvent::PlayerItemLiveOpsEvent(const std::string& eventId, ELiveOpsEventState state)
    : PlayerItemOf(eventId, eventId, EPlayerItemType::LiveOpsEvent, -1), _originalState(state) {}

PlayerItemLiveOpsEvent::PlayerItemLiveOpsEvent(const TPlayerLiveOpsEvent& record)
    : PlayerItemLiveOpsEvent(record.LiveopsEventId, ThriftEnumConversion::ToELiveOpsEventState(record.State)) {
  TakeDates(record);
}

PlayerItemAllianceEvent::PlayerItemAllianceEvent(const TPlayerAllianceCrateLiveOpsEvent& record)
    : PlayerItemOf(record.LiveopsEventId, ThriftEnumConversion::ToELiveOpsEventState(record.State)),
      _hasClaimed(record.ClaimState == TEAllianceCrateClaimState::CLAIMED) {
  TakeDates(record);
}

template <class Record>
void PlayerItemLiveOpsEvent::TakeDates(const Record& record) {
  PlayerItemId = record.Id;
  StartedDate = record.StartedDate;
  StartDate = record.StartDate;
  EndDate = record.EndDate;
  ClaimDate = record.ClaimDate;
  PreviewDelta = record.PreviewDelta;
}

std::shared_ptr<PlayerItem> PlayerItemLiveOpsEvent::Make(const TPlayerLiveOpsEvent& record,
                                                         const GameItemService& catalogue) {
  auto event = catalogue.GetModelById(record.LiveopsEventId);
  if (!event) return nullptr;
  if (std::dynamic_pointer_cast<GIStoreOfferEvent>(event)) return std::make_shared<PlayerItemStoreOfferEvent>(record);
  if (std::dynamic_pointer_cast<GIGachaEvent>(event)) return std::make_shared<PlayerItemGachaEvent>(record);
  return std::make_shared<PlayerItemLiveOpsEvent>(record);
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
  // An event that the catalogue has lost comes last: were it equal to all others, no list could be sorted.
  const auto place = [](const PlayerItemLiveOpsEvent& item) {
    auto event = item.GetGameItem<GILiveOpsEvent>();
    const int64_t date = item.GetDateToChangeState();
    return std::tuple(!event, event ? event->Priority() : 0, date < 0 ? INT64_MAX : date, item.ItemId);
  };
  const auto order = place(*this) <=> place(other);
  return (order > 0) - (order < 0);
}

int64_t PlayerItemAllianceEvent::GetDateToChangeState() const {
  switch (GetCurrentState()) {
    case ELiveOpsEventState::Started:
      return ClaimDate;
    case ELiveOpsEventState::Claim:
      return EndDate;
    default:
      return PlayerItemLiveOpsEvent::GetDateToChangeState();
  }
}

}  // namespace Quib
