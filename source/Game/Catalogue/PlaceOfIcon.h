#pragma once

#include <optional>
#include <string>

namespace Quib {

class GIModel;

// Where the picture of an item lies. Whoever shows an item asks here, so it looks the same everywhere.
struct IconPlace {
  std::string SetupId = {};  // the setup may have it ready, by AssetFacade::TryGetGameItemIconByTypeAsync; if not:
  std::string Path = {}, OtherPath = {};  // in the content's bundles; the second one stands in for a missing first one
  std::string Address = {};               // outside of them, to be downloaded
  bool operator==(const IconPlace&) const = default;
};
IconPlace PlaceOfIcon(const GIModel& item);

// The bundle with the icon of a catalogue item. None: it has none of its own.
std::optional<std::string> TryGetBundleNameFromGameItemId(const std::string& gameItemId);

}  // namespace Quib
