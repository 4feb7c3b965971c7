#pragma once

#include <string>

namespace Quib {

// Opens a player's profile; closing it leads back to the popup that was open. An empty id opens nothing.
void ShowPlayerProfile(const std::string& playerId);

}  // namespace Quib
