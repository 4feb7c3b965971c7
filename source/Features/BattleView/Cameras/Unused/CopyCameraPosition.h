#pragma once

#include "engine/scene/Component.h"

namespace Quib {

// Follows the battle's camera, or the one that shows the defenders.
class CopyCameraPosition : public Engine::Component {
 public:
  bool IsMirrorCamera = false;
  void HandleFrame() override;
  DESCRIBED(CopyCameraPosition)
};

}  // namespace Quib
