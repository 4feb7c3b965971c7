#pragma once

#include "source/Features/BattleView/Stage/BaseSceneObject.h"

namespace Quib {

class CameraProp;

// A thing that skills bring onto the stage; some carry a camera.
class PropSceneObject : public BaseSceneObject {
 public:
  void Recycle();  // its camera shows nothing until a clip switches it on

 private:
  Engine::Ref<CameraProp> _cameraProp;  // none: the first one below it
  DESCRIBED(PropSceneObject)
};

}  // namespace Quib
