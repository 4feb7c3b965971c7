#pragma once

#include "app/samples/server/Answer.h"
#include "protocol/item_drops.h"

namespace Quib::Samples {

// Draws a reward of the table with that hash: all that is certain, and the rest as often as its chances say over many
// draws. Nothing for "". The caller gives the items to the player.
std::vector<Client::TItemDrop> DrawReward(Visit& visit, const std::string& hash);

}  // namespace Quib::Samples
