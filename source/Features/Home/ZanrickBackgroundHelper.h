#pragma once

#include <string>

namespace Quib {

struct BgColorSet;

// Sets the colours of the background behind the screens to those of an event, or back to the default.
struct ZanrickBackgroundHelper {
  static void ChangeBackgroundColor(const std::string& topColor, const std::string& centerColor,
                                    const std::string& bottomColor);  // "#RRGGBB"
  static void ChangeBackgroundColor(const BgColorSet& colorSet);
  static void SetDefaultBackground();
};

}  // namespace Quib
