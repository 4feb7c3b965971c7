#include "source/Game/Inventory/Items/PlayerItemAllianceEvent.h"

#include "source/Features/Alliance/PlayerItemAlliance.h"
#include "source/Game/Catalogue/Models/GILiveOpsEvents.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Services/Collaborator.h"

namespace Quib {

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

}  // namespace Quib
