#pragma once

#include <cstdint>
#include <string>

namespace Quib {

// Reserves folders for one running program: two programs that write the same files would lose the player's data, or
// overwrite each other's pictures. A missing folder is created.

// Returns false if another program still uses the folder after this many seconds.
bool LockFolder(const std::string& path, int32_t seconds = 0);
// Returns the first of "build/player", "build/player_2", … that no other program uses.
std::string LockFreeFolder(const std::string& path);
void EmptyFolder(const std::string& path);  // the folder stays reserved

}  // namespace Quib
