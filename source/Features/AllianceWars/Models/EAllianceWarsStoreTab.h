#pragma once

#include "engine/core/Type.h"

namespace Quib {

ENUM(EAllianceWarsStoreTab, Attack = 1, Offers = 2);  // tabs of the war's store: buffs for attackers, and offers

}  // namespace Quib
