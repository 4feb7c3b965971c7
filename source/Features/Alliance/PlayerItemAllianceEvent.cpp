#include "source/Features/Alliance/PlayerItemAllianceEvent.h"

#include "protocol/player_models.h"
#include "source/Features/Alliance/PlayerItemAlliance.h"
#include "source/Game/Catalogue/Models/GILiveOpsEvents.h"
#include "source/Game/Catalogue/ThriftEnumConversion.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/PlayerList.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using namespace Client;

static const PlayerList::Entry _events =
    PlayerList::From<&TListPlayerModelsResponse::PlayerAllianceCrateLiveOpsEventListResponse,
                     &TListPlayerAllianceCrateLiveOpsEventResponse::PlayerAllianceCrateLiveOpsEventList,
                     PlayerItemAllianceEvent>();

PlayerItemAllianceEvent::PlayerItemAllianceEvent(const TPlayerAllianceCrateLiveOpsEvent& record)
    : PlayerItemOf(record.LiveopsEventId, ThriftEnumConversion::ToELiveOpsEventState(record.State)),
      _hasClaimed(record.ClaimState == TEAllianceCrateClaimState::CLAIMED) {
  ReadDates(record);
}

ELiveOpsEventState PlayerItemAllianceEvent::GetCurrentState() const {
  auto inventory = The<InventoryFacade>();
  auto alliance = inventory->GetFirstOrDefaultItemByType<PlayerItemAlliance>(EPlayerItemType::Alliance);
  if (!alliance) return ELiveOpsEventState::End;
  ELiveOpsEventState state = GetOriginalState();
  if (state == ELiveOpsEventState::Preview) return state;

  auto shared = alliance->GetEvent(ItemId);
  if (!shared) return ELiveOpsEventState::End;
  if (state == ELiveOpsEventState::Started) {  // the event ends early once the alliance has reached the last reward
    auto event = GetGameItem<GIAllianceEvent>();
    const auto rewards = event ? event->Rewards() : GIAllianceEvent::CratesByScore();
    if (!rewards.empty() && shared->TotalScore >= std::prev(rewards.end())->first) state = ELiveOpsEventState::Claim;
  }
  return state == ELiveOpsEventState::Claim && _hasClaimed ? ELiveOpsEventState::End : state;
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
