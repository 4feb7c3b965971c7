#pragma once

#include "source/Game/Catalogue/Models/GameItemEnumerations.h"
#include "source/Game/Inventory/Items/PlayerItem.h"

namespace Quib {

namespace Client {
struct TPlayerLiveOpsEvent;
}

// How the player stands in an event of the catalogue. Times are the server's, in milliseconds; -1: there is none.
class PlayerItemLiveOpsEvent : public PlayerItemOf<PlayerItemLiveOpsEvent> {
 public:
  int64_t StartedDate = -1;  // for him
  int64_t StartDate = -1, EndDate = -1, ClaimDate = -1;
  int64_t PreviewDelta = -1;  // from the start date to the preview

  explicit PlayerItemLiveOpsEvent(const Client::TPlayerLiveOpsEvent& record);
  virtual ELiveOpsEventState GetCurrentState();
  virtual int64_t GetDateToChangeState() const;
};

}  // namespace Quib
