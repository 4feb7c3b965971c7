#pragma once

#include "app/samples/server/Endpoint.h"
#include "protocol/player_profiles.h"

namespace Quib::Samples {

// Returns the profile of a player who is on some list, to be filled in from that list. Many of these players have no
// account.
Client::TPlayerProfile& ListedProfile(World& world, const std::string& playerId);
// Sets the defenders, which are the only known characters of such a player.
template <class Defenders>
void FillDefenders(Client::TPlayerProfile& profile, const Defenders& defenders) {
  profile.Characters.clear();
  profile.Pvp->LastBattleCharacterIds.clear();
  for (const auto& defender : defenders) {
    Client::TPlayerProfileCharacter& character = profile.Characters.emplace_back();
    character.Id = defender.CharacterId;
    character.Level = defender.Level;
    character.Quality = defender.Quality;
    character.Evolution = defender.Evolution;
    profile.Pvp->LastBattleCharacterIds.push_back(defender.CharacterId);
  }
}

// Sets the leagues that match the profile's trophies and masks.
void PlaceInLeagues(World& world, Client::TPlayerProfile& profile);

}  // namespace Quib::Samples
