#pragma once

#include "source/Features/Ads/AdvertisementManager.h"

namespace Quib {

// A video that pays for something. While it runs, the game is silent and taps are blocked; both end with the video,
// however it ends.
struct PayingVideo {
  // `earned` claims what the player has paid for: at once if an earlier reward was never claimed, else when the video
  // gives its reward, which may be after its end. By then the screen may be gone, so it must not need one.
  static void Watch(EAdPlacement placement, const AdvertisementManager::Extras& extras,
                    AdvertisementManager::Action earned);
};

}  // namespace Quib
