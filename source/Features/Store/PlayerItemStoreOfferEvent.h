#pragma once

#include "source/Game/Inventory/Items/PlayerItemLiveOpsEvent.h"

namespace Quib {

// Products that are in the store for a limited time. The event is over as soon as the player has bought as many as
// allowed.
class PlayerItemStoreOfferEvent : public PlayerItemOf<PlayerItemStoreOfferEvent, PlayerItemLiveOpsEvent> {
 public:
  using PlayerItemOf::PlayerItemOf;
  ELiveOpsEventState GetCurrentState() const override;

 private:
  // Remembered until the server sends the event again, since its product may no longer exist by then.
  mutable bool _isSoldOut = false;
};

}  // namespace Quib
