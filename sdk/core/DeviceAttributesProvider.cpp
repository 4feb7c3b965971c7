#include "sdk/core/DeviceAttributesProvider.h"

#include "sdk/core/NativeInfo.h"
#include "sdk/core/Providers.h"

namespace Kestrix {

// Excludes folders, which often contain the player's name, and the command line, which may contain anything.
static bool IsPrivate(std::string_view fact) { return fact.ends_with("Folder") || fact == "CommandLine"; }

DeviceAttributesProvider::DeviceAttributesProvider() {
  for (const Engine::Field* fact : Engine::DeviceFacts::OwnType.Fields()) {
    if (IsPrivate(fact->Name)) continue;
    Engine::Any value = fact->Get(&Engine::Device());
    bool isNamed = value.Table() && value.Table()->Is == Engine::AnyKind::Category::Enumeration;
    _attributes["Device:" + std::string(fact->Name)] = isNamed ? value.ToText() : value;
  }
  auto& network = KestrixServiceFactory::GetService<NetworkReachabilityProvider>();
  auto& telephony = KestrixServiceFactory::GetService<TelephonyStatusProvider>();
  const std::pair<const char*, Engine::Any> more[] = {
      {"IsRooted", NativeInfo::IsRooted()},
      {"DeviceModel", NativeInfo::GetDeviceModel(true, true)},
      {"DeviceBrand", NativeInfo::GetDeviceBrand(true)},
      {"AppVersion", NativeInfo::GetAppVersion(true)},
      {"OSName", NativeInfo::GetOSName(true)},
      {"Locale", NativeInfo::GetLocale(true)},
      {"PushEnabled", NativeInfo::GetPushNotificationsEnabled()},
      {"OSVersionShort", NativeInfo::GetOSVersionShort(true)},
      {"TimeZoneOffset", NativeInfo::GetTimeZoneOffset()},
      {"NetworkState", network.GetNetworkState(network.Reachability.Get())},
      {"NetworkType", telephony.TelephonyStatus.Get()}};
  for (const auto& [name, value] : more) _attributes["Device:" + std::string(name)] = value;

  network.Reachability.Changed().Add(Engine::Bind(this, [this](Engine::Reachability now) {
    _attributes["Device:NetworkState"] = NetworkReachabilityProvider::GetNetworkState(now);
  }));
  telephony.TelephonyStatus.Changed().Add(
      Engine::Bind(this, [this](const std::string& now) { _attributes["Device:NetworkType"] = now; }));
}

Engine::Any DeviceAttributesProvider::Get(const std::string& key) {
  auto found = _attributes.find(key);
  return found == _attributes.end() ? Engine::Any() : found->second;
}

}  // namespace Kestrix
