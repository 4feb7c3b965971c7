#pragma once

#include "engine/scene/SceneObject.h"
#include "source/Features/BattleView/Director/StagePart.h"

namespace Quib {

class ShakePresetData;

// Shows the battle through one camera or another.
class CameraManager : public StagePart {
 public:
  using StagePart::StagePart;

  // The reference lies on the plane at which defenders are mirrored; none: that of the stage.
  void SetCamera(const std::string& cameraIdentifier,
                 const Engine::Ref<Engine::SceneObject>& mirrorCameraReference = {});
  void ShakeStageCamera(const Engine::Ref<ShakePresetData>& preset);  // none: nothing
};

// While it is enabled, a prop's own camera shows the battle alone.
class CameraProp : public Engine::Component {
 public:
  void HandleEnable() override;
  void HandleDisable() override;
  DESCRIBED(CameraProp)
};

}  // namespace Quib
