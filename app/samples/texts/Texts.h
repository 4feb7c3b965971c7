#pragma once

#include <string>

namespace Quib {

// The texts of the whole game: texts.csv, and what each feature brings in a file of that name in its folder.
std::string AllTexts();

// What ships with the game, for Engine::Device().ShippedFolder: the texts that it has before it reaches any host.
void MakePackage(const std::string& folder);

}  // namespace Quib
