#include "sdk/ads/networks/AdListeners.h"

#include "engine/core/Error.h"

namespace Kestrix::Ads {

DESCRIBE(MediatorEventsListener, Engine::Object, OnInitializationSucceeded, OnInitializationFailure);
DESCRIBE(InterstitialEventsListener, Engine::Object, OnInterstitialLoaded, OnInterstitialLoadFailed,
         OnInterstitialShown, OnInterstitialShowFailed, OnInterstitialImpression, OnInterstitialDismissed,
         OnInterstitialClicked);
DESCRIBE(RewardedEventsListener, Engine::Object, OnRewardedLoaded, OnRewardedLoadFailed, OnRewardedShown,
         OnRewardedShowFailed, OnRewardedImpression, OnUserRewarded, OnRewardedDismissed, OnRewardedClicked);
DESCRIBE(OfferWallEventsListener, Engine::Object, OnOfferWallLoaded, OnOfferWallLoadFailed, OnOfferWallShown,
         OnOfferWallShowFailed, OnOfferWallImpression, OnOfferWallDismissed, OnOfferWallClicked);
DESCRIBE(AdViewEventsListener, Engine::Object, OnAdViewLoaded, OnAdViewLoadFailed, OnAdViewWillShow, OnAdViewShown,
         OnAdViewShowFailed, OnAdViewImpression, OnAdViewClicked, OnAdViewDismissed);

AdEventsListener& NetworkListeners::Of(AdType type) {
  switch (type) {
    case AdType::BANNER:
      return Banner;
    case AdType::INTERSTITIAL:
      return Interstitial;
    case AdType::REWARDED:
      return Rewarded;
    case AdType::OFFERWALL:
      return OfferWall;
    default:
      throw Engine::ArgumentError("No network supports this ad type.", Engine::EnumName(type));
  }
}

}  // namespace Kestrix::Ads
