#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// Covers the table while it is animated: a tap skips the animation.
class GiftGrabHitBlockerOverlayViewModel : public ViewModel {
 public:
  struct GiftGrabHitBlockerMessage {
    int32_t HitCount = 0;  // including this tap
  };

  PropertyBinding<bool> HandleClicksEnabled;

  void SetData(const Engine::Any& data) override;  // a bool: whether taps are reported
  void OnShow() override;
  void HandleClick();

 private:
  bool _areClicksWanted = true;
  int32_t _hitCount = 0;
  DESCRIBED(GiftGrabHitBlockerOverlayViewModel)
};

}  // namespace Quib
