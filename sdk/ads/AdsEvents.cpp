#include "sdk/ads/AdsEvents.h"

namespace Kestrix::Ads {

template <class... N>
static void ClearAll(N&... events) {
  (events.Clear(), ...);
}

void FullScreenEvents::Clear() { ClearAll(Loaded, Available, Shown, Finished, WillShow, ShownWithInfo, ShowFailed); }
void RewardedEvents::Clear() {
  FullScreenEvents::Clear();
  ClearAll(Reward, RewardGiven);
}
void BannerEvents::Clear() { ClearAll(Loaded, LoadedWithInfo, WillShow, Shown, LoadFailed, ShowFailed, Finished); }
void AdsEvents::Clear() {
  ClearAll(InitializationFinished, OfferWallInitSuccess, OfferWallInitFailure, Interstitial, OfferWall, Rewarded,
           Banner);
}

}  // namespace Kestrix::Ads
