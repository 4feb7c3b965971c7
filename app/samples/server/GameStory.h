#pragma once

#include <iosfwd>
#include <string>

namespace Quib::Samples {

// Starts the client against a server of its own and plays until it is home: tells each text when a player could first
// read it, and what he taps. The device remembers him in that folder. Throws when he can't get home. Where there is a
// display, somebody plays in its window until he closes it. With a mode, "campaign", he goes on and fights a battle there.
// A "newcomer" has never played: without a display he comes as far as the intro.
void TellGame(std::ostream& out, const std::string& dataFolder, const std::string& mode = "");

}  // namespace Quib::Samples
