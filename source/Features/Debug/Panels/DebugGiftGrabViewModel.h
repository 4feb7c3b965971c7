#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

class GiftGrabStatus;

// Opens the game of the hidden gifts. It has a game state of its own, so the list of UI states doesn't lead there.
class DebugGiftGrabViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> Status;

  void HandleEnable() override;
  void Evaluate();  // requests the player's progress
  void Enter();     // enters without the campaign's card; further runs cost their price

 private:
  void ShowStatus();
  void HandleStatus(const std::shared_ptr<GiftGrabStatus>&) { ShowStatus(); }
  DESCRIBED(DebugGiftGrabViewModel)
};

}  // namespace Quib
