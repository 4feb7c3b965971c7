/*
 * Checks how facts about the device become quality settings: memory, model and graphics chip
 * decide whether it counts as weak, and the refresh rate sets the vertical sync. The tests write
 * into the shared Engine::Device() and ask DeviceUtility again, so its answers must follow the
 * current facts. The texture limit differs: it is applied by Initialize().
 */
#include "source/Common/Util/DeviceUtility.h"

#include <gtest/gtest.h>

#include "engine/Application.h"
#include "engine/device/Device.h"
#include "engine/files/Preferences.h"
#include "tests/support/TestFolder.h"

namespace Quib {
namespace {

TEST(DeviceUtility, WeakDevicesGetLowerSettings) {
  Engine::Application app;
  app.Start();
  Engine::DeviceFacts& device = Engine::Device();
  auto facts = [&](int32_t memory) {
    device.MemoryMb = memory;
    return std::vector<int32_t>{DeviceUtility::IsLowEndDevice(), DeviceUtility::GetLRUScenesQueueSize(),
                                DeviceUtility::GetMaxSpawnedCharactersInCityBuilder()};
  };
  EXPECT_EQ(facts(2049), (std::vector<int32_t>{0, 2, 30}));
  DeviceUtility::Initialize();
  EXPECT_EQ(device.TextureMipLimit, 0);
  EXPECT_EQ(facts(2048), (std::vector<int32_t>{1, 1, 20}));
  EXPECT_EQ(facts(1024), (std::vector<int32_t>{1, 1, 10}));
  DeviceUtility::Initialize();
  EXPECT_EQ(device.TextureMipLimit, 1);
  // The value is 0 and 8000 MB is plenty, yet the device counts as weak: the key's presence
  // decides.
  Engine::Preferences::Plain().SetInt(DeviceUtility::FakeLowEndDevicePlayerPrefsKey, 0);
  EXPECT_EQ(facts(8000), (std::vector<int32_t>{1, 1, 10}));
}

TEST(DeviceUtility, WeakDevicesAreRecognizedByModelAndChip) {
  TestFolder folder;
  folder.Write("BuiltIn/LowEndSettingsConfig.asset",
               R"({"type": "LowEndSettingsConfig", "DevicesModelsBlackList": ["Brick 3"], "GPUBlackList": ["mud"]})");
  Engine::Application app({.Assets = folder.Path});
  app.Start();
  auto isWeak = [](const std::string& model, const std::string& chip) {
    Engine::Device().Model = model;
    Engine::Device().GraphicsName = chip;
    return DeviceUtility::IsLowEndDevice();
  };
  EXPECT_TRUE(isWeak("BRICK 3", ""));
  // A model must match as a whole, ignoring case, while a chip matches when its name contains a
  // listed word.
  EXPECT_FALSE(isWeak("Brick 3 Pro", "Mu-D"));
  EXPECT_TRUE(isWeak("", "Super MUD 400"));
}

TEST(DeviceUtility, TheFrameRateFitsTheScreen) {
  struct Case {
    int32_t RefreshRate, At60, At30;
  };
  // VerticalSync counts screen refreshes per frame, within 1 to 4: 90 / 60 = 1.5 gives 2, 144 / 30
  // = 4.8 gives 4, and 24 / 60 = 0.4 gives 1.
  for (auto [rate, at60, at30] : {Case{60, 1, 2}, Case{90, 2, 3}, Case{120, 2, 4}, Case{144, 2, 4}, Case{24, 1, 1}}) {
    Engine::Device().RefreshRate = rate;
    DeviceUtility::ApplyHighPerformanceMode(true);
    EXPECT_EQ(Engine::Device().VerticalSync, at60) << rate;
    DeviceUtility::ApplyHighPerformanceMode(false);
    EXPECT_EQ(Engine::Device().VerticalSync, at30) << rate;
    EXPECT_EQ(Engine::Device().TargetFrameRate, 30);
  }
}

}  // namespace
}  // namespace Quib
