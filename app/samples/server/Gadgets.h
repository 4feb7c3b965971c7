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
  int32_t Limit;  // above it the game asks the player to recycle some

  PlayerGadgets();
};

bool IsGadget(const std::string& itemId);  // a kind of them, as rewards name it

// Gives the player a new gadget of that kind, and tells the game. Null: there is no such kind.
const Client::TPlayerGadget* GiveGadget(Visit& visit, const std::string& gadgetDropId);

// Adds what the character wears to its record for a battle.
void AddGadgets(ServerPlayer& player, Client::TBattleCharacter& fighter);

}  // namespace Quib::Samples
