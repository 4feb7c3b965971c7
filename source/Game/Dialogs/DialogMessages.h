#pragma once

namespace Quib {

struct QuitApplicationMessage {};     // the player leaves the game; next it ends or goes to the background
struct IdleMissionChangedMessage {};  // what a question about the mission has asked no longer holds

}  // namespace Quib
