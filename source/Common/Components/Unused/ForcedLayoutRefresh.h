#pragma once

#include "engine/scene/Component.h"

namespace Quib {

// Updates the layout group around it whenever it is enabled.
class ForcedLayoutRefresh : public Engine::Component {
 public:
  void HandleEnable() override;
  DESCRIBED(ForcedLayoutRefresh)
};

}  // namespace Quib
