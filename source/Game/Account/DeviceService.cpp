#include "source/Game/Account/DeviceService.h"

#include "engine/device/Bridge.h"
#include "engine/device/Device.h"
#include "sdk/analytics/AnalyticsPackage.h"

namespace Quib {

static Engine::Ref<Kestrix::Analytics::IAnalyticsApi> Analytics() {
  return Kestrix::Analytics::AnalyticsPackage::AnalyticsApi;
}

std::string DeviceData::ToString() const {
  return "[DeviceData = DeviceType: " + Engine::EnumName(DeviceType) + ", DeviceVendorId: " + DeviceVendorId +
         ", DeviceUniqueIdentifier: " + DeviceUniqueIdentifier +
         ", AdvertisingTrackingEnabled: " + (AdvertisingTrackingEnabled ? "True" : "False") +
         ", AdvertisingId: " + AdvertisingId + "]";
}

void DeviceService::Initialize() {
  _isInitialized = false;
  _deviceInfo.reset();
  if (auto analytics = Analytics()) {
    auto listener = Engine::Bind<&DeviceService::SetDeviceHalvorToken>(this);
    analytics->OnDeviceTokenChanged().Remove(listener);
    analytics->OnDeviceTokenChanged().Add(listener);
  }
  Engine::Bridge::CallAsync("Device.AdvertisingIdentifier", {},
                            Engine::Bind<&DeviceService::HandleAdvertisingIdentifierInitialized>(this));
}

void DeviceService::HandleAdvertisingIdentifierInitialized(Engine::Any response) {
  auto analytics = Analytics();
  _deviceInfo = DeviceData{.DeviceVendorId = "",
                           .DeviceUniqueIdentifier = Engine::Device().UniqueId,
                           .AdvertisingTrackingEnabled = response["TrackingEnabled"].ToBool(),
                           .AdvertisingId = response["AdvertisingId"].ToText(),
                           .HalvorToken = analytics ? analytics->GetDeviceToken() : ""};
  if (!_deviceInfo->HalvorToken.empty()) DeviceInformationInitialized();
  if (response.IsNone()) _isInitialized = true;
}

bool DeviceService::Initialized() const {
  const bool isTokenPending = Analytics() && Analytics()->IsTokenPending();
  return _isInitialized || (_deviceInfo && !isTokenPending);
}

void DeviceService::SetDeviceHalvorToken(const std::string& token) {
  if (!_deviceInfo) return;
  if (_deviceInfo->HalvorToken.empty()) _deviceInfo->HalvorToken = token;
  if (!_isInitialized) DeviceInformationInitialized();
}

void DeviceService::DeviceInformationInitialized() {
  OnDeviceInformationInitialized.Raise(*_deviceInfo);
  _isInitialized = true;
}

void DeviceService::Dispose() {
  _isInitialized = false;
  OnDeviceInformationInitialized.Clear();
  _deviceInfo.reset();
}

}  // namespace Quib
