#pragma once

namespace Quib {

struct QuitApplicationMessage {};  // the player leaves the game; next it ends or goes to the background

}  // namespace Quib
