#pragma once

#include "engine/files/Crypto.h"
#include "engine/files/Encoding.h"

namespace Engine {

// A file or folder that isn't whole yet, or is being deleted, has a name of its own beside the path. What a killed game
// leaves under such a name is deleted at the next start.
inline constexpr const char* UnfinishedExtension = ".part";
inline std::string UnfinishedName(const std::string& path) {
  return path + "." + Hex(RandomBytes(4)) + UnfinishedExtension;
}

}  // namespace Engine
