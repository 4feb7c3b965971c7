#pragma once

#include "source/Features/Ads/AdvertisementManager.h"

namespace Quib {

// A video that pays for something. While it runs there is no sound and nothing can be tapped; both end with it, however
// it ends.
struct PayingVideo {
  // `earned` claims what he has paid for: at once where a reward waits that he has never claimed, else when the video has
  // given one, though that may be after its end. It is held by nobody else, so it must not need a screen.
  static void Watch(EAdPlacement placement, const AdvertisementManager::Extras& extras,
                    AdvertisementManager::Action earned);
};

}  // namespace Quib
