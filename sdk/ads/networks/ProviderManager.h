#pragma once

#include "sdk/ads/networks/MediatorAdapter.h"

namespace Kestrix::Ads {

// Starts one network's library and tells it what the player has consented to.
class ProviderManager : public Engine::Object {
 public:
  explicit ProviderManager(MediatorAdapter& adapter);
  ProviderType GetProviderType() const { return Adapter.GetAdProvider(); }
  bool IsProviderEnabled() const { return Adapter.DemandConfig.IsProviderEnabled(); }
  void SetUserInfo(const UserInfo& userInfo) {
    if (IsProviderEnabled()) Adapter.SetUserInfo(userInfo);
  }

  virtual void Init();  // one that is switched off is skipped
  bool GetInitialized() const { return _isInitialized; }
  bool GetInitializationSkipped() const { return _isSkipped; }
  virtual void SetInitialized();
  void SetInitializationSkipped();
  Engine::Event<bool /*hasSucceeded*/> OnInitializationFinished;

  virtual void GrantGdprConsent() {}
  virtual void RevokeGdprConsent() {}
  virtual void SetGdprConsent(bool /*isGranted*/) {}
  virtual void SetDataSharingConsentStatus(bool /*isGranted*/) {}
  virtual void SetIsAgeRestricted(bool /*isRestricted*/) {}
  virtual GdprConsentStatus GetGdprConsentStatus() const { return GdprConsentStatus::UNKNOWN; }
  virtual std::string GetCountry() const { return ""; }
  virtual void ShowMediationDebugger() {}

 protected:
  MediatorAdapter& Adapter;
  AdsPrivacyFlagsService& PrivacyFlags = KestrixServiceFactory::GetService<AdsPrivacyFlagsService>();

 private:
  bool _isInitialized = false, _isSkipped = false;
};

}  // namespace Kestrix::Ads
