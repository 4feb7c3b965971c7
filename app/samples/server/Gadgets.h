#pragma once

#include "app/samples/server/Endpoint.h"
#include "protocol/player_gadgets.h"

namespace Quib::Client {
struct TBattleCharacter;
}

namespace Quib::Samples {

// A player's gadgets: at first those of Assets/Samples/game/Gadgets/gadgets.json.
struct PlayerGadgets {
  std::vector<Client::TPlayerGadget> All;
  std::map<std::string, std::vector<Client::TBlockedState>> Blocked;  // by character
  int32_t Limit;  // if the player has more, the game asks them to recycle some

  PlayerGadgets();
};

bool IsGadget(const std::string& itemId);  // true for the id of a kind of gadget, as used in rewards

// Gives the player a new gadget of that kind, and reports it to the game. Returns null if there is no such kind.
const Client::TPlayerGadget* GiveGadget(ServerCall& call, const std::string& gadgetDropId);

// Adds the character's gadgets to its record for a battle.
void AddGadgets(ServerPlayer& player, Client::TBattleCharacter& fighter);

}  // namespace Quib::Samples
