#pragma once

#include "app/samples/server/Endpoint.h"
#include "protocol/item_drops.h"

namespace Quib::Samples {

// Draws a reward from the table with that hash: all certain items, and the others as often as their chances say over
// many draws. Returns nothing for "".
std::vector<Client::TItemDrop> DrawReward(ServerCall& call, const std::string& hash);  // the caller gives them
std::vector<Client::TItemDrop> GiveReward(ServerCall& call,
                                          const std::string& hash);  // also gives the items to the player

}  // namespace Quib::Samples
