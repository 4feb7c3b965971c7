#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

class GiftGrabStatus;

// The way to the hidden gifts: they have a game state of their own, so no state's button leads there.
class DebugGiftGrabViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> Status;

  void HandleEnable() override;
  void Evaluate();  // asks the server how far the player is
  void Enter();     // past the campaign's card; further runs have their price

 private:
  void ShowStatus();
  void HandleStatus(const std::shared_ptr<GiftGrabStatus>&) { ShowStatus(); }
  DESCRIBED(DebugGiftGrabViewModel)
};

}  // namespace Quib
