#pragma once

#include "source/Game/Inventory/Items/PlayerItemLiveOpsEvent.h"

namespace Quib {

// Products that are in the store for a while: over as soon as the player has bought as many as allowed.
class PlayerItemStoreOfferEvent : public PlayerItemOf<PlayerItemStoreOfferEvent, PlayerItemLiveOpsEvent> {
 public:
  using PlayerItemOf::PlayerItemOf;
  ELiveOpsEventState GetCurrentState() const override;

 private:
  // Remembered until the server tells of it anew, since its product may be gone by then.
  mutable bool _isSoldOut = false;
};

}  // namespace Quib
