#pragma once

#include "app/samples/server/Answer.h"
#include "protocol/item_drops.h"

namespace Quib::Samples {

// Draws a reward of the table with that hash: all that is certain, and the rest as often as its chances say over many
// draws. Nothing for "".
std::vector<Client::TItemDrop> DrawReward(Visit& visit, const std::string& hash);  // the caller gives him the items
std::vector<Client::TItemDrop> GiveReward(Visit& visit, const std::string& hash);  // he has them at once

}  // namespace Quib::Samples
