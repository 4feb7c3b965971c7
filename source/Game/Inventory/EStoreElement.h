#pragma once

#include "engine/core/Type.h"

namespace Quib {

// Things for which the game can lead the player to a store.
ENUM(EStoreElement, Gold, Gem, NormalTicket, GoldenTicket, SpecialOffer, Toon, League, GenericStore1, GenericStore2,
     GenericStore3, GenericStore4, GenericStore5, GenericStore6, GenericStore7, GenericStore8, GenericStore9,
     GenericStore10);

}  // namespace Quib
