#pragma once

#include "engine/core/Object.h"
#include "source/Features/BattleView/Director/StagePart.h"

namespace Quib {

struct ISceneObject;

// Mirrors the pictures of the cameras that props and fighters carry while a defender acts.
class MirrorCameraController : public StagePart {
 public:
  using StagePart::StagePart;
  void TrySetMirrorCamera(const ISceneObject& sceneObject);  // does nothing for an object without a camera
};

}  // namespace Quib
