#pragma once

#include <filesystem>

namespace Quib {

// Returns the number of asset bundles that the game keeps open.
inline size_t CountOpenBundles() {
  size_t open = 0;
  for (const auto& file : std::filesystem::directory_iterator("/proc/self/fd")) {
    std::error_code gone;
    open += std::filesystem::read_symlink(file, gone).string().find("/AssetBundles/") != std::string::npos;
  }
  return open;
}

}  // namespace Quib
