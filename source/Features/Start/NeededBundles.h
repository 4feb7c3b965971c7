#pragma once

#include <string>
#include <vector>

namespace Quib {

// The bundles without which a start would stand still, or end in battles full of zeros. All others may come late.
struct NeededBundles {
  // Those of which the device has no readable copy. What is damaged is forgotten, so that it can be fetched again.
  static std::vector<std::string> Missing();
  // Whether the device is full or the host out of reach. The loading ends there; the player's answer begins it anew.
  static void TellWhatIsMissing(const std::string& bundleName);
};

}  // namespace Quib
