#pragma once

#include "app/samples/server/Endpoint.h"
#include "protocol/item_drops.h"

namespace Quib::Samples {

// Draws a reward from the table with that hash: all certain items, and the others as often as their chances say over
// many draws. Returns nothing for "". The caller has to give the items to the player.
std::vector<Client::TItemDrop> DrawReward(ServerCall& call, const std::string& hash);
// Draws a reward and gives it to the player.
std::vector<Client::TItemDrop> GiveReward(ServerCall& call, const std::string& hash);

}  // namespace Quib::Samples
