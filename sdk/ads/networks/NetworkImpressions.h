#pragma once

#include "sdk/ads/AdsModels.h"

namespace Kestrix::Ads {

// What the networks tell of an ad, each in its own JSON. What is missing or can't be read is left open.
struct NetworkImpressions {
  static ImpressionData ReadMax(const std::string& json);
  static ImpressionData ReadNimbus(const std::string& json);
};

}  // namespace Kestrix::Ads
