#pragma once

#include "app/samples/server/Endpoint.h"

namespace Quib::Samples {

// The number of watched videos whose reward hasn't been claimed yet, by placement: "TOTEM". An ad network would report
// each video to the server; here the tests do it.
struct WatchedVideos {
  std::map<std::string, int32_t> ByPlacement;
};

}  // namespace Quib::Samples
