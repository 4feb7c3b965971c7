#pragma once

#include "source/Features/Home/Town/BaseHomeScreenSlot.h"

namespace Quib {

enum class EAdvertisementState : int32_t;

// The house in which the player gets rewards for watching videos.
class HomeScreenVideoAdsSlot : public BaseHomeScreenSlot {
 public:
  void HandleCreation() override;
  void HandleEnable() override;

 protected:
  void Open() override;

 private:
  void HandleVideo(EAdvertisementState state);

  static inline int32_t _videoAdsOpportunitiesThisSession = 0;  // for analytics: how often a video was offered here
  DESCRIBED(HomeScreenVideoAdsSlot)
};

// The model of that house, which shows whether a video is available.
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
