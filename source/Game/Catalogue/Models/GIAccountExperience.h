#pragma once

#include "protocol/account_progress.h"
#include "source/Game/Catalogue/Models/CatalogueItem.h"

namespace Quib {

// Represents the player's own experience in rewards.
struct GIAccountExperience : CatalogueItem<Client::TAccountExperience, GameItemType::AccountExperience> {};

}  // namespace Quib
