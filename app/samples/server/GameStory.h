#pragma once

#include <iosfwd>
#include <string>

namespace Quib::Samples {

// Starts the client with a server of its own, and returns the program's exit status. The folder is the device's storage
// for the player. With a display, a person plays until the window is closed. Without one, the game plays by itself
// until it is at home; it prints each tap, and each text when a player could first read it, and throws if it doesn't
// get home. With a mode, such as "campaign", a battle of that mode follows. With "newcomer", the player is new and
// begins with the tutorial.
int DescribeGame(std::ostream& out, const std::string& dataFolder, const std::string& mode = "");

}  // namespace Quib::Samples
