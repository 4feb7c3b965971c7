#pragma once

#include "sdk/ads/config/DemandConfig.h"
#include "sdk/ads/networks/AdListeners.h"
#include "sdk/ads/networks/UserInfo.h"
#include "sdk/ads/services/AdsPrivacyFlagsService.h"
#include "sdk/core/KestrixServiceFactory.h"

namespace Kestrix::Ads {

// One network's library, behind the same calls as all others. What a network does not offer does nothing. How a call
// ends is told by the listeners; only what is available is answered at once.
class MediatorAdapter : public Engine::Object {
 public:
  MediatorAdapter(Ads::DemandConfig demandConfig, Ads::UserInfo userInfo, bool isDebug)
      : DemandConfig(std::move(demandConfig)), UserInfo(std::move(userInfo)), IsDebug(isDebug) {}
  virtual ProviderType GetAdProvider() const = 0;
  virtual AdMediator GetAdMediator() const = 0;
  NetworkListeners& Listeners() const {
    return KestrixServiceFactory::GetService<EventsListenerProvider>().Get(GetAdProvider());
  }

  virtual void Init() {}
  virtual void SetUserInfo(const Ads::UserInfo& userInfo) { UserInfo = userInfo; }
  virtual void SetDataSharingConsentStatus(bool /*isGranted*/) {}
  virtual void SetGdprConsent(bool /*isGranted*/) {}
  virtual void SetIsAgeRestricted(bool /*isRestricted*/) {}
  // What the network itself knows of the player.
  virtual GdprConsentStatus GetGdprConsentStatus() const { return GdprConsentStatus::UNKNOWN; }
  virtual std::string GetCountry() const { return ""; }
  virtual void ShowMediationDebugger() {}

  // Ads of any type.
  virtual std::string GetAdUnit(AdType) const { return ""; }
  virtual bool IsAvailable(AdType) const { return false; }
  virtual ImpressionData GetImpressionData(const std::string& /*impressionJson*/) const { return {}; }

  // Full-screen ads.
  virtual void Load(AdType, float /*floorPrice*/ = 0) {}  // CPM, for who bids
  virtual void Show(AdType, const std::string& /*placementName*/, const std::optional<Reward>& = {}) {}
  virtual void Dismiss(AdType) {}
  virtual std::string GetOfferwallTag() const { return ""; }

  // Banners. Places and sizes are in the display's own pixels, those of the creative in dp.
  virtual void SetBannerLayout(int32_t /*x*/, int32_t /*y*/, int32_t /*width*/, int32_t /*height*/,
                               int32_t /*creativeWidth*/, int32_t /*creativeHeight*/) {}
  virtual void SetBannerPlacement(const std::string& /*placementName*/) {}
  virtual void LoadBanner(bool /*showAutomatically*/) {}
  virtual void ShowBanner() {}
  virtual void HideBanner() {}
  virtual void FadeInBanner(float /*seconds*/) {}
  virtual void FadeOutBanner(float /*seconds*/) {}

  const Ads::DemandConfig DemandConfig;
  Ads::UserInfo UserInfo;
  const bool IsDebug;

 protected:
  // "setRewardedEventsListener": from now on the library's mediator class tells these. Without it the network is
  // silent.
  void SetEventListeners(const std::string& mediatorClass,
                         std::initializer_list<std::pair<const char*, AdListener*>> listeners) const;
  // Reports the load, or the show, as failed because the network's library is missing.
  void TellNotPresent(AdType type, const std::string& library, bool isLoad = true) const;
  static std::string NameOf(AdType type);                 // in a library's operations: "Interstitial"
  static std::string PrivacyText(bool isSharingGranted);  // as the law of the USA has it
};

}  // namespace Kestrix::Ads
