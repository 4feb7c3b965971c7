/*
 * Checks how banner sizes and lengths are converted between density-independent pixels, pixels of
 * the game and pixels of the display. Each test describes a device first and creates the helper
 * afterwards, so that it sees the right values. The size of the screen may differ from the display
 * size that the bridge reports, and the ratio of the two scales the lengths.
 */
#include "sdk/ads/networks/PlatformHelper.h"

#include <gtest/gtest.h>

#include "engine/Application.h"
#include "engine/device/Bridge.h"

namespace Kestrix::Ads {
namespace {

struct PlatformHelperTest : testing::Test {
  void SetDevice(int32_t width, int32_t height, float dpi, Engine::Any displayWidth, Engine::Any displayHeight) {
    Engine::Device().ScreenWidth = width;
    Engine::Device().ScreenHeight = height;
    Engine::Device().ScreenDpi = dpi;
    Engine::Bridge::SetResponse("com.kestrix.ads.PlatformHelperBridge.getDisplayWidth", displayWidth);
    Engine::Bridge::SetResponse("com.kestrix.ads.PlatformHelperBridge.getDisplayHeight", displayHeight);
  }
  Engine::Application App{{}};
};

TEST_F(PlatformHelperTest, BannersAreWiderOnTablets) {
  // The density is 420 / 160 = 2.625, so a banner of 320 x 50 takes 840 x 131 pixels (131.25
  // before rounding).
  SetDevice(1080, 1920, 420, 1080, 1920);
  PlatformHelper phone;
  EXPECT_EQ(phone.GetBannerWidthForNative(), 840);
  EXPECT_EQ(phone.GetBannerHeightForNative(), 131);
  EXPECT_EQ(phone.GetBannerWidthDp(), 320);

  // The density is 320 / 160 = 2, and the wider tablet banner of 728 x 90 gives 1456 x 180.
  SetDevice(1600, 2560, 320, 1600, 2560);
  PlatformHelper tablet;
  EXPECT_EQ(tablet.GetBannerWidthForNative(), 1456);
  EXPECT_EQ(tablet.GetBannerHeightForNative(), 180);
  EXPECT_EQ(tablet.GetBannerHeightDp(), 90);
}

TEST_F(PlatformHelperTest, LengthsAreScaledIfTheGameIsSmallerThanTheDisplay) {
  // The display is 1080 / 720 = 1.5 times as wide as the game. 50 units are 131.25 display pixels
  // and thus 87.5 game pixels, given as 87, and the banner of 840 display pixels takes 560 in the
  // game.
  SetDevice(720, 1280, 420, 1080, 1920);
  PlatformHelper helper;
  EXPECT_EQ(helper.AdaptHorizontallyToPlatform(100), 150);
  EXPECT_EQ(helper.AdaptVerticallyToPlatform(100), 150);
  EXPECT_EQ(helper.AdaptHorizontallyToPlatform(1), 2);  // rounded up
  EXPECT_EQ(helper.HorizontallyConvertFromDensityIndependentPixels(50), 87);
  EXPECT_EQ(helper.GetBannerWidthPx(), 840);
  EXPECT_EQ(helper.GetBannerWidthPx(true), 560);
}

TEST_F(PlatformHelperTest, UnknownDisplaySizesLeaveLengthsUnchanged) {
  // An absent, zero or negative size gives no usable ratio, so the factor is 1. The dpi of 0
  // likewise leaves 50 units at 50 pixels.
  for (const Engine::Any& unknown : {Engine::Any(), Engine::Any(0), Engine::Any(-1)}) {
    SetDevice(320, 480, 0, unknown, unknown);
    PlatformHelper helper;
    EXPECT_EQ(helper.AdaptHorizontallyToPlatform(100), 100);
    EXPECT_EQ(helper.VerticallyConvertFromDensityIndependentPixels(50), 50);
    EXPECT_EQ(helper.GetBannerHeightPx(true), 50);
  }
  // Three helpers made three requests, so each asks for the width once, however many conversions
  // follow.
  EXPECT_EQ(Engine::Bridge::Calls("com.kestrix.ads.PlatformHelperBridge.getDisplayWidth").size(), 3u);
}

}  // namespace
}  // namespace Kestrix::Ads
