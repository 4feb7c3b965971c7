#pragma once

#include "sdk/ads/AdsModels.h"

namespace Kestrix::Ads {

// Reads the ad descriptions of the networks, each in its own JSON format. Missing or invalid values stay unset.
struct NetworkImpressions {
  static ImpressionData ReadMax(const std::string& json);
  static ImpressionData ReadNimbus(const std::string& json);
};

}  // namespace Kestrix::Ads
