#pragma once

#include <string>

#include "engine/core/Object.h"

namespace Kestrix {

// The properties provided by the device's native layer, all read at once: NativeSession::Properties().
struct NativeSessionProperties {
  static constexpr const char* Unknown = "unknown";
  static NativeSessionProperties Read();  // returns only defaults if any value is missing

  std::string DeviceCarrier = Unknown, IdForVendor = Unknown, Locale = Unknown, AppBuildNumber = "0",
              DeviceBrand = Unknown, DeviceManufacturer = Unknown, DeviceModel = Unknown, OpenGLVersion = Unknown,
              AndroidId = Unknown, MacAddress = Unknown, DeviceId = Unknown;
  int32_t TimeZoneOffset = 0;
  bool IsRooted = false;
};

// Reads the properties once per application.
struct NativeSession : Engine::Object {
  static const NativeSessionProperties& Properties();

 private:
  const NativeSessionProperties _properties = NativeSessionProperties::Read();
};

}  // namespace Kestrix
