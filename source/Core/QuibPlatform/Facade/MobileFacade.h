#pragma once

#include "engine/core/Object.h"

namespace Quib {

// The settings of this device.
class MobileFacade : public Engine::Object {
 public:
  bool BlockAndroidBackButton = false;
};

}  // namespace Quib
