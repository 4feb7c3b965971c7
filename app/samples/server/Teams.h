#pragma once

#include "protocol/team_operations.h"

namespace Quib::Samples {

// The teams that a player has saved.
struct SavedTeams {
  std::vector<Client::TPlayerTeam> All;
  bool AreAllowed = true;  // whether the player may save teams
};

// The player's last used teams, by mode.
struct UsedTeams {
  Client::TPlayerTeamSinceResponse ByMode;
  int64_t UpdatedAt = 0;  // server time in milliseconds
};

}  // namespace Quib::Samples
