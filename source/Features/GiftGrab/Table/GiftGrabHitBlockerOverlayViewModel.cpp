/*
 * Counts the taps on the overlay, starting anew at each showing, and raises a message for each.
 */
#include "source/Features/GiftGrab/Table/GiftGrabHitBlockerOverlayViewModel.h"

#include "framework/Messaging/MessageRouter.h"

namespace Quib {

DESCRIBE(GiftGrabHitBlockerOverlayViewModel, ViewModel, HandleClicksEnabled, HandleClick);

void GiftGrabHitBlockerOverlayViewModel::SetData(const Engine::Any& data) { _areClicksWanted = data.ToBool(true); }

void GiftGrabHitBlockerOverlayViewModel::OnShow() {
  ViewModel::OnShow();
  _hitCount = 0;
  // The exchange resets the wish, so SetData(false) must come before OnShow and holds for one
  // showing.
  HandleClicksEnabled = std::exchange(_areClicksWanted, true);
}

void GiftGrabHitBlockerOverlayViewModel::HandleClick() {
  Morvent::MessageRouter::RaiseMessage(GiftGrabHitBlockerMessage{++_hitCount});
}

}  // namespace Quib
