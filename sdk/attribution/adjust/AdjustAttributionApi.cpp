#include "sdk/attribution/adjust/AdjustAttributionApi.h"

#include "engine/core/Text.h"
#include "engine/device/Bridge.h"
#include "sdk/core/CommonConfig.h"
#include "sdk/core/Packages.h"
#include "sdk/core/Utilities.h"

namespace Kestrix::Attribution {

using Engine::Bridge;
using Engine::EscapeUrl;

DESCRIBE(AdjustAttributionApi, Engine::Object, ConversionValueUpdated);

struct AttributionAdjustPackage {
  static void Register() { AttributionInternalApiRepository::RegisterInternalApi<AdjustAttributionApi>(); }
};
static const Packages::Entry<AttributionAdjustPackage> _entry(110, "com.kestrix.sdk.attribution.adjust",
                                                              "attributionadjust", "4.37.0-1.0.2");

AdjustAttributionApi::AdjustAttributionApi() { Bridge::Listen("Adjust", this); }

void AdjustAttributionApi::StartInternalApi() {
  if (_isInitialized || _config.AdjustAppTokenAndroid().empty()) return;
  for (const char* reader : {"AdjustSamsungReferrer.doNotReadSamsungReferrer",
                             "AdjustXiaomiReferrer.doNotReadXiaomiReferrer", "AdjustOaid.doNotReadOaid"}) {
    Bridge::Call(reader);
  }
  bool isProduction = CommonConfig::GetConfig().IsProductionMode();
  Bridge::Call("Adjust.start", {Engine::ValueMap{{"appToken", _config.AdjustAppTokenAndroid()},
                                                 {"environment", isProduction ? "Production" : "Sandbox"},
                                                 {"logLevel", "Error"}}});
  _isInitialized = true;
}

// ---- To Adjust

void AdjustAttributionApi::SetPushToken(const std::string& pushToken) {
  Bridge::Call("Adjust.setDeviceToken", {pushToken});
}
void AdjustAttributionApi::SetContextInstall(const std::string& clientGeneratedKey) {
  Bridge::Call("Adjust.addSessionCallbackParameter", {"context_install", clientGeneratedKey});
}
void AdjustAttributionApi::SetDataSharingConsent(bool isGranted) {
  Bridge::Call("Adjust.trackThirdPartySharing", {isGranted});
}

void AdjustAttributionApi::SetHalvorDeviceToken(const std::string& deviceToken) {
  SetProperty(_deviceToken, deviceToken, _config.AdjustSetPropsTokenAndroid());
}
void AdjustAttributionApi::SetUserId(const std::string& userId) {
  SetProperty(_userId, userId, _config.AdjustSetUserIdTokenAndroid());
}
void AdjustAttributionApi::SetProperty(std::string& property, const std::string& value, const std::string& eventToken) {
  if (!_isInitialized || !_config.IsValid() || value.empty() || value == property) return;
  property = value;
  SendEvent(eventToken, {});
}

// ---- Events

Engine::ValueMap AdjustAttributionApi::ConstructBaseAdjustEvent() const {
  Engine::ValueMap parameters{{"sandbox", Engine::Any(!CommonConfig::GetConfig().IsProductionMode()).ToText()},
                              {"os", NativeInfo::GetOSName(true)},
                              {"device_brand", NativeInfo::GetDeviceBrand(true)},
                              {"device_model", NativeInfo::GetDeviceModel(true, true)},
                              {"package_name", NativeInfo::GetPackageName()},
                              {"mac_address", NativeInfo::GetMacAddress(true)},
                              {"app_version", EscapeUrl(_appVersion)}};
  if (!_userId.empty()) parameters["user_id"] = EscapeUrl(_userId);
  if (!_deviceToken.empty()) parameters["device_token"] = EscapeUrl(_deviceToken);
  parameters["device_carrier"] = NativeInfo::GetDeviceCarrier(true);
  return parameters;
}

void AdjustAttributionApi::SendEvent(const std::string& eventName,
                                     const std::map<std::string, std::string>& eventValues) {
  Engine::ValueMap event{{"eventToken", eventName}};
  Engine::ValueMap parameters = ConstructBaseAdjustEvent();
  auto values = eventValues;
  if (values.contains("event_name") && values["event_name"] == "sys_payment" && values.contains("amount_us")) {
    event["revenue"] = TextUtils::ParseNumber(values["amount_us"]) / 100;  // converted from cents
    event["currency"] = "USD";
    values.erase("event_name");
    values.erase("amount_us");
  }
  for (const auto& [name, value] : values) parameters.emplace(name, value);
  event["callbackParameters"] = parameters;
  Bridge::Call("Adjust.trackEvent", {event});
}

// ---- From Adjust

void AdjustAttributionApi::ConversionValueUpdated(int32_t value) {
  Engine::RunOnMainThread(Engine::Bind(this, [this, value] { _onConversionValueChanged.Raise(value); }));
}

void AdjustAttributionApi::RequestTrackingAuthorizationWithCompletionHandler(
    Engine::Callback<void(IDFAPermissionStatus)> callback) {
  static constexpr int32_t noResponse = -1;
  Bridge::CallAsync(
      "Adjust.requestTrackingAuthorizationWithCompletionHandler", {},
      [callback](const Engine::Any& response) {
        auto status = int32_t(response.ToInt(noResponse));
        if (status == noResponse) return;
        bool isKnown = status >= 0 && status <= int32_t(IDFAPermissionStatus::Authorized);
        callback(isKnown ? IDFAPermissionStatus(status) : IDFAPermissionStatus::Invalid);
      },
      noResponse);
}

}  // namespace Kestrix::Attribution
