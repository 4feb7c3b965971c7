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
static Engine::ValueMap Ask() {
  auto answer = Engine::JavaObject::Class("com.kestrix.engine.AndroidNativeInfo")
                    .Call("getNativeProperties", Engine::JavaObject::Activity());
  Engine::ValueMap told;
  for (size_t i = 0; i + 1 < answer.Count(); i += 2) told.Add(answer[i].Get<std::string>(), answer[i + 1]);
  return told;
}

NativeSessionProperties NativeSessionProperties::Read() {
  try {
    const Engine::ValueMap told = Ask();
    NativeSessionProperties read;
    for (auto [key, text] : _texts) read.*text = told.at(key).IsNone() ? Unknown : told.at(key).ToText();
    read.IsRooted = told.at("isRooted").ToBool();
    read.TimeZoneOffset = int32_t(told.at("timeZoneOffset").ToInt());
    return read;
  } catch (const std::exception&) { return {}; }
}

const NativeSessionProperties& NativeSession::Properties() {
  return KestrixServiceFactory::GetService<NativeSession>()._properties;
}

}  // namespace Kestrix
