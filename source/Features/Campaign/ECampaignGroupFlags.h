#pragma once

#include "engine/core/Type.h"

namespace Quib {

ENUM(ECampaignGroupFlags, DailyGoals = 1, Fixed = 2, Event = 4, All = 15);
FLAGS(ECampaignGroupFlags)

}  // namespace Quib
