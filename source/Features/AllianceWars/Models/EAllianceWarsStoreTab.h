#pragma once

#include "engine/core/Type.h"

namespace Quib {

ENUM(EAllianceWarsStoreTab, Attack = 1, Offers = 2);  // of the war's store: what helps in battle, what can be bought

}  // namespace Quib
