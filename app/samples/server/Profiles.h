#pragma once

#include "app/samples/server/Answer.h"
#include "protocol/player_profiles.h"

namespace Quib::Samples {

// What lists of players say of those who are on them; many of these have no account. Their profiles agree with it.
Client::TPlayerProfile& ListedProfile(World& world, const std::string& playerId);
// Those who defend him are all that is known of his characters.
template <class Defenders>
void TellDefenders(Client::TPlayerProfile& profile, const Defenders& defenders) {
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

// Sets the leagues in which one stands with the profile's trophies and masks.
void PlaceInLeagues(World& world, Client::TPlayerProfile& profile);

}  // namespace Quib::Samples
