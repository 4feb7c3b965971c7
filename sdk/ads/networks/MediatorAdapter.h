#pragma once

#include "sdk/ads/config/DemandConfig.h"
#include "sdk/ads/networks/AdListeners.h"
#include "sdk/ads/networks/UserInfo.h"
#include "sdk/ads/services/AdsPrivacyFlagsService.h"
#include "sdk/core/KestrixServiceFactory.h"

namespace Kestrix::Ads {

// The common interface to the libraries of all ad networks. Unsupported calls do nothing. The listeners get the results
// of the start, of loads and of shows.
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
  // Data about the player that the network itself has.
  virtual GdprConsentStatus GetGdprConsentStatus() const { return GdprConsentStatus::UNKNOWN; }
  virtual std::string GetCountry() const { return ""; }
  virtual void ShowMediationDebugger() {}

  // Ads of any type.
  virtual std::string GetAdUnit(AdType) const { return ""; }
  virtual bool IsAvailable(AdType) const { return false; }
  virtual ImpressionData GetImpressionData(const std::string& /*impressionJson*/) const { return {}; }

  // Full-screen ads.
  virtual void Load(AdType, float /*floorPrice*/ = 0) {}  // floorPrice: CPM, for bidders
  virtual void Show(AdType, const std::string& /*placementName*/, const std::optional<Reward>& = {}) {}
  virtual void Dismiss(AdType) {}
  virtual std::string GetOfferwallTag() const { return ""; }

  // Banners. Positions and sizes are in the display's own pixels, those of the creative in dp.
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
  // Registers the listeners with the library's mediator class ("setRewardedEventsListener"). Without this, the network
  // reports nothing.
  void SetEventListeners(const std::string& mediatorClass,
                         std::initializer_list<std::pair<const char*, AdListener*>> listeners) const;
  // Reports a failed load or show, because the network's library is missing.
  void ReportMissingLibrary(AdType type, const std::string& library, bool isLoad = true) const;
  static std::string NameOf(AdType type);                 // used in a library's function names: "Interstitial"
  static std::string PrivacyText(bool isSharingGranted);  // in the format of the US privacy law
};

}  // namespace Kestrix::Ads
