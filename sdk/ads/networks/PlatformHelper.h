#pragma once

#include "engine/device/Device.h"

namespace Kestrix::Ads {

// Converts sizes between the game's pixels, the display's own pixels, and dp (160 per inch).
class PlatformHelper : public Engine::Object {
 public:
  static float GetSafeDpi();  // 160 if unknown

  bool IsAdTrackingEnabled() const;
  bool IsFullscreenAdVisible() const { return false; }  // no platform reports this
  void CreateAdsFragment() const;                       // where the device shows its ads
  void SetGDPRConsentString() const;                    // passes the player's consent to the networks on the device

  // From the game's pixels to the display's.
  int32_t AdaptHorizontallyToPlatform(int32_t x);
  int32_t AdaptVerticallyToPlatform(int32_t y);
  // From dp to the game's pixels.
  int32_t HorizontallyConvertFromDensityIndependentPixels(float dps);
  int32_t VerticallyConvertFromDensityIndependentPixels(float dps);

  int32_t GetBannerWidthDp() const;
  int32_t GetBannerHeightDp() const;
  int32_t GetBannerWidthForNative() const;  // in the display's pixels
  int32_t GetBannerHeightForNative() const;
  // In the display's pixels, or in the game's if `applyDeviceScaleFactor` is true.
  int32_t GetBannerWidthPx(bool applyDeviceScaleFactor = false);
  int32_t GetBannerHeightPx(bool applyDeviceScaleFactor = false);

 private:
  struct Side {
    int32_t Engine::DeviceFacts::* Screen;
    const char* SizeFunction;  // the function that returns the size; called once
    int32_t Native = 0;
    float Factor();
    int32_t ToNative(int32_t pixels);
    int32_t FromNative(int32_t pixels);
  };
  Side _horizontal{&Engine::DeviceFacts::ScreenWidth, "getDisplayWidth"};
  Side _vertical{&Engine::DeviceFacts::ScreenHeight, "getDisplayHeight"};
};

}  // namespace Kestrix::Ads
