#pragma once

#include "sdk/ads/networks/MediatorAdapter.h"

namespace Kestrix::Ads {

// Starts one network's library and passes the player's consents to it as soon as it can receive them.
class ProviderManager : public Engine::Object {
 public:
  explicit ProviderManager(MediatorAdapter& adapter);
  ProviderType GetProviderType() const { return Adapter.GetAdProvider(); }
  bool IsProviderEnabled() const { return Adapter.DemandConfig.IsProviderEnabled(); }
  void SetUserInfo(const UserInfo& userInfo);

  virtual void Init();  // skips a disabled network
  bool GetInitialized() const { return _isInitialized; }
  bool GetInitializationSkipped() const { return _isSkipped; }
  bool IsInitializationFinished() const { return _isInitialized || _isSkipped; }
  void SetInitializationSkipped();
  Engine::Event<bool /*hasSucceeded*/> OnInitializationFinished;

  virtual void GrantGdprConsent() { SetGdprConsent(true); }
  virtual void RevokeGdprConsent() { SetGdprConsent(false); }
  void SetGdprConsent(bool isGranted);
  void SetDataSharingConsentStatus(bool isGranted);
  void SetIsAgeRestricted(bool isRestricted);

  GdprConsentStatus GetGdprConsentStatus() const;
  std::string GetCountry() const;
  void ShowMediationDebugger();

 protected:
  virtual bool IsListening() const { return _isInitialized && IsProviderEnabled(); }

  MediatorAdapter& Adapter;
  const AdsPrivacyFlagsService& PrivacyFlags = KestrixServiceFactory::GetService<AdsPrivacyFlagsService>();

 private:
  void SetInitialized();

  bool _isInitialized = false, _isSkipped = false;
};

// Tapjoy also accepts the consents before its start.
class TapjoyManager : public ProviderManager {
 public:
  using ProviderManager::ProviderManager;
  void Init() override;
  void GrantGdprConsent() override {}
  void RevokeGdprConsent() override {}

 private:
  bool IsListening() const override { return IsProviderEnabled(); }
};

}  // namespace Kestrix::Ads
