#pragma once

#include <string>

namespace Quib {

struct BgColorSet;

// Gives the background behind the screens the colours of an event, or its own again.
struct ZanrickBackgroundHelper {
  static void ChangeBackgroundColor(const std::string& topColor, const std::string& centerColor,
                                    const std::string& bottomColor);  // "#RRGGBB"
  static void ChangeBackgroundColor(const BgColorSet& colorSet);
  static void SetDefaultBackground();
};

}  // namespace Quib
