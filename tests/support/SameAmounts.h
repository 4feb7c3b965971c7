#pragma once

#include <map>

#include "app/samples/server/Inventory.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "tests/support/StartedGame.h"

namespace Quib {

// Returns the amounts of all countable items of the only player at the server. The game's must be equal:
//   EXPECT_EQ(OwnAmounts(server), ServersAmounts(server));
using Amounts = std::map<std::string, int32_t>;  // by id in the catalogue

inline Amounts ServersAmounts(Samples::SampleServer& server) {
  auto world = server.World();
  const Client::TListPlayerModelsResponse& owned = world->Players.begin()->second.Of<Samples::Inventory>().Items;
  Amounts amounts;
  const auto add = [&](const auto& records) {
    for (const auto& record : records) amounts[record.ItemId] += record.Quantity;
  };
  add(owned.PlayerCurrencyListResponse->PlayerCurrencyList);
  add(owned.PlayerMaterialListResponse->PlayerMaterialList);
  add(owned.PlayerPotionListResponse->PlayerPotionList);
  add(owned.PlayerTokenListResponse->PlayerTokenList);
  add(owned.PlayerCharacterPieceListResponse->PlayerCharacterPieceList);
  return amounts;
}

inline Amounts OwnAmounts(Samples::SampleServer& server) {
  const auto inventory = PlayedGame::Locator().Resolve<InventoryFacade>();
  Amounts amounts = ServersAmounts(server);
  for (auto& [id, amount] : amounts) amount = inventory->GetItemQuantity(id);
  return amounts;
}

}  // namespace Quib
