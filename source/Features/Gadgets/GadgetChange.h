#pragma once

#include "protocol/player_gadgets.h"
#include "source/Game/Inventory/Items/PlayerItemGadget.h"

namespace Quib {

// What the player sees already and the server has not confirmed.
struct GadgetChange {
  Client::TPlayerGadgetChange Record;
  PlayerItemGadget Before;                        // with wearer, slot and marks
  Engine::OrderedMap<std::string, int32_t> Paid;  // by the catalogue's id; what he has received counts below 0
  int32_t Package = 0;                            // with which the change has been sent; 0: it waits

  bool IsRecycling() const { return Record.GadgetChangeType == Client::TEGadgetChangeType::RECYCLE; }
};

// Only the server raises levels: it draws what they bring.
void Apply(const Client::TPlayerGadgetChange& record, PlayerItemGadget& gadget);

}  // namespace Quib
