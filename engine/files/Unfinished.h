#pragma once

#include "engine/files/Crypto.h"
#include "engine/files/Encoding.h"

namespace Engine {

// An unfinished file or folder, or one that is being deleted, has this extension. If the game is killed, the next start
// deletes what is left of them.
inline constexpr const char* UnfinishedExtension = ".part";
inline std::string UnfinishedName(const std::string& path) {
  return path + "." + Hex(RandomBytes(4)) + UnfinishedExtension;
}

}  // namespace Engine
