#pragma once

#include "app/samples/game/ContentHost.h"
#include "app/samples/texts/Texts.h"

namespace Quib {

// Publishes the bundles without which no game can start: the list of all, the battles' data, the regions.
void PublishBundles(ContentHost& host, const std::string& version,
                    const std::string& battleFolder = "Assets/Samples/battle");

}  // namespace Quib
