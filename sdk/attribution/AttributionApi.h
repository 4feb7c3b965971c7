#pragma once

#include "sdk/attribution/AttributionProviders.h"
#include "sdk/core/Consent.h"
#include "sdk/core/Providers.h"

namespace Kestrix::Attribution {

// Passes changes of the player, the device and the player's consent to all attribution services.
class AttributionApi : public Engine::Object, public IAttributionApi {
 public:
  AttributionApi();
  void RequestTrackingAuthorizationWithCompletionHandler(
      Engine::Callback<void(IDFAPermissionStatus)> callback) override;
  void SendEvent(const std::string& eventName, const std::map<std::string, std::string>& eventValues) override;
  void SetUserId(const std::string& userId) override;

 private:
  void Start(IAttributionInternalApi& provider);
  void SetPushToken(const std::string& token);
  void SetDeviceToken(const std::string& token);
  void HandleConsent(const Consent& consent);
  void HandleConversionValue(int32_t value);

  const std::vector<Engine::Ref<IAttributionInternalApi>> _providers;
  IBrisomiPlayerPrefs& _prefs = KestrixServiceFactory::GetService<IBrisomiPlayerPrefs>();
  ObservableValue<std::string>& _deviceToken = KestrixServiceFactory::GetService<DeviceTokenProvider>().DeviceToken;
  std::string _cachedDeviceToken = _deviceToken.Get();
  int32_t _conversionValue;
};

}  // namespace Kestrix::Attribution
