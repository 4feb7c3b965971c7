#pragma once

#include <string>

namespace Quib {

struct PlayerNameMessage {};                 // the player's name has changed
struct UpdateProfileNotificationMessage {};  // a badge of the profile may have changed
struct TitlesReadyMessage {};                // the catalogue has all titles
struct ChangePlayerTitleMessage {
  std::string TitleId;  // empty: no title
};

}  // namespace Quib
