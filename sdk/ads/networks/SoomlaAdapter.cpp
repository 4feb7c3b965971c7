#include "sdk/ads/networks/SoomlaAdapter.h"

#include "sdk/ads/networks/NetworkLibrary.h"

namespace Kestrix::Ads {

static NetworkLibrary Bridge() { return NetworkLibrary("com.kestrix.ads.SoomlaBridge"); }

void SoomlaAdapter::Init() {
  MediatorEventsListener& listeners = Listeners().Mediator;
  SetEventListeners("com.kestrix.ads.services.soomla.SoomlaHelper", {{"Mediator", &listeners}});
  if (!Bridge().Call<bool>("initSoomla", DemandConfig.General.ApiKey, UserInfo.UserId)) {
    listeners.OnInitializationFailure("");
  }
}

void SoomlaAdapter::SetUserInfo(const Ads::UserInfo& userInfo) {
  UserInfo = userInfo;
  Bridge().Call<void>("setSoomlaUserId", userInfo.UserId);
}

}  // namespace Kestrix::Ads
