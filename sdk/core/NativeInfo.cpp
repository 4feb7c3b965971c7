#include "sdk/core/NativeInfo.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/device/Bridge.h"
#include "engine/device/Device.h"
#include "sdk/core/NativeSessionProperties.h"
#include "sdk/core/Providers.h"

namespace Kestrix {

// Encodes a text as in a web form: "+" for a space, lower-case hexadecimal digits for special characters. The
// publisher's services compare such texts.
static std::string Escaped(const std::string& text, bool escapeUrl) {
  constexpr std::string_view reserved = "@&;:<>=?\"'/\\!#%+$,{}|^[]`";
  if (!escapeUrl) return text;
  std::string escaped;
  for (char c : text) {
    if (c == ' ') {
      escaped += '+';
    } else if (c < ' ' || c > '~' || reserved.find(c) != std::string_view::npos) {
      escaped += Engine::Format("%{0:x2}", int32_t(uint8_t(c)));
    } else {
      escaped += c;
    }
  }
  return escaped;
}

// ---- The app

std::string NativeInfo::GetAppVersion(bool) { return Engine::Device().Version; }
std::string NativeInfo::GetAppBuildNumber(bool escapeUrl) {
  return Escaped(NativeSession::Properties().AppBuildNumber, escapeUrl);
}
std::string NativeInfo::GetPackageName() { return Engine::Device().Identifier; }
std::string NativeInfo::GetPlatform() { return "android"; }
std::string NativeInfo::GetStore() { return "google"; }
Store NativeInfo::GetHalvorStore() { return Engine::EnumValue<Store>(GetStore(), true).value_or(Store::Google); }
std::string NativeInfo::GetWebStore() { return "other"; }
std::string NativeInfo::GetInstallId() { return Engine::Device().UniqueId; }

// ---- The operating system

std::string NativeInfo::GetOSName(bool escapeUrl) { return Escaped("android", escapeUrl); }

// Returns the part after the last "OS" in a text such as "Android OS 13 / API-33 (X)".
std::string NativeInfo::GetOSVersion(bool escapeUrl) {
  std::string version = Engine::Device().OperatingSystem;
  while (version.ends_with("OS")) version.resize(version.size() - 2);
  if (size_t name = version.rfind("OS"); name != std::string::npos) version.erase(0, name + 2);
  std::erase(version, ' ');
  return Escaped(Engine::ToLower(version), escapeUrl);
}
std::string NativeInfo::GetOSVersionShort(bool escapeUrl) {
  const std::string& system = Engine::Device().OperatingSystem;
  size_t first = system.find_first_of("0123456789.");
  if (first == std::string::npos) return Escaped(system, escapeUrl);
  return Escaped(system.substr(first, system.find_first_not_of("0123456789.", first) - first), escapeUrl);
}
std::string NativeInfo::GetOpenGLESVersion(bool escapeUrl) {
  return Escaped(Engine::ToLower(NativeSession::Properties().OpenGLVersion), escapeUrl);
}
std::string NativeInfo::GetLocale(bool escapeUrl) { return Escaped(NativeSession::Properties().Locale, escapeUrl); }
std::string NativeInfo::GetSystemLanguage(bool escapeUrl) {
  return Escaped(Engine::ToLower(Engine::Device().Language), escapeUrl);
}
int32_t NativeInfo::GetTimeZoneOffset() { return NativeSession::Properties().TimeZoneOffset; }

// ---- The device

std::string NativeInfo::GetDeviceBrand(bool escapeUrl) {
  return Escaped(Engine::ToLower(NativeSession::Properties().DeviceBrand), escapeUrl);
}
std::string NativeInfo::GetDeviceManufacturer(bool escapeUrl) {
  return Escaped(NativeSession::Properties().DeviceManufacturer, escapeUrl);
}
std::string NativeInfo::GetDeviceModel(bool escapeUrl, bool replaceSpaceWithUnderscore) {
  std::string model = Engine::Device().Model;
  if (replaceSpaceWithUnderscore) {
    model = Engine::ToLower(model);
    for (char& c : model) c = c == ' ' || c == ',' ? '_' : c;
  }
  return Escaped(model, escapeUrl);
}
std::string NativeInfo::GetNativeDeviceModel(bool escapeUrl) {
  return Escaped(NativeSession::Properties().DeviceModel, escapeUrl);
}
std::string NativeInfo::GetDeviceProductModelCode() {
  return Engine::JavaObject::Class("android.os.Build").Get<std::string>("PRODUCT");
}
std::string NativeInfo::GetDeviceCarrier(bool escapeUrl) {
  return Escaped(Engine::ToLower(NativeSession::Properties().DeviceCarrier), escapeUrl);
}
std::string NativeInfo::GetNetworkType(bool escapeUrl) {
  auto activity = Engine::JavaObject::Class("com.kestrix.engine.KestrixEngineActivity");
  return Escaped(activity.Call<std::string>("getCurrentNetworkType"), escapeUrl);
}
std::string NativeInfo::GetMacAddress(bool) { return "UNAVAILABLE"; }
std::string NativeInfo::GetDeviceID(bool escapeUrl) { return Escaped(NativeSession::Properties().DeviceId, escapeUrl); }
std::string NativeInfo::GetAndroidID(bool escapeUrl) {
  return Escaped(NativeSession::Properties().AndroidId, escapeUrl);
}
std::string NativeInfo::GetIdForVendor(bool escapeUrl) {
  return Escaped(NativeSession::Properties().IdForVendor, escapeUrl);
}
float NativeInfo::GetBatteryLevel() { return Engine::Device().Battery; }
std::optional<bool> NativeInfo::IsRooted() { return NativeSession::Properties().IsRooted; }
bool NativeInfo::IsEmulator() { return false; }

// ---- Permissions

std::string NativeInfo::GetAdId(bool escapeUrl) {
  std::string id = KestrixServiceFactory::GetService<AdvertisingIdProvider>().AdvertisingId.Get();
  return Escaped(id.empty() ? NativeSessionProperties::Unknown : id, escapeUrl);
}
bool NativeInfo::IsAdTrackingEnabled() {
  return KestrixServiceFactory::GetService<AdvertisingIdProvider>().AdTrackingEnabled();
}
IDFAPermissionStatus NativeInfo::IDFAStatus() { return IDFAPermissionStatus::Invalid; }

bool NativeInfo::GetPushNotificationsEnabled() {
  bool isEnabled = false;
  Engine::FrameClock::Guard("Can't find out whether the device shows notifications", [&] {
    isEnabled = Engine::JavaObject::Class("com.kestrix.engine.AndroidNativeInfo")
                    .Call<bool>("getPushEnabled", Engine::JavaObject::Activity());
  });
  return isEnabled;
}
void NativeInfo::GetPushNotificationsEnabledAsync(Engine::Callback<void(bool)> action) {
  action(GetPushNotificationsEnabled());
}

// ---- Summary

Engine::OrderedMap<std::string, std::string> NativeInfo::GetInfoDictionary(bool escapeUrl, bool macAddressWithColons) {
  return {{"app_version", GetAppVersion()},
          {"device_brand", GetDeviceBrand(escapeUrl)},
          {"device_model", GetDeviceModel(escapeUrl, true)},
          {"device_manufacturer", GetDeviceManufacturer(escapeUrl)},
          {"native_device_model", GetNativeDeviceModel(escapeUrl)},
          {"is_rooted", Engine::Any(*IsRooted()).ToText()},
          {"language", GetSystemLanguage(escapeUrl)},
          {"tz_offset", std::to_string(GetTimeZoneOffset())},
          {"mac_address", GetMacAddress(macAddressWithColons)},
          {"os", GetOSName(escapeUrl)},
          {"os_version", GetOSVersion(escapeUrl)},
          {"package_name", GetPackageName()},
          {"platform", GetPlatform()},
          {"device_carrier", GetDeviceCarrier(escapeUrl)},
          {"store", GetStore()},
          {"ifv", GetIdForVendor(escapeUrl)},
          {"device_id", GetDeviceID(escapeUrl)}};
}

std::string NativeInfo::GetNativeInfoString() {
  const NativeSessionProperties& session = NativeSession::Properties();
  const std::pair<const char*, Engine::Any> lines[] = {
      {"NativeInfo=[NativeSessionProperties: DeviceCarrier", session.DeviceCarrier},
      {"IdForVendor", session.IdForVendor},
      {"AdId", GetAdId()},
      {"AdTrackingEnabled", IsAdTrackingEnabled()},
      {"Locale", session.Locale},
      {"AppBuildNumber", session.AppBuildNumber},
      {"DeviceBrand", session.DeviceBrand},
      {"DeviceManufacturer", session.DeviceManufacturer},
      {"DeviceModel", session.DeviceModel},
      {"IsRooted", session.IsRooted},
      {"AndroidId", session.AndroidId},
      {"MacAddress", session.MacAddress},
      {"DeviceId", session.DeviceId},
      {"OpenGLVersion", session.OpenGLVersion},
      {"TimeZoneOffset", std::to_string(session.TimeZoneOffset) + "]\n"},
      {"App Version", GetAppVersion()},
      {"Device Model", GetDeviceModel(true, true)},
      {"System Language", GetSystemLanguage(true)},
      {"OS Name", GetOSName(true)},
      {"OS Version", GetOSVersion(true)},
      {"OS Version Shortened", GetOSVersionShort(true)},
      {"Package Name", GetPackageName()},
      {"Platform", GetPlatform()},
      {"Store", GetStore()},
      {"Device UID", GetAndroidID(true)},
      {"Push Notifications", GetPushNotificationsEnabled()},
      {"TZ Offset", session.TimeZoneOffset}};
  std::string text;
  for (const auto& [name, value] : lines) text += (text.empty() ? "" : "\n") + std::string(name) + "=" + value.ToText();
  return text;
}
void NativeInfo::LogNativeInfo() { Engine::Log::Info(GetNativeInfoString()); }

}  // namespace Kestrix
