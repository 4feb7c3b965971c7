#pragma once

#include "app/samples/server/Answer.h"

namespace Quib::Samples {

// The player has earned so many points: all running events count them.
void AddEventPoints(Visit& visit, int32_t points);

}  // namespace Quib::Samples
