#pragma once

#include <string>

namespace Quib {

// An alliance's flag: the assets of its emblem and of its colours.
struct AllianceFlagSourceAndPaletteAssetIds {
  std::string FlagSourceAssetId, FlagPaletteAssetId;
  bool operator==(const AllianceFlagSourceAndPaletteAssetIds&) const = default;
};

}  // namespace Quib
