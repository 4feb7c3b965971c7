#pragma once

#include <vector>

#include "engine/scene/Component.h"

namespace Quib {

// The colours of a gacha wheel.
class GachaMask : public Engine::Component {
 public:
  virtual void GenerateMask(const std::vector<int32_t>& colorIndices);  // one a wedge
  DESCRIBED(GachaMask)
};

}  // namespace Quib
