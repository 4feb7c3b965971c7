#pragma once

#include "app/samples/game/ContentHost.h"
#include "app/samples/texts/Texts.h"

namespace Quib {

using BundlesByName = std::map<std::string, Engine::Bytes>;

// All assets that the game downloads, packed once for all servers in this process.
const BundlesByName& AssetBundles();

// Publishes all bundles: the assets, the battle data from that folder, and the tutorial.
void PublishBundles(ContentHost& host, const std::string& version,
                    const std::string& battleFolder = "Assets/Samples/battle");

}  // namespace Quib
