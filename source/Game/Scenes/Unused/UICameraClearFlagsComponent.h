#pragma once

#include "engine/scene/Component.h"

namespace Quib {

// The interface's camera leaves what others drew when it isn't alone.
class UICameraClearFlagsComponent : public Engine::Component {
 public:
  void HandleSceneStart() override;
  DESCRIBED(UICameraClearFlagsComponent)
};

}  // namespace Quib
