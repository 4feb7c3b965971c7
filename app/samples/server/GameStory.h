#pragma once

#include <iosfwd>
#include <string>

namespace Quib::Samples {

// Starts the client with a server of its own and plays until it is at home. Prints each text when a player could first
// read it, and each tap. The folder is the device's storage for the player. Throws if the game doesn't get home. With a
// display, the game stays open in a window until that is closed. With a mode, such as "campaign", a battle of that mode
// follows. The mode "newcomer" is a player who has never played: without a display the tutorial is played, too. Returns
// the program's exit status.
int DescribeGame(std::ostream& out, const std::string& dataFolder, const std::string& mode = "");

}  // namespace Quib::Samples
