#pragma once

#include <string>

namespace Quib {

// Opens a player's profile, and behind it the popup from which he was chosen. An empty id opens nothing.
void ShowPlayerProfile(const std::string& playerId);

}  // namespace Quib
