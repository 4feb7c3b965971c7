#include "sdk/ads/AdsNews.h"

namespace Kestrix::Ads {

template <class... N>
static void ClearAll(N&... news) {
  (news.Clear(), ...);
}

void FullScreenNews::Clear() { ClearAll(Loaded, Available, Shown, Finished, WillShow, ShownWithInfo, ShowFailed); }
void RewardedNews::Clear() {
  FullScreenNews::Clear();
  ClearAll(Reward, RewardGiven);
}
void BannerNews::Clear() { ClearAll(Loaded, LoadedWithInfo, WillShow, Shown, LoadFailed, ShowFailed, Finished); }
void AdsNews::Clear() {
  ClearAll(InitializationFinished, OfferWallInitSuccess, OfferWallInitFailure, Interstitial, OfferWall, Rewarded,
           Banner);
}

}  // namespace Kestrix::Ads
