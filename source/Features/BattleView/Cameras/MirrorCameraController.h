#pragma once

#include "engine/core/Object.h"
#include "source/Features/BattleView/Director/StagePart.h"

namespace Quib {

struct ISceneObject;

// Turns round the pictures of cameras that props and fighters carry, while a defender acts.
class MirrorCameraController : public StagePart {
 public:
  using StagePart::StagePart;
  void TrySetMirrorCamera(const ISceneObject& sceneObject);  // without a camera of its own: nothing
};

}  // namespace Quib
