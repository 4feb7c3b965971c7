#pragma once

#include "source/Game/Inventory/Items/PlayerItemLiveOpsEvent.h"

namespace Quib {

namespace Client {
struct TPlayerAllianceCrateLiveOpsEvent;
}

// An event in which the player's alliance collects score for a crate. The alliance holds the score.
class PlayerItemAllianceEvent : public PlayerItemOf<PlayerItemAllianceEvent, PlayerItemLiveOpsEvent> {
 public:
  explicit PlayerItemAllianceEvent(const Client::TPlayerAllianceCrateLiveOpsEvent& record);
  ELiveOpsEventState GetCurrentState() const override;
  int64_t GetDateToChangeState() const override;
  void ForceClaimedState() { _hasClaimed = true; }  // the player has claimed, but the server hasn't confirmed it yet

 private:
  bool _hasClaimed = false;
};

}  // namespace Quib
