#pragma once

#include <iosfwd>
#include <string>

namespace Quib::Samples {

// Starts the client with a server of its own. The folder is the device's storage for the player. With a display, a
// person plays until the window is closed. Without one, plays until the game is at home, then a battle of the mode, such
// as "campaign", if one is given. Prints each text when a player could first read it, and each tap. Throws if the game
// doesn't get home. The mode "newcomer" is a player who has never played, and plays the tutorial instead of a battle.
// Returns the program's exit status.
int DescribeGame(std::ostream& out, const std::string& dataFolder, const std::string& mode = "");

}  // namespace Quib::Samples
