#pragma once

namespace Quib {

struct QuitApplicationMessage {};     // the player leaves the game, which is about to end or to go to the background
struct IdleMissionChangedMessage {};  // closes an open question about the mission, which has changed

}  // namespace Quib
