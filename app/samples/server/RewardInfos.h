#pragma once

#include "app/samples/server/Answer.h"
#include "protocol/item_drops.h"

namespace Quib::Samples {

// What the table of that hash brings this time: what it promises for sure, and of the rest as much as its chances say over
// many times. Nothing for "". Whoever asks gives it.
std::vector<Client::TItemDrop> DrawReward(Visit& visit, const std::string& hash);

}  // namespace Quib::Samples
