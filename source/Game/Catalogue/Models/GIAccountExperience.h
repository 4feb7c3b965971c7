#pragma once

#include "protocol/account_progress.h"
#include "source/Game/Catalogue/Models/CatalogueItem.h"

namespace Quib {

// Stands for the player's own experience where a reward holds some.
struct GIAccountExperience : CatalogueItem<Client::TAccountExperience, GameItemType::AccountExperience> {};

}  // namespace Quib
