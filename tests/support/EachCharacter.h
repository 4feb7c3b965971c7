#pragma once

#include <functional>

#include "app/samples/server/Catalogue.h"
#include "app/samples/server/Inventory.h"
#include "app/samples/server/SampleServer.h"
#include "protocol/player_characters.h"

namespace Quib {

// Gives the player every character, upgraded by `train`.
inline void OwnEachCharacter(Samples::SampleServer& server,
                             const std::function<void(Client::TPlayerCharacter& character)>& train) {
  auto world = server.World();
  std::vector<Client::TPlayerCharacter> owned;
  for (const auto& character : world->Of<Samples::Catalogue>().Models.CharacterListResponse->CharacterList) {
    auto& one = owned.emplace_back();
    one.Id = "my_" + character.Id;
    one.ItemId = character.Id;
    one.Quantity = 1;
    train(one);
  }
  auto& items = world->Players.begin()->second.Of<Samples::Inventory>().Items;
  items.PlayerCharacterListResponse->PlayerCharacterList = std::move(owned);
}

}  // namespace Quib
