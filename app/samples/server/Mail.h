#pragma once

#include "app/samples/server/Answer.h"
#include "protocol/inbox.h"

namespace Quib::Samples {

// The letters of a player: at first those of Assets/Samples/game/Inbox/inbox.json.
struct Mail {
  std::vector<Client::TInboxMessage> Letters;

  Mail();
  Client::TInboxMessage* Find(const std::string& id);
};

// The letter of that id; refuses one that is claimed or expired.
Client::TInboxMessage& OpenLetter(Visit& visit, const std::string& id);

}  // namespace Quib::Samples
