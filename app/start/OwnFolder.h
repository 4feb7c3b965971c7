#pragma once

#include <cstdint>
#include <string>

namespace Quib {

// Folders that one program has for itself until it ends: two that write the same files would lose the player, or each
// other's pictures. A folder that isn't there is made.

// False: another program has it, and still does after so many seconds.
bool TakeFolder(const std::string& path, int32_t seconds = 0);
// The first of "build/player", "build/player_2", … that no other program has.
std::string TakeFreeFolder(const std::string& path);
void EmptyFolder(const std::string& path);  // it stays taken

}  // namespace Quib
