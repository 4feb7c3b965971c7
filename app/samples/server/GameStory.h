#pragma once

#include <iosfwd>
#include <string>

namespace Quib::Samples {

// Starts the client against a server of its own and plays until it is home. Tells each text when a player could first
// read it, and each tap. The folder is the device's memory of the player. Throws when the game doesn't get home. Where
// there is a display, the game stays open in a window until that is closed. With a mode, "campaign", a battle of that
// mode follows. A "newcomer" has never played: without a display the tutorial is played, too. Returns the program's
// status.
int TellGame(std::ostream& out, const std::string& dataFolder, const std::string& mode = "");

}  // namespace Quib::Samples
