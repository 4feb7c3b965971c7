#pragma once

#include <optional>
#include <string>

namespace Quib {

class GIModel;

// Where the picture of an item is found. Code that shows items should use this, so that an item looks the same
// everywhere.
struct IconLocation {
  std::string SetupId = {};  // if set, AssetFacade::TryGetGameItemIconByTypeAsync may have the icon: try it first
  std::string Path = {}, OtherPath = {};  // in the content bundles; OtherPath is used if Path is missing
  std::string Address = {};               // an address from which it is downloaded
  bool operator==(const IconLocation&) const = default;
};
IconLocation FindIconLocation(const GIModel& item);

// The bundle with the icon of a catalogue item. Known only for some types of items, otherwise empty.
std::optional<std::string> TryGetBundleNameFromGameItemId(const std::string& gameItemId);

}  // namespace Quib
