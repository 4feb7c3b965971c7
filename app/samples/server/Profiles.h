#pragma once

#include "app/samples/server/Answer.h"
#include "protocol/player_profiles.h"

namespace Quib::Samples {

// What lists of players say of those who are on them; many of these have no account. Their profiles agree with it.
Client::TPlayerProfile& ListedProfile(World& world, const std::string& playerId);

// Sets the leagues in which one stands with the profile's trophies and masks.
void PlaceInLeagues(World& world, Client::TPlayerProfile& profile);

}  // namespace Quib::Samples
