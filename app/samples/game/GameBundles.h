#pragma once

#include "app/samples/game/ContentHost.h"

namespace Quib {

// Publishes the bundles without which no game can start: the list of all, the battles' data, the regions.
void PublishBundles(ContentHost& host, const std::string& version,
                    const std::string& battleFolder = "Assets/Samples/battle");

// The texts of the whole game: texts.csv, and what each feature brings in a file of that name in its folder.
std::string AllTexts();

// What ships with the game, for Engine::Device().ShippedFolder: the texts that it has before it reaches any host.
void MakePackage(const std::string& folder);

}  // namespace Quib
