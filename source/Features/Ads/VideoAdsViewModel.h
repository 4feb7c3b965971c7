#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

enum class EAdvertisementState : int32_t;

// Offers a video for a reward. It is out of the way while the video runs, and closes once the reward is on its way.
class VideoAdsViewModel : public ViewModel {
 public:
  PropertyBinding<bool> LoadedAd;  // there is a video
  PropertyBinding<bool> Hidden;

  void OnShow() override;
  void OnHide() override;
  void ShowVideo();
  void ClosePopup();

 private:
  void UpdateState(EAdvertisementState state);
  void ComeBack();
  void ClaimReward();

  Held _lock;  // while the video is to come, and runs
  DESCRIBED(VideoAdsViewModel)
};

}  // namespace Quib
