#pragma once

#include "engine/scene/Component.h"

namespace Quib {

// Lets the town's camera show a canvas that stands in the town, whichever scene it comes from.
class HomeCanvasSetup : public Engine::Component {
 public:
  void HandleSceneStart() override;
  DESCRIBED(HomeCanvasSetup)
};

}  // namespace Quib
