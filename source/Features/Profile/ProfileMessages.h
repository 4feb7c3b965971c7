#pragma once

#include <string>

namespace Quib {

struct PlayerNameMessage {};                 // the player has another name
struct UpdateProfileNotificationMessage {};  // something in the profile waits for the player, or no longer does
struct ChangePlayerTitleMessage {
  std::string TitleId;  // empty: none
};

}  // namespace Quib
