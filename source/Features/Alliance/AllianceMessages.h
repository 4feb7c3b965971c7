#pragma once

#include <optional>

#include "source/Common/Errors/ServiceErrors.h"

namespace Quib {

struct GetRecommendendAlliancesMessage {};  // the player wants to see other alliances
struct AllianceUpdatedMessage {};           // the player has joined or left an alliance, or theirs has changed
// A failure of the client or the server that the alliance's screens show themselves.
struct AllianceErrorNotificationMessage {
  std::optional<Quib::EClientErrorType> EClientErrorType;
  std::optional<Client::TECustomErrorType> TECustomErrorType;
};
void ShowAllianceError(const AllianceErrorNotificationMessage& error);  // in a popup, over any screen

}  // namespace Quib
