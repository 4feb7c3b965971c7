#pragma once

#include <vector>

#include "engine/assets/DataAsset.h"

namespace Quib {

// The settings of a camera shake.
class ShakePresetData : public Engine::DataAsset {
 public:
  Engine::Vector3 PositionInfluence, RotationInfluence;  // units, degrees
  float Magnitude = 0;
  float Roughness = 0;  // how fast
  // Seconds, of which each fade takes half; without a fade in the shake starts at full strength.
  float FadeInDelay = 0, FadeOutDelay = 0.1f;
  DESCRIBED(ShakePresetData)
};

struct CameraShakePreset {
  std::string ShakeIdentifier;
  Engine::Ref<ShakePresetData> Data;
  RECORD(CameraShakePreset)
};

// The camera shakes that clips can use, by name.
class VadovCameraShakeSetup : public Engine::DataAsset {
 public:
  static constexpr const char* Path = "Assets/data/vadov/VadovCameraShakeSetup.asset";
  std::vector<CameraShakePreset> Presets;
  Engine::Ref<ShakePresetData> GetPresetData(const std::string& identifier) const;  // none: unknown
  DESCRIBED(VadovCameraShakeSetup)
};

}  // namespace Quib
