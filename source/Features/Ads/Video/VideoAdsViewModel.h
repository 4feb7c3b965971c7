#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

enum class EAdvertisementState : int32_t;

// Offers a video for a reward. The popup hides while the video runs, and closes when the reward is claimed.
class VideoAdsViewModel : public ViewModel {
 public:
  PropertyBinding<bool> LoadedAd;  // a video is loaded
  PropertyBinding<bool> Hidden;

  void OnShow() override;
  void OnHide() override;
  void ShowVideo();
  void ClosePopup();

 private:
  void UpdateState(EAdvertisementState state);
  void Unlock();

  SharedGuard _lock;  // blocks taps until the video is over
  DESCRIBED(VideoAdsViewModel)
};

}  // namespace Quib
