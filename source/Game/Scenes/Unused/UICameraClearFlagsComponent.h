#pragma once

#include "engine/scene/Component.h"

namespace Quib {

// The interface's camera doesn't clear the picture if other cameras have drawn before it.
class UICameraClearFlagsComponent : public Engine::Component {
 public:
  void HandleSceneStart() override;
  DESCRIBED(UICameraClearFlagsComponent)
};

}  // namespace Quib
