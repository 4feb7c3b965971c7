#include "sdk/ads/networks/PlatformHelper.h"

#include <cmath>

#include "sdk/ads/networks/NetworkLibrary.h"
#include "sdk/core/CorePackage.h"

namespace Kestrix::Ads {

static NetworkLibrary Bridge() { return NetworkLibrary("com.kestrix.ads.PlatformHelperBridge"); }

float PlatformHelper::GetSafeDpi() {
  float dpi = Engine::Device().ScreenDpi;
  return dpi > 0 ? dpi : 160;
}

// The number of display pixels per dp.
static float Scale() { return PlatformHelper::GetSafeDpi() / 160; }

static bool IsTablet() {
  const Engine::DeviceFacts& device = Engine::Device();
  float dpi = PlatformHelper::GetSafeDpi();
  return std::hypot(double(float(device.ScreenWidth) / dpi), double(float(device.ScreenHeight) / dpi)) > 6.9;
}

bool PlatformHelper::IsAdTrackingEnabled() const { return CorePackage::CoreApi->GooglePlayAdTrackingEnabled(); }
void PlatformHelper::CreateAdsFragment() const { Bridge().Call<void>("createAdsFragment"); }
void PlatformHelper::SetGDPRConsentString() const { Bridge().Call<void>("setGDPRString"); }

// ---- One side of the screen

// Returns the number of game pixels per display pixel. If the display's size is unknown, both are the same.
float PlatformHelper::Side::Factor() {
  int32_t screen = Engine::Device().*Screen;
  if (Native <= 0) Native = Bridge().Call<int32_t>(SizeFunction);
  if (Native <= 0) Native = screen;
  return Native > 0 ? float(screen) / float(Native) : 1;
}
int32_t PlatformHelper::Side::ToNative(int32_t pixels) { return int32_t(std::ceil(float(pixels) / Factor())); }
int32_t PlatformHelper::Side::FromNative(int32_t pixels) { return int32_t(float(pixels) * Factor()); }

int32_t PlatformHelper::AdaptHorizontallyToPlatform(int32_t x) { return _horizontal.ToNative(x); }
int32_t PlatformHelper::AdaptVerticallyToPlatform(int32_t y) { return _vertical.ToNative(y); }
int32_t PlatformHelper::HorizontallyConvertFromDensityIndependentPixels(float dps) {
  return _horizontal.FromNative(int32_t(Scale() * dps));
}
int32_t PlatformHelper::VerticallyConvertFromDensityIndependentPixels(float dps) {
  return _vertical.FromNative(int32_t(Scale() * dps));
}

// ---- Banners

int32_t PlatformHelper::GetBannerWidthDp() const { return IsTablet() ? 728 : 320; }
int32_t PlatformHelper::GetBannerHeightDp() const { return IsTablet() ? 90 : 50; }
int32_t PlatformHelper::GetBannerWidthForNative() const { return int32_t(float(GetBannerWidthDp()) * Scale()); }
int32_t PlatformHelper::GetBannerHeightForNative() const { return int32_t(float(GetBannerHeightDp()) * Scale()); }
int32_t PlatformHelper::GetBannerWidthPx(bool applyDeviceScaleFactor) {
  int32_t width = GetBannerWidthForNative();
  return applyDeviceScaleFactor ? _horizontal.FromNative(width) : width;
}
int32_t PlatformHelper::GetBannerHeightPx(bool applyDeviceScaleFactor) {
  int32_t height = GetBannerHeightForNative();
  return applyDeviceScaleFactor ? _vertical.FromNative(height) : height;
}

}  // namespace Kestrix::Ads
