#pragma once

namespace Engine {

// Plays what the game's audio sources play. Like the window it is there only where somebody can see the game.
struct Speaker {
  static void SetSilent(bool isSilent);  // while the window is minimised: the sounds go on unheard
};

}  // namespace Engine
