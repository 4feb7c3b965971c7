#pragma once

#include "engine/device/Device.h"

namespace Quib {

// The settings of this device.
class MobileFacade : public Engine::Object {
 public:
  static std::string GetClientVersionForBackend() { return Engine::Device().Version; }

  bool BlockAndroidBackButton = false;
};

}  // namespace Quib
