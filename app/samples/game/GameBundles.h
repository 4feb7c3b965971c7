#pragma once

#include "app/samples/game/ContentHost.h"

namespace Quib {

// The bundles without which no game comes home: the list of all, the battles' data, the regions.
void PublishBundles(ContentHost& host, const std::string& version);

}  // namespace Quib
