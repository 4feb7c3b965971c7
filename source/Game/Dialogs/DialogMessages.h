#pragma once

namespace Quib {

struct QuitApplicationMessage {};     // the player leaves the game; next it ends or goes to the background
struct IdleMissionChangedMessage {};  // closes an open question about the mission, which has changed

}  // namespace Quib
