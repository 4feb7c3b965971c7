#pragma once

#include "protocol/raids.h"
#include "source/Game/Catalogue/Models/CatalogueItem.h"

namespace Quib {

// An attack on another player's bank.
struct GIRaid : CatalogueItem<Client::TRaid, GameItemType::Raid> {};

}  // namespace Quib
