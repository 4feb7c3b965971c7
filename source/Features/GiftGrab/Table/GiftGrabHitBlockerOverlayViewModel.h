#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// Lies over the gift grab while it is animated: a tap skips what is running.
class GiftGrabHitBlockerOverlayViewModel : public ViewModel {
 public:
  struct GiftGrabHitBlockerMessage {
    int32_t HitCount = 0;  // this tap included
  };

  PropertyBinding<bool> HandleClicksEnabled;

  void SetData(const Engine::Any& data) override;  // a flag: whether taps count
  void OnShow() override;
  void HandleClick();

 private:
  bool _areClicksWanted = true;
  int32_t _hitCount = 0;
  DESCRIBED(GiftGrabHitBlockerOverlayViewModel)
};

}  // namespace Quib
