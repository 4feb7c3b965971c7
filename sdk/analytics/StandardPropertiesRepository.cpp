#include "sdk/analytics/StandardPropertiesRepository.h"

#include <charconv>

#include "sdk/core/CommonConfig.h"
#include "sdk/core/DevicePropertiesStorage.h"
#include "sdk/core/Packages.h"
#include "sdk/core/Providers.h"
#include "sdk/core/WaitUntilWithTimeout.h"

namespace Kestrix::Analytics {

template <class T>
static T& Get() {
  return KestrixServiceFactory::GetService<T>();
}

static Engine::Any NumberOrText(const std::string& text) {
  int32_t number = 0;
  const char* end = text.data() + text.size();
  auto [stop, error] = std::from_chars(text.data(), end, number);
  return error == std::errc() && stop == end ? Engine::Any(number) : Engine::Any(text);
}

Engine::ValueMap StandardPropertiesRepository::GetStandardProperties() const {
  const Engine::DeviceFacts& device = Engine::Device();
  std::optional<bool> isRooted = NativeInfo::IsRooted();
  Engine::ValueMap properties{{"sys.sdk_version", Packages::VersionOf("core")},
                              {"sys.bundle", NativeInfo::GetPackageName()},
                              {"sys.app_version", NativeInfo::GetAppVersion()},
                              {"sys.os", NativeInfo::GetOSName()},
                              {"sys.os_version", NativeInfo::GetOSVersion()},
                              {"sys.tz_offset", NativeInfo::GetTimeZoneOffset()},
                              {"sys.model", NativeInfo::GetDeviceModel()},
                              {"sys.product_model_code", NativeInfo::GetDeviceProductModelCode()},
                              {"sys.manufacturer", NativeInfo::GetDeviceManufacturer(true)},
                              {"sys.locale", NativeInfo::GetLocale()},
                              {"sys.build", Engine::EnumName(CommonConfig::GetConfig().BuildType())},
                              {"sys.carrier", NativeInfo::GetDeviceCarrier()},
                              {"sys.push_enabled", NativeInfo::GetPushNotificationsEnabled()},
                              {"sys.processor_count", device.ProcessorCount},
                              {"sys.is_rooted", isRooted ? int32_t(*isRooted) : -1},
                              {"sys.gpu_name", device.GraphicsVendor + " " + device.GraphicsName},
                              {"sys.processor_frequency_mhz", device.ProcessorFrequency},
                              {"sys.android_version_code", NumberOrText(NativeInfo::GetAppBuildNumber())},
                              {"sys.system_memory", device.MemoryMb},
                              {"sys.graphics_memory", device.GraphicsMemoryMb}};
  for (const auto& [key, value] : Get<DevicePropertiesStorage>().GetAll()) properties[key] = value;
  return properties;
}

Engine::ValueMap StandardPropertiesRepository::GetRegisterProperties(const std::string& platform,
                                                                     const std::string& store) const {
  return {{"sys.client_generated_id", _clientId.ClientId},
          {"sys.ctx_install", _clientId.ClientId},
          {"sys.platform", platform},
          {"sys.store", store},
          {"sys.build_target", platform},
          {"sys.distribution_channel", Get<DistributionChannelProvider>().DistributionChannelValue()}};
}

Engine::ValueMap DefaultStandardPropertiesRepository::GetRegisterProperties() const {
  return StandardPropertiesRepository::GetRegisterProperties("other", "other");
}

Engine::ValueMap AndroidStandardPropertiesRepository::GetRegisterProperties() const {
  auto properties = StandardPropertiesRepository::GetRegisterProperties("android", Get<StoreProvider>().Store());
  properties["sys.android_id"] = NativeInfo::GetAndroidID();
  properties["sys.mac_address"] = NativeInfo::GetMacAddress(false);
  std::string advertisingId = Get<AdvertisingIdProvider>().AdvertisingId.Get();
  std::string appSetId = Get<VendorIdProvider>().AppSetId.Get();
  if (!advertisingId.empty() && advertisingId != "none") properties["sys.google_advertising_id"] = advertisingId;
  if (!appSetId.empty()) properties["sys.app_set_id"] = appSetId;
  return properties;
}

Engine::Routine AndroidStandardPropertiesRepository::WaitForDeviceIds() {
  co_await WaitUntilWithTimeout(
      [] {
        return !Get<AdvertisingIdProvider>().AdvertisingId.Get().empty() &&
               !Get<VendorIdProvider>().AppSetId.Get().empty();
      },
      10);
}

StandardPropertiesRepository& StandardPropertiesFactory::Get(const ClientIdProvider& clientId) {
  using Factory = KestrixServiceFactory;
  if (Engine::Device().Platform != Engine::Platform::Android) {
    return Factory::Make<DefaultStandardPropertiesRepository>(clientId);
  }
  return Factory::Make<AndroidStandardPropertiesRepository>(clientId);
}

}  // namespace Kestrix::Analytics
