#pragma once

#include "engine/device/Device.h"

namespace Quib {

// The settings of this device.
class MobileFacade : public Engine::Object {
 public:
  static std::string GetClientVersionForBackend() { return Engine::Device().Version; }

  static bool EnableHighPerformance();  // 60 frames a second
  static void SetEnableHighPerformance(bool isEnabled);
  bool EnableMusic() const;  // as long as he has not chosen: as the one switch of earlier versions stood
  void SetEnableMusic(bool isEnabled);
  bool EnableSfx() const;
  void SetEnableSfx(bool isEnabled);
  bool GetLegacySoundConfiguration() const;

  bool BlockAndroidBackButton = false;
};

}  // namespace Quib
