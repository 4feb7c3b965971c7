#pragma once

#include "engine/core/Type.h"

namespace Kestrix {

// Functions called by the device's native layer, on its own threads and by these names. The work is done on the main
// thread.
class CoreAndroidBridge : public Engine::Object {
 public:
  CoreAndroidBridge();

 private:
  void AndroidMessage(const std::string& objectName, const std::string& methodName, const std::string& message);
  void HandleNativeOpenUrl(const std::string& uri);
  void AndroidTrimMessage(int32_t level);  // memory is low
  void OnPermissionGranted(const std::string& permission);
  void OnPermissionDeniedShowRationale(const std::string& permission);
  void OnPermissionDenied(const std::string& permission);
  void OnEmulatorCheckNative(bool isEmulator);
  DESCRIBED(CoreAndroidBridge)
};

}  // namespace Kestrix
