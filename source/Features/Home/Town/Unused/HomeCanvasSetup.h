#pragma once

#include "engine/scene/Component.h"

namespace Quib {

// A canvas that stands in the town is seen by the town's camera, whichever scene it comes from.
class HomeCanvasSetup : public Engine::Component {
 public:
  void HandleSceneStart() override;
  DESCRIBED(HomeCanvasSetup)
};

}  // namespace Quib
