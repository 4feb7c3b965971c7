#pragma once

#include "protocol/player_gadgets.h"
#include "source/Game/Inventory/Items/PlayerItemGadget.h"

namespace Quib {

// A change that the player already sees, but the server hasn't confirmed yet.
struct GadgetChange {
  Client::TPlayerGadgetChange Record;
  PlayerItemGadget Before;                        // with its character, slot and marks
  Engine::OrderedMap<std::string, int32_t> Paid;  // by the catalogue's id; amounts below 0 were received
  int32_t Package = 0;                            // the package in which it was sent; 0: not sent yet

  bool IsRecycling() const { return Record.GadgetChangeType == Client::TEGadgetChangeType::RECYCLE; }
};

// Applies a change to the gadget, except new levels: the server draws the stats that they bring.
void Apply(const Client::TPlayerGadgetChange& record, PlayerItemGadget& gadget);

}  // namespace Quib
