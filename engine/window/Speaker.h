#pragma once

namespace Engine {

// Plays the game's audio sources on the sound device. Like the window, it exists only with a display.
struct Speaker {
  static void SetSilent(bool isSilent);  // used while the window isn't visible: sounds continue silently
};

}  // namespace Engine
