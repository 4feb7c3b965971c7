#pragma once

#include <string>
#include <vector>

#include "engine/assets/DataAsset.h"

namespace Quib {

ENUM(ETextureQuality, FullRes = 0, HalfRes = 1, QuarterRes = 2, EighthRes = 3);

// Which devices count as weak, and what the game then reduces.
struct LowEndSettingsConfig : Engine::DataAsset {
  int32_t LowEndMemoryMBLimitIOS = 1024, LowEndMemoryMBLimitAndroid = 2048;
  std::vector<std::string> DevicesModelsBlackList, GPUBlackList;  // whole names of models, parts of names of GPUs
  ETextureQuality TextureQuality = ETextureQuality::HalfRes;
  int32_t BlendWeights = 1, ParticleRaycastBudget = 1024;
  int32_t LowEndLRUScenesQueueSize = 1, HighEndLRUScenesQueueSize = 2;
  int32_t LowEndFrequentlyUsedScenesListSize = 2, HighEndFrequentlyUsedScenesListSize = 4;
  int32_t LowEndMaxNumberOfSpawnedCharactersInCityBuilder = 10;
  int32_t MiddleEndMaxNumberOfSpawnedCharactersInCityBuilder = 20;
  int32_t HighEndMaxNumberOfSpawnedCharactersInCityBuilder = 30;
  DESCRIBED(LowEndSettingsConfig)
};

// How much this device can do.
struct DeviceUtility {
  // for tests by hand: a device with this entry counts as weak
  static constexpr const char* FakeLowEndDevicePlayerPrefsKey = "fakeLowEndDevice";

  static void Initialize();  // at the start of the game: a weak device draws with less detail
  static bool IsLowEndDevice();
  static bool IsDeviceInBlackList();
  static bool IsGPUInBlackList();
  static int32_t GetLRUScenesQueueSize();
  static int32_t GetFrequentlyUsedScenesListSize();
  static int32_t GetMaxSpawnedCharactersInCityBuilder();
  static void ApplyHighPerformanceMode(bool enable);  // 60 frames a second instead of 30
};

}  // namespace Quib
