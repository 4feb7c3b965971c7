#pragma once

#include "app/samples/server/Answer.h"

namespace Quib::Samples {

// The videos for which a player still gets something, by placement: "TOTEM". An ad network would tell the server of each;
// here whoever plays with it does.
struct WatchedVideos {
  std::map<std::string, int32_t> ByPlacement;
};

}  // namespace Quib::Samples
