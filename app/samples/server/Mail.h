#pragma once

#include "app/samples/server/Answer.h"
#include "protocol/inbox.h"
#include "protocol/rewards.h"

namespace Quib::Samples {

// The letters of a player: at first those of Assets/Samples/game/Inbox/inbox.json.
struct Mail {
  std::vector<Client::TInboxMessage> Letters;

  Mail();
  Client::TInboxMessage* Find(const std::string& id);
};

// Adds what the reward holds to the letter, and sends it. Nobody gets two letters of one id.
void SendReward(ServerPlayer& player, Client::TInboxMessage letter, const Client::TReward& reward);

// The letter of that id; refuses one that is claimed or expired.
Client::TInboxMessage& OpenLetter(Visit& visit, const std::string& id);

}  // namespace Quib::Samples
