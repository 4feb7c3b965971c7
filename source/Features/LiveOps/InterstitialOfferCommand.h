#pragma once

#include "source/Game/Queue/ChangeStateQueueCommand.h"

namespace Quib {

class GILiveOpsEvent;
class InterstitialOffer;

// Sells the product of an event, as long as the player may buy it.
class InterstitialOfferCommand : public ChangeStateFromHomeScreenCommand {
 public:
  InterstitialOfferCommand(std::shared_ptr<GILiveOpsEvent> liveOpsEvent,
                           const std::shared_ptr<InterstitialOffer>& interstitialOffer);
  bool IsValid() override { return _isValid && ChangeStateFromHomeScreenCommand::IsValid(); }
  bool CanExecute() override;

 private:
  bool AreDependenciesReady();

  std::shared_ptr<GILiveOpsEvent> _liveOpsEvent;  // null: the offer belongs to none
  bool _isValid = true;                           // an offer that has once been refused is never shown
};

}  // namespace Quib
