#include "sdk/ads/networks/TapjoyAdapter.h"

#include "engine/files/Crypto.h"

namespace Kestrix::Ads {

void TapjoyAdapter::Init() {
  NetworkListeners& listeners = Listeners();
  SetEventListeners("com.kestrix.ads.networks.tapjoy.TapjoyMediator",
                    {{"Mediator", &listeners.Mediator}, {"OfferWall", &listeners.OfferWall}});
  bool isPresent = _bridge.Call<bool>("initTapjoy", DemandConfig.General.ApiKey, EncodedUserInfo(), GetOfferwallTag());
  if (!isPresent) listeners.Mediator.OnInitializationFailure("");
}

std::string TapjoyAdapter::EncodedUserInfo() const {
  std::string text = UserInfo.ToJsonString();
  return Engine::Base64(Engine::Bytes(text.begin(), text.end()));
}
void TapjoyAdapter::SetUserInfo(const Ads::UserInfo& userInfo) {
  UserInfo = userInfo;
  _bridge.Call<void>("setUserIdTapjoy", EncodedUserInfo());
}
void TapjoyAdapter::SetDataSharingConsentStatus(bool isGranted) {
  _bridge.Call<void>("setDataSharingConsentStatusTapjoy", PrivacyText(isGranted));
}

void TapjoyAdapter::Load(AdType type, float) {
  if (!_bridge.CallOrThrow<bool>("loadOfferWall", GetAdUnit(type))) ReportMissingLibrary(type, "Tapjoy");
}
void TapjoyAdapter::Show(AdType, const std::string&, const std::optional<Reward>&) {
  _bridge.CallOrThrow<void>("showOfferWall");
}

}  // namespace Kestrix::Ads
