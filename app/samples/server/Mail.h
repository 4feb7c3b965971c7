#pragma once

#include "app/samples/server/Answer.h"
#include "protocol/inbox.h"

namespace Quib::Samples {

// What a player has got by mail: at first what Assets/Samples/game/Inbox/inbox.json tells.
struct Mail {
  std::vector<Client::TInboxMessage> Letters;

  Mail();
  Client::TInboxMessage* Find(const std::string& id);
};

// The letter of that id, if something can still be done with it.
Client::TInboxMessage& OpenLetter(Visit& visit, const std::string& id);

}  // namespace Quib::Samples
