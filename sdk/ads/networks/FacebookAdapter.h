#pragma once

#include "engine/core/Object.h"

namespace Kestrix::Ads {

// Delivers no ads; it only has to know whether the player's data may be shared.
struct FacebookAdapter : Engine::Object {
  void SetDataSharingConsentStatus(bool isGranted) const;
};

}  // namespace Kestrix::Ads
