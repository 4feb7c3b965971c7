#pragma once

#include "engine/scene/Component.h"

namespace Quib {

// Has the layout group around it placed anew whenever it is enabled.
class ForcedLayoutRefresh : public Engine::Component {
 public:
  void HandleEnable() override;
  DESCRIBED(ForcedLayoutRefresh)
};

}  // namespace Quib
