#pragma once

#include "engine/device/Bridge.h"

namespace Quib {

struct GooglePlayGameServicesNativeHelper {
  // 0: as Google's services say that all is well.
  static bool IsPlayServicesAvailable() {
    return Engine::Bridge::Call("GoogleApiAvailability.IsGooglePlayServicesAvailable", {}, 0).ToInt() == 0;
  }
};

}  // namespace Quib
