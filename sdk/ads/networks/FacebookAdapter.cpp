#include "sdk/ads/networks/FacebookAdapter.h"

#include "sdk/ads/networks/NetworkLibrary.h"

namespace Kestrix::Ads {

void FacebookAdapter::SetDataSharingConsentStatus(bool isGranted) const {
  NetworkLibrary("com.kestrix.ads.FacebookBridge").Call<void>("setFacebookDataSharingConsentStatus", isGranted);
}

}  // namespace Kestrix::Ads
