/*
 * Finds a shake's settings by searching the setup's list from front to back.
 */
#include "source/Features/BattleView/Cameras/CameraShakePresets.h"

#include "engine/core/Text.h"

namespace Quib {

DESCRIBE(ShakePresetData, Engine::DataAsset, PositionInfluence, RotationInfluence, Magnitude, Roughness, FadeInDelay,
         FadeOutDelay);
DESCRIBE(CameraShakePreset, void, ShakeIdentifier, Data);
DESCRIBE(VadovCameraShakeSetup, Engine::DataAsset, Presets);

Engine::Ref<ShakePresetData> VadovCameraShakeSetup::GetPresetData(const std::string& identifier) const {
  for (const CameraShakePreset& preset : Presets) {
    // If a name occurs twice, the first entry wins. An unknown name gives a null reference, for
    // which callers must check.
    if (Engine::CompareText(preset.ShakeIdentifier, identifier, true) == 0) return preset.Data;
  }
  return {};
}

}  // namespace Quib
