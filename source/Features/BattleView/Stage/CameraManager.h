#pragma once

#include "engine/scene/SceneObject.h"
#include "source/Features/BattleView/Director/StagePart.h"

namespace Quib {

class ShakePresetData;

// Switches between the cameras of the battle.
class CameraManager : public StagePart {
 public:
  using StagePart::StagePart;

  // The reference lies on the plane at which defenders are mirrored. Null: the stage's own reference.
  void SetCamera(const std::string& cameraIdentifier,
                 const Engine::Ref<Engine::SceneObject>& mirrorCameraReference = {});
  void ShakeStageCamera(const Engine::Ref<ShakePresetData>& preset);  // null: does nothing
};

// While it is enabled, the prop's own camera replaces the stage's cameras.
class CameraProp : public Engine::Component {
 public:
  void HandleEnable() override;
  void HandleDisable() override;
  DESCRIBED(CameraProp)
};

}  // namespace Quib
