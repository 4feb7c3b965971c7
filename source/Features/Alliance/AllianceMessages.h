#pragma once

#include <optional>

#include "source/Common/Errors/ServiceErrors.h"

namespace Quib {

struct GetRecommendendAlliancesMessage {};  // the player wants to see other alliances
struct AllianceUpdatedMessage {};           // the player's alliance is another one, or has changed
// A failure that its screens show themselves: the client's own or the server's.
struct AllianceErrorNotificationMessage {
  std::optional<Quib::EClientErrorType> EClientErrorType;
  std::optional<Client::TECustomErrorType> TECustomErrorType;
};

}  // namespace Quib
