#pragma once

#include "source/Features/Home/Town/BaseHomeScreenSlot.h"

namespace Quib {

enum class EAdvertisementState : int32_t;

// Where the player gets something for a video.
class HomeScreenVideoAdsSlot : public BaseHomeScreenSlot {
 public:
  void HandleCreation() override;
  void HandleEnable() override;
  void HandleDestruction() override;

 protected:
  void Open() override;

 private:
  void HandleVideo(EAdvertisementState state);

  static inline int32_t _videoAdsOpportunitiesThisSession = 0;  // how often a video was offered here
  DESCRIBED(HomeScreenVideoAdsSlot)
};

// Its model shows whether there is a video.
class HomeScreenVideoAdsItem : public BaseHomeScreenItem {
 public:
  PropertyBinding<bool> NoVideos;

  void HandleEnable() override;
  void HandleDisable() override;
  void SetUnlocked(bool unlocked) override;

 protected:
  void OnEnterHomeScreen() override;
  void OnBeforeLeaveHomeScreen() override {}

 private:
  void HandleVideo(EAdvertisementState state);
  DESCRIBED(HomeScreenVideoAdsItem)
};

}  // namespace Quib
