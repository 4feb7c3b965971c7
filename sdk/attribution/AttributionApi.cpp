#include "sdk/attribution/AttributionApi.h"

#include "sdk/analytics/AnalyticsPackage.h"
#include "sdk/core/CorePackage.h"
#include "sdk/core/EngineFacade.h"
#include "sdk/notification/NotificationPackage.h"

namespace Kestrix::Attribution {

using Analytics::AnalyticsPackage;

static const std::string _conversionValueKey = "Kestrix.Attribution.SkanConversionValue";

AttributionApi::AttributionApi()
    : _providers(KestrixServiceFactory::GetService<AttributionInternalApiRepository>().InitializeInternalApis()),
      _conversionValue(_prefs.GetInt(_conversionValueKey)) {
  for (const auto& provider : _providers) {
    Engine::FrameClock::Guard("An attribution service did not start", [&] { Start(*provider); });
  }
  KestrixServiceFactory::GetService<UserIdProvider>().UserId.Changed().Add(
      Engine::Bind<&AttributionApi::SetUserId>(this));
  _deviceToken.Changed().Add(Engine::Bind<&AttributionApi::SetDeviceToken>(this));
  CorePackage::ConsentApi->OnConsentStatusChanged().Add(Engine::Bind<&AttributionApi::HandleConsent>(this));
  if (auto notifications = Notification::NotificationPackage::NotificationApi) {
    notifications->OnPushTokenReceived().Add(Engine::Bind<&AttributionApi::SetPushToken>(this));
  }
}

void AttributionApi::Start(IAttributionInternalApi& provider) {
  provider.SetAppVersion(EngineFacade::AppVersion());
  provider.OnConversionValueChanged().Add(Engine::Bind<&AttributionApi::HandleConversionValue>(this));
  provider.SetDataSharingConsent(CorePackage::ConsentApi->IsGranted(PlayerConsentData::DataSharing));
  provider.StartInternalApi();
  std::string clientKey = _prefs.GetString("Kestrix.Analytics.ClientGeneratedKey");
  if (!clientKey.empty()) provider.SetContextInstall(clientKey);
}

// ---- To the attribution services

void AttributionApi::SendEvent(const std::string& eventName, const std::map<std::string, std::string>& eventValues) {
  for (const auto& provider : _providers) provider->SendEvent(eventName, eventValues);
}
void AttributionApi::SetUserId(const std::string& userId) {
  for (const auto& provider : _providers) provider->SetUserId(userId);
}
void AttributionApi::SetPushToken(const std::string& token) {
  for (const auto& provider : _providers) provider->SetPushToken(token);
}
// A token stored by an earlier run isn't reported again, since the services know it.
void AttributionApi::SetDeviceToken(const std::string& token) {
  if (token.empty() || token == std::exchange(_cachedDeviceToken, token)) return;
  for (const auto& provider : _providers) provider->SetHalvorDeviceToken(token);
}
void AttributionApi::HandleConsent(const Consent& consent) {
  if (consent.Data != PlayerConsentData::DataSharing) return;
  for (const auto& provider : _providers) provider->SetDataSharingConsent(consent.IsGranted);
}

// ---- From the attribution services

void AttributionApi::RequestTrackingAuthorizationWithCompletionHandler(
    Engine::Callback<void(IDFAPermissionStatus)> callback) {
  for (const auto& provider : _providers) {
    provider->RequestTrackingAuthorizationWithCompletionHandler([callback](IDFAPermissionStatus status) {
      callback(status);
      KestrixServiceFactory::GetService<AdvertisingIdProvider>().RequestAdvertisingId();
    });
  }
}

void AttributionApi::HandleConversionValue(int32_t value) {
  if (value == _conversionValue) return;
  if (auto events = AnalyticsPackage::AnalyticsEventApi) {
    events->TrackCustomEvent("sys.skan_conversion_value", {{"value", value}});
  }
  _conversionValue = value;
  _prefs.SetInt(_conversionValueKey, value);
  _prefs.Save();
}

}  // namespace Kestrix::Attribution
