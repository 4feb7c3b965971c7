#include "source/Common/Util/DeviceUtility.h"

#include <algorithm>
#include <cmath>

#include "engine/assets/Resources.h"
#include "engine/core/Text.h"
#include "engine/device/Device.h"
#include "engine/files/Preferences.h"
#include "source/Common/Util/StringUtils.h"

namespace Quib {

DESCRIBE(LowEndSettingsConfig, Engine::DataAsset, LowEndMemoryMBLimitIOS, LowEndMemoryMBLimitAndroid,
         DevicesModelsBlackList, GPUBlackList, TextureQuality, BlendWeights, ParticleRaycastBudget,
         LowEndLRUScenesQueueSize, HighEndLRUScenesQueueSize, LowEndFrequentlyUsedScenesListSize,
         HighEndFrequentlyUsedScenesListSize, LowEndMaxNumberOfSpawnedCharactersInCityBuilder,
         MiddleEndMaxNumberOfSpawnedCharactersInCityBuilder, HighEndMaxNumberOfSpawnedCharactersInCityBuilder);

static const LowEndSettingsConfig& Config() {
  static const LowEndSettingsConfig usual;
  auto authored = Engine::Resources::LoadIfThere<LowEndSettingsConfig>("LowEndSettingsConfig");
  return authored ? *authored : usual;
}

static bool IsListedAsLowEnd() {  // regardless of its memory
  return Engine::Preferences::Plain().Has(DeviceUtility::FakeLowEndDevicePlayerPrefsKey) ||
         DeviceUtility::IsDeviceInBlackList() || DeviceUtility::IsGPUInBlackList();
}

bool DeviceUtility::IsDeviceInBlackList() {
  const auto& models = Config().DevicesModelsBlackList;
  return std::any_of(models.begin(), models.end(), [](const std::string& model) {
    return Engine::CompareText(model, Engine::Device().Model, true) == 0;
  });
}
bool DeviceUtility::IsGPUInBlackList() {
  const auto& names = Config().GPUBlackList;
  return std::any_of(names.begin(), names.end(), [](const std::string& name) {
    return StringUtils::Contains(Engine::Device().GraphicsName, name, true);
  });
}
bool DeviceUtility::IsLowEndDevice() {
  return Engine::Device().MemoryMb <= Config().LowEndMemoryMBLimitAndroid || IsListedAsLowEnd();
}

int32_t DeviceUtility::GetLRUScenesQueueSize() {
  return IsLowEndDevice() ? Config().LowEndLRUScenesQueueSize : Config().HighEndLRUScenesQueueSize;
}
int32_t DeviceUtility::GetFrequentlyUsedScenesListSize() {
  return IsLowEndDevice() ? Config().LowEndFrequentlyUsedScenesListSize : Config().HighEndFrequentlyUsedScenesListSize;
}
int32_t DeviceUtility::GetMaxSpawnedCharactersInCityBuilder() {
  int32_t memory = Engine::Device().MemoryMb;
  if (memory <= Config().LowEndMemoryMBLimitIOS || IsListedAsLowEnd()) {
    return Config().LowEndMaxNumberOfSpawnedCharactersInCityBuilder;
  }
  return memory <= Config().LowEndMemoryMBLimitAndroid ? Config().MiddleEndMaxNumberOfSpawnedCharactersInCityBuilder
                                                       : Config().HighEndMaxNumberOfSpawnedCharactersInCityBuilder;
}

void DeviceUtility::Initialize() {
  if (!IsLowEndDevice()) return;
  Engine::DeviceFacts& device = Engine::Device();
  device.AnisotropicFiltering = 0;
  device.SkinWeights = Config().BlendWeights;
  device.ParticleRayBudget = Config().ParticleRaycastBudget;
  device.TextureMipLimit = int32_t(Config().TextureQuality);
}

void DeviceUtility::ApplyHighPerformanceMode(bool enable) {
  Engine::DeviceFacts& device = Engine::Device();
  int32_t target = enable ? 60 : 30;
  device.VerticalSync = std::clamp(int32_t(std::nearbyint(float(device.RefreshRate) / float(target))), 1, 4);
  device.TargetFrameRate = target;
}

}  // namespace Quib
