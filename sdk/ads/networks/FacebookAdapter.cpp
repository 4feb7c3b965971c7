#include "sdk/ads/networks/FacebookAdapter.h"

#include "engine/device/Bridge.h"

namespace Kestrix::Ads {

void FacebookAdapter::SetDataSharingConsentStatus(bool isGranted) const {
  Engine::Bridge::Call("com.kestrix.ads.FacebookBridge.setFacebookDataSharingConsentStatus", {isGranted});
}

}  // namespace Kestrix::Ads
