#pragma once

#include "app/samples/server/Endpoint.h"
#include "protocol/inbox.h"
#include "protocol/rewards.h"

namespace Quib::Samples {

// A player's letters: at first those in Assets/Samples/game/Inbox/inbox.json.
struct Mail {
  std::vector<Client::TInboxMessage> Letters;

  Mail();
  Client::TInboxMessage* Find(const std::string& id);
};

// Adds the contents of the reward to the letter, and sends it. A player never gets two letters with the same id.
void SendReward(ServerPlayer& player, Client::TInboxMessage letter, const Client::TReward& reward);

// Returns the letter with that id; refuses one that was claimed or has expired.
Client::TInboxMessage& OpenLetter(ServerCall& call, const std::string& id);

}  // namespace Quib::Samples
