#pragma once

#include "source/Features/LiveOps/Merchandising/MerchandisingViewModel.h"

namespace Quib {

// A banner over home, which an event brings with it. It counts as seen however it goes.
class InterstitialViewModel : public MerchandisingViewModel {
 public:
  void OnHide() override;
  void Hide() override;  // by his tap, or with the event
  void Close() { Hide(); }

 protected:
  void HandleClick() override;

 private:
  Engine::Routine Leave();
  DESCRIBED(InterstitialViewModel)
};

// Its place.
class InterstitialSlotViewModel : public ViewModel {
 public:
  void OnShow() override;
  void OnHide() override;

 private:
  Engine::Ref<InterstitialViewModel> _banner;
  DESCRIBED(InterstitialSlotViewModel)
};

}  // namespace Quib
