#pragma once

#include "engine/scene/Component.h"

namespace Quib {

class ShakePresetData;
struct ShakeCameraMessage;

// Shakes its object, and with it the cameras below. At rest the object stands at its parent's place.
class CameraShakeManager : public Engine::Component {
 public:
  void PlayCameraShake(const Engine::Ref<ShakePresetData>& presetData);  // replaces the shake that still runs

  void HandleEnable() override { Listen(true); }
  void HandleDisable() override;

 private:
  void Listen(bool isOn);
  void HandleShake(const ShakeCameraMessage& message);
  Engine::Routine Shake(Engine::Ref<ShakePresetData> preset);
  void Rest();

  Engine::RoutineHandle _shake;
  DESCRIBED(CameraShakeManager)
};

}  // namespace Quib
