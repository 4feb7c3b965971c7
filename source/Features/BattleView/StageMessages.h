#pragma once

#include <cstdint>
#include <string>

#include "engine/core/Object.h"

// Messages: the battle's stages, their cameras and voices.
namespace Quib {

class ShakePresetData;
enum class EStage : int32_t;

struct StageChangeMessage {
  EStage Stage = {};
  bool ShouldMirrorImage = false;  // a defender acts in close-up
};
struct ExitVadovCameraMessage {};  // back from the close-up
struct ShakeCameraMessage {
  Engine::Ref<ShakePresetData> PresetData;
};
struct DamageOutcomeMessage {
  bool IsCriticalHit = false;
  std::string PerpetratorId, PerpetratorName, TargetName;
};

}  // namespace Quib
