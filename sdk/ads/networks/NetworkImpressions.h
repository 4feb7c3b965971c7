#pragma once

#include "sdk/ads/AdsModels.h"

namespace Kestrix::Ads {

// Reads the ad descriptions of the networks, each in its own JSON format. A missing value gives 0, an empty text or
// "unknown".
struct NetworkImpressions {
  static ImpressionData ReadMax(const std::string& json);
  static ImpressionData ReadNimbus(const std::string& json);
};

}  // namespace Kestrix::Ads
