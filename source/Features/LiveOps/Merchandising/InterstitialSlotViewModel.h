#pragma once

#include "source/Features/LiveOps/Merchandising/MerchandisingViewModel.h"

namespace Quib {

// A banner over home, which an event brings with it. However it closes, it counts as seen.
class InterstitialViewModel : public MerchandisingViewModel {
 public:
  void OnHide() override;
  void Hide() override;  // by the player's tap, or when the event ends
  void Close() { Hide(); }

 protected:
  void HandleClick() override;

 private:
  Engine::Routine Leave();
  DESCRIBED(InterstitialViewModel)
};

// The place where the banner is shown.
class InterstitialSlotViewModel : public ViewModel {
 public:
  void OnShow() override;
  void OnHide() override;

 private:
  Engine::Ref<InterstitialViewModel> _banner;
  DESCRIBED(InterstitialSlotViewModel)
};

}  // namespace Quib
