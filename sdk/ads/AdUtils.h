#pragma once

#include <cmath>

#include "sdk/ads/AdsEnums.h"

namespace Kestrix::Ads {

// Networks report the revenue of one impression, while bids and floor prices are per thousand (CPM).
struct AdUtils {
  static double ToCpm(double impressionRevenue) { return impressionRevenue * 1000; }
  static double ToImpressionRevenue(double cpm) { return cpm / 1000; }
  static ImpressionPrecision ToImpressionPrecision(std::string_view text) {
    return Engine::EnumValue<ImpressionPrecision>(text, true).value_or(ImpressionPrecision::UNKNOWN);
  }
  static bool AreEqual(double a, double b) { return std::abs(a - b) < 1e-7; }
  static bool IsZero(double value) { return AreEqual(value, 0); }
};

}  // namespace Kestrix::Ads
