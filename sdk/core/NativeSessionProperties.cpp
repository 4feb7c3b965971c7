#include "sdk/core/NativeSessionProperties.h"

#include "engine/device/Bridge.h"
#include "sdk/core/KestrixServiceFactory.h"

namespace Kestrix {

static constexpr std::pair<const char*, std::string NativeSessionProperties::*> _texts[] = {
    {"deviceCarrier", &NativeSessionProperties::DeviceCarrier},
    {"idForVendor", &NativeSessionProperties::IdForVendor},
    {"locale", &NativeSessionProperties::Locale},
    {"appBuildNumber", &NativeSessionProperties::AppBuildNumber},
    {"deviceBrand", &NativeSessionProperties::DeviceBrand},
    {"deviceManufacturer", &NativeSessionProperties::DeviceManufacturer},
    {"deviceModel", &NativeSessionProperties::DeviceModel},
    {"openGLVersion", &NativeSessionProperties::OpenGLVersion},
    {"androidId", &NativeSessionProperties::AndroidId},
    {"macAddress", &NativeSessionProperties::MacAddress},
    {"deviceId", &NativeSessionProperties::DeviceId}};

// The device returns a single list of alternating keys and values.
static Engine::ValueMap ReadProperties() {
  auto response = Engine::JavaObject::Class("com.kestrix.engine.AndroidNativeInfo")
                      .Call("getNativeProperties", Engine::JavaObject::Activity());
  Engine::ValueMap properties;
  for (size_t i = 0; i + 1 < response.Count(); i += 2) properties.Add(response[i].Get<std::string>(), response[i + 1]);
  return properties;
}

NativeSessionProperties NativeSessionProperties::Read() {
  try {
    const Engine::ValueMap properties = ReadProperties();
    NativeSessionProperties read;
    for (auto [key, text] : _texts) read.*text = properties.at(key).IsNone() ? Unknown : properties.at(key).ToText();
    read.IsRooted = properties.at("isRooted").ToBool();
    read.TimeZoneOffset = int32_t(properties.at("timeZoneOffset").ToInt());
    return read;
  } catch (const std::exception&) { return {}; }
}

const NativeSessionProperties& NativeSession::Properties() {
  return KestrixServiceFactory::GetService<NativeSession>()._properties;
}

}  // namespace Kestrix
