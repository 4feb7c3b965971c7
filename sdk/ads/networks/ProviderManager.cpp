#include "sdk/ads/networks/ProviderManager.h"

namespace Kestrix::Ads {

ProviderManager::ProviderManager(MediatorAdapter& adapter) : Adapter(adapter) {
  MediatorEventsListener& listener = adapter.Listeners().Mediator;
  listener.InitializationSucceeded.Add(Engine::Bind<&ProviderManager::SetInitialized>(this));
  listener.InitializationFailure.Add(Engine::Bind(this, [this](const std::string&) { SetInitializationSkipped(); }));
}

void ProviderManager::SetUserInfo(const UserInfo& userInfo) {
  if (IsProviderEnabled()) Adapter.SetUserInfo(userInfo);
}

// ---- The start

void ProviderManager::Init() {
  if (IsProviderEnabled()) {
    Adapter.Init();
  } else {
    SetInitializationSkipped();
  }
}
void ProviderManager::SetInitialized() {
  _isInitialized = true;
  SetDataSharingConsentStatus(PrivacyFlags.GetDataSharingConsentStatus());  // before the first ad is requested
  OnInitializationFinished.Raise(true);
}
void ProviderManager::SetInitializationSkipped() {
  _isSkipped = true;
  OnInitializationFinished.Raise(false);
}

void TapjoyManager::Init() {
  if (PrivacyFlags.IsGdprConsentStatusSet()) SetGdprConsent(PrivacyFlags.GetGdprConsentStatus());
  SetDataSharingConsentStatus(PrivacyFlags.GetDataSharingConsentStatus());
  if (PrivacyFlags.IsAgeRestrictedSet()) SetIsAgeRestricted(PrivacyFlags.IsAgeRestricted());
  ProviderManager::Init();
}

// ---- Consents and queries

void ProviderManager::SetGdprConsent(bool isGranted) {
  if (IsListening()) Adapter.SetGdprConsent(isGranted);
}
void ProviderManager::SetDataSharingConsentStatus(bool isGranted) {
  if (IsListening()) Adapter.SetDataSharingConsentStatus(isGranted);
}
void ProviderManager::SetIsAgeRestricted(bool isRestricted) {
  if (IsListening()) Adapter.SetIsAgeRestricted(isRestricted);
}

GdprConsentStatus ProviderManager::GetGdprConsentStatus() const {
  return IsListening() ? Adapter.GetGdprConsentStatus() : GdprConsentStatus::UNKNOWN;
}
std::string ProviderManager::GetCountry() const { return IsListening() ? Adapter.GetCountry() : ""; }
void ProviderManager::ShowMediationDebugger() {
  if (IsListening()) Adapter.ShowMediationDebugger();
}

}  // namespace Kestrix::Ads
