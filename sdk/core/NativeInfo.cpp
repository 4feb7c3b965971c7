#include "sdk/core/NativeInfo.h"

#include "engine/core/Error.h"

namespace Kestrix {

std::string NativeInfo::GetAppVersion(bool) { Engine::NotBuilt("NativeInfo::GetAppVersion"); }
std::string NativeInfo::GetAppBuildNumber(bool) { Engine::NotBuilt("NativeInfo::GetAppBuildNumber"); }
std::string NativeInfo::GetPackageName() { Engine::NotBuilt("NativeInfo::GetPackageName"); }
std::string NativeInfo::GetPlatform() { Engine::NotBuilt("NativeInfo::GetPlatform"); }
std::string NativeInfo::GetStore() { Engine::NotBuilt("NativeInfo::GetStore"); }
Store NativeInfo::GetHalvorStore() { Engine::NotBuilt("NativeInfo::GetHalvorStore"); }
std::string NativeInfo::GetWebStore() { Engine::NotBuilt("NativeInfo::GetWebStore"); }
std::string NativeInfo::GetInstallId() { Engine::NotBuilt("NativeInfo::GetInstallId"); }
std::string NativeInfo::GetOSName(bool) { Engine::NotBuilt("NativeInfo::GetOSName"); }
std::string NativeInfo::GetOSVersion(bool) { Engine::NotBuilt("NativeInfo::GetOSVersion"); }
std::string NativeInfo::GetOSVersionShort(bool) { Engine::NotBuilt("NativeInfo::GetOSVersionShort"); }
std::string NativeInfo::GetOpenGLESVersion(bool) { Engine::NotBuilt("NativeInfo::GetOpenGLESVersion"); }
std::string NativeInfo::GetLocale(bool) { Engine::NotBuilt("NativeInfo::GetLocale"); }
std::string NativeInfo::GetSystemLanguage(bool) { Engine::NotBuilt("NativeInfo::GetSystemLanguage"); }
int32_t NativeInfo::GetTimeZoneOffset() { Engine::NotBuilt("NativeInfo::GetTimeZoneOffset"); }
std::string NativeInfo::GetDeviceBrand(bool) { Engine::NotBuilt("NativeInfo::GetDeviceBrand"); }
std::string NativeInfo::GetDeviceManufacturer(bool) { Engine::NotBuilt("NativeInfo::GetDeviceManufacturer"); }
std::string NativeInfo::GetDeviceModel(bool, bool) { Engine::NotBuilt("NativeInfo::GetDeviceModel"); }
std::string NativeInfo::GetNativeDeviceModel(bool) { Engine::NotBuilt("NativeInfo::GetNativeDeviceModel"); }
std::string NativeInfo::GetDeviceProductModelCode() { Engine::NotBuilt("NativeInfo::GetDeviceProductModelCode"); }
std::string NativeInfo::GetDeviceCarrier(bool) { Engine::NotBuilt("NativeInfo::GetDeviceCarrier"); }
std::string NativeInfo::GetNetworkType(bool) { Engine::NotBuilt("NativeInfo::GetNetworkType"); }
std::string NativeInfo::GetMacAddress(bool) { Engine::NotBuilt("NativeInfo::GetMacAddress"); }
std::string NativeInfo::GetDeviceID(bool) { Engine::NotBuilt("NativeInfo::GetDeviceID"); }
std::string NativeInfo::GetAndroidID(bool) { Engine::NotBuilt("NativeInfo::GetAndroidID"); }
std::string NativeInfo::GetIdForVendor(bool) { Engine::NotBuilt("NativeInfo::GetIdForVendor"); }
float NativeInfo::GetBatteryLevel() { Engine::NotBuilt("NativeInfo::GetBatteryLevel"); }
std::optional<bool> NativeInfo::IsRooted() { Engine::NotBuilt("NativeInfo::IsRooted"); }
bool NativeInfo::IsEmulator() { Engine::NotBuilt("NativeInfo::IsEmulator"); }
std::string NativeInfo::GetAdId(bool) { Engine::NotBuilt("NativeInfo::GetAdId"); }
bool NativeInfo::IsAdTrackingEnabled() { Engine::NotBuilt("NativeInfo::IsAdTrackingEnabled"); }
IDFAPermissionStatus NativeInfo::IDFAStatus() { Engine::NotBuilt("NativeInfo::IDFAStatus"); }
bool NativeInfo::GetPushNotificationsEnabled() { Engine::NotBuilt("NativeInfo::GetPushNotificationsEnabled"); }
void NativeInfo::GetPushNotificationsEnabledAsync(Engine::Callback<void(bool)>) {
  Engine::NotBuilt("NativeInfo::GetPushNotificationsEnabledAsync");
}

}  // namespace Kestrix
