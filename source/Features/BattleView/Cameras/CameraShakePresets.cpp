#include "source/Features/BattleView/Cameras/CameraShakePresets.h"

#include "engine/core/Error.h"

namespace Quib {

DESCRIBE(ShakePresetData, Engine::DataAsset, PositionInfluence, RotationInfluence, Magnitude, Roughness, FadeInDelay,
         FadeOutDelay);
DESCRIBE(CameraShakePreset, void, ShakeIdentifier, Data);
DESCRIBE(VadovCameraShakeSetup, Engine::DataAsset, Presets);

Engine::Ref<ShakePresetData> VadovCameraShakeSetup::GetPresetData(const std::string&) const {
  Engine::NotBuilt("VadovCameraShakeSetup::GetPresetData");
}

}  // namespace Quib
