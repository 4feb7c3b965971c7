#pragma once

#include <string>

#include "engine/core/Object.h"

namespace Kestrix {

// What the device's own layer tells of it, all at once: NativeSession::Properties().
struct NativeSessionProperties {
  static constexpr const char* Unknown = "unknown";
  static NativeSessionProperties Read();  // the defaults when the device does not tell everything

  std::string DeviceCarrier = Unknown, IdForVendor = Unknown, Locale = Unknown, AppBuildNumber = "0",
              DeviceBrand = Unknown, DeviceManufacturer = Unknown, DeviceModel = Unknown, OpenGLVersion = Unknown,
              AndroidId = Unknown, MacAddress = Unknown, DeviceId = Unknown;
  int32_t TimeZoneOffset = 0;
  bool IsRooted = false;
};

// Asks once per application.
struct NativeSession : Engine::Object {
  static const NativeSessionProperties& Properties();

 private:
  const NativeSessionProperties _properties = NativeSessionProperties::Read();
};

}  // namespace Kestrix
