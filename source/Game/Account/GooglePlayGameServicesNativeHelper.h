#pragma once

#include "engine/device/Bridge.h"

namespace Quib {

struct GooglePlayGameServicesNativeHelper {
  // Google's services answer 0 when they can be used.
  static bool IsPlayServicesAvailable() {
    return Engine::Bridge::Call("GoogleApiAvailability.IsGooglePlayServicesAvailable", {}, 0).ToInt() == 0;
  }
};

}  // namespace Quib
