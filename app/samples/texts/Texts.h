#pragma once

#include <string>

namespace Quib {

// Returns the texts of the whole game: texts.csv and the files of that name in the features' folders.
std::string AllTexts();

// Writes the texts that are shipped with the game, for use as Engine::Device().ShippedFolder. The game shows them until
// it has loaded newer ones from a server.
void MakePackage(const std::string& folder);

}  // namespace Quib
