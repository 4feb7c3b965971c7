#pragma once

#include "source/Features/BattleView/Stage/BaseSceneObject.h"

namespace Quib {

class CameraProp;

// A prop of skills; some carry a camera.
class PropSceneObject : public BaseSceneObject {
 public:
  void Recycle();  // switches its camera off, until a clip switches it on

 private:
  Engine::Ref<CameraProp> _cameraProp;  // none: the first CameraProp below this object
  DESCRIBED(PropSceneObject)
};

}  // namespace Quib
