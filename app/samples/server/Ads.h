#pragma once

#include "app/samples/server/Answer.h"

namespace Quib::Samples {

// How many watched videos may still be rewarded, by placement: "TOTEM". An ad network would report each video to the
// server; here the tests do.
struct WatchedVideos {
  std::map<std::string, int32_t> ByPlacement;
};

}  // namespace Quib::Samples
