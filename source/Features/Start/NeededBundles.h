#pragma once

#include <string>
#include <vector>

namespace Quib {

// The bundles without which the start would hang, or battles would have only zeros as values. All others may be loaded
// later.
struct NeededBundles {
  // Returns the bundles of which the device has no readable copy. Damaged copies are removed, so that they are
  // downloaded again.
  static std::vector<std::string> Missing();
  // Shows an error that says whether the device is full or the server can't be reached. This ends the loading; the
  // error's button restarts the game.
  static void ShowMissingBundleError(const std::string& bundleName);
};

}  // namespace Quib
