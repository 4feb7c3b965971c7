#pragma once

#include <string>

namespace Quib {

// Folders that one program has for itself until it ends: two that write the same files would lose the player, or each
// other's pictures. A folder that isn't there is made.

bool TakeFolder(const std::string& path);  // false: another program has it
// The first of "build/player", "build/player_2", … that no other program has.
std::string TakeFreeFolder(const std::string& path);
void EmptyFolder(const std::string& path);  // it stays taken

}  // namespace Quib
