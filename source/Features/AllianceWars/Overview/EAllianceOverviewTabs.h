#pragma once

#include "engine/core/Type.h"

namespace Quib {

ENUM(EAllianceOverviewTabs, WarRules = 1, Rewards = 2, MemberContribution = 4, Milestone = 8);  // of the war's overview

}  // namespace Quib
