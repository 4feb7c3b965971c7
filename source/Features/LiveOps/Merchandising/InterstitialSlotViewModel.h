#pragma once

#include "source/Features/LiveOps/Merchandising/MerchandisingViewModel.h"

namespace Quib {

// An event's banner over the home screen. It counts as seen however it is closed.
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
