#include "source/Features/BattleView/Effects/PropSceneObject.h"

#include "source/Common/Animation/AnimationBuffer.h"
#include "source/Features/BattleView/Stage/CameraManager.h"

namespace Quib {

DESCRIBE(PropSceneObject, BaseSceneObject, _cameraProp);

void PropSceneObject::Recycle() {
  if (!_cameraProp) _cameraProp = Owner().FindBelow<CameraProp>(/*inactiveToo=*/true);
  if (!_cameraProp || !_cameraProp->Owner().IsActiveInScene()) return;
  if (const auto buffer = Owner().Find<AnimationBuffer>()) buffer->ResetOverrideControllers();
  _cameraProp->Owner().SetActive(false);
}

}  // namespace Quib
