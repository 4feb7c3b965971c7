#pragma once

#include "app/samples/server/Answer.h"
#include "protocol/player_gadgets.h"

namespace Quib::Client {
struct TBattleCharacter;
}

namespace Quib::Samples {

// A player's gadgets: at first those of Assets/Samples/game/Gadgets/gadgets.json.
struct PlayerGadgets {
  std::vector<Client::TPlayerGadget> All;
  std::map<std::string, std::vector<Client::TBlockedState>> Blocked;  // by character
  int32_t Limit;                                                      // above which he is asked to recycle some

  PlayerGadgets();
};

// A new gadget of that kind is his. Null: there is no such kind.
const Client::TPlayerGadget* GiveGadget(Visit& visit, const std::string& gadgetDropId);

// What one of the player's characters wears in a battle.
void AddGadgets(ServerPlayer& player, Client::TBattleCharacter& fighter);

}  // namespace Quib::Samples
