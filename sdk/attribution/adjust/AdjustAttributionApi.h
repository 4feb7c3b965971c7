#pragma once

#include "sdk/attribution/AttributionProviders.h"
#include "sdk/attribution/adjust/AdjustConfig.h"

namespace Kestrix::Attribution {

// The attribution service Adjust, whose library is called through the Bridge.
class AdjustAttributionApi : public Engine::Object, public IAttributionInternalApi {
 public:
  AdjustAttributionApi();
  void SetAppVersion(const std::string& version) override { _appVersion = version; }
  void SetHalvorDeviceToken(const std::string& deviceToken) override;
  void SetPushToken(const std::string& pushToken) override;
  Engine::Event<int32_t>& OnConversionValueChanged() override { return _onConversionValueChanged; }
  void SetContextInstall(const std::string& clientGeneratedKey) override;
  void StartInternalApi() override;
  void SetDataSharingConsent(bool isGranted) override;

  void RequestTrackingAuthorizationWithCompletionHandler(
      Engine::Callback<void(IDFAPermissionStatus)> callback) override;
  // The name is the event's token at Adjust. The amount of a payment is reported as revenue.
  void SendEvent(const std::string& eventName, const std::map<std::string, std::string>& eventValues) override;
  void SetUserId(const std::string& userId) override;

 private:
  void ConversionValueUpdated(int32_t value);  // called by the library
  void SetProperty(std::string& property, const std::string& value, const std::string& eventToken);
  Engine::ValueMap ConstructBaseAdjustEvent() const;

  const AdjustConfig& _config = AdjustConfig::GetConfig();
  bool _isInitialized = false;
  std::string _appVersion, _userId, _deviceToken;
  Engine::Event<int32_t> _onConversionValueChanged;
  DESCRIBED(AdjustAttributionApi)
};

}  // namespace Kestrix::Attribution
